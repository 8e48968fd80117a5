using Harbinet.ClubWarTower;
using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Tools.Touring;
using Harbinet.Ui;
using Zivazo;

namespace Harbinet.Tests;

/// <summary>The older war, which only its gallery leads to: the lesson, and a battle at a table.</summary>
sealed class OlderWar : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450, Now = new(2027, 3, 11, 1, 10, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 140);
            player.Wallet.Add("tokens", 186, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        var club = rig.Server.NewClubRobot("Ines", "bun").FoundClub("Lantern Aces").id;
        ServiceLocator.MainConfig.towerClubWar.isShadowWarEnabled = true;
        you.Open("Gallery.ClubWar")
            .Tap("older war").Reach(ClubWarTowerNotInClubController.ShadowSceneName).See("no-club-by-night", after: 2);
        ServiceLocator.MainConfig.towerClubWar.isShadowWarEnabled = false;
        you.Open("Gallery.ClubWar").Tap("older war").Reach(ClubWarTowerNotInClubController.SceneName).Open("RedOrBlackInfoPopup");
        // It leads on as soon as it is in front again.
        ClubWar.Join(you, club).Back().Reach(ClubWarTowerTutorialController.SceneName);
        you.Open("Gallery.ClubWar").See("gallery").Tap("lesson by day")
            .Reach(ClubWarTowerTutorialController.SceneName).See("lesson-tower", after: 4).Tap("tower 1");
        you.See("lesson-attack", after: 2).Tap("play").See("lesson-swords", after: 3);
        for (var step = 2; step <= 8; step++)
            you.Spot("go on").See($"lesson-{step}", after: 2.5).Tap("go on");
        you.Reach("TowerClubWarPanel").See("older-war", after: 16);
        // Ten swords in all reach a goal whose gift waits until the war is over.
        rig.Server.Give(rig.UserId, "clubWarSword", 9);
        ServiceLocator.ClubWarDataModel.AttackTowerRPC(1, 9).Forget();
        you.Wait(2);
        you.Tap("goals").See("older-goals", after: 1).Tap("close goals").Wait(1)
            .Tap("war prize").See("older-prize", after: 0.6).Tap("tower 0").See("older-choice", after: 1);
        ClickBesideTowers(rig);
        you.See("none-chosen", after: 1).Tap("tower 0").Wait(1).Tap("attack").See("older-options").Tap("battle");
        Fight(you, rig).See("older-battle", after: 9);
        for (var battle = 2; battle <= 14 && ServiceLocator.TowerClubWarDataGetter.CurrentScore < 10; battle++)
        {
            you.Wait(18).Tap("tower 0").Wait(1).Tap("attack").Wait(1).Tap("battle");
            Fight(you, rig).Wait(9);
        }

        you.Wait(12).See("older-score");
        you.Open("Gallery.ClubWar").Tap("lesson by night")
            .Reach(ClubWarTowerTutorialController.ShadowSceneName).See("lesson-by-night", after: 4);
        you.Open("ShadowWarPanel").See("war-by-night", after: 6)
            .Tap("scores").Reach(ClubWarScoresPopupController.ShadowSceneName).See("scores-by-night").Back();
        you.Reach("ShadowWarPanel").Wait(1);
        rig.Skip(new DateTime(2027, 3, 15, 0, 5, 0, DateTimeKind.Utc) - rig.Server.Now);
        you.Reach("ShadowWarPersonalStepsEndPopup").See("older-gifts-wait", after: 2).Tap("collect").EmptyTheChest().Tap("Continue");
        you.Reach(ClubWarTowerEndedController.ShadowSceneName).See("older-result", after: 9);
        you.Open(PersonalGoalsEndPopupController.SceneName,
            new PersonalGoalsEndPopupSceneContext(isWarEnded: false, hasPrizeToRedeem: true)).See("goals-over");
    }

    static void ClickBesideTowers(GameRig rig)
    {
        var (x, y) = ScreenShape.IsLandscape ? (0.55f, 0.78f) : (0.34f, 0.72f);
        PointerInput.Move(x * Screen.Width / Screen.Density, y * Screen.Height / Screen.Density);
        PointerInput.Press();
        PointerInput.Release();
        rig.Step();
    }

    static Tourist Fight(Tourist you, GameRig rig)
    {
        you.Reach("WaitingRoomPanel");
        rig.PlayToTheEnd();
        return you.Wait(3).Tap("continue").Reach("TowerClubWarPanel");
    }
}
