using Harbinet.Account;

namespace Harbinet.Analytics;

/// <summary>Events go to the server that the game plays on, and wait in a queue of that server's.</summary>
public sealed class HarbinetAnalyticsProvider(ISafeTimeProvider safeTimeProvider) : LazyScriptableService<HarbinetAnalytics>
{
    public override void TearDown()
    {
        instance?.Dispose();
        base.TearDown();
    }

    protected override HarbinetAnalytics CreateInstance() =>
        new(new ZivazoAnalyticsEndpointProvider().GetEndpointUrl(), safeTimeProvider, new()
        {
            // A moment's wait gathers the events of one action into one post.
            waitSecondsBeforeSendBatch = 1,
            persistence = new TavrinAnalyticsPersistence(ChosenServer.PreferenceKey(AnalyticsPreferencesPersistence.DefaultRoot)),
        });
}

public sealed class ZivazoAnalyticsEndpointProvider : AbstractEndpointGetter
{
    public readonly string live = AddressOf("live"), preview = AddressOf("preview");

    public override string GetEndpointUrl() => Services.Get<ISorvelClientV2>().IsLive ? live : preview;

    static string AddressOf(string stage) => $"/api/v3/{PlatformSettings.live.apiKey}/{stage}/events";
}
