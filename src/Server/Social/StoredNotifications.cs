using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Server.Social;

/// <summary>
/// News that wait for their player, wherever the player is. They are pushed as they come, and stay until the game deletes them.
/// </summary>
sealed class StoredNotifications : Feature
{
    /// <summary>As many as a game reads at its start.</summary>
    const int MostKept = 100;

    /// <summary>A message in a direct chat. The changes of user data bear the same number, but no sender.</summary>
    public const int DirectMessage = 200;

    protected internal override void SetUp(Setup setup) => setup.Tables("notifications", """
        create table notifications(
            number integer primary key autoincrement, account text not null references accounts on delete cascade, code integer not null,
            sender text references accounts on delete cascade, subject text not null, content text not null, at integer not null);
        create index notifications_by_account on notifications(account, number);
        create index notifications_by_sender on notifications(sender, account);
        """);

    /// <summary>Takes away what came to one player from the other.</summary>
    public void Forget(string account, string sender, params ReadOnlySpan<int> codes)
    {
        foreach (var code in codes)
            Server.Database.Execute($"delete from notifications where account = {account} and sender = {sender} and code = {code}");
    }

    /// <summary>Takes away what came to a player, from whomever.</summary>
    public void Forget(string account, params ReadOnlySpan<int> codes)
    {
        foreach (var code in codes)
            Server.Database.Execute($"delete from notifications where account = {account} and code = {code}");
    }

    internal Notification Keep(Caller player, int code, string content, Caller? sender, string subject)
    {
        Server.Database.Execute($"""
            insert into notifications(account, code, sender, subject, content, at)
            values({player.Id}, {code}, {sender?.Id}, {subject}, {content}, {Server.Now})
            """);
        var number = Server.Database.First<long>($"select last_insert_rowid()");
        MakeRoom(player.Id);
        return new(code, content, $"{number}", sender?.Id ?? "", subject, Server.Now.ToString("O"), persistent: true);
    }

    /// <summary>The count of messages suffers less than other news, and a request that is lost never gets its answer.</summary>
    void MakeRoom(string account)
    {
        if (Server.Database.First<long>($"select count(*) from notifications where account = {account}") <= MostKept)
            return;
        Server.Database.Execute($"""
            delete from notifications where number =
                (select number from notifications where account = {account} order by code <> {DirectMessage}, code = {FriendOps.RequestReceived}, number limit 1)
            """);
    }

    [Call(NotificationCalls.List)]
    NotificationList List(Caller player, ListNotificationsRequest request)
    {
        _ = long.TryParse(request.cacheableCursor, out var after);
        var rows = Server.Database.Query<(long Number, long Code, string Sender, string Subject, string Content, long At)>($"""
            select number, code, coalesce(sender, ''), subject, content, at from notifications
            where account = {player.Id} and number > {after} order by number limit {Math.Clamp(request.limit, 1, MostKept)}
            """);
        return new(
            [.. rows.Select(static row => new Notification((int)row.Code, row.Content, $"{row.Number}", row.Sender, row.Subject,
                new DateTime(row.At, DateTimeKind.Utc).ToString("O"), persistent: true))],
            rows is [.., var last] ? $"{last.Number}" : request.cacheableCursor ?? "");
    }

    [Call(NotificationCalls.Delete)]
    void Delete(Caller player, DeleteNotificationsRequest request)
    {
        foreach (var id in request.ids.Take(MostKept))
            if (long.TryParse(id, out var number))
                Server.Database.Execute($"delete from notifications where number = {number} and account = {player.Id}");
    }
}

static class NotificationExtension
{
    /// <summary>Pushes the news, and keeps them for the player until they are deleted.</summary>
    /// <param name="from">Who has caused them; nobody for the server's own.</param>
    public static void Notify(this Caller player, int code, object content, Caller? from = null, string subject = "") =>
        Push(player.Server, [player.Id],
            player.Server.Feature<StoredNotifications>().Keep(player, code, RecordJson.WriteSet(content), from, subject));

    /// <summary>Keeps the news without pushing them: the game finds them when it next looks.</summary>
    public static void Remember(this Caller player, int code, object content, Caller from) =>
        player.Server.Feature<StoredNotifications>().Keep(player, code, RecordJson.WriteSet(content), from, "");

    /// <summary>Only pushes the news, for what is to be seen elsewhere too.</summary>
    public static void Tell(this Caller player, int code, object content, Caller from) => from.TellOthers([player.Id], code, content);

    /// <summary>The same to many, written once for all of them.</summary>
    public static void TellOthers(this Caller from, IEnumerable<string> accounts, int code, object content) =>
        Push(from.Server, accounts, new(code, RecordJson.WriteSet(content), senderId: from.Id, createTime: from.Now.ToString("O")));

    static void Push(GameServer server, IEnumerable<string> accounts, Notification news)
    {
        var message = Envelope.Push(news);
        foreach (var connection in accounts.SelectMany(server.Connections.Of))
            server.Send(connection, message);
    }
}
