using Harbinet.Competition;
using Harbinet.Tests.Clubs;
using Harbinet.Tests.Tables;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.ClubWar;

/// <summary>The war as the older screens fight it, with matches at tables of its own.</summary>
public sealed class TowerClubWarTests : IDisposable
{
    const string Table = "CLUBWAR_ZIVAZO";

    readonly LocalServer server = new(start: new DateTime(2027, 3, 11, 3, 0, 0, DateTimeKind.Utc));

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AMatchThrowsItsOutcomeAtTheChosenTowerAndItsGoalsArePaidOneByOne()
    {
        var ann = NewFighter();
        Assert.False(ann.StartMatch(Table, "refused").confirm);
        ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 2, attackOptionIndex = 2 });
        var tokens = ann.Balances["tokens"];
        server.Play(ann, Table);
        // The seat costs one.
        Assert.Equal(1 + server.Amount("club-war", "attackMultipliers", "2"), tokens - ann.Balances["tokens"]);
        var war = Read(ann);
        Assert.Equal((TowerClubBattleResult.Won, 3f), (war.LastBattleResult, war.lastBattleResult.lastBattleMultiplier));
        Assert.InRange(war.subScores[2].totalSwordsWon, 6, 12);
        Assert.Equal(war.subScores[2].totalSwordsWon, war.lastBattleResult.swordScored[2]);
        Assert.False(ann.StartMatch(Table, "refused").confirm);

        ann.Call("TowerClubWarModule_SetLastBattleUpdateSeen");
        Assert.Equal(TowerClubBattleResult.Unchanged, Read(ann).LastBattleResult);
        while (Read(ann).personalGoals!.score < 25)
        {
            ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 1, attackOptionIndex = 2 });
            server.Play(ann, Table);
        }

        Assert.Equal("noGoalPrize", ann.Try("TowerClubWarModule_RedeemGoalPrize", new { scoreThreshold = 180 }).Refusal);
        Assert.Equal(server.Amount("club-war", "goals", "1"), ann.Call<TowerClubWarModule_RedeemGoalPrizeEventDataOutput>(
            "TowerClubWarModule_RedeemGoalPrize", new { scoreThreshold = 25 }).Response!.Rewards[0].amount);
        Assert.Equal([10], ann.Call<TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataOutput>(
            "TowerClubWarModule_RedeemAllAvailableGoalPrizes").Response!.GoalsRedeemed.Select(static goal => goal.ScoreThreshold));
        Assert.Equal("noGoalPrize", ann.Try("TowerClubWarModule_RedeemGoalPrize", new { scoreThreshold = 25 }).Refusal);
    }

    [Fact]
    public void AnAttackIsWhatItWasPaidForWhateverIsChosenDuringTheMatch()
    {
        var ann = NewFighter();
        ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 2, attackOptionIndex = 0 });
        ann.StartMatch(Table, "cheap");
        ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 1, attackOptionIndex = 2 });
        server.RunFor(TimeSpan.FromMinutes(2), step: TimeSpan.FromSeconds(5));
        ann.EndMatch("cheap", Result(MatchResult.Won));
        Assert.Equal((1f, true), (Read(ann).lastBattleResult.lastBattleMultiplier, Read(ann).subScores[2].totalSwordsWon > 0));
        Assert.True(ann.StartMatch(Table, "dear").confirm);
    }

    [Fact]
    public void AnAttackThatIsLeftOrEndsAfterTheBattlesThrowsNothing()
    {
        var ann = NewFighter();
        ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 0, attackOptionIndex = 0 });
        server.Play(ann, Table, MatchResult.Unfinished);
        Assert.Equal((TowerClubBattleResult.Lost, 0), (Read(ann).LastBattleResult, Read(ann).personalGoals!.score));
        ann.Call("TowerClubWarModule_AttackTower", new { towerIndex = 0, attackOptionIndex = 0 });
        server.Advance(TimeSpan.FromHours(93));
        server.Play(ann, Table);
        Assert.Equal((ClubWarState.ConcludedAndRedeemable, 0), (Read(ann).WarState, Read(ann).personalGoals!.score));
        var prize = ann.Call<TowerClubWarModule_RedeemWarPrizeEventDataOutput>("TowerClubWarModule_RedeemWarPrize").Response!;
        Assert.Equal((true, TowerClubWarOutcome.Lost, 0), (prize.Successful, prize.Outcome, prize.Reward.Length));
    }

    Robot NewFighter()
    {
        var robot = server.NewMember();
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", 130);
            core.Player(robot.Id).Wallet.Add("tokens", 60, because: "test");
        });
        server.Pump();
        robot.Found("Loners");
        robot.Call("TowerClubWarModule_SetTutorialDone");
        return robot;
    }

    static TowerClubWarResponse Read(Robot robot)
    {
        var modules = robot.Call<Modules>(
            "PlayerData_GetModulesData", new { moduleInfos = new[] { new { moduleName = TowerClubWarContainer.Module } } });
        Assert.Equal(TowerClubWarMatchmakingState.Matched, modules.TowerClubWarModule!.matchmakingState);
        var war = modules.TowerClubWarModule.towerClubWarResponse!;
        war.ParseFields();
        return war;
    }

    sealed class Modules
    {
        public TowerClubWarContainer? TowerClubWarModule = null;
    }
}
