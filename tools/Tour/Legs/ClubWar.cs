using Harbinet.Club;
using Harbinet.ClubWarTower;
using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>A whole war of two clubs, from before its battles to the chest.</summary>
sealed class ClubWar : Leg
{
    const string Valley = ClubWarPanelControllerV2.SceneName;

    /// <summary>The war begins at midnight.</summary>
    static readonly DateTime Thursday = new(2027, 3, 11, 0, 0, 0, DateTimeKind.Utc);

    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Now = Thursday.AddMinutes(20),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 140);
            player.Wallet.Add("tokens", 186, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        var club = ines.FoundClub("Lantern Aces").id;
        rig.Server.NewClubRobot("Milo", "curls").JoinClub(club);
        var ruby = NewRival(rig);

        you.Open(ClubWarTowerNotInClubController.SceneName).See("no-club", after: 2);
        Join(you, club).Open("HomePanel");
        // That page leads a member on by itself.
        rig.Open(ClubWarTowerNotInClubController.SceneName);
        you.Reach("DefaultInfoPopup").See("what-it-is", after: 5).Back().Reach(Valley).See("before-the-battles", after: 4);

        GoTo(rig, hours: 1.02);
        you.See("meeting", after: 4).See("rivals", after: 3).See("happy-hour", after: 8);
        you.Tap("more swords").Reach("NewPlinkoBuyCurrencyPopup").See("more-swords", after: 2).Back().Reach(Valley);
        Give(rig, 55);
        you.Open("HomePanel").Open(Valley).Wait(3).Tap("tower 3").Reach(AttackTowerSceneController.SceneName).Wait(1)
            .Tap("fewer").See("attack-the-north", after: 1);
        you.Tap("throw").Reach(Valley).See("swords-leave", after: 1.2).See("goals-reached", after: 3.2)
            .See("swords-gather", after: 9).See("swords-fly", after: 2.5).See("north-taken", after: 12);
        Give(rig, 12);
        you.Open("HomePanel").Open(Valley).Wait(3).Tap("tower 0").Reach(AttackTowerSceneController.SceneName).See("attack")
            .Tap("throw").Reach(Valley).Wait(20);

        you.Tap("shields").Reach("TowerClubWarShieldsInfoPopup").See("about-shields", after: 5).Back();
        you.Reach(TowerClubWarShieldSceneController.SceneName).See("no-shields-for-leaders").Back().Reach(Valley);

        // The north stands open for two hours from six o'clock.
        GoTo(rig, hours: 30.5);
        you.Wait(2);
        foreach (var (tower, swords) in ((int, int)[])[(3, 40), (1, 30), (2, 30), (0, 8)])
        {
            rig.Server.Give(ruby.Id, "clubWarSword", swords);
            ruby.Call(ClubWarData.AttackTowerCall, new ClubWarAttack(tower, swords));
        }

        you.See("blow", after: 0.3).See("after-the-blows", after: 4)
            .Tap("scores").Reach(ClubWarScoresPopupController.SceneName).See("own-scores").Tap("rivals").See("rivals-scores").Back();
        you.Reach(Valley).Wait(1).Tap("chest").Reach(ClubWarChestPopupSceneController.SceneName).See("winners-chest").Back();
        you.Reach(Valley).Wait(1).Tap("shields").Reach(TowerClubWarShieldSceneController.SceneName).See("shields")
            .Tap("buy shields").See("sure", after: 1).Tap("confirm").Reach(Valley).See("shields-bought", after: 3);

        GoTo(rig, hours: 95.1);
        you.See("battles-over", after: 4);
        GoTo(rig, hours: 96.01);
        you.Reach(ClubWarTowerEndedController.SceneName).See("result-comes", after: 4).See("result", after: 5)
            .Tap("take the chest").EmptyTheChest();
    }

    internal static Tourist Join(Tourist you, string club)
    {
        ServiceLocator.ClubManager.Join(club, static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        return you.Wait(2);
    }

    /// <summary>Her club is about as strong as the player's, so the two fight each other.</summary>
    static Robot NewRival(GameRig rig)
    {
        var ruby = rig.Server.NewClubRobot("Ruby", "bob");
        rig.Server.NewClubRobot("Jun", "cap").JoinClub(ruby.FoundClub("Royal Jokers", logo: new ClubLogoData(3, 2, 4)).id);
        rig.OnServer(player => player.Server.Player(ruby.Id).Data.Set("tableUnlockPoints", 140));
        ruby.Call(ClubWarData.SetTutorialDoneCall);
        return ruby;
    }

    static void GoTo(GameRig rig, double hours) => rig.Skip(Thursday.AddHours(hours) - rig.Server.Now);

    static void Give(GameRig rig, long swords) => rig.Server.Give(rig.UserId, "clubWarSword", swords);
}

/// <summary>Joins a club that is at war already, and can only watch.</summary>
sealed class LateForTheWar : Leg
{
    public override RigOptions Start => new()
    {
        Now = new(2027, 3, 12, 9, 0, 0, DateTimeKind.Utc),
        Player = static player => player.Data.Set("tableUnlockPoints", 140),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var ines = rig.Server.NewClubRobot("Ines", "bun");
        var club = ines.FoundClub("Lantern Aces").id;
        rig.OnServer(player => player.Server.Player(ines.Id).Data.Set("tableUnlockPoints", 140));
        ines.Call("ClubWar_GetData");
        ClubWar.Join(you, club);
        rig.Open(ClubWarPanelControllerV2.SceneName);
        you.Reach("DefaultInfoPopup").Wait(5).Back().Reach(ClubWarPanelControllerV2.SceneName).See("late", after: 16);
        ServiceLocator.ClubManager.Leave(static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        you.Wait(1).Open("HomePanel");
        rig.Skip(TimeSpan.FromHours(60));
        var own = rig.Server.NewClubRobot("Milo", "curls").FoundClub("Too Late").id;
        ClubWar.Join(you, own).Open(ClubWarPanelControllerV2.SceneName).See("no-rival-left", after: 8);
    }
}
