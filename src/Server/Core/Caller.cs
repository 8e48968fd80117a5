namespace Harbinet.Server;

/// <summary>
/// An account during one turn: the one who calls, or another that the turn touches. What changes here is saved and pushed by itself.
/// </summary>
public sealed class Caller
{
    readonly Records records;
    (string Name, long GuestNumber, long Created)? account;
    Wallet? wallet;
    UserData? data;

    internal Caller(GameServer server, string id) => (Server, Id, records) = (server, id, new(server.Database, id));

    public GameServer Server { get; }

    public string Id { get; }

    public DateTime Now => Server.Now;

    /// <summary>The socket that this turn's input came from; null over HTTP, and for everyone but the caller.</summary>
    public Connection? Connection => Server.Turn.Source is { } source && source.AccountId == Id ? source : null;

    public bool IsDeveloper => Server.Settings.developers.Contains(Id);

    public string Name
    {
        get => Account.Name;
        set
        {
            Server.Database.Execute($"update accounts set name = {value} where id = {Id}");
            account = null;
        }
    }

    /// <summary>The name that the account was born with: "$GUEST$ 1234567".</summary>
    public string GuestName => GuestNameOf(Account.GuestNumber);

    public DateTime Created => new(Account.Created, DateTimeKind.Utc);

    public Wallet Wallet => wallet ??= new(this);

    public UserData Data => data ??= new(this);

    (string Name, long GuestNumber, long Created) Account =>
        account ??=
            Server.Database.Query<(string, long, long)>($"select name, guest_number, created from accounts where id = {Id}").Single();

    /// <summary>A feature's record of this player, stored under the name of its class. Change it in place.</summary>
    public T Record<T>() where T : class, new() => records.Get<T>();

    /// <summary>Begins such a record anew.</summary>
    internal T Renew<T>(T record) where T : class, new() => records.Renew(record);

    /// <summary>True the first time in the account's life that it is asked with this key.</summary>
    public bool Once(string key) => Server.Database.Execute($"insert into done_once values({Id}, {key}) on conflict do nothing") == 1;

    /// <summary>Whether <see cref="Once"/> was asked with this key before.</summary>
    public bool HasDone(string key) => Server.Database.First<long>($"select 1 from done_once where account = {Id} and key = {key}") == 1;

    /// <summary>To all of the player's sockets; lost when there is none.</summary>
    public void Push(int code, object record, bool afterAnswer = false)
    {
        foreach (var connection in Server.Connections.Of(Id))
            Server.Push(connection, code, record, afterAnswer);
    }

    public void Push(NotificationCodeId code, object record, bool afterAnswer = false) => Push((int)code, record, afterAnswer);

    /// <summary>Closes the player's sockets, once the turn's messages and its answer have left.</summary>
    /// <param name="ownToo">Also the one that has asked.</param>
    public void SendAway(bool ownToo) =>
        Server.Turn.SentAway.AddRange(Server.Connections.Of(Id).Where(connection => ownToo || connection != Connection));

    internal static string GuestNameOf(long number) => $"$GUEST$ {number}";

    internal object? TransactionDelta() => wallet?.TransactionDelta();

    internal void Save(List<(Connection To, Envelope Message)> outbox)
    {
        records.Save();
        if (Server.Connections.Of(Id) is not [_, ..] connections)
            return;
        foreach (var (code, changes) in new[] { (PushCode.InventoryChanges, wallet?.Changes()), (PushCode.UserDataChanges, data?.Changes()) })
            if (changes is not null)
                outbox.AddRange(
                    connections.Where(to => to.Peer != Server.Turn.Newcomer).Select(to => (to, GameServer.PushOf(code, changes))));
    }
}
