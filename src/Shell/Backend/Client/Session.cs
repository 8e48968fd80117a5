using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>A player's login on one server. Its dates are the device's, whose clock may be hours from the server's.</summary>
public sealed record Session(
    string UserId, string Username, string AuthToken, string RefreshToken, DateTime Expires, DateTime RefreshExpires)
{
    const string Key = "SorvelSession";

    /// <summary>
    /// Whether this device has a player at another address, which may be the same server's. The home server has only one.
    /// </summary>
    public static bool IsKnownElsewhere => ChosenServer.Address is not null
        && Preferences.Keys.Any(static key => key.StartsWith($"{Key}@", StringComparison.Ordinal) && key != StoreKey);

    static string StoreKey => Preferences.Everywhere(ChosenServer.PreferenceKey(Key));

    /// <summary>The login of the last run on this server.</summary>
    public static Session? Stored
    {
        get => StoredRecord.Read<Session>(StoreKey);
        set => StoredRecord.Write(StoreKey, value);
    }

    internal static Session Of(SessionGrant grant)
    {
        var ahead = Time.UtcNow - (grant.now ?? Time.UtcNow);
        return new(grant.userId, grant.username, grant.token, grant.refreshToken, grant.expires + ahead, grant.refreshExpires + ahead);
    }

    /// <summary>Never shows the tokens.</summary>
    public override string ToString() => $"Session of {Username} ({UserId})";
}

/// <summary>A record as JSON among the preferences.</summary>
public static class StoredRecord
{
    /// <summary>Nothing where nothing readable is stored.</summary>
    public static T? Read<T>(string key) where T : class
    {
        try
        {
            return Preferences.GetString(key) is { Length: > 0 } json ? RecordJson.Read<T>(json) : null;
        }
        catch (System.Text.Json.JsonException)
        {
            // The reader's message might quote a token.
            Log.Warning($"The preference {key} can't be read and counts as missing.");
            return null;
        }
    }

    public static void Write(string key, object? record)
    {
        if (record is null)
            Preferences.Delete(key);
        else
            Preferences.SetString(key, RecordJson.Write(record));
    }
}
