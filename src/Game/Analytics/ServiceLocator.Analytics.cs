using Harbinet.Analytics;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IAnalytics Analytics { get => Kept<IAnalytics>(static () => new SilentAnalytics()); set => Keep(value); }
    public static GameplayAnalyticsSender GameplayAnalyticsSender => Kept<GameplayAnalyticsSender>();
    public static RpcLogger RpcLogger => Kept<RpcLogger>();
    public static IAnalyticsWrapper AnalyticsWrapper { get => Kept<IAnalyticsWrapper>(static () => new ZivazoV2.FakeImpl.FakeAnalyticsWrapper()); set => Keep(value); }
}
