using Harbinet.Ads;
using Harbinet.Events;
using Harbinet.Server;
using Harbinet.Server.Events;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Events;

/// <summary>The adventure as its traveller meets it.</summary>
public sealed class AdventureTests
{
    const string Map = "AdventurePanel", Mission = "AdventureMissionPopup";

    static AdventureDataGetter Adventure => ServiceLocator.AdventureDataGetter;

    static (int Used, int Most) Attempts => (Adventure.CurrentStep!.Mission!.CurrentAttempts, Adventure.CurrentStep.Mission.MaxAttempts);

    [Fact]
    public void AMatchLeadsBackToItsMissionAndTheFullMissionToTheNextStep()
    {
        using var rig = Travel();
        var coupons = ServiceLocator.RuzuraDeze!.SeasonalCoupons;
        OpenMission(rig);
        rig.Tap("play");
        rig.PlayToTheEnd();
        rig.OnServer(Complete);
        // The data from before the match know nothing of its success.
        Return(rig);
        Assert.Equal((1, coupons - 1), (Attempts.Used, ServiceLocator.RuzuraDeze!.SeasonalCoupons));
        rig.Tap("collect");
        rig.OpenTheChest();
        rig.WaitFor(Map);
        rig.Run(4);
        Assert.Equal((1, 0), (Adventure.CurrentStep!.Index, Attempts.Used));
        Assert.Empty(rig.Errors);
    }

