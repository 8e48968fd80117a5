using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>How a request to the earlier backend ended.</summary>
public sealed record GTResponse(string Text, long ResponseCode, string ErrorMessage, bool HasErrors)
{
    public const long ERROR_CODE_USER_NOT_FOUND = 404;
    public const long ERROR_CODE_UNAUTHORIZED = 401;
    public const long ERROR_CODE_INVALID_TOKEN = 400;

    /// <exception cref="ServerUnreachableException">Nothing has answered.</exception>
    /// <exception cref="InvalidOperationException">The request went wrong.</exception>
    public string Require() => !HasErrors ? Text
        : throw (ResponseCode == 0 ? new ServerUnreachableException(ErrorMessage) : new InvalidOperationException(ErrorMessage));
}

/// <summary>The requests of the earlier backend, each with its route.</summary>
public static class GTApi
{
    const string AUTH_PREFIX_KEY = LegacyAddress.KeyPrefix;
    const string AUTH_PREFIX_JWT = LegacyAddress.TokenPrefix;
    const int timeoutSeconds = 15;

    const string routeAuthenticateDevice = LegacyAddress.Device;
    const string routeAuthenticateFacebook = LegacyAddress.Facebook;
    const string routeAuthenticateFacebookLimited = LegacyAddress.FacebookLimited;
    const string routeAuthenticateApple = LegacyAddress.Apple;
    const string routeGetUser = LegacyAddress.Status;
    const string routeDownloadMigrationUnit = LegacyAddress.Units;
    const string routeSetMigrated = LegacyAddress.Complete;

    public static string GetUrl(string endPoint, string route) => endPoint + route;

    /// <param name="secret">The device's: its id proves nothing.</param>
    public static Task<GTResponse> AuthenticateDevice(string serverKey, string endPoint, string secret) =>
        Authenticate(serverKey, endPoint, routeAuthenticateDevice, new GTAuthenticationDevice { deviceId = secret });

    public static Task<GTResponse> AuthenticateFacebook(string serverKey, string endPoint, string token) =>
        Authenticate(serverKey, endPoint, routeAuthenticateFacebook, new GTAuthenticationFacebook { token = token });

    public static Task<GTResponse> AuthenticateFacebookLimited(string serverKey, string endPoint, string token) =>
        Authenticate(serverKey, endPoint, routeAuthenticateFacebookLimited, new GTAuthenticationFacebookLimited { token = token });

    public static Task<GTResponse> AuthenticateApple(string serverKey, string endPoint, string token) =>
        Authenticate(serverKey, endPoint, routeAuthenticateApple, new GTAuthenticationApple { token = token });

    public static async Task<GSUser> GetUser(GTSession session, string endPoint) =>
        RecordJson.Read<GSUser>((await Get(Bearer(session), GetUrl(endPoint, routeGetUser))).Require());

    public static async Task<string> DownloadMigrationUnit(GTSession session, string endPoint, string unitName) =>
        (await Get(Bearer(session), GetUrl(endPoint, routeDownloadMigrationUnit + unitName))).Require();

    public static async Task SetMigrated(GTSession session, string endPoint) =>
        (await Put(Bearer(session), GetUrl(endPoint, routeSetMigrated), "{}")).Require();

    public static Task<GTResponse> Post(string authKey, string url, string json) => Send(WebRequest.Post(url, json), authKey);

    public static Task<GTResponse> Get(string authKey, string url) => Send(WebRequest.Get(url), authKey);

    public static Task<GTResponse> Put(string authKey, string url, string json) => Send(WebRequest.Put(url, json), authKey);

    static Task<GTResponse> Authenticate(string serverKey, string endPoint, string route, object proof) =>
        Post(AUTH_PREFIX_KEY + serverKey, GetUrl(endPoint, route), RecordJson.Write(proof));

    static string Bearer(GTSession session) => AUTH_PREFIX_JWT + session.token;

    static async Task<GTResponse> Send(WebRequest request, string authKey)
    {
        using (request)
        {
            request.TimeOut = timeoutSeconds;
            request.SetHeader("Authorization", authKey).SetHeader("Content-Type", "application/json").Send();
            await Frames.Until(() => request.IsDone);
            return new(request.Text, request.StatusCode, request.Error, !request.IsSuccess);
        }
    }
}
