using Harbinet.Account;
using Harbinet.Ads;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Sorvel.CloudMessages;
using Zivazo;

namespace Harbinet.Analytics;

public static class AnalyticsServices
{
    /// <summary>The collector's client, attribution and the push service, for the registrar on the given object.</summary>
    public static object[] Providers(SceneObject holder) =>
    [
        new DefaultServiceProvider<IConsentService>(static () => new ConsentService()),
        holder.AddComponent<AttributionManager>(),
        new HarbinetAnalyticsProvider(new ZivazoSafeTimeProvider()),
        new SorvelCloudMessagesService(),
    ];
}
