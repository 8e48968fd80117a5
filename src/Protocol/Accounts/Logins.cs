using Harbinet.Foundation;

namespace Harbinet.Protocol;

/// <summary>Logins with a name and a password. A refusal is a <see cref="LoginRefusal"/>.</summary>
public static class LoginPath
{
    /// <summary>
    /// POST a <see cref="LoginRequest"/> for a <see cref="LoginGrant"/>. A login that exists is entered if the password is its own.
    /// </summary>
    public const string Create = "/logins/create";

    /// <summary>The same, for a login that exists.</summary>
    public const string Enter = "/logins/enter";

    /// <summary>POST a <see cref="LoginLeaving"/>: its token is worth nothing any more.</summary>
    public const string Leave = "/logins/leave";
}

/// <param name="serverKey">Needed only by a server whose settings name one.</param>
public sealed record LoginRequest(string name, [property: Bound(4 * LoginRules.LongestPassword)] string password, string serverKey = "")
{
    public override string ToString() => nameof(LoginRequest);
}

/// <param name="token">Stands for the login from now on, so the password needn't be kept.</param>
/// <param name="loginId">Random, and known to other players.</param>
public sealed record LoginGrant(string token, string loginId, string name)
{
    public override string ToString() => nameof(LoginGrant);
}

public sealed record LoginLeaving(string token)
{
    public override string ToString() => nameof(LoginLeaving);
}

/// <param name="seconds">How long to wait before the next try; 0 when that would change nothing.</param>
public sealed record LoginRefusal(int status, string message, int seconds = 0)
{
    public const int NameTaken = 409;
}

/// <summary>What names and passwords look like.</summary>
public static class LoginRules
{
    public const int ShortestName = 3, LongestName = 24, ShortestPassword = 8, LongestPassword = 128;

    /// <summary>As it is compared and kept; nothing for what is no name.</summary>
    public static string? Name(string? typed)
    {
        var name = Normal(typed, System.Text.NormalizationForm.FormKC)?.Trim();
        return name is { Length: >= ShortestName and <= LongestName }
            && name.EnumerateRunes().All(static sign => System.Text.Rune.IsLetterOrDigit(sign) || sign.Value is '-' or '_' or '.')
            ? name
            : null;
    }

    /// <summary>One password gives one text, however the keyboard puts its accents together.</summary>
    public static string? Password(string? typed) =>
        Normal(typed, System.Text.NormalizationForm.FormC) is { Length: >= ShortestPassword and <= LongestPassword } password
            ? password
            : null;

    /// <summary>The server runs without the tables for this, and takes what the game has made of the text.</summary>
    static string? Normal(string? text, System.Text.NormalizationForm form)
    {
        try
        {
            return text?.Normalize(form);
        }
        catch (ArgumentException)
        {
            // Half a character.
            return null;
        }
    }
}
