using Harbinet.ApiClient;
using Harbinet.ApiClient.CloudMessages;

namespace Harbinet.Sorvel.CloudMessages;

public interface ISorvelCloudMessages
{
    Task SendToken(string userId, string token);

    Task SendPlayerData(string userId, string userName, string language, string timezone);
}

public sealed class SorvelCloudMessagesService : ScriptableService<ISorvelCloudMessages>, ISorvelCloudMessages
{
    CloudMessagesClient? _client;
    string? token;

    public override ISorvelCloudMessages Get()
    {
        // The server takes a player's word for their own target only, and the session is renewed from time to time.
        if (Services.Get<ISorvelClient>().CurrentSession?.AuthToken is { } session && session != token)
        {
            var (apiKey, stage, _, _) = PlatformSettings.GetConfig();
            (_client, token) = (new(apiKey, stage, session, new EngineAPI()), session);
        }

        return this;
    }

    public override bool Exists() => _client is not null;

    public override void TearDown() => (_client, token) = (null, null);

    public Task SendToken(string userId, string token) => _client!.SendToken(userId, token);

    public Task SendPlayerData(string userId, string userName, string language, string timezone) =>
        _client!.SendPlayerData(userId, userName, language, timezone);
}
