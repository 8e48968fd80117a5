using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>Signs in to the game's server with the <see cref="LoginService"/>'s token.</summary>
public class FacebookAuthenticationProvider(ISorvelClientV2 client) : IAuthenticationProvider
{
    public const string Name = Identity.Login;

    /// <summary>What a player who closes the sheet has answered.</summary>
    public const string CancelledMessage = "FB Login cancelled";

    protected FacebookLoginResult? facebookLoginResult;
    protected TaskCompletionSource<FacebookLoginResult>? loginTaskCompletionSource;

    public string AccountType => Name;

    public bool MustDisconnectDevice => true;

    public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
        (session, token, retry, cancellation) =>
            client.CallAs(session, AccountCall.Link, Foundation.RecordJson.Write(new Identity(Name, token)), null, retry, cancellation);

    protected static LoginService Service => ServiceLocator.LoginService;

    public async Task<IAuthenticationHandle> Authenticate(params string[] parameters)
    {
        while (true)
        {
            var result = await Login();
            if (result.Cancelled)
                throw new OperationCanceledException(string.IsNullOrEmpty(result.Error) ? CancelledMessage : result.Error);
            if (!string.IsNullOrEmpty(result.Error))
                throw new SocialLoginException(result.Error);
            if (string.IsNullOrEmpty(result.accessToken))
                throw new SocialLoginException("Unknown error");
            try
            {
                var session = await client.SignIn(new(Name, result.accessToken), create: false);
                return new Handle(client, this, result) { Session = session };
            }
            catch (RpcException refusal) when (refusal.StatusCode == CallFailure.Unauthorized)
            {
                // The token has ended, or an account code has taken its place: the player is asked anew.
                Service.LogOut();
                Service.ExpectsLogin = true;
                await ResetAuthentication();
            }
        }
    }

    public async Task<Session?> Renew(params string[] parameters) =>
        Service.CurrentAccessToken is { } known ? await client.SignIn(new(Name, known.TokenString), create: false) : null;

    public async Task ResetAuthentication()
    {
        if (loginTaskCompletionSource is { Task.IsCompleted: false } pending)
            await pending.Task;
        facebookLoginResult = null;
    }

    /// <summary>One login at a time; whoever comes second gets its result.</summary>
    protected virtual async Task<FacebookLoginResult> Login()
    {
        if (loginTaskCompletionSource is { Task.IsCompleted: false } pending)
            return await pending.Task;
        var own = loginTaskCompletionSource = new();
        try
        {
            own.SetResult(facebookLoginResult = new(await Service.LogIn()));
        }
        catch (Exception error)
        {
            own.SetResult(facebookLoginResult = new(new(null, error.Message)));
        }

        return facebookLoginResult;
    }

    protected virtual Task<string> GetDisplayName() =>
        Task.FromResult(Service.Ask("me?fields=name").ResultDictionary.GetValueOrDefault("name") as string ?? "");

    public sealed class FacebookLoginResult(LoginResult answer)
    {
        public readonly string userId = answer.AccessToken?.UserId ?? "";
        public readonly string accessToken = answer.AccessToken?.TokenString ?? "";

        public string? Error => answer.Error;

        public bool Cancelled => answer.Cancelled;
    }

    sealed class Handle(ISorvelClientV2 client, IAuthenticationProvider provider, FacebookLoginResult login)
        : AbstractAuthenticationHandle(client, provider)
    {
        public override string Token => login.accessToken;

        public override string SocialId => login.userId;
    }
}

/// <summary>Signs in with the same token, but asks the player no second time for as long as the last answer was good.</summary>
public sealed class FacebookLimitedAuthenticationProvider(ISorvelClientV2 client) : FacebookAuthenticationProvider(client)
{
    protected override async Task<FacebookLoginResult> Login()
    {
        if (facebookLoginResult is { accessToken.Length: > 0 } known && string.IsNullOrWhiteSpace(known.Error))
            return known;
        Service.Init();
        return await base.Login();
    }
}

/// <summary>Signs in with an account code. One that leads nowhere fails, so it never counts as a login without a player.</summary>
public sealed class HarbinetIdAuthenticationProvider(ISorvelClientV2 client) : IAuthenticationProvider
{
    public const string Name = Identity.Code;

    public string AccountType => Name;

    public bool MustDisconnectDevice => true;

    public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
        static (_, _, _, _) => Task.FromException(new NotSupportedException("An account code can't be linked."));

    public async Task<IAuthenticationHandle> Authenticate(params string[] parameters)
    {
        if (parameters is not [{ Length: > 0 } code, ..])
            throw new ArgumentException("Signing in with a code needs the code.");
        return new Handle(client, this, code) { Session = await client.SignIn(new(Name, code), create: false) };
    }

    sealed class Handle(ISorvelClientV2 client, IAuthenticationProvider provider, string code)
        : AbstractAuthenticationHandle(client, provider)
    {
        public override string Token => code;

        public override SerializedAuthenticationData SerializedAuthenticationData => new(Provider.AccountType, [code]);
    }
}
