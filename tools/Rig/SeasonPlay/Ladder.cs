namespace Harbinet.Tools.SeasonPlay;

/// <summary>A feature, and how it shows that the player has got to it.</summary>
/// <param name="Points">The table-unlock points that open it; none for what is there from the start.</param>
/// <param name="Signs">Scenes that came to the front, or buttons that were pressed, as "scene/button". One of them will do.</param>
public sealed record Rung(string Feature, int Points, params string[] Signs)
{
    /// <summary>What opens when, on the way through the game.</summary>
    public static IReadOnlyList<Rung> Ladder { get; } =
    [
        new("settings", 0, "SettingsPanel"),
        new("help desk", 0, "HelpDesk"),
        new("fun castle", 0, "FunPanel"),
        new("scratch tickets", 0, "TicketsPanel"),
        new("red or black", 0, "RedOrBlackPanel"),
        new("friends", 0, "FriendsPanel"),
        new("missions", 0, "DailyMissionsPanel"),
        new("pass", 6, "MonthlyPassV2Panel"),
        new("championship", 10, "ChampionshipPanel"),
        new("leaderboards", 10, "LeaderboardsPanel", "LeaderboardsScenePanel"),
        new("events", 10, "EventsPanel"),
        new("duels", 10, "DuelsPanel"),
        new("restaurant", 15, "FoodPalaceV2DefaultPanel", "FoodPalaceV2TutorialPanel"),
        new("fire", 20, "ShortEventsPopup"),
        new("albums", 25, "CollectablesPanel"),
        new("adventure", 30, "AdventurePanel"),
        new("tournaments", 30, "MultiTournamentPanel"),
        new("clubs", 36, "ClubPanel"),
        new("safe", 42, "SafePanel"),
        new("plinko", 50, "NewPlinkoPanel"),
        new("wheel", 56, "HomeOfferPopup/buy freeSpin"),
        new("factory", 62, "BastilleEventPanel"),
        new("horse race", 70, "HorseRacePanel"),
        new("coin fever", 90, "CoinsFeverStartInfoPopup"),
        new("club war", 130, "ClubWarV2Panel"),
    ];
}
