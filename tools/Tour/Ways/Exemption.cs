namespace Harbinet.Tools.Touring;

/// <summary>Something that a way meets and that is no fault.</summary>
/// <param name="Way">The way's name.</param>
/// <param name="Place">A leg's name, or the beginning of a stop's.</param>
/// <param name="Fault">Words from what would be noted.</param>
/// <param name="Reason">Why it has to be so.</param>
sealed record Exemption(string Way, string Place, string Fault, string Reason)
{
    static readonly Exemption[] All =
    [
        new("Overnight", "", "become 'AdventureConcludedPopup'", "How an event went is told when it ends."),
        new("Overnight", "", "become 'BastilleEventConcludedPopup'", "As above."),
        new("Overnight", "", "become 'TowerClubWarEndedPopup'", "As above."),
        new("Overnight", "", "become 'ShadowWarPersonalStepsEndPopup'", "As above."),
        new("Overnight", "", "become 'ReindeerCompetitionLostPopup'", "As above."),
        new("Overnight", "", "become 'ChampionshipConcludedPopup'", "As above."),
        new("Overnight", "", "become 'MonthlyPassFinalRedeemPopup'", "Last month's chests wait for the player."),
        new("Overnight", "", "become 'HomeOfferPopup'", "The first visit home on a new day may begin with an offer."),
        new("Overnight", "", "'WaitingRoomPanel' has become 'MatchScene'", "The match begins."),
        new("Overnight", "Absent", "become 'GenericPopup'", "Whoever plays no card is sent home."),
        new("Overnight", "ClubWar", "'ClubWarV2Panel' has become 'EventsPanel'", "The way back from the valley leads there."),
        new("Overnight", "LateForTheWar", "'ClubWarV2Panel' has become 'EventsPanel'", "The way back from the valley leads there."),
        new("Overnight", "Events", "'AdventureMissionPopup' has become 'EventsPanel'", "Mission and map are over at the same moment."),
        new("Overnight", "Fire", "'ShortEventsExtensionPopup' has become 'HomePanel'", "Both popups speak of the fire that has gone out."),
        new("Overnight", "Inviting", "Toast exception", "The older invitations tell of their end as of an error."),
        new("Overnight", "NoConnection", "The server is stopped", "No clock runs there."),
        new("Overnight", "Plinko", "become 'ChestV3Panel'", "The ball has landed."),
        new("Overnight", "TimeMachine", "server did not confirm", "The cup has closed while the computer slept in its waiting room."),
        new("Overnight", "TimeMachine", "StartMatch not confirmed", "As above."),
        new("Overnight", "TimeMachine", "Toast exception You couldn’t sit down", "As above."),
        new("Overnight", "Tournaments", "server did not confirm", "The cup has closed while the computer slept in its waiting room."),
        new("Overnight", "Tournaments", "StartMatch not confirmed", "As above."),
        new("Overnight", "Tournaments", "Toast exception You couldn’t sit down", "As above."),
    ];

    public static bool Covers(Way way, string place, string fault) => Array.Exists(All, known =>
        known.Way == way.Name && place.StartsWith(known.Place, StringComparison.Ordinal) && fault.Contains(known.Fault, StringComparison.Ordinal));
}
