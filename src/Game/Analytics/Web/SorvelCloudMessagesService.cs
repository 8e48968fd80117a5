/*
 * Offers the cloud message calls as a service that creates its client on demand. Get has to run
 * first, since both send methods pass straight through to the client it creates. TearDown drops
 * that client, and the next Get builds a new one.
 */
using Harbinet.ApiClient;
using Harbinet.ApiClient.CloudMessages;
using Harbinet.App;
using Zivazo;

namespace Harbinet.Sorvel.CloudMessages;

public interface ISorvelCloudMessages
{
    Task SendToken(string userId, string token);

    Task SendPlayerData(string userId, string userName, string language, string timezone);
}

public sealed class SorvelCloudMessagesService : ScriptableService<ISorvelCloudMessages>, ISorvelCloudMessages
{
    CloudMessagesClient? _client;

    public override ISorvelCloudMessages Get()
    {
        var (apiKey, stage, _, jwt) = PlatformSettings.GetConfig();
        // The configuration is read on each call but used only while there is no client, so
        // changed settings take effect after TearDown.
        _client ??= new(apiKey, stage, jwt, new EngineAPI());
        return this;
    }

    public override bool Exists() => _client is not null;

    public override void TearDown() => _client = null;

    public Task SendToken(string userId, string token) => _client!.SendToken(userId, token);

    public Task SendPlayerData(string userId, string userName, string language, string timezone) =>
        _client!.SendPlayerData(userId, userName, language, timezone);
}
