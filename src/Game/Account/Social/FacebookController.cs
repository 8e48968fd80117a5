using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>The login with name and password, as the social networks' screens know it.</summary>
public class FacebookController : BaseSocialNetworkController
{
    /// <summary>One attempt in each run of the game.</summary>
    static Promise FbInit => ServiceLocator.Kept<Initialisation>().Promise;

    public override SocialNetwork SocialNetwork => SocialNetwork.Facebook;

    public override string ProviderId => FacebookAuthenticationProvider.Name;

    public override string? AccessToken
    {
        get => Service.CurrentAccessToken?.TokenString;
        set { }
    }

    protected static LoginService Service => ServiceLocator.LoginService;

    /// <summary>Where nobody has been asked, nobody has refused.</summary>
    internal static bool MayFollow => Services.GetIfRegistered<IATTService>()?.IsStatusAuthorized() != false;

    public override Promise Init() => FbInit;

    public override Promise<BaseSocialUser?> Login()
    {
        if (!MayFollow)
        {
            ExceptionHandler.HandleException(new InvalidOperationException("Attempted FB Login without ATT consent"));
            return Promise<BaseSocialUser?>.Fulfilled(new());
        }

        return Init().Then(() => AskAndQuery().AsPromise());

        async Task<BaseSocialUser?> AskAndQuery()
        {
            if (Service.IsLoggedIn && User is not null)
                return User;
            var result = await Service.LogIn();
            if (!string.IsNullOrEmpty(result.Error))
                throw new SocialLoginException(result.Error);
            if (result.Cancelled)
                throw new OperationCanceledException("Facebook Login Canceled");
            return User = Query();
        }
    }

    public override Promise Logout() => Init().Then(() =>
    {
        if (Service.IsLoggedIn)
            Service.LogOut();
    });

    public override Promise<List<string>> GetFriends()
    {
        if (!MayFollow)
        {
            ExceptionHandler.HandleException(new InvalidOperationException("Attempted FB GetFriends without ATT consent"));
            return Promise<List<string>>.Fulfilled([]);
        }

        return Login().Then(_ => ReadFriends(Require(Service.Ask("/me/friends?fields=id"), "Facebook Get Friends")));
    }

    public override Promise<string?> GetUserPicUrl(string? userId)
    {
        if (string.IsNullOrEmpty(userId))
            return Promise<string?>.Fulfilled(null);
        return Init().Then(() => PictureIn(Service.Ask($"/{userId}/picture?redirect=false&height=128&width=128")));
    }

    static List<string> ReadFriends(LoginAnswer answer) =>
    [
        .. (answer.ResultDictionary.GetValueOrDefault("data") as IEnumerable<object?> ?? [])
            .Select(static friend => (friend as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault("id") as string).OfType<string>(),
    ];

    static string? PictureIn(LoginAnswer answer) =>
        answer.Error is null or "" || answer.Error.Equals("null", StringComparison.OrdinalIgnoreCase)
            ? (answer.ResultDictionary.GetValueOrDefault("data") as IReadOnlyDictionary<string, object?>)
                ?.GetValueOrDefault("url") as string ?? ""
            : "";

    static LoginAnswer Require(LoginAnswer answer, string operation) =>
        !string.IsNullOrEmpty(answer.Error) ? throw new SocialOperationException(operation, answer.Error)
        : answer.Cancelled ? throw new OperationCanceledException(operation + " Canceled") : answer;

    static BaseSocialUser Query()
    {
        var answer = Require(Service.Ask("/me?fields=id,name,picture.fields(url)"), "Facebook Get User Data").ResultDictionary;
        return new()
        {
            userId = answer.GetValueOrDefault("id") as string,
            userName = answer.GetValueOrDefault("name") as string,
            userPicUrl = (answer.GetValueOrDefault("picture") as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault("url") as string,
        };
    }

    sealed class Initialisation
    {
        public Promise Promise { get; } = new((resolve, reject) => Service.Init(() =>
        {
            if (Service.IsInitialized)
                resolve();
            else
                reject(new SocialInitException("Facebook Init Failure"));
        }));
    }
}

/// <summary>The login of a player who isn't to be followed: only who it is, and no friends.</summary>
public sealed class FacebookLimitedConnector : FacebookController
{
    public override SocialNetwork SocialNetwork => SocialNetwork.FacebookLimited;

    public override string? AccessToken
    {
        get => User?.userId;
        set { }
    }

    public override BaseSocialUser? User
    {
        get => base.User ??= Current();
        set => base.User = value;
    }

    public override Promise<BaseSocialUser?> Login() => LogInLimited().AsPromise();

    public override Promise<List<string>> GetFriends() => Promise<List<string>>.Fulfilled([]);

    static BaseSocialUser? Current() =>
        Service.CurrentAccessToken is { } token ? new() { userId = token.UserId, userName = Service.Name } : null;

    async Task<BaseSocialUser?> LogInLimited()
    {
        await Frames.Until(static () => Service.IsInitialized);
        if (User is { userId.Length: > 0 } known)
            return known;
        var result = await Service.LogIn();
        return User ?? throw new SocialLoginException(
            "FB limited couldn't login: " + (string.IsNullOrEmpty(result.Error) ? "no error" : result.Error));
    }
}
