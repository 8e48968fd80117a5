namespace Harbinet.Protocol;

public static class AccountCall
{
    /// <summary>Nothing, for an <see cref="AccountInfo"/>.</summary>
    public const string Get = "Account_Get";

    /// <summary>An <see cref="AccountChange"/>.</summary>
    public const string Update = "Account_Update";

    /// <summary>An <see cref="Identity"/>; fails with 409 when it belongs to another account.</summary>
    public const string Link = "Account_Link";

    /// <summary>An <see cref="Identity"/>; fails with 403 when it is the account's last.</summary>
    public const string Unlink = "Account_Unlink";
}

/// <param name="providers">One entry for each linked identity.</param>
/// <param name="devices">The ids of the devices that have held the account.</param>
public sealed record AccountInfo(
    string userId, string username, string displayName, string avatarUrl, string language, string location, string timezone,
    DateTime created, string[] providers, string[] devices);

/// <summary>What is null stays as it is: write it with <c>RecordJson.WriteSet</c>.</summary>
public sealed record AccountChange(
    string? username = null, string? displayName = null, string? avatarUrl = null, string? language = null, string? location = null,
    string? timezone = null);
