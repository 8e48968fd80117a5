namespace Harbinet.ApiClient.CloudMessages;

/// <summary>Tells the service that sends push messages where and how to reach a player.</summary>
public sealed class CloudMessagesClient(RestClient client)
{
    public CloudMessagesClient(Uri baseUri, string token, IPlatformAPI platform)
        : this(new RestClient(baseUri, platform).Header("Authorization", "Bearer " + token)) { }

    public CloudMessagesClient(string apiKey, string stage, string token, IPlatformAPI platform)
        : this(WebAddress.Parse($"/api/v1/{apiKey}/{stage}/"), token, platform) { }

    public RestClient Client => client;

    public Task SendToken(string userId, string token) =>
        client.Call(HttpMethod.Post, $"{Target(userId)}/tokens", null, new SendTokenInput(token));

    public Task SendPlayerData(string userId, string userName, string language, string timezone) =>
        client.Call(HttpMethod.Put, Target(userId), null, new SendPlayerDataInput(userName, language, timezone));

    static string Target(string userId) => "targets/" + Uri.EscapeDataString(userId);
}
