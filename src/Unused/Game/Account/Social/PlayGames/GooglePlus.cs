using Harbinet.Foundation;

namespace Harbinet.Account;

public sealed class GooglePlusUser
{
    public string userId = "";
    public string userName = "";
    public string? userPicUrl;
    public string? userEmail;

    public override string ToString() => $"Id:{userId} Name:{userName}\nPic:{userPicUrl} Email:{userEmail}";
}

/// <summary>A sign-in that belongs to the system under the game.</summary>
public interface IGooglePlusImplementation
{
    void Login(Action<bool, GooglePlusUser?> callback);

    void Logout();

    void GetFriends(Action<List<GooglePlusUser>> callback);

    /// <summary>What the server takes for an access token.</summary>
    string? GetServerAuthCode();
}

/// <summary>Signs in by way of the system, and trades its code for an access token.</summary>
public sealed class GooglePlus(string clientId, string clientSecret, string redirectUri)
{
    const string TokenAddress = "/oauth2/v4/token";

    readonly IGooglePlusImplementation implementation = new AndroidImplementation(clientId);
    string accessToken = "";

    public void Login(Action<bool, GooglePlusUser?> callback) => implementation.Login((isSuccess, user) => Threader.RunOnUIThread(() =>
    {
        if (isSuccess)
            FetchToken(user, callback).Forget();
        else
            callback(false, user);
    }));

    public void Logout() => implementation.Logout();

    public string GetAccessToken() => accessToken;

    public void GetFriends(Action<List<GooglePlusUser>> callback) => implementation.GetFriends(callback);

    async Task FetchToken(GooglePlusUser? user, Action<bool, GooglePlusUser?> callback)
    {
        (string Name, string? Value)[] fields =
        [
            ("code", implementation.GetServerAuthCode()), ("redirect_uri", redirectUri),
            ("client_id", clientId), ("client_secret", clientSecret),
            ("grant_type", "authorization_code"),
        ];
        using var request = WebRequest.Post(
            TokenAddress, string.Join('&', fields.Select(static field => $"{field.Name}={Uri.EscapeDataString(field.Value ?? "")}")),
            "application/x-www-form-urlencoded");
        await request.ToTask();
        var token = request.IsSuccess ? RecordJson.Read<GoogleApiTokenResponse>(request.Text).access_token : "";
        if (string.IsNullOrEmpty(token))
        {
            Log.Error("No access token has come: " + request.Error);
            callback(false, null);
            return;
        }

        accessToken = token;
        callback(true, user);
    }

    public sealed class GoogleApiTokenResponse
    {
        public string access_token = "";
        public string token_type = "";
        public int expires_in;
        public string id_token = "";
    }

    public sealed class PeopleRequestResponse
    {
        public string nextPageToken = "";
        public List<People> connections = [];
    }

    public sealed class People
    {
        public string id = "";
        public string displayName = "";
        public Image image = new();
    }

    public sealed class Image
    {
        public string url = "";
    }
}

/// <summary>No system that the game runs on has such a sign-in, so the login with name and password stands in for it.</summary>
public sealed class AndroidImplementation(string serverClientId) : IGooglePlusImplementation
{
    static LoginService Service => ServiceLocator.LoginService;

    /// <summary>The app by which the system's accounts would know the game.</summary>
    public string ServerClientId => serverClientId;

    public void Login(Action<bool, GooglePlusUser?> callback) => LogIn(new LoginResult(callback)).Forget();

    public void Logout() => Service.LogOut();

    public string? GetServerAuthCode() => Service.CurrentAccessToken?.TokenString;

    public void GetFriends(Action<List<GooglePlusUser>> callback) => new FriendsResult(callback).OnGetFriendsCompleted([]);

    static async Task LogIn(LoginResult result)
    {
        var login = await Service.LogIn();
        result.OnLoginCompleted(login.AccessToken is not null, login.AccessToken?.UserId ?? "", Service.Name ?? "", null, null);
    }

    public sealed class LoginResult(Action<bool, GooglePlusUser?> callback)
    {
        public void OnLoginCompleted(bool success, string userId, string userName, string? userPicUrl, string? userEmail) =>
            callback(success, new() { userId = userId, userName = userName, userPicUrl = userPicUrl, userEmail = userEmail });
    }

    public sealed class FriendsResult(Action<List<GooglePlusUser>> callback)
    {
        public void OnGetFriendsCompleted(List<GooglePlusUser> friends) => callback(friends);
    }
}
