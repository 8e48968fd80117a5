namespace Harbinet.Server;

/// <summary>All that one input has done so far: kept whole, or forgotten whole.</summary>
sealed class Turn(DateTime now)
{
    public DateTime Now => now;

    public Dictionary<string, Caller> Players { get; } = [];

    /// <summary>Messages that follow the pushes of balances and precede the answer.</summary>
    public List<(Connection To, Envelope Message)> Before { get; } = [];

    public List<(Connection To, Envelope Message)> After { get; } = [];

    public List<Action> AtItsEnd { get; } = [];

    public List<Action> WhenKept { get; } = [];

    /// <summary>Sockets that close when all of this has left.</summary>
    public List<Connection> SentAway { get; } = [];

    /// <summary>A socket that has just opened: it gets everything whole, and so no changes.</summary>
    public IPeer? Newcomer { get; set; }

    /// <summary>The socket that the input came from.</summary>
    public Connection? Source { get; set; }
}
