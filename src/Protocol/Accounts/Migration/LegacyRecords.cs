using Harbinet.Foundation;

namespace Harbinet.Account;

/// <summary>The address under which an earlier database is read, and the headers that it wants.</summary>
public static class LegacyAddress
{
    /// <summary>Stands before each of the routes.</summary>
    public const string Base = "/legacy";

    public const string Device = "/api/v1/auth/device";
    public const string Facebook = "/api/v1/auth/facebook";
    public const string FacebookLimited = "/api/v1/auth/facebook-limited";
    public const string Apple = "/api/v1/auth/apple";
    public const string Status = "/api/v1/migration/status";

    /// <summary>With the unit's name behind it.</summary>
    public const string Units = "/api/v1/migration/units/";

    public const string Complete = "/api/v1/migration/complete";

    public const string KeyPrefix = "Key ";
    public const string TokenPrefix = "Bearer ";
}

/// <summary>A device shows the secret that only it knows: its id travels, and would prove nothing.</summary>
public sealed class GTAuthenticationDevice
{
    [Bound(512)] public string deviceId = "";

    public override string ToString() => nameof(GTAuthenticationDevice);
}

public class GTAuthenticationFacebook
{
    [Bound(512)] public string token = "";

    public override string ToString() => GetType().Name;
}

public sealed class GTAuthenticationFacebookLimited : GTAuthenticationFacebook;

public sealed class GTAuthenticationApple : GTAuthenticationFacebook;

/// <summary>A login to the earlier database.</summary>
public sealed class GTSession
{
    public string token = "";

    public override string ToString() => nameof(GTSession);
}

/// <summary>An account of the earlier database.</summary>
public sealed class GSUser
{
    public const string DisplayName = "displayName";

    public string? id;
    public bool finalized;
    public bool migrated;
    public SignedAuthentications authentications = new();
    public KVPair[] customData = [];

    public override string ToString() => RecordJson.Write(this);
}

/// <summary>An account's earlier logins. Only servers read them; the game passes them on.</summary>
public sealed class SignedAuthentications
{
    [Bound(10_000)] public string? authenticationsJson;
    public string? signature;
}

public sealed class KVPair
{
    public string? key;
    public string? value;
}
