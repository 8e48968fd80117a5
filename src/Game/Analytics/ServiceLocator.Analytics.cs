using Harbinet.Analytics;
using Harbinet.NewHome;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IAnalytics Analytics { get => Kept<IAnalytics>(static () => new AnalyticsController()); set => Keep(value); }
    public static IAnalyticsWrapper AnalyticsWrapper { get => Kept<IAnalyticsWrapper>(NewAnalyticsWrapper); set => Keep(value); }
    public static GameplayAnalyticsSender GameplayAnalyticsSender => Kept<GameplayAnalyticsSender>();
    public static RpcLogger RpcLogger => Kept<RpcLogger>();
    public static MobileAnalytics MobileAnalytics => Kept<MobileAnalytics>();
    public static CrashReports CrashReports => Kept<CrashReports>();

    [AtStart] static NavigationAnalytics NavigationAnalytics => Attached<NavigationAnalytics>();
    [AtStart] static PerformanceReporter PerformanceReporter => Attached<PerformanceReporter>();

    /// <summary>With the open-app answer. The controller is made now at the latest, so none is ever left holding events back.</summary>
    public static void StartAnalytics(RuzuraDeze user, IReadOnlyDictionary<string, string>? abTests, string[]? audiences) =>
        (Analytics as AnalyticsController)?.Initialize(user, abTests, audiences);

    static AnalyticsWrapper NewAnalyticsWrapper()
    {
        var wrapper = new AnalyticsWrapper();
        wrapper.RegisterImplementation(new CloudAnalyticsImplementation(MobileAnalytics));
        wrapper.RegisterImplementation(new FacebookAnalyticsImplementation(new("AppEvents")));
        wrapper.RegisterImplementation(new AttributionAnalyticsImplementation());
        return wrapper;
    }
}