    /// <summary>The balloon says to press him, and the stone under him hardly shows.</summary>
    [Fact]
    public void TheFoxLeadsToTheMissionHeStandsOn()
    {
        using var rig = Travel();
        rig.Open(Map);
        rig.WaitFor("AdventureInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor(Map);
        rig.Tap("character");
        rig.WaitFor(Mission);
    }

    [Fact]
    public void WhatWasWonInTheLastNightIsCollectedOnTheNextDay()
    {
        using var rig = Travel(new DateTime(2027, 3, 11, 23, 58, 0, DateTimeKind.Utc));
        OpenMission(rig);
        rig.Tap("play");
        rig.WaitFor("MatchScene");
        rig.Skip(TimeSpan.FromMinutes(10));
        rig.PlayToTheEnd();
        rig.OnServer(Complete);
        Return(rig);
        var coins = rig.ServerCoins();
        rig.Tap("collect");
        rig.OpenTheChest();

        rig.WaitFor("HomePanel");
        rig.Run(2);
        Assert.Equal(coins + rig.Server.Amount("adventure", "steps", "0"), rig.ServerCoins());
        Assert.False(SceneManager.FindComponent<HomePanelEventController>()!.Context.Any());
        Assert.Empty(rig.Errors);
    }

    /// <summary>It waits for a day after the last match, and is then paid by itself.</summary>
    [Fact]
    public void AnOpenMapLeavesWhenItsPrizeWaitsNoLonger()
    {
        using var rig = Travel(prepare: Complete);
        rig.Open(Map);
        rig.WaitFor("AdventureInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor(Map);
        rig.Skip(Adventure.PlayableInterval.To - rig.Server.Now);
        rig.Run(3);
        Assert.Equal(Map, rig.Scene);
        rig.Skip(Adventure.VisibleInterval.To - rig.Server.Now);
        rig.Run(3);
        Assert.NotEqual(Map, rig.Scene);
    }

    [Fact]
    public void TheMissionIsSwappedBoughtAndBegunAnewThroughItsPopup()
    {
        using var rig = Travel();
        OpenMission(rig);
        var first = Adventure.CurrentStep!.Mission!.MissionId;
        rig.Tap("swap");
        rig.Tap("watch");
        rig.RunUntil(() => Adventure.CurrentStep.Mission!.MissionId != first);
        rig.Run(3);
        var (second, tokens) = (Adventure.CurrentStep.Mission.MissionId, Tokens());

        // The next swap waits for its cool-down, and costs tokens.
        rig.Click("swap");
        rig.Run(2);
        Assert.Equal(second, Adventure.CurrentStep.Mission.MissionId);
        rig.Run(62, frame: 0.2);
        rig.Click("swap");
        rig.RunUntil(() => Adventure.CurrentStep.Mission.MissionId != second);
        rig.Run(3);
        tokens -= rig.Server.Amount("adventure", "swapCost");
        Assert.Equal(tokens, Tokens());

        UseUpAttempts(rig);
        rig.Back();
        Adventure.IsDirty = true;
        rig.Open("HomePanel");
        rig.Open(Map);
        rig.WaitFor(Mission);
        rig.Run(2);
        Confirm(rig);
        Assert.False(rig.Shows("play"));
        rig.Tap("extra attempt");
        rig.RunUntil(() => Attempts.Used == Attempts.Most - 1);
        rig.Run(3);
        Assert.Equal(tokens - rig.Server.Amount("adventure", "purchaseAttemptCurrencyCost"), Tokens());
        Assert.True(rig.Shows("play"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AGiftThatCouldNotBeTakenIsStillThere()
    {
        using var rig = Travel(prepare: Complete);
        OpenMission(rig);
        rig.Server.Stop();
        rig.Click("collect");
        rig.Run(2);
        rig.Server.Start();
        rig.OpenTheChest();
        rig.WaitFor(Map);
        Assert.Equal(5000 + rig.Server.Amount("adventure", "steps", "0"), rig.ServerCoins());
        // The next mission's bar doesn't begin where this one's stood.
        Assert.Equal((1, 0), (Adventure.CurrentStep!.Index, Adventure.CurrentStep.Mission!.PreviousScore));
    }

    [Fact]
    public void AGameThatIsKilledFindsWhatTheServerHasKept()
    {
        using var rig = Travel();
        OpenMission(rig);
        var (player, coupons) = (rig.UserId, ServiceLocator.RuzuraDeze!.SeasonalCoupons);
        rig.Tap("play");
        rig.WaitForCards();
        rig.Kill();
        rig.Server.Run(core => Complete(core.Player(player)));
        rig.Launch();
        Assert.Equal((1, coupons - 1), (Attempts.Used, ServiceLocator.RuzuraDeze!.SeasonalCoupons));

        rig.Open(Map);
        rig.Tap("Step 0");
        rig.WaitFor(Mission);
        rig.Tap("collect");
        rig.Run(0.2);
        rig.Kill();
        rig.Launch();
        Assert.Equal((1, 5000 + rig.Server.Amount("adventure", "steps", "0")), (Adventure.CurrentStep!.Index, rig.ServerCoins()));
    }

    /// <summary>Its result had waited for the line, and the game had fetched the adventure without it.</summary>
    [Fact]
    public void AMissionCanBeCollectedAsSoonAsTheMatchThatHasDoneItIsHeardOf()
    {
        using var rig = Travel();
        rig.OnServer(Complete);
        new MissedMatchContext(new()).Show().Forget();
        rig.WaitFor(MissedMatchContext.SceneName);
        Assert.True(Adventure.CurrentStep!.IsRedeemable);
    }

    [Fact]
    public void TheMapFillsThoughItsPicturesComeAfterTheData()
    {
        using var rig = Travel(start: false);
        var isHeld = true;
        rig.Line.Holds = call => isHeld && call.Path.Contains("adventure_default", StringComparison.Ordinal);
        rig.Launch(wait: false);
        rig.RunUntil(() => ServiceLocator.HasInstance && Adventure.HasData);
        Assert.False(Adventure.IsReady);
        isHeld = false;
        rig.WaitUntilLoaded();
        Assert.True(Adventure.IsReady);
        OpenMission(rig);
        Assert.Equal(8, Adventure.Steps.Count);
    }

    static GameRig Travel(DateTime? now = null, Action<Caller>? prepare = null, bool start = true) => new(new()
    {
        Size = (540, 960), Now = now, Start = start, Server = HomeRig.KeepOnlyTheAdventure,
        Player = player =>
        {
            player.Data.Set("tableUnlockPoints", 30);
            player.Wallet.Add("seasonCoupons", 5, "test");
            player.Wallet.Add("tokens", 50, "test");
            prepare?.Invoke(player);
        },
    });

    static void OpenMission(GameRig rig)
    {
        rig.Open(Map);
        rig.WaitFor("AdventureInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor(Map);
        rig.Tap("Step 0");
        rig.WaitFor(Mission);
        rig.Run(2);
        Confirm(rig);
    }

    /// <summary>From the result, past a tip, to the mission.</summary>
    static void Return(GameRig rig)
    {
        rig.PressAtTheTable("continue");
        rig.WaitFor(Mission);
        rig.Run(4);
        rig.RunUntil(static () => SceneManager.FindComponent<ClipPlayer>() is not { Enabled: true });
    }

    /// <summary>Any press takes a lesson's balloon away, and the second lesson has two.</summary>
    static void Confirm(GameRig rig)
    {
        for (var i = 0; i < 2 && rig.Shows("confirm"); i++)
            rig.Tap("confirm");
        BalloonSystem.BalloonManager.Hide();
        rig.Run(0.5);
    }

    static void UseUpAttempts(GameRig rig)
    {
        var twin = rig.NewTwin();
        for (var (used, most) = Attempts; used < most; used++)
            twin.Call("Match_Start", new { matchConfigKey = "ADVENTURE_ZIVAZO", matchId = $"{used}", tableMultiplier = 1 });
    }

    static void Complete(Caller player) => player.Server.Feature<Adventure>().CompleteMission(player);

    static long Tokens() => ServiceLocator.RuzuraDeze!.Tokens;
}
