using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>The system's own sign-in as one of the social networks. The players' screens don't offer it.</summary>
public sealed class PlayGamesController : BaseSocialNetworkController
{
    const string PersonAddress = "/v1/people/{0}?personFields=photos&key={1}";

    /// <summary>Of the service for pictures; ours needs none.</summary>
    public string KEY = "";

    bool isInited;
    GooglePlus googlePlus = null!;

    public override SocialNetwork SocialNetwork => SocialNetwork.GooglePlus;

    public override string ProviderId => HarbinetIDSocialNetworkController.Provider;

    public override Promise Init()
    {
        if (!isInited)
            googlePlus = new("", "", "");
        isInited = true;
        return Promise.Fulfilled();
    }

    public override Promise<BaseSocialUser?> Login()
    {
        Init();
        if (User is not null && !string.IsNullOrEmpty(AccessToken) && ServiceLocator.LoginService.IsLoggedIn)
            return Promise<BaseSocialUser?>.Fulfilled(User);
        return new((resolve, reject) => googlePlus.Login((isSuccess, user) =>
        {
            if (isSuccess)
                Finish(user!, resolve).Forget();
            else
                reject(new SocialLoginException("The system has signed nobody in."));
        }));
    }

    public override Promise Logout()
    {
        Init();
        googlePlus.Logout();
        return Promise.Fulfilled();
    }

    public override Promise<List<string>> GetFriends()
    {
        Init();
        return Login().Then(_ => new Promise<List<string>>((resolve, _) =>
            googlePlus.GetFriends(friends => resolve(friends.ConvertAll(static friend => friend.userId)))));
    }

    /// <summary>Never fails: whoever can't be seen has no picture.</summary>
    public override Promise<string?> GetUserPicUrl(string? userId) => FetchPicture(userId ?? "").AsPromise();

    async Task Finish(GooglePlusUser user, Action<BaseSocialUser?> resolve)
    {
        AccessToken = googlePlus.GetAccessToken();
        Log.Info("[SocialNetwork] The system has signed the player in.");
        await Frames.Next();
        resolve(User = new() { userId = user.userId, userName = user.userName, userPicUrl = user.userPicUrl });
    }

    async Task<string?> FetchPicture(string userId)
    {
        using var request = WebRequest.Get(string.Format(PersonAddress, Uri.EscapeDataString(userId), KEY));
        await request.ToTask();
        try
        {
            if (request.IsSuccess && request.Text.Length > 0)
                return RecordJson.Read<PicUrlResponse>(request.Text).photos.FirstOrDefault()?.url ?? "";
            Log.Error("A picture's address is not known: " + request.Error);
        }
        catch (System.Text.Json.JsonException error)
        {
            Log.Exception(error);
        }

        return "";
    }

    public sealed class PicUrlResponse
    {
        public List<PicUrlImage> photos = [];

        public sealed class PicUrlImage
        {
            public string url = "";
        }
    }

    public sealed class GoogleUserInfoResponse
    {
        public string gender = "";
        public string birthday = "";
    }
}
