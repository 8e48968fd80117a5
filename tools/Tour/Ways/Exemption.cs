namespace Harbinet.Tools.Touring;

/// <summary>Something that a way meets and that is no fault.</summary>
/// <param name="Way">The way's name; empty for all.</param>
/// <param name="Place">The beginning of a stop's name; empty for all.</param>
/// <param name="Fault">Words from what would be noted. Empty, nothing counts there, and the way may leave the stop out.</param>
/// <param name="Reason">Why it has to be so.</param>
sealed record Exemption(string Way, string Place, string Fault, string Reason)
{
    const string MenuCloses = "A menu beside a row closes, as the row goes elsewhere.", TimePasses = "It is only there for a moment.";
    const string TowerReturns = "After a turn the tower shows the last open floor.";
    const string Reached = "The tour has scrolled the list until it could click something, which is another place in each shape.";
    const string PlaysOn = "Chance decides how many matches it takes.", MayWin = "Chance decides who wins, and what that brings.";
    const string FeverStays = "The fever's sign stays until the chooser is opened anew.",
        MadeUp = "The times of lessons and galleries are made up.";

    static readonly Exemption[] All =
    [
        new("", nameof(Developers), " lies over ", "Their windows and the button for reports lie over everything."),
        new("", "MonthlyPass", "/play-monthly lies over", "It stands on the plate that tells of the next step."),
        .. new[]
        {
            "AdventureConcluded", "BastilleEventConcluded", "TowerClubWarEnded", "ReindeerCompetitionLost", "ChampionshipConcluded",
        }.Select(static popup =>
            new Exemption(nameof(Overnight), "", $"become '{popup}Popup'", "How something went is told when it ends.")),
        new(nameof(Overnight), "", "become 'MonthlyPassFinalRedeemPopup'", "Last month's chests wait for the player."),
        new(nameof(Overnight), "", "become 'HomeOfferPopup'", "The first visit home on a new day may begin with an offer."),
        new(nameof(Overnight), "", "'WaitingRoomPanel' has become 'MatchScene'", "The match begins."),
        .. new[] { "Events", "PrintShop", "TimeMachine", "Tournaments" }.SelectMany(
            static _ => new[]
            {
                "server did not confirm", "StartMatch not confirmed", "'WaitingRoomPanel' has become 'HomePanel'",
                "Toast exception You couldn’t sit down", "Toast exception Vous n’avez pas pu prendre place à cette table",
            },
            static (leg, fault) =>
                new Exemption(nameof(Overnight), leg, fault, "The event has ended in its waiting room.")),
        new(nameof(Overnight), "Absent", "become 'GenericPopup'", "Whoever plays no card is sent home."),
        new(nameof(Overnight), "", "'AdventureMissionPopup' has become 'EventsPanel'", "Mission and map are over at the same moment."),
        new(nameof(Overnight), "Fire", "'ShortEventsExtensionPopup' has become 'HomePanel'",
            "Both popups speak of the fire that has gone out."),
        new(nameof(Overnight), "HorseRace", "notInRace",
            "What was fed when the computer fell asleep comes too late, and stays in the pantry."),
        new(nameof(Overnight), "Moderation", "still there at 00:00:00", "The player confirms that the suspension was read."),
        new(nameof(Overnight), "Helping", "still there at 00:00:00", "As above, of one that closed the help desk."),
        new(nameof(Overnight), "RestaurantOpening", "still there at 0s: cooking", TimePasses),
        new(nameof(Overnight), "Galleries", "still there at 00:00:00", MadeUp),
        new(nameof(Overnight), "CoinFever", "still there at 0s", FeverStays),
        new(nameof(Overnight), "FullHouse", "still there at 0s", FeverStays),
        new(nameof(Overnight), "NoConnection", "The server ", "It is stopped there, and its clock with it."),
        new(nameof(Overnight), "PrintShop", "'BastilleEventVideoPopup' has become 'EventsPanel'",
            "The press is ready, and the shop has closed as well."),
        new(nameof(Overnight), "Plinko", "become 'ChestV3Panel'", "The ball has landed."),
        new(nameof(Overnight), "RestaurantCooks", "below zero: −2 h", "So much a video takes off a dish."),
        new(nameof(DoubleClicks), nameof(Declaring), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(Harvest), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(Match), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(RaisedStake), "by single clicks", MayWin),
        new(nameof(Turns), "", "UIGame/table/", "Chance deals the cards."),
        new(nameof(Turns), nameof(Harvest), "HomePanel/", MayWin),
        new(nameof(Turns), nameof(Harvest), "restaurant_menu/Badge", MayWin),
        new(nameof(Turns), "", "Reward tiles", TimePasses),
        new(nameof(Turns), "FullHouse-02", "/tables shows something else", TimePasses),
        new(nameof(Turns), "HorseRace-08", "/plate-dark/Scroll shows something else", TimePasses),
        new(nameof(Turns), "", "CurrencyGainedAnimation", TimePasses),
        new(nameof(Turns), "Match-01", "", TimePasses),
        new(nameof(Turns), "", "/tower shows something else", TowerReturns),
        new(nameof(Turns), "RestaurantTower-06", "", TowerReturns),
        new(nameof(Turns), "RestaurantGrowth-03", "", TowerReturns),
        new(nameof(Turns), "RestaurantGrowth-04", "", TowerReturns),
        new(nameof(Turns), "", "/FloorAnimator/", "A cook begins his round anew."),
        new(nameof(Turns), nameof(Helping), "/messages shows something else", "The picture that was sent shows the window as it was."),
        new(nameof(Turns), nameof(Developers), "Scroll", Reached),
        new(nameof(Turns), nameof(Privacy), "/Scroll", Reached),
        new(nameof(Turns), nameof(Shopping), "/shelves shows something else", Reached),
        new(nameof(Turns), "WarAtTheTables-02", "EventsPanel/Area/Area/Scroll shows something else", Reached),
        new(nameof(Turns), "Profile-12", "/Scroll shows something else", Reached),
        new(nameof(Turns), "Friends-09", "", MenuCloses),
        new(nameof(Turns), "Friends-10", "", MenuCloses),
        new(nameof(Turns), "Friends-15", "/UserMenuBaloon", MenuCloses),
        new(nameof(Turns), "Friends-19", "/FriendChatKeyboardController/", "Across, the emoji show without being asked for."),
        new(nameof(Turns), "Friends-20", "/FriendChatKeyboardController/", "As above."),
        new(nameof(Turns), "Friends-21", "/FriendChatKeyboardController/", "As above."),
        new(nameof(Turns), "Clubs-08", "", MenuCloses),
        new(nameof(Turns), "Profile-07", "", "A turn ends the choice of an emoji."),
        new(nameof(Turns), "Profile-08", "", "As above."),
        new(nameof(Turns), "Profile-09", "", "As above."),
    ];

    public static bool LeavesOut(Way way, string stop) => Array.Exists(All, known => known.Fault == "" && known.IsAt(way, stop));

    public static bool Covers(Way way, string place, string fault) =>
        Array.Exists(All, known => known.IsAt(way, place) && fault.Contains(known.Fault, StringComparison.Ordinal));

    bool IsAt(Way way, string place) => (Way == "" || Way == way.Name) && place.StartsWith(Place, StringComparison.Ordinal);
}
