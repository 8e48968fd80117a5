namespace Harbinet.Account;

/// <summary>Moving an account has failed; <see cref="ErrorCodes"/> tell how.</summary>
public class MigrationException(string message, int code, bool retryable, Exception? inner = null)
    : Exception($"Code {code}: {message} (retryable: {retryable})", inner)
{
    public int Code => code;

    public bool Retryable => retryable;
}

/// <summary>The earlier backend would not sign the player in.</summary>
public sealed class GSAuthException(string message, int code, bool retryable, Exception? inner = null)
    : MigrationException(message, code, retryable, inner);

public static class ErrorCodes
{
    public const int UnknownError = 0;
    public const int GsAuthenticationException = 1;
    public const int GsUserNotFound = 2;
    public const int GsDownMigrationImpossible = 3;
    public const int AuthenticationAlreadyConnected = 4;
    public const int DataMigrationFailed = 5;
    public const int MainMigrationUnitFailed = 6;
    public const int MigrationUnitUploadTimeout = 7;
}
