namespace Harbinet.App;

/// <summary>A step of the start-up has failed.</summary>
public sealed class AppLoadingOperationException(string message, string appLoadingOperationType, Exception? cause = null)
    : Exception(message, cause)
{
    /// <summary>The name of the step.</summary>
    public readonly string appLoadingOperationType = appLoadingOperationType;
}

public sealed class AppLoadingTimeoutException(string message) : Exception(message);

/// <summary>The steps can't be run as they are wired.</summary>
public sealed class StartLoadingException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>This version of the game is too old for the server.</summary>
public sealed class VersionException(string message) : Exception(message);
