/*
 * Gives matchmaking failures a common base type, so that one catch covers them.
 */
namespace Harbinet.Multiplayer;

public class MatchmakingException : Exception
{
    public MatchmakingException() { }

    public MatchmakingException(string message, Exception? inner = null) : base(message, inner) { }

    /// <summary>
    /// Repeats the cause's message, so logs of the wrapper alone still tell it.
    /// </summary>
    public MatchmakingException(Exception inner) : base(inner.Message, inner) { }
}

/// <summary>Nobody was found to play with.</summary>
public sealed class MatchNotFoundException(string message = "", Exception? inner = null) : MatchmakingException(message, inner);
