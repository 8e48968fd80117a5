namespace Harbinet.Server;

/// <summary>The transport's end of a socket. The core calls it only after a commit, and it never waits.</summary>
public interface IPeer
{
    /// <summary>Where the socket comes from; empty for this machine.</summary>
    string Address => "";

    void Accept();

    void Deliver(Envelope envelope);

    /// <summary>Before <see cref="Accept"/> with <paramref name="unauthorized"/>: the token was no good.</summary>
    void Close(bool unauthorized);
}

/// <summary>A signed-in player's open socket.</summary>
public sealed class Connection
{
    string lastCall = "";

    internal Connection(string id, string accountId, IPeer peer) => (Id, AccountId, Peer) = (id, accountId, peer);

    public string Id { get; }

    public string AccountId { get; }

    public bool IsOpen { get; internal set; }

    /// <summary>
    /// When something else than before was last asked over it. A game that nobody touches is silent, or asks one thing again and again.
    /// </summary>
    public DateTime HeardAt { get; private set; }

    internal IPeer Peer { get; }

    internal void Hear(string call, DateTime now)
    {
        if (call != lastCall)
            (lastCall, HeardAt) = (call, now);
    }
}

/// <summary>Who is connected.</summary>
public sealed class Connections
{
    readonly Dictionary<IPeer, Connection> byPeer = [];
    readonly Dictionary<string, Connection[]> byAccount = [];

    /// <summary>The ids of the accounts with an open socket.</summary>
    public IReadOnlyCollection<string> Online => byAccount.Keys;

    internal IReadOnlyCollection<IPeer> Peers => byPeer.Keys;

    public bool IsOnline(string accountId) => byAccount.ContainsKey(accountId);

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<Connection> Of(string accountId) => byAccount.GetValueOrDefault(accountId, []);

    internal Connection? Find(IPeer peer) => byPeer.GetValueOrDefault(peer);

    internal void Add(Connection connection)
    {
        connection.IsOpen = true;
        byPeer[connection.Peer] = connection;
        byAccount[connection.AccountId] = [.. Of(connection.AccountId), connection];
    }

    internal void Remove(Connection connection)
    {
        connection.IsOpen = false;
        byPeer.Remove(connection.Peer);
        if (Of(connection.AccountId).Where(other => other != connection).ToArray() is [_, ..] others)
            byAccount[connection.AccountId] = others;
        else
            byAccount.Remove(connection.AccountId);
    }
}
