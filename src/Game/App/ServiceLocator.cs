using Harbinet.Analytics;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Sorvel.Friends;

namespace Zivazo;

/// <summary>The one way to what the whole game shares. Everything is there from the start, if only as an inert service.</summary>
public static class ServiceLocator
{
    public static bool HasInstance => true;

    public static DerivaDezuri MainConfig { get; set; } = new();
    public static IAnalytics Analytics { get; set; } = new SilentAnalytics();
    public static GameplayAnalyticsSender GameplayAnalyticsSender { get; set; } = new();
    public static RpcLogger RpcLogger { get; set; } = new();
    public static IPromiseTimer PromiseTimer { get; set; } = new PromiseTimer();
    public static INowProvider NowProvider { get; set; } = new SystemNowProvider();
    public static INavigationSystem NavigationSystem { get; set; } = new NoNavigation();
    public static IZivazoGameContext GameContext { get; set; } = new ZivazoGameContext();
    public static IRankingsConfig IRankingsConfig { get; set; } = new NoRankings();
    public static AvatarsBundleConfig AvatarsBundleConfig { get; set; } = new();
    public static SocialNetworkManager SocialManager { get; set; } = new();

    /// <summary>Looks that labels all over the game share.</summary>
    public static GenericReferencesContainer References { get; set; } = new();

    /// <summary>The tables of the game's own texts.</summary>
    public static PhraseLocalization? PhraseLocalization { get; set; }

    /// <summary>The signed-in player.</summary>
    public static RuzuraDeze? RuzuraDeze { get; set; }

    /// <summary>Lives in the persistent scene and also runs the routines of services that have no object of their own.</summary>
    public static CurrencyGainedAnimationsController? CgaController { get; set; }

    public static FoodPalaceManager FoodPalaceManager { get; set; } = new();
    public static MultiTournamentManager MultiTournamentManager { get; set; } = new();
    public static RaceManager RaceManager { get; set; } = new();
    public static DuelsDataGetter DuelsDataGetter { get; set; } = new();
    public static MonthlyPassDataGetter MonthlyPassDataGetter { get; set; } = new();
    public static AdventureDataGetter AdventureDataGetter { get; set; } = new();
    public static ShortEventDataGetter ShortEventDataGetter { get; set; } = new();
    public static SuperTableDataGetter SuperTableDataGetter { get; set; } = new();
    public static FTUEManager ftueManager { get; set; } = new();
    public static BanSystemDataModel BanSystemDataModel { get; set; } = new();
    public static ISorvelFriends Friends { get; set; } = new NoFriends();
}
