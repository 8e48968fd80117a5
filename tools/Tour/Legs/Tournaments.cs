using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>A weekend's cups: the draw of a bracket, a defeat, the victory in both sizes, and the cabinet.</summary>
class Tournaments : Leg
{
    const string List = "MultiTournamentPanel", Small = "TournamentGraphPanel", Large = "TournamentGraph4StepMirroredPanel";

    protected virtual DateTime Friday => new(2027, 3, 12, 10, 0, 0, DateTimeKind.Utc);

    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Now = Friday,
        Player = static player =>
        {
            Events.Open(player);
            player.Wallet.Add("seasonCoupons", 20, "test");
            player.Wallet.Add("tokens", 86, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home-with-a-tournament", after: 2).Tap("events").Reach("EventsPanel")
            .See("events-with-a-tournament", after: 1).Tap("event-Tournament");
        you.Reach(List).See("tournaments", after: 5).Tap("cup before").See("cup-before", after: 1).Tap("play silver");
        you.Reach(Small).See("draw", after: 1.2).See("bracket", after: 5);
        var silver = IdOf(stars: 1);
        Decide(you, rig, silver, Small, isWon: true);
        you.See("round-decided", after: 1.5).See("after-a-round", after: 5);
        Decide(you, rig, silver, Small, isWon: false);
        you.Reach("TournamentLosePopup").See("defeat", after: 6)
            .Tap("continue").See("after-a-defeat", after: 1).Tap("play").See("drawn-again", after: 5);
        for (var round = 0; round < 3; round++)
            Decide(you, rig, silver, Small, isWon: true);
        you.See("tournament-won", after: 6).Tap("play").Reach("TournamentWonPopup")
            .Spot("continue").See("cup-handed-over", after: 1).Tap("continue");
        you.EmptyTheChest().See("chest-of-the-cup", after: 1).Tap("Continue");
        you.Reach(List).See("cup-in-the-cabinet", after: 5).Tap("play gold").Reach(Large).See("large-bracket", after: 6);
        var gold = IdOf(stars: 3);
        for (var round = 0; round < 2; round++)
            Decide(you, rig, gold, Large, isWon: true);
        you.See("large-bracket-after-two-rounds", after: 7);
        for (var round = 0; round < 2; round++)
            Decide(you, rig, gold, Large, isWon: true);
        you.See("large-bracket-won", after: 9);

        // A cabinet as others see it.
        var winner = rig.Server.NewRobot();
        rig.Server.Run(core => core.Player(winner.Id).Record<PlayerTrophies>().trophies =
            [new() { id = "trophy_spade_cup", times = 3, stars = 3 }, new() { id = "trophy_aces_cup", times = 1, stars = 1 }]);
        ServiceLocator.UserManager!.GetUserProfile(winner.Id, static found => ServiceLocator.NavigationSystem.EnqueueNavigation(
            "OtherProfilePopup", new OtherProfileSceneContext { userPromise = found }));
        you.Reach("OtherProfilePopup").Tap("trophies").See("cabinet-of-another-player").Back();
    }

    protected static string IdOf(int stars) => ServiceLocator.MultiTournamentManager.GetTournaments(SettingsController.Mode)
        .Find(it => it.Config.Stars == stars)!.TournamentID;

    /// <summary>From the waiting room, where the match is given up for one that is over at once.</summary>
    protected static void Decide(Tourist you, GameRig rig, string id, string bracket, bool isWon)
    {
        // The teams of a large bracket take longer to their places.
        you.Wait(bracket == Large ? 9 : 6);
        // Nobody leaves once a match is found, and that would take no time here.
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        you.Tap("play").Reach("WaitingRoomPanel").See("waiting-with-the-cup", after: 0.1).Back();
        rig.Line.Delay = null;
        rig.OnServer(player => player.Server.Feature<Server.Competition.Tournaments>().DecideRound(player, id, isWon));
        var tournament = ServiceLocator.MultiTournamentManager.GetTournamentById(id)!;
        tournament.GetTournament();
        you.Wait(1).Open(bracket, tournament.SceneContext);
    }
}

/// <summary>The fourth weekend: the cup is drawn, and once more for tokens.</summary>
sealed class TimeMachine : Tournaments
{
    protected override DateTime Friday => base.Friday.AddDays(7);

    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Open("MultiTournamentPanel");
        you.See("time-machine", after: 5).Tap("play").Reach("TournamentGraphPanel").Wait(5);
        for (var round = 0; round < 3; round++)
            Decide(you, rig, IdOf(stars: 3), "TournamentGraphPanel", isWon: true);
        you.See("time-machine-won", after: 6).Tap("play").Reach("TournamentWonPopup").See("reel", after: 1).Tap("stop");
        you.Spot("draw again").See("cup-drawn", after: 1).Tap("draw again").Spot("stop")
            .Tap("stop").Spot("keep").See("another-cup", after: 1).Tap("keep");
        you.See("cup-won", after: 1.5).Spot("continue").See("prizes-of-the-tournament", after: 1).Tap("continue");
    }
}
