using Harbinet.DailyMissionsV2;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Server;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Events;

public sealed class MissionsTests
{
    const string Missions = "DailyMissionsPanel";

    /// <summary>Without them, a mission's card and those after it would stay empty.</summary>
    [Fact]
    public void EveryDailyMissionHasItsPictureAndWords()
    {
        using var rig = new GameRig();
        foreach (var mission in ServiceLocator.MainConfig.missionsNormal.Where(static mission => mission.points > 0))
        {
            Sprites.Get($"missions/{mission.type}");
            Assert.All([$"mission_type_{mission.type}", mission.LocKey], static key => Assert.NotNull(key.GetLocalization()));
        }
    }

    [Fact]
    public void ACardWhosePrizeWasRefusedWorksAgain()
    {
        using var rig = new GameRig(new() { Coins = 100, Player = static player => Finish(player, chest: 18) });
        Assert.Equal(1, ServiceLocator.MissionsManager.Collectable);
        rig.Tap("missions");
        rig.WaitFor(Missions);
        rig.Run(2);
        rig.Line.Copies = message => message.Kind == EnvelopeKind.Push ? 0 : 1;
        var kept = rig.OnServer(static player => player.Data.Text("missions"));
        rig.OnServer(static player => Change(player, static missions => missions.normalMissions[0].score = 0));
        rig.Click("collect");
        rig.Run(3);
        rig.ForgetErrors();
        rig.OnServer(player => player.Data.Set("missions", kept));
        rig.Line.Copies = null;
        var before = rig.ServerCoins();

        rig.Click("collect");
        rig.Run(6);

        Assert.Equal(before + 70, rig.ServerCoins());
        rig.AssertCounterShowsTheServersCoins();
        Assert.Equal(0, ServiceLocator.MissionsManager.Missions[1].Score);

        // Its points have filled the week's gift.
        rig.Tap("open-weekly-gift");
        rig.OpenTheChest();
        rig.WaitFor(Missions);
        Assert.Equal(2, ServiceLocator.MissionsManager.WeeklyChestData.WeeklyChestRank);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheFirstVisitPointsAtTheSwapsUntilAPressAnywhere()
    {
        using var rig = new GameRig();
        Preferences.Delete("[MissionHints]mission_hint_swap");
        rig.Open(Missions);
        rig.Run(2);
        var hints = SceneManager.ActiveScene.FindComponent<MissionHints>()!;
        Assert.True(hints.IsOpen);
        Assert.True(rig.Shows("hint"));
        rig.Click("hint shade");
        rig.Run(1);
        Assert.False(hints.IsOpen);
        Assert.False(rig.Shows("hint"));
        rig.Click("change-mission");
        rig.Back();
        rig.Back();
        rig.Open(Missions);
        rig.Run(2);
        Assert.False(SceneManager.ActiveScene.FindComponent<MissionHints>()!.IsOpen);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MidnightBringsANewStarMissionToAGameThatStaysOpen(bool onTheScreen)
    {
        using var rig = new GameRig(new() { Now = new DateTime(2027, 3, 10, 23, 59, 50, DateTimeKind.Utc) });
        rig.Open(Missions);
        rig.Run(2);
        var star = ServiceLocator.MissionsManager.Missions[0];

        if (!onTheScreen)
            rig.Back();
        rig.Run(20);
        if (!onTheScreen)
        {
            rig.Open(Missions);
            rig.Run(5);
        }

        Assert.NotSame(star, ServiceLocator.MissionsManager.Missions[0]);
        Assert.Same(
            SceneManager.ActiveScene.FindComponent<SuperDailyMissionContainer>()!.Mission, ServiceLocator.MissionsManager.Missions[0]);
        Assert.Empty(rig.Errors);
    }

    /// <summary>A finished star mission waits for its player, so midnight brings no news of the server's.</summary>
    [Fact]
    public void TheQuestionAboutAnotherMissionNamesTheNewDaysPriceAtMidnight()
    {
        using var rig = new GameRig(new()
        {
            Now = new DateTime(2027, 3, 10, 23, 59, 50, DateTimeKind.Utc),
            Player = static player => Change(player, static missions =>
                (missions.lastVideoChange, missions.starMission!.score) = ("2027-03-10", missions.starMission.target)),
        });
        rig.Open(Missions);
        rig.Tap("change-mission");
        rig.Run(1);
        Assert.True(rig.Shows("change-for-tokens"));
        rig.Run(10);
        Assert.Equal((false, true), (rig.Shows("change-for-tokens"), rig.Shows("change-for-video")));
        Assert.Empty(rig.Errors);
    }

    /// <summary>The player has changed the mission on another device, or by a call whose answer was lost.</summary>
    [Theory]
    [InlineData("change-for-tokens")]
    [InlineData("collect")]
    public void AMissionThatMadeRoomForAnotherUnheardDoesSoOnceItsCallIsRefused(string press)
    {
        using var rig = new GameRig(new()
        {
            Player = player =>
            {
                player.Wallet.Add("tokens", 10, because: "test");
                Change(player, missions => missions.lastVideoChange = $"{player.Now:yyyy-MM-dd}");
                if (press == "collect")
                    Finish(player, chest: 0);
            },
        });
        rig.Open(Missions);
        rig.Run(1);
        if (press != "collect")
            rig.Click("change-mission");
        rig.Run(1);
        rig.OnServer(static player =>
            Change(player, static missions => (missions.normalMissions[0].id, missions.normalMissions[0].score) = ("rezivazo", 0)));

        rig.Click(press);
        rig.Run(2);

        Assert.Equal("rezivazo", rig.Active<DailyMissionContainer>().ElementAt(1).Mission.Id.Value);
    }

    [Fact]
    public void AFullGiftThatGoesWithItsWeekIsSaidToBePaid()
    {
        using var rig = new GameRig(new()
        {
            Now = new DateTime(2027, 3, 14, 23, 59, 50, DateTimeKind.Utc),
            Player = static player => Change(player, static missions => missions.chest!.score = missions.chest.target),
        });
        using var toasts = new Store.Shopping.Toasts();
        rig.Open(Missions);
        rig.Run(5);
        var week = SceneManager.FindComponent<WeeklyChestContainer>()!;
        Assert.Equal(week.giftPositions[0].FullGift, week.giftTransform.GetComponent<Image>()!.Sprite);
        rig.Run(10);
        Assert.Equal("prize_not_waiting".GetLocalization(), Assert.Single(toasts.Shown));
        Assert.Equal(week.giftPositions[0].Gift, week.giftTransform.GetComponent<Image>()!.Sprite);
    }

    static void Finish(Caller player, int chest) => Change(player, missions =>
    {
        var mission = missions.normalMissions[0];
        (mission.points, mission.prize, mission.score) = (2, [new() { id = "currency.coins", amount = 70 }], mission.target);
        missions.chest!.score = chest;
    });

    static void Change(Caller player, Action<UserMissionData> change)
    {
        var missions = RecordJson.Read<UserMissionData>(player.Data.Text("missions"));
        change(missions);
        player.Data.Set("missions", missions);
    }
}
