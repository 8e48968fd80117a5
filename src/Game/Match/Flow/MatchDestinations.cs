using Harbinet.Club;
using Harbinet.ClubWarTower;
using Harbinet.Events.Adventure;
using Harbinet.Home;
using Harbinet.Social;
using Harbinet.Tournament;

namespace Zivazo;

/// <summary>Which screen follows a match of each type.</summary>
static class MatchDestinations
{
    public const string Home = HomePanelController.SceneName;
    public const string Chooser = ChooseTablePanelScene.SceneName;

    /// <summary>The screen of the feature whose match it is; nothing for the matches of the table chooser and the lesson.</summary>
    public static string? FeaturePanel(MatchSceneContext match) => match.matchType switch
    {
        MatchType.TOURNAMENT =>
            ServiceLocator.MultiTournamentManager.GetTournamentById(match.tournamentId ?? "")?.GetTournamentGraphScene()
                ?? MultiTournamentSceneController.SceneName,
        // Only an altered game still invites to a match of the older war, whose panel is there only where what nothing uses is loaded, too.
        MatchType.CLUB_WAR => NavigationSystem.IsSceneValid(OlderWarScenes.PanelNow) ? OlderWarScenes.PanelNow : Home,
        MatchType.SUPERV2 => SuperTableV2PanelController.SceneName,
        MatchType.CLUB_CHALLENGE => ClubScene.SceneName,
        MatchType.COUPON_FACTORY => BastilleEventPanelController.SceneName,
        MatchType.ADVENTURE => AdventurePanelController.SceneName,
        MatchType.DUEL => DuelsSceneController.SceneName,
        _ => null,
    };

    /// <summary>Where a player goes who leaves of their own will.</summary>
    public static (string Panel, ISceneContext? Context) Origin(MatchSceneContext match) => match.matchType switch
    {
        MatchType.NORMAL or MatchType.MONTHLY_PASS or MatchType.BOT or MatchType.ADV => (Chooser, CentredOn(match.table!)),
        MatchType.TOURNAMENT => (FeaturePanel(match)!, new TournamentSceneContext(match.tournamentId)),
        _ => (FeaturePanel(match) ?? Home, null),
    };

    public static string AfterFailedStart(MatchSceneContext match) => match.matchType switch
    {
        MatchType.NORMAL => Chooser,
        MatchType.DUEL => Home,
        // Its bracket would give up the seat, which the home offers again.
        MatchType.TOURNAMENT when match.gameSession is not null => Home,
        _ => FeaturePanel(match) ?? Home,
    };

    public static ChooseTableSceneContext CentredOn(GameTable table) => new(table.ShortCode);
}
