namespace Harbinet.Backend;

/// <summary>Repeats the remembered login; without one, or where its kind isn't available here, it takes the device's.</summary>
public sealed class DefaultAuthenticationProvider(IAccountService accounts) : IAuthenticationProvider
{
    public const string Name = "Default";

    public static SerializedAuthenticationData? LastAuthenticationData
    {
        get => StoredRecord.Read<SerializedAuthenticationData>(StoreKey);
        set => StoredRecord.Write(StoreKey, value);
    }

    /// <summary>The account code of whoever played here until somebody else signed in. Nothing but the code leads back there.</summary>
    public static SerializedAuthenticationData? FormerCode
    {
        get => StoredRecord.Read<SerializedAuthenticationData>(CodeKey);
        set => StoredRecord.Write(CodeKey, value);
    }

    static string CodeKey => Preferences.Everywhere(ChosenServer.PreferenceKey("DefaultAuthenticationProvider_FormerCode"));

    static string StoreKey =>
        Preferences.Everywhere(ChosenServer.PreferenceKey("DefaultAuthenticationProvider_LastAuthenticationData"));

    /// <summary>The login is left. The next start takes the former code, or else the device's player.</summary>
    public static void Leave()
    {
        (LastAuthenticationData, FormerCode) = (FormerCode, null);
        Session.Stored = null;
    }

    public string AccountType => Name;

    public bool MustDisconnectDevice => false;

    public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
        accounts.GetProvider(Remembered.accountType)!.LinkAuthenticationFunction;

    SerializedAuthenticationData Remembered =>
        LastAuthenticationData is { accountType: not Name } last && accounts.IsAvailable(last.accountType)
            ? last
            : new(DeviceAuthenticationProvider.Name, []);

    public Task<IAuthenticationHandle> Authenticate(params string[] parameters) =>
        accounts.Authenticate(Remembered.accountType, Remembered.accountArgs);

    public Task<Session?> Renew(params string[] parameters) => accounts.GetProvider(Remembered.accountType)!.Renew(Remembered.accountArgs);
}
