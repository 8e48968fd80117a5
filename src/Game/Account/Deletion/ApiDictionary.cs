namespace Harbinet.AccountDeletion;

/// <summary>How the player is signed in. The names are also those of the ways to sign in.</summary>
public enum AccountType
{
    Device = 0,
    Facebook = 1,
    Apple = 2,

    /// <summary>With an account code.</summary>
    HarbinetId = 3,
}

/// <summary>The names of the calls and of the configuration.</summary>
public interface IApiDictionary
{
    string CancelDeletion { get; }

    string CheckDeletion { get; }

    string RequestDeletion { get; }

    string ConfigId { get; }
}

public sealed class ApiDictionary : IApiDictionary
{
    public string requestDeletion = AccountDeletionCall.Request, checkDeletion = AccountDeletionCall.Check,
        cancelDeletion = AccountDeletionCall.Cancel;
    public string configId = "default";

    public string CancelDeletion => cancelDeletion;

    public string CheckDeletion => checkDeletion;

    public string RequestDeletion => requestDeletion;

    public string ConfigId => configId;
}
