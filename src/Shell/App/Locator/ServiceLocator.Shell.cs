/*
 * Adds the shell's own services to the locator as static properties, each of which fetches its
 * service by type when read. Components such as Dispatcher go through Attached, and plain objects
 * through Kept. Properties with a setter let a caller put another implementation in place through
 * Keep. LocatorMembers finds all these properties by reflection.
 */
using Harbinet.Analytics;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.NewHome;
using Harbinet.Protocol;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart]
    public static INavigationSystem NavigationSystem
    {
        // One that was set before wins; only without it is the standard system attached and set up
        // by the callback.
        get => Existing<INavigationSystem>() ?? Attached<NavigationSystem>(static navigation =>
        {
            // Preloads the home panel only where that scene is registered, while the history is
            // reset at it in either case.
            navigation.preloadedScenes = SceneManager.IsRegistered("HomePanel") ? [new("HomePanel")] : [];
            navigation.resetHistoryScenes = ["HomePanel"];
        });
        set => Keep(value);
    }

    [AtStart] public static AssetBundleManagerV2 AssetBundleManager => Attached<AssetBundleManagerV2>();

    /// <summary>The trusted clock; the device's own where the game has not started.</summary>
    public static INowProvider NowProvider
    {
        // Tries three sources in order: a provider already there, then SafeDateTime if the locator
        // has an instance, and otherwise the system clock.
        get => Existing<INowProvider>() ?? (HasInstance ? SafeDateTime : Kept<SystemNowProvider>());
        set => Keep(value);
    }

    /// <summary>The way to the game's server, for its web services too.</summary>
    public static IServerLine ServerLine => ChosenServer.Line;

    [AtStart] public static SafeDateTime SafeDateTime => Attached<SafeDateTime>();
    public static ReadingTime ReadingTime => Kept<ReadingTime>();
    public static IPromiseTimer PromiseTimer => Kept<PromiseTimer>();
    public static VersionControlDataGetter VersionControl => Kept<VersionControlDataGetter>();
    public static CameraModeEvent CameraModeEvent => Kept<CameraModeEvent>();
    public static EngineScheduler EngineScheduler => Attached<EngineScheduler>();
    public static PhraseLocalization PhraseLocalization => SharedParts.Localization;

    /// <summary>Looks that labels all over the game share.</summary>
    public static GenericReferencesContainer References => Kept<GenericReferencesContainer>();

    /// <summary>Made at the start, since other threads ask for it.</summary>
    [AtStart] public static Dispatcher Dispatcher => Attached<Dispatcher>();

    [AtStart] public static IAppLifecycleManager AppLifecycleManager => Attached<AppLifecycleManager>();

    /// <summary>
    /// Hands over the method itself, not its result, so that reading the property need not make new
    /// analytics each time.
    /// </summary>
    public static IAnalytics Analytics { get => Kept(Features.NewAnalytics); set => Keep(value); }
    public static RpcLogger RpcLogger => Kept<RpcLogger>();
    public static MobileAnalytics MobileAnalytics => Kept<MobileAnalytics>();
    [AtStart] public static CrashReports CrashReports => Kept<CrashReports>();
    /// <summary>
    /// Private, yet within reach of LocatorMembers, whose search includes members that aren't
    /// public.
    /// </summary>
    [AtStart] static NavigationAnalytics NavigationAnalytics => Attached<NavigationAnalytics>();
    [AtStart] static PerformanceReporter PerformanceReporter => Attached<PerformanceReporter>();
}
