using Harbinet.Analytics;
using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>The trusted clock, for those who must also know whether it can be trusted just now.</summary>
public sealed class ZivazoSafeTimeProvider : ISafeTimeProvider, INowProvider
{
    public DateTime UtcNow => ServiceLocator.NowProvider.UtcNow;

    public DateTime LocalNow => UtcNow.ToLocalTime();

    public (DateTime UtcNow, bool Safe) GetUtcNow() => (UtcNow, ServiceLocator.NowProvider is SafeDateTime { Safe: true });
}
