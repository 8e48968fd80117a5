/*
 * Adds the analytics services to ServiceLocator as extension members. AnalyticsWrapper goes
 * through Kept, with NewAnalyticsWrapper as the factory that registers three implementations:
 * cloud, Facebook and attribution. StartAnalytics reads the Analytics property and initializes it
 * if it is an AnalyticsController; for another IAnalytics, such as SilentAnalytics, the cast gives
 * null and nothing happens.
 */
using Harbinet.Analytics;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class AnalyticsLocator
{
    extension(ServiceLocator)
    {
        // The setter hands its value to Keep, so a caller can put another IAnalyticsWrapper in
        // place of the built one.
        public static IAnalyticsWrapper AnalyticsWrapper { get => Kept<IAnalyticsWrapper>(NewAnalyticsWrapper); set => Keep(value); }
        public static GameplayAnalyticsSender GameplayAnalyticsSender => Kept<GameplayAnalyticsSender>();

        /// <summary>With the open-app answer. The controller is made now at the latest, so none is ever left holding events back.</summary>
        public static void StartAnalytics(RuzuraDeze user, IReadOnlyDictionary<string, string>? abTests, string[]? audiences) =>
            (ServiceLocator.Analytics as AnalyticsController)?.Initialize(user, abTests, audiences);

        static AnalyticsWrapper NewAnalyticsWrapper()
        {
            var wrapper = new AnalyticsWrapper();
            wrapper.RegisterImplementation(new CloudAnalyticsImplementation(ServiceLocator.MobileAnalytics));
            wrapper.RegisterImplementation(new FacebookAnalyticsImplementation(new("AppEvents")));
            wrapper.RegisterImplementation(new AttributionAnalyticsImplementation());
            return wrapper;
        }
    }
}
