using Harbinet.Foundation;

namespace Harbinet.Account;

public static class MigrationCall
{
    /// <summary><see cref="SignedAuthentications"/> or nothing, for a <see cref="MigrationStatus"/>.</summary>
    public const string GetStatus = "getMigrationStatus";

    /// <summary>A unit's text as it was downloaded.</summary>
    public const string UploadUnit = "uploadMigrationUnit";

    public const string SetMigrated = "setMigrated";

    /// <summary>A <see cref="GetDevicePlayersRequest"/> for a <see cref="GetDevicePlayersResponse"/>.</summary>
    public const string GetDevicePlayers = "Migration_GetDevicePlayers";
}

/// <summary>A login as both servers name it.</summary>
public class AuthMethod : IEquatable<AuthMethod>
{
    public string? authType;

    /// <summary>The login's id, never what proves it.</summary>
    public string? socialId;

    public string[] parameters = [];

    /// <summary>The parameters make no difference.</summary>
    public bool Equals(AuthMethod? other) => other is not null && authType == other.authType && socialId == other.socialId;

    public sealed override bool Equals(object? obj) => Equals(obj as AuthMethod);

    public sealed override int GetHashCode() => ((authType?.GetHashCode() ?? 0) * 397) ^ (socialId?.GetHashCode() ?? 0);
}

/// <summary>An earlier login that the player is to keep.</summary>
public sealed class ExpectedAuthMethod : AuthMethod
{
    /// <summary>It signs in to the new account already.</summary>
    public bool connected;
}

/// <summary>How far an account has been moved.</summary>
public sealed class MigrationStatus
{
    public MigrationConfig config = new();
    public bool migrated;
    public string[] unitsMigrated = [];
    public int migratedNumber;
    public ExpectedAuthMethod[] expectedAuthentications = [];
    public int totalAuths;

    /// <summary>The earlier account that this one is bound to.</summary>
    public string? gsUserId;

    public override string ToString() => RecordJson.Write(this);
}

public sealed class MigrationConfig
{
    public MigrationUnit[] allUnits = [];
    public int maxParallelDownloads;
    public int maxParallelUploads;
    public int maxRetryDownloads;
    public int maxRetryUploads;
}

public sealed class MigrationUnit
{
    public string? name;
    public int priority;
}

public sealed class GetDevicePlayersRequest
{
    public string? deviceId;
    public bool includeMigrated;

    public override string ToString() => RecordJson.Write(this);
}

public sealed class GetDevicePlayersResponse
{
    public DevicePlayerInfo[]? players;
}

/// <summary>Another account that this device has held.</summary>
public sealed class DevicePlayerInfo
{
    public string? id;
    public string? displayName;

    /// <summary>"FB" for one with a login, otherwise empty.</summary>
    public string? social;

    public int level;
    public bool migrated;
}
