using Harbinet.ClubWarTower.V2;
using Harbinet.Competition;
using Harbinet.Server.ClubWar;
using Harbinet.Tests.Clubs;
using Harbinet.Tests.Tables;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.ClubWar;

public sealed class ClubWarTests : IDisposable
{
    /// <summary>A Thursday on which a war begins.</summary>
    static readonly DateTime Start = new(2027, 3, 11, 0, 0, 0, DateTimeKind.Utc);

    readonly LocalServer server = new(start: Start.AddHours(-12));

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AClubOfOneMeetsAComputerClubAndItsWarTakesItsCourse()
    {
        var ann = NewFighter("Loners");
        Assert.Equal(("VisibleButNotPlayable", "WaitingForStart", ""), StateOf(ann));
        GoTo(0);
        Assert.Equal(("Running", "WaitingForStart", ""), StateOf(ann));
        GoTo(1);
        var war = Read(ann);
        Assert.Equal(("Running", "Ready"), (war.campaignState, war.warState));
        Assert.True(Rival.Is(war.enemyClubData.id));
        Assert.InRange(war.enemyClubData.members.Length, 3, 5);
        Assert.All(war.enemyClubData.members, static member => Assert.True(Rival.Is(member.id)));

        var attack = Attack(ann, 1, 30);
        Assert.Equal((30, 3), (attack.personalGoals!.score, attack.subScores.Count(static tower => tower.LastBattleTotalScore == 0)));
        Assert.Equal([server.Amount("club-war", "goals", "0"), server.Amount("club-war", "goals", "1")],
            attack.rewards.Select(static reward => reward.amount));
        Assert.Equal([true, true, false], attack.personalGoals.goals[..3].Select(static goal => goal.redeemed));
        Assert.Equal(0, Read(ann).lastBattleResult.swordScored.Sum());

        GoTo(95.5);
        Assert.Equal(("Running", "WaitingForConclusion"), (Read(ann).campaignState, Read(ann).warState));
        Assert.NotNull(ann.Try(ClubWarData.RedeemWarPrizeCall).Failure);
        GoTo(96);
        war = Read(ann);
        Assert.Equal(("ConcludedButVisible", "ConcludedAndRedeemable"), (war.campaignState, war.warState));
        var chest = war.finalChest;
        var outcome = war.clubWarScore > war.enemyWarScore ? "warWonVgPrize"
            : war.clubWarScore == war.enemyWarScore ? "warDrawVgPrize"
            : "warLostVgPrize";
        Assert.Equal(server.Amount("club-war", outcome), chest[0].amount);
        var redeemed = ann.Call<ClubWarDataWithRewards>(ClubWarData.RedeemWarPrizeCall);
        Assert.Equal(chest.Select(static reward => reward.amount), redeemed.rewards.Select(static reward => reward.amount));
        Assert.NotNull(ann.Try(ClubWarData.RedeemWarPrizeCall).Failure);
        Assert.Equal((war.warId, "Closed", true), (Read(ann).warId, Read(ann).warState, Read(ann).redeemedFinalPrize));

        GoTo(96 + 48);
        Assert.NotEqual(war.warId, Read(ann).warId);
        Assert.Equal((0, false), (Read(ann).personalGoals!.score, Read(ann).redeemedFinalPrize));
    }

