using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>What stands for a login with the game's server.</summary>
public sealed record LoginToken(string TokenString, string UserId)
{
    public override string ToString() => UserId;
}

/// <summary>How a login ended: with a token, with an error, or because the player closed the sheet.</summary>
public sealed record LoginResult(LoginToken? AccessToken, string? Error = null, bool Cancelled = false);

/// <summary>The answer to a question about the login's user or another.</summary>
public sealed record LoginAnswer(IReadOnlyDictionary<string, object?> ResultDictionary, string? Error = null, bool Cancelled = false);

/// <summary>
/// The login with name and password on the chosen server. It asks for them once, and keeps only the token that the server gives for them.
/// A token is kept until the player signs out, so a start without a connection costs nobody the login.
/// </summary>
public sealed class LoginService
{
    LoginGrant? login;
    Task<LoginGrant?>? asking;
    bool? expectsLogin;

    static string KnownKey => Preferences.Everywhere(ChosenServer.PreferenceKey("LoginService.HasHadLogin"));

    static string FilePath => Path.Combine(ChosenServer.DataFolder, "login");

    public bool IsInitialized { get; private set; }

    /// <summary>Whether the sheet asks for a login first, or offers a new one. Whoever has signed out here may well come back.</summary>
    public bool ExpectsLogin { get => expectsLogin ?? Preferences.GetInt(KnownKey) == 1; set => expectsLogin = value; }

    /// <summary>The player wants to enter an account code: until that has ended, nobody asks about a login.</summary>
    public bool IsCodeWanted { get; set; }

    public bool IsLoggedIn => CurrentAccessToken is not null;

    public LoginToken? CurrentAccessToken => Login is { } known ? new(known.token, known.loginId) : null;

    /// <summary>As the player has typed it. Nobody else sees it.</summary>
    public string? Name => Login?.name;

    LoginGrant? Login => IsInitialized ? login : null;

    public void Init(Action? done = null)
    {
        if (!IsInitialized)
            login = Read();
        IsInitialized = true;
        done?.Invoke();
    }

    /// <summary>Answers at once where a login is kept; otherwise it asks the player, above whatever shows.</summary>
    public async Task<LoginResult> LogIn()
    {
        Init();
        if (!IsLoggedIn)
        {
            // Two who ask at once wait for one sheet.
            var sheet = asking ??= LoginSheet.Ask(isCreating: !ExpectsLogin);
            var grant = await sheet;
            if (asking == sheet)
            {
                asking = null;
                if (grant is not null)
                    Keep(grant);
            }
        }

        return new(CurrentAccessToken, Cancelled: !IsLoggedIn);
    }

    /// <summary>The account is erased, and its login with it.</summary>
    public void Forget()
    {
        LogOut();
        Preferences.Delete(KnownKey);
    }

    /// <summary>Forgets the token, here and on the server.</summary>
    public void LogOut()
    {
        Init();
        if (login is null)
            return;
        var token = login.token;
        login = null;
        File.Delete(FilePath);
        Revoke(token).Forget();
    }

    /// <summary>Knows of the login's own user, who has neither friends nor a picture there.</summary>
    /// <param name="path">One of the paths that social networks have for these.</param>
    public LoginAnswer Ask(string path) => path.TrimStart('/').Split('?')[0] switch
    {
        "me" when Login is { } me => new(new Dictionary<string, object?> { ["id"] = me.loginId, ["name"] = me.name }),
        "me/friends" when IsLoggedIn => new(new Dictionary<string, object?> { ["data"] = new List<object?>() }),
        var other when other.EndsWith("/picture", StringComparison.Ordinal) => new(new Dictionary<string, object?>()),
        _ => new(new Dictionary<string, object?>(), "Nobody is signed in with name and password."),
    };

    static LoginGrant? Read()
    {
        try
        {
            if (!File.Exists(FilePath))
                return null;
            return Foundation.RecordJson.Read<LoginGrant>(File.ReadAllText(FilePath)) is { token.Length: > 0 } kept ? kept : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            // The reader's message might quote the token.
            Log.Warning($"[Login] {FilePath} can't be read ({error.GetType().Name}), so the player is asked again.");
            return null;
        }
    }

    internal static async Task Revoke(string token)
    {
        try
        {
            await ChosenServer.Line.Request(WebCall.Post(LoginPath.Leave, Foundation.RecordJson.Write(new LoginLeaving(token))));
        }
        catch (ServerUnreachableException error)
        {
            Log.Info($"[Login] The server didn't hear that the login was left, and will let it end by itself: {error.Message}");
        }
    }

    void Keep(LoginGrant grant)
    {
        login = grant;
        Preferences.SetInt(KnownKey, 1);
        PrivateFile.Write(FilePath, System.Text.Encoding.UTF8.GetBytes(Foundation.RecordJson.Write(grant)), patience: 3);
    }
}
