using Harbinet.Foundation;

namespace Harbinet.Protocol;

/// <summary>A proof of who somebody is.</summary>
public sealed record Identity(string provider, [property: Bound(512)] string secret)
{
    /// <summary>With a random text of at least 32 characters that only the device knows.</summary>
    public const string Device = "Device";

    /// <summary>With the token of a <see cref="LoginGrant"/>.</summary>
    public const string Login = "Facebook";

    /// <summary>With a code from whoever runs the server. It signs in, but can't be linked.</summary>
    public const string Code = "HarbinetId";

    /// <summary>With the token of a login to an earlier database.</summary>
    public const string Earlier = "Gamaserin";

    public override string ToString() => provider;
}

/// <param name="create">Whether to make an account when none has this identity.</param>
/// <param name="serverKey">Needed only by a server whose settings name one.</param>
public sealed record SignInRequest(Identity identity, bool create, string serverKey = "")
{
    public override string ToString() => $"Sign-in by {identity}";
}

public sealed record RefreshRequest(string refreshToken)
{
    public override string ToString() => "Refresh";
}

/// <param name="created">The account was made by this sign-in.</param>
/// <param name="now">The server's time, by which the other dates count. Earlier servers don't tell it.</param>
public sealed record SessionGrant(
    string token, string refreshToken, DateTime expires, DateTime refreshExpires, string userId, string username, bool created,
    DateTime? now = null)
{
    public override string ToString() => $"Session of {userId}";
}
