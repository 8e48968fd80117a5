namespace Harbinet.Tools.Touring;

/// <summary>Something that a way meets and that is no fault.</summary>
/// <param name="Way">The way's name.</param>
/// <param name="Place">A leg's name, or the beginning of a stop's.</param>
/// <param name="Fault">Words from what would be noted.</param>
/// <param name="Reason">Why it has to be so.</param>
sealed record Exemption(string Way, string Place, string Fault, string Reason)
{
    const string PlaysOn = "Chance decides how many matches it takes.", MayWin = "Chance decides who wins, and what that brings.";

    static readonly Exemption[] All =
    [
        .. new[]
        {
            "AdventureConcluded", "BastilleEventConcluded", "TowerClubWarEnded", "TowerClubWarPersonalStepsEnd", "ShadowWarPersonalStepsEnd",
            "ReindeerCompetitionLost", "ChampionshipConcluded",
        }.Select(static popup => new Exemption("Overnight", "", $"become '{popup}Popup'", "How something went is told when it ends.")),
        new("Overnight", "", "become 'MonthlyPassFinalRedeemPopup'", "Last month's chests wait for the player."),
        new("Overnight", "", "become 'HomeOfferPopup'", "The first visit home on a new day may begin with an offer."),
        new("Overnight", "", "'WaitingRoomPanel' has become 'MatchScene'", "The match begins."),
        .. new[] { "Events", "PrintShop", "TimeMachine", "Tournaments" }.SelectMany(
            static _ => new[] { "server did not confirm", "StartMatch not confirmed", "Toast exception You couldn’t sit down", "'WaitingRoomPanel' has become 'HomePanel'" },
            static (leg, fault) =>
                new Exemption("Overnight", leg, fault, "The event has ended in its waiting room.")),
        new("Overnight", "Absent", "become 'GenericPopup'", "Whoever plays no card is sent home."),
        new("Overnight", "ClubWar", "'ClubWarV2Panel' has become 'EventsPanel'", "The way back from the valley leads there."),
        new("Overnight", "LateForTheWar", "'ClubWarV2Panel' has become 'EventsPanel'", "As above."),
        new("Overnight", "Events", "'AdventureMissionPopup' has become 'EventsPanel'", "Mission and map are over at the same moment."),
        new("Overnight", "Fire", "'ShortEventsExtensionPopup' has become 'HomePanel'", "Both popups speak of the fire that has gone out."),
        new("Overnight", "HorseRace", "notInRace", "What was fed when the computer fell asleep comes too late, and stays in the pantry."),
        new("Overnight", "Inviting", "Toast exception", "The older invitations tell of their end as of an error."),
        new("Overnight", "NoConnection", "", "No clock runs there."),
        new("Overnight", "Plinko", "become 'ChestV3Panel'", "The ball has landed."),
        new("Overnight", "RestaurantCooks", "below zero: −2 h", "So much a video takes off a dish."),
        new(nameof(DoubleClicks), nameof(Declaring), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(Harvest), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(Match), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(OlderWar), "by single clicks", PlaysOn),
        new(nameof(DoubleClicks), nameof(RaisedStake), "by single clicks", MayWin),
    ];

    public static bool Covers(Way way, string place, string fault) => Array.Exists(All, known =>
        known.Way == way.Name && place.StartsWith(known.Place, StringComparison.Ordinal) && fault.Contains(known.Fault, StringComparison.Ordinal));
}
