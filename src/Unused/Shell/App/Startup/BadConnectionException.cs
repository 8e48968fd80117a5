namespace Harbinet.App;

/// <summary>The server can't be reached. The message is a sentence for the player.</summary>
public sealed class BadConnectionException(string message, Exception? cause = null) : Exception(message, cause);
