using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Protocol;

/// <summary>The way to one server: over the network, or into a core in the same process.</summary>
public interface IServerLine
{
    /// <summary>"home", or the address as it was typed. Logins and caches are kept apart by it.</summary>
    string Key { get; }

    /// <summary>Whether the server runs on this machine, so that it can be reached without any network.</summary>
    bool IsLocal { get; }

    /// <summary>Never completes before it returns.</summary>
    /// <exception cref="ServerUnreachableException">No answer came.</exception>
    Task<WebReply> Request(WebCall call, CancellationToken cancel = default);

    /// <summary>Begins to open a socket for the login; a closed one is never used again.</summary>
    /// <param name="changed">Called, from any thread, when a message has arrived or the state has changed.</param>
    ISocketLine Open(string token, Action? changed = null);
}

public enum SocketState
{
    Opening,
    Open,

    /// <summary>It could not be opened, or was lost.</summary>
    Closed,

    /// <summary>The server doesn't know the token, or it has expired.</summary>
    Unauthorized,
}

/// <summary>One ordered stream each way. Its owner asks for what has arrived, so messages come on the owner's thread.</summary>
public interface ISocketLine : IDisposable
{
    SocketState State { get; }

    /// <summary>Lost without a word unless the socket is open and stays so.</summary>
    void Send(Envelope envelope);

    /// <summary>Also after the socket has closed, until all that had arrived is taken.</summary>
    bool TryReceive([NotNullWhen(true)] out Envelope? envelope);
}

/// <summary>What is known of why a server can't be reached.</summary>
public enum ServerProblem
{
    None,

    /// <summary>The line can't be made secure: nobody known vouches for the server, or it speaks no https.</summary>
    Insecure,

    /// <summary>Somebody answers there, but not this game's server.</summary>
    Stranger,
}

/// <param name="message">A sentence for the player.</param>
public sealed class ServerUnreachableException(string message, Exception? cause = null) : IOException(message, cause)
{
    /// <summary>The home server has said why it can't start, and the message is its own.</summary>
    public bool IsExplained { get; init; }

    public ServerProblem Problem { get; init; }
}