    [Fact]
    public void ClubsThatCameBeforeTheBattlesFightEachOtherAndSeeTheSameWar()
    {
        var (ann, ben) = (NewFighter("Left"), NewFighter("Right"));
        Read(ann);
        Read(ben);
        GoTo(2);
        var late = NewFighter(joins: Read(ann).clubData.id);
        Assert.Equal(Read(ben).clubData.id, Read(ann).enemyClubData.id);
        Assert.Equal(Read(ben).MatchId, Read(ann).MatchId);

        var before = ben.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar).Count;
        var own = ann.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar).Count;
        Attack(ann, 0, 12);
        var push = ben.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar)[^1];
        Assert.Equal((before + 1, own),
            (ben.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar).Count,
                ann.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar).Count));
        Assert.Equal((0, 1, 12), (push.clubWarScore, push.enemyWarScore, push.enemyClubData.towersScore[0].swordsForScore));
        Assert.Equal((1, 0), (Read(ann).clubWarScore, Read(ann).enemyWarScore));

        ann.Call("UserName_ChangeUserName", new { name = "Annabel" });
        foreach (var member in (TowerClubWarLeaderboardData[])[Read(ann).clubData.members[0], Read(ben).enemyClubData.members[0]])
            Assert.Equal(("Annabel", 12), (member.name, member.contribution[0].swordsWon));

        Assert.Equal("RecentJoin", Read(late).warState);
        AssertRefused(late, 0, 5);
    }

    [Fact]
    public void ShieldsGoToTheLedTowerStopSwordsAndBlockTheirOwners()
    {
        var (ann, ben) = (NewFighter("Left"), NewFighter("Right"));
        Read(ann);
        Read(ben);
        GoTo(2);
        Attack(ann, 1, 9);
        Assert.Equal("NotLosing", Read(ann).shieldsPurchasability);
        Assert.Equal("NoTowerPossessed", Read(ben).shieldsPurchasability);
        Attack(ben, 0, 5);
        Attack(ben, 2, 8);
        Assert.Equal("Enabled", Read(ann).shieldsPurchasability);

        var coins = ann.Coins;
        var bought = ann.Call<ClubWarDataWithRewards>(ClubWarData.PurchaseShieldsCall);
        Assert.Equal((server.Amount("club-war", "shields"), "ShieldsExausted"), (coins - ann.Coins, bought.shieldsPurchasability));
        Assert.Equal([0, 10, 0, 0], bought.shieldsAdded);
        Assert.NotNull(ann.Try(ClubWarData.PurchaseShieldsCall).Failure);
        AssertRefused(ann, 1, 3);

        var attack = Attack(ben, 1, 12);
        Assert.Equal((2, 9, 0), (attack.subScores[1].clubSubScore, attack.subScores[1].enemySubScore, attack.subScores[1].enemyShields));
        Assert.Equal((12, 10, 0),
            (attack.subScores[1].lastBattleScore, attack.subScores[1].lastBattleShieldsBroken, attack.subScores[1].BeforeLastBattleScore));
        Attack(ann, 1, 1);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, -5)]
    [InlineData(0, int.MaxValue)]
    [InlineData(4, 5)]
    [InlineData(-1, 5)]
    [InlineData(TowerClubWarResponse.SpecialTower, 5)]
    public void WhatIsNoAttackChangesNothing(int tower, int swords)
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(3);
        AssertRefused(ann, tower, swords);
    }

    [Fact]
    public void TheSpecialTowerCountsDoubleAndOpensInAHappyHour()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(1);
        Assert.Equal(2, Attack(ann, TowerClubWarResponse.SpecialTower, 200).clubWarScore);
        // After its last hour games tell when it opens again.
        Assert.Equal(Start.AddDays(14), Read(ann).warDates!.happyHours[^1].StartUtc());
    }

    [Fact]
    public void WhoeverHopsToAnotherClubLosesTheChestAndKeepsTheGoals()
    {
        var (ann, ben) = (NewFighter("Left"), NewFighter("Right"));
        Read(ann);
        Read(ben);
        GoTo(2);
        Attack(ann, 0, 10);
        Attack(ben, 1, 20);
        Attack(ben, 2, 20);
        var winners = Read(ben).clubData.id;
        ann.LeaveClub();
        Assert.Equal("RequiresClub", Read(ann).campaignState);
        ann.Join(winners);
        Assert.Equal(("RecentJoin", 10), (Read(ann).warState, Read(ann).personalGoals!.score));
        AssertRefused(ann, 0, 5);
        GoTo(97);
        Assert.Empty(Read(ann).finalChest);
        Assert.NotNull(ann.Try(ClubWarData.RedeemWarPrizeCall).Failure);
        // The thrown swords stay.
        Assert.Equal((2, 1), (Read(ben).clubWarScore, Read(ben).enemyWarScore));
    }

    [Fact]
    public void WhoeverLeavesTheClubAfterTheWarHasTheChestAtOnceAndOnce()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(2);
        Attack(ann, 0, 40);
        GoTo(97);
        var (chest, tokens) = (Read(ann).finalChest, ann.Balances["tokens"]);
        ann.LeaveClub();
        Assert.Equal("Closed", Read(ann).warState);
        var paid = tokens + chest.Single(static reward => reward.id == "currency.tokens").amount;
        Assert.Equal(paid, ann.Balances["tokens"]);
        GoTo(24 * 14);
        Read(ann);
        Assert.Equal(paid, ann.Balances["tokens"]);
    }

    [Fact]
    public void MembersToWhomTheWarIsStillClosedMakeNoStrongerRival()
    {
        var ann = server.NewMember();
        server.NewMember(ann.Found("Beginners"));
        server.Run(core => core.Player(ann.Id).Data.Set("tableUnlockPoints", 130));
        Read(ann);
        Assert.Equal(server.Amount("club-war", "swordsAtFirst"),
            server.Run(static core => core.Database.First<long>($"select strength from war_clubs")));
    }

    [Fact]
    public void AClubThatEndsInTheWarKeepsNobodyOut()
    {
        var ben = NewFighter("Early Birds");
        ben.Leave();
        server.Pump();
        GoTo(2);
        var ann = NewFighter("Loners");
        Read(ann);
        ann.LeaveClub();
        ben.ComeBack();
        Assert.True(Rival.Is(Read(ben).enemyClubData.id));
    }

    [Fact]
    public void AServerThatSleptForFiveWeeksPaysTheChestOfThatWarOnceAndHasTheCurrentOne()
    {
        var (awake, asleep) = (Fight(sleeps: false), Fight(sleeps: true));
        Assert.Equal(awake, asleep);
        Assert.Contains("\"blows\"", asleep.Towers);
        Assert.InRange(asleep.Tokens, 1, long.MaxValue);

        static (string Towers, long Tokens, long Coins, long Swords, string War) Fight(bool sleeps)
        {
            using var server = new LocalServer(start: Start.AddHours(-12));
            var ann = NewFighterOn(server, "Loners");
            Read(ann);
            server.Clock.SetUtcNow(Start.AddHours(1));
            Attack(ann, 0, 40);
            for (var day = 0; day < 35 && !sleeps; day++)
            {
                server.Advance(TimeSpan.FromDays(1));
                if (server.Now < Start.AddDays(4))
                    Read(ann);
            }

            if (sleeps)
            {
                server.Stop();
                server.Clock.SetUtcNow(Start.AddHours(1).AddDays(35));
                server.Start();
            }

            var (tokens, coins) = (ann.Balances["tokens"], ann.Coins);
            var war = Read(ann);
            Read(ann);
            var towers = server.Run(static core =>
                string.Join('\n', core.Database.Query<string>($"select json from war_clubs where war = 83 order by club")));
            return (towers, ann.Balances["tokens"] - tokens, ann.Coins - coins, ann.Balances["clubWarSword"], war.warId);
        }
    }

    [Fact]
    public void AKilledServerThrowsSellsAndPaysOnce()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(3);
        server.Give(ann.Id, "clubWarSword", 30);
        Twice(ClubWarData.AttackTowerCall, new ClubWarAttack(0, 12));
        Assert.Equal((18, 12), (ann.Balances["clubWarSword"], Read(ann).subScores[0].totalSwordsWon));
        GoTo(96);
        var tokens = ann.Balances["tokens"];
        Twice(ClubWarData.RedeemWarPrizeCall, new { });
        Assert.Equal(server.Amount("club-war", "warLostVgPrize"), ann.Balances["tokens"] - tokens);

        void Twice(string call, object request)
        {
            var id = Guid.NewGuid().ToString();
            var first = ann.Try(call, request, id).Answer<ClubWarDataWithRewards>();
            server.Restart();
            var again = ann.Try(call, request, id).Answer<ClubWarDataWithRewards>();
            Assert.Equal(RecordJson.Write(first), RecordJson.Write(again));
        }
    }

    [Fact]
    public void MatchesThatCostTokensBringMembersSwordsUntilTheBattlesEnd()
    {
        var (ann, free) = (NewFighter("Loners"), NewFighter());
        Assert.Equal(0, Swords(ann, MatchResult.Won));
        GoTo(0);
        Assert.Equal((3, 2, 1, 0),
            (Swords(ann, MatchResult.Won), Swords(ann, MatchResult.Draw),
                Swords(ann, MatchResult.Lost), Swords(ann, MatchResult.Unfinished)));
        Assert.Equal(6, Swords(ann, MatchResult.Won, stake: 2));
        Assert.Equal(0, Swords(free, MatchResult.Won));
        GoTo(95);
        Assert.Equal(0, Swords(ann, MatchResult.Won));

        long Swords(Robot robot, MatchResult outcome, float stake = 1)
        {
            var before = robot.Balances["clubWarSword"];
            server.Play(robot, "ZIVAZO_3", outcome, stake);
            return robot.Balances["clubWarSword"] - before;
        }
    }

    [Fact]
    public void WhoHasNotLookedAtTheNewWarYetKeepsItsFirstSwords()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        // After its end nothing happens in a war that would make anybody look.
        GoTo(97);
        GoTo(TimeSpan.FromDays(14).TotalHours + 2);
        server.Play(ann, "ZIVAZO_3");
        Assert.Equal(3, ann.Balances["clubWarSword"]);
        Read(ann);
        Assert.Equal(3, ann.Balances["clubWarSword"]);
    }

    [Fact]
    public void TheFirstStartAfterAWarTellsWhichSwordsHaveLapsed()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        server.Give(ann.Id, "clubWarSword", 7);
        GoTo(97);
        GoTo(TimeSpan.FromDays(14).TotalHours + 2);
        Assert.Contains("\"amount\":7", RecordJson.WriteSet(ann.Call("openapp")["lapsed"]!));
        Assert.Equal(0, ann.Balances["clubWarSword"]);
    }

    /// <summary>While a war's prizes are collected, the next battles are at hand already, and the next war isn't.</summary>
    [Theory]
    [InlineData(50)]
    [InlineData(100)]
    public void AWarThatIsMovedIsStillFoughtByBothSides(double hoursOfWar)
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(hoursOfWar);
        Read(ann);
        MoveWars(days: 1);
        GoTo(24 * 15 + 2);
        Read(ann);
        GoTo(24 * 19 - 2);
        Assert.NotEqual(0, Read(ann).enemyClubData.towersScore.Sum(static tower => tower.swordsWon));
    }

    [Fact]
    public void AWarThatIsPutOffAndPutBackIsFoughtAnew()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        server.Give(ann.Id, "clubWarSword", 7);
        GoTo(24);
        MoveWars(days: 7);
        GoTo(25);
        MoveWars(days: -7);
        Read(ann);
        Assert.Equal(7, ann.Balances["clubWarSword"]);
        GoTo(94);
        Assert.NotEqual(0, Read(ann).enemyClubData.towersScore.Sum(static tower => tower.swordsWon));
    }

    /// <summary>The war goes on, but its battles begin in half an hour.</summary>
    [Fact]
    public void AWarThatIsMovedToJustNowHasItsBattles()
    {
        var ann = NewFighter("Loners");
        GoTo(24.5);
        Read(ann);
        MoveWars(days: 1);
        GoTo(118);
        Assert.Equal("Ready", Read(ann).warState);
    }

    [Fact]
    public void AMemberWhoIsThereHearsOfEachBlow()
    {
        var ann = NewFighter("Loners");
        Read(ann);
        GoTo(1);
        Read(ann);
        var thrown = 0;
        server.RunFor(TimeSpan.FromDays(2), TimeSpan.FromMinutes(30));
        foreach (var push in ann.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar)
            .SkipWhile(static push => push.warState != "Ready").Skip(1))
        {
            var swords = push.enemyClubData.towersScore.Sum(static tower => tower.swordsWon);
            Assert.InRange(swords, thrown + 1, int.MaxValue);
            Assert.Equal(swords, push.enemyClubData.members.Sum(static member => member.contribution.Sum(static tower => tower.swordsWon)));
            thrown = swords;
        }

        // All of them, and not only the first.
        Assert.Equal(Read(ann).enemyClubData.towersScore.Sum(static tower => tower.swordsWon), thrown);
        Assert.InRange(thrown, 1, int.MaxValue);
    }

    [Fact]
    public void OfManySwordsInASecondTheOthersHearOnceAndHearAll()
    {
        var (ann, ben) = (NewFighter("Left"), NewFighter("Right"));
        Read(ann);
        Read(ben);
        GoTo(2);
        var cat = NewFighter(joins: Read(ann).clubData.id);
        server.RunFor(TimeSpan.FromSeconds(2));
        var before = News(cat).Count;
        for (var i = 0; i < 10; i++)
            Attack(i % 2 == 0 ? ann : ben, i % 2, 1);
        server.RunFor(TimeSpan.FromSeconds(2));
        Assert.Equal(before + 2, News(cat).Count);
        foreach (var robot in (Robot[])[ann, cat])
            Assert.Equal(
                (5, 5), (News(robot)[^1].clubData.towersScore[0].swordsWon, News(robot)[^1].enemyClubData.towersScore[1].swordsWon));

        static List<ClubWarData> News(Robot robot) => robot.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar);
    }

    /// <summary>The rosters of two full clubs would fill the disk with each attack.</summary>
    [Fact]
    public void ARepeatedAttackIsToldAgainWithTheWarAsItStandsThen()
    {
        var (ann, ben) = (NewFighter("Left"), NewFighter("Right"));
        Read(ann);
        Read(ben);
        GoTo(2);
        server.Give(ann.Id, "clubWarSword", 2);
        var call = ann.Try(ClubWarData.AttackTowerCall, new ClubWarAttack(0, 2));
        Attack(ben, 1, 3);
        var again = ann.Try(ClubWarData.AttackTowerCall, new ClubWarAttack(0, 2), id: call.Request.Id).Answer<ClubWarDataWithRewards>();
        Assert.Equal((2, 2, 3),
            (again.lastBattleResult.swordScored[0], again.clubData.towersScore[0].swordsWon, again.enemyClubData.towersScore[1].swordsWon));
        Assert.Equal(call.Answer<ClubWarDataWithRewards>().transactionDelta!.Count, again.transactionDelta!.Count);
        Assert.InRange(
            server.Run(core => core.Database.First<long>($"select length(json) from answers where id = {call.Request.Id}")), 1, 500);
    }

    [Fact]
    public void WhoeverAttacksWhileNewsSpreadHearsNothingOlder()
    {
        var ann = NewFighter("Crowd");
        var club = Read(ann).clubData.id;
        var others = Enumerable.Range(0, 14).Select(_ => NewFighter(joins: club)).ToList();
        GoTo(2);
        others.ForEach(static other => Read(other));
        server.RunFor(TimeSpan.FromSeconds(2));
        others.ForEach(static other => other.History!.Clear());

        Attack(ann, 0, 1);
        var late = others.Last(static other => other.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar).Count == 0);
        Assert.Equal(2, Attack(late, 0, 1).clubData.towersScore[0].swordsWon);
        server.RunFor(TimeSpan.FromSeconds(2));
        Assert.DoesNotContain(
            late.Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar), static news => news.clubData.towersScore[0].swordsWon < 2);
        Assert.Equal(2, others.First(other => other != late)
            .Pushes<ClubWarData>(NotificationCodeId.MedievalClubWar)[^1].clubData.towersScore[0].swordsWon);
    }

    Robot NewFighter(string? founds = null, string? joins = null) => NewFighterOn(server, founds, joins);

    static Robot NewFighterOn(LocalServer server, string? founds = null, string? joins = null)
    {
        var robot = server.NewMember(joins);
        server.Run(core =>
        {
            var player = core.Player(robot.Id);
            player.Data.Set("tableUnlockPoints", 130);
            player.Wallet.Add("tokens", 20, because: "test");
            player.Wallet.Add("coins", 50_000, because: "test");
        });
        server.Pump();
        if (founds is not null)
            robot.Found(founds);
        robot.Call(ClubWarData.SetTutorialDoneCall);
        return robot;
    }

    void MoveWars(int days)
    {
        foreach (var name in (string[])[WarTimes.Entry, WarTimes.BattlesEntry])
            server.Catalogue.Edit(Calendar.File, calendar =>
                calendar[name]!["first"] = calendar[name]!["first"]!.GetValue<DateTime>().AddDays(days));
        server.Restart();
    }

    void GoTo(double hoursOfWar) => server.Advance(Start.AddHours(hoursOfWar).AddSeconds(1) - server.Now);

    static ClubWarData Read(Robot robot)
    {
        var war = robot.Call<ClubWarData>(ClubWarData.GetDataCall);
        war.ParseFields();
        return war;
    }

    static (string, string, string) StateOf(Robot robot)
    {
        var war = Read(robot);
        return (war.campaignState, war.warState, war.enemyClubData.id);
    }

    static ClubWarDataWithRewards Attack(Robot robot, int tower, int swords)
    {
        robot.LocalLine().Server.Give(robot.Id, "clubWarSword", swords);
        var war = robot.Call<ClubWarDataWithRewards>(ClubWarData.AttackTowerCall, new ClubWarAttack(tower, swords));
        war.ParseFields();
        return war;
    }

    void AssertRefused(Robot robot, int tower, int swords)
    {
        server.Give(robot.Id, "clubWarSword", 20);
        var (before, held) = (RecordJson.Write(Read(robot)), robot.Balances["clubWarSword"]);
        Assert.NotNull(robot.Try(ClubWarData.AttackTowerCall, new ClubWarAttack(tower, swords)).Failure);
        Assert.Equal((before, held), (RecordJson.Write(Read(robot)), robot.Balances["clubWarSword"]));
    }
}
