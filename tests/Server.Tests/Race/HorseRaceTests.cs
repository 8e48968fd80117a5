using Harbinet.Club;
using Harbinet.Competition;
using Harbinet.Server.Clubs;
using Harbinet.Server.Groups;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Tests.Race;

public sealed class HorseRaceTests : IDisposable
{
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    readonly LocalServer server = new();

    /// <summary>In the lowest league, for the first rank and the goals up to 100.</summary>
    long WinnersCoins =>
        server.Amount("race", "leagues", "0", "coins") + server.Amount("race", "goals", "0") + server.Amount("race", "goals", "2");

    public void Dispose() => server.Dispose();

    static void Leave(Robot robot) => robot.Call(ClubsCalls.Leave, new { clubId = robot.Data["club.id"] });

    static void SetLeague(GameServer core, string club, int league)
    {
        var state = core.Feature<ClubRegister>().Find(club)!;
        state.Logo = state.Logo with { league = league };
        core.Feature<ClubRegister>().Save(state);
    }

    /// <summary>What the computer clubs will have at the end, the weakest first.</summary>
    static long[] FinalScores(GameServer core, string club)
    {
        var group = core.Feature<ContestGroups>().Of("race", core.Feature<Calendar>().At("race").Number, club)!;
        return [.. group.Rivals.Select(static rival => rival.Gains.Sum(static gain => gain.Points))];
    }

    static GSData_ClubLeaderboardEntry Row(HorseRaceLeaderboard race, string club) =>
        Assert.Single(race.ClubLeaderboard, row => row.id == club);

    (Robot Owner, Robot Member, string Club) HaveWonARace()
    {
        var (owner, member) = (server.NewRacer("Milo"), server.NewRacer("Ines"));
        var club = owner.FoundClub("Golden Hooves").id;
        member.JoinClub(club);
        owner.EnterRace();
        owner.FeedHorse(500);
        member.FeedHorse(100);
        server.Advance(Week);
        return (owner, member, club);
    }

    [Fact]
    public void NoComputerClubBearsARealOnesName()
    {
        var robot = server.NewRacer("Milo");
        var club = robot.FoundClub("Golden Hooves").id;
        string Rival() => robot.EnterRace().HorseRaceStatus!.Current!.ClubLeaderboard.First(row => row.id != club).name;
        var name = Rival();
        server.NewRacer("Nour").FoundClub(name);
        Assert.Equal($"{name} 2", Rival());
    }

    [Fact]
    public void AClubOfOneRacesComputerClubsAndRisesWithPrizeGoalsAndNextWeeksRace()
    {
        var robot = server.NewRacer("Milo");
        var club = robot.FoundClub("Golden Hooves").id;
        var state = robot.EnterRace().HorseRaceStatus!;
        Assert.Equal(
            (10, 10, 0), (state.Current!.ClubLeaderboard.Length, state.Current.ClubLeaderboard.Max(row => row.rank), state.Current.League));
        Assert.StartsWith("2027-03-08", state.Current.Id);
        Assert.Equal((state.IngredientId, 20), (state.AllowedIngredientsList[0], state.AllowedIngredientsList.Distinct().Count()));

        Assert.Null(robot.FeedHorse(5).Refusal);
        Assert.Null(robot.FeedHorse(95, state.AllowedIngredientsList[^1]).Refusal);
        state = robot.RaceState().HorseRaceStatus!;
        Assert.Equal((100, 1), (Row(state.Current!, club).score, Row(state.Current!, club).rank));
        Assert.Equal((100, 100, "owner"), state.Current!.PlayersLeaderboard.Select(row => (row.score, row.clubScore, row.type)).Single());
        Assert.Equal((100, 4), (state.PersonalGoals!.score, state.PersonalGoals.AvailablePrizesCount));
        var goal = robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 25 })
            .RedeemPrizeResult!;
        Assert.Equal((true, 1, 25, server.Amount("race", "goals", "1")),
            (goal.Successful, goal.StepIndex, goal.ScoreThreshold, goal.Rewards[0].amount));
        Assert.False(robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 25 })
            .RedeemPrizeResult!.Successful);
        Assert.False(robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 175 })
            .RedeemPrizeResult!.Successful);

        // However long it was ago, one race has ended, with its own goals, and the next one begins in the higher league.
        server.Advance(Week * 6);
        state = robot.EnterRace().HorseRaceStatus!;
        Assert.Equal(
            (1, 0, false, 3), (state.Current!.League, state.Previous!.League, state.Redeemed, state.PersonalGoals!.AvailablePrizesCount));
        Assert.Equal("lastRaceOpen", robot.FeedHorse(1).Refusal);
        var (coins, tokens) = (robot.Coins, robot.Balances["tokens"]);
        var result = robot.CloseRace();
        Assert.Equal((1, true, false), (result.rank, result.redeemed, result.StarsChanged));
        Assert.Equal(
            (WinnersCoins, server.Amount("race", "prizes", "0", "tokens") + server.Amount("race", "goals", "3")),
            (robot.Coins - coins, robot.Balances["tokens"] - tokens));
        Assert.False(robot.CloseRace().redeemed);
        Assert.Equal((WinnersCoins, 0, true),
            (robot.Coins - coins, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score, robot.RaceState().HorseRaceStatus!.Redeemed));
        Assert.Null(robot.FeedHorse(1).Refusal);
    }

    /// <summary>
    /// The next one is put off during the race, or in the week after, when the new dates make the race seem to run on until then.
    /// </summary>
    [Theory]
    [InlineData(2, 60)]
    [InlineData(7, 2)]
    public void ARaceIsPaidThoughTheNextOneIsPutOff(int daysSince, int daysToTheNext)
    {
        var robot = server.NewRacer();
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        robot.FeedHorse(100);
        server.Advance(TimeSpan.FromDays(daysSince));
        var coins = robot.Coins;
        server.Catalogue.Edit(Calendar.File, calendar => calendar["race"]!["first"] = server.Now.Date.AddDays(daysToTheNext));
        server.Restart();
        // A game that is asked to join a race shows nothing of the last one before it has.
        Assert.Equal((HorseRaceMatchmakingState.Matched, false),
            (robot.RaceState().MatchmakingState, robot.RaceState().HorseRaceStatus!.Redeemed));
        Assert.Equal((1, true), (robot.CloseRace().rank, robot.RaceState().HorseRaceStatus!.Redeemed));
        Assert.Equal(coins + WinnersCoins, robot.Coins);
    }

    [Fact]
    public void ARaceThatIsEndedEarlyIsJudgedAsItStands()
    {
        var robot = server.NewRacer(ingredients: 100_000);
        var club = robot.FoundClub("Golden Hooves").id;
        server.Run(core => SetLeague(core, club, 3));
        robot.EnterRace();
        server.Advance(TimeSpan.FromDays(1));
        var best = robot.RaceState().HorseRaceStatus!.Current!.ClubLeaderboard.Max(static row => row.score);
        robot.FeedHorse(best + 10);
        server.Catalogue.Edit(Calendar.File, calendar => calendar["race"]!["first"] = server.Now.Date.AddDays(9));
        server.Restart();
        // The club is a day old, and would have been old enough.
        var result = robot.CloseRace();
        Assert.Equal((1, true), (result.rank, result.redeemed));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ARaceThatWasOverWhileTheClockRanAheadEndsOnce(int clubs)
    {
        var robots = Enumerable.Range(0, clubs).Select(_ => server.NewRacer()).ToArray();
        foreach (var robot in robots)
        {
            robot.FoundClub($"Hooves {robot.Id[..8]}");
            robot.EnterRace();
            robot.FeedHorse(500);
        }

        server.Clock.AdjustTime(server.Clock.GetUtcNow() + Week);
        robots[0].CloseRace();
        server.Clock.AdjustTime(server.Clock.GetUtcNow() - Week);
        server.Restart();
        robots[0].EnterRace();
        Assert.Null(robots[0].FeedHorse(1).Refusal);
        var coins = robots[0].Coins;
        server.Advance(Week);
        Assert.Equal(1, robots[0].EnterRace().HorseRaceStatus!.Current!.League);
        robots[0].CloseRace();
        Assert.Equal(coins, robots[0].Coins);
    }

    [Theory]
    [InlineData(0, null, "nothingToFeed")]
    [InlineData(-5, null, "nothingToFeed")]
    [InlineData(1001, null, "insufficientFunds")]
    [InlineData(1, "currency.coins", "nothingToFeed")]
    [InlineData(1, "items.horseRaceIngredient", "nothingToFeed")]
    public void WhatIsNoFoodOrIsntHeldIsRefused(int amount, string? ingredient, string reason)
    {
        var robot = server.NewRacer();
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        Assert.Equal(reason, robot.FeedHorse(amount, ingredient).Refusal);
        Assert.Equal(0, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score);
    }

    /// <param name="passed">How many of the nine computer clubs the own one leaves behind.</param>
    [Theory]
    [InlineData(0, 9, 1, true, 0)]
    [InlineData(2, 4, 2, false, 0)]
    [InlineData(2, 0, 1, false, 0)]
    [InlineData(0, 0, 0, false, 0)]
    [InlineData(4, 9, 4, true, 3)]
    [InlineData(4, 7, 4, true, 1)]
    public void TheFinalStandingsMoveTheClubOneLeagueAndGiveStarsInTheHighest(int league, int passed, int after, bool hasPrize, int stars)
    {
        var robot = server.NewRacer(ingredients: 100_000);
        var club = robot.FoundClub("Golden Hooves").id;
        server.Run(core => SetLeague(core, club, league));
        robot.EnterRace();
        var finals = server.Run(core => FinalScores(core, club));
        robot.FeedHorse(passed == 0 ? 1 : (int)finals[passed - 1] + 1);
        server.Advance(Week);
        var state = robot.EnterRace().HorseRaceStatus!;
        var result = robot.CloseRace();
        Assert.Equal((after, 10 - passed, hasPrize, 0, stars),
            (state.Current!.League, result.rank, result.redeemed, result.xr_old_stars, result.xr_new_stars));
        Assert.Equal(stars, Row(robot.RaceState().HorseRaceStatus!.Current!, club).xrStars);
    }

    [Fact]
    public void MembersAddUpAndEachClosesTheRaceForThemselves()
    {
        var (owner, member, late) = (server.NewRacer("Milo"), server.NewRacer("Ines"), server.NewRacer("Amara"));
        var club = owner.FoundClub("Golden Hooves").id;
        member.JoinClub(club);
        owner.EnterRace();
        Assert.Equal(HorseRaceMatchmakingState.Matched, member.RaceState().MatchmakingState);
        owner.FeedHorse(100);
        member.FeedHorse(9);
        server.Advance(TimeSpan.FromDays(4.5));
        late.JoinClub(club);
        late.FeedHorse(50);
        Assert.Equal(159, Row(late.RaceState().HorseRaceStatus!.Current!, club).score);
        Assert.Equal([100, 50, 9], late.RaceState().HorseRaceStatus!.Current!.PlayersLeaderboard.Select(row => row.clubScore));

        server.Advance(Week);
        Robot[] all = [member, owner, late];
        // One gave too little, another came too late; both rise with the club.
        Assert.Equal([false, true, false], all.Select(robot => robot.CloseRace().redeemed));
        Assert.Equal([1, 1, 1], all.Select(robot => robot.CloseRace().rank));
        Assert.All(all, robot => Assert.Equal(1, robot.EnterRace().HorseRaceStatus!.Current!.League));
        // Whoever comes now has nothing to close.
        var newcomer = server.NewRacer("Noor");
        newcomer.JoinClub(club);
        Assert.Empty(newcomer.RaceState().HorseRaceStatus!.Previous!.ClubLeaderboard);
        Assert.Null(newcomer.FeedHorse(1).Refusal);
    }

    [Fact]
    public void ClubsOfOneLeagueRaceEachOther()
    {
        var (milo, ines, amara) = (server.NewRacer("Milo"), server.NewRacer("Ines"), server.NewRacer("Amara"));
        var (hooves, owls, far) = (milo.FoundClub("Golden Hooves").id, ines.FoundClub("Night Owls").id, amara.FoundClub("Far Ahead").id);
        server.Run(core => SetLeague(core, far, 1));
        foreach (var robot in (Robot[])[milo, ines, amara])
            robot.EnterRace();
        ines.FeedHorse(500);
        var race = milo.RaceState().HorseRaceStatus!.Current!;
        Assert.Equal(
            (1, 500, "Night Owls", 10), (Row(race, owls).rank, Row(race, owls).score, Row(race, owls).name, race.ClubLeaderboard.Length));
        Assert.Equal(0, Row(race, hooves).score);
        Assert.DoesNotContain(race.ClubLeaderboard, row => row.id == far);
    }

    [Fact]
    public void WhoChangesClubsFeedsTheNewOneFromMondayAndIsPaidTheOldGoals()
    {
        var (robot, other) = (server.NewRacer("Milo"), server.NewRacer("Ines"));
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        robot.FeedHorse(30);
        Leave(robot);
        var (club, coins) = (other.FoundClub("Night Owls").id, robot.Coins);
        robot.JoinClub(club);
        var state = robot.EnterRace().HorseRaceStatus!;
        Assert.Equal(("clubChanged", 30), (robot.FeedHorse(1).Refusal, state.PersonalGoals!.score));
        Assert.Equal("2027-03-15T00:00:00.0000000Z", state.CanDonateRace);
        Leave(robot);

        server.Advance(Week);
        Assert.Equal((0, server.Amount("race", "goals", "0")),
            (robot.RaceState().HorseRaceStatus!.PersonalGoals!.score, robot.Coins - coins));
        Assert.Equal((0, server.Amount("race", "goals", "0")),
            (robot.RaceState().HorseRaceStatus!.PersonalGoals!.score, robot.Coins - coins));
    }

    /// <summary>What was earned doesn't depend on who comes first on Monday, and the club's chest still counts whoever has gone.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoIsNoLongerInTheClubOnMondayHasGotTheRacesPrizeOnce(bool isRemoved)
    {
        var (owner, member, club) = HaveWonARace();
        var coins = member.Coins;
        if (isRemoved)
            owner.Call(ClubsCalls.Kick, new { clubId = club, userId = member.Id });
        else
            Leave(member);
        server.Pump();
        Assert.Equal(coins + WinnersCoins, member.Coins);
        Assert.Equal(2, owner.Call<ClubChestContributionResponse>(ClubChestContributionRequest.Call).chestParticipatingMembers);
        member.JoinClub(club);
        member.EnterRace();
        Assert.Equal((0, WinnersCoins), (member.RaceState().HorseRaceStatus!.PersonalGoals!.score, member.Coins - coins));
        Assert.Equal(1, owner.CloseRace().rank);
    }

    [Fact]
    public void TheLastMemberTakesTheRacesPrizeAlong()
    {
        var robot = server.NewRacer();
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        robot.FeedHorse(100);
        server.Advance(Week);
        var coins = robot.Coins;
        Leave(robot);
        Assert.Equal((WinnersCoins, ""), (robot.Coins - coins, robot.Data["club.id"]));
    }

    [Fact]
    public void AClubThatEndsOnMondayLeavesTheOthersTheirRanks()
    {
        var (milo, ines) = (server.NewRacer("Milo"), server.NewRacer("Ines"));
        milo.FoundClub("Golden Hooves");
        var owls = ines.FoundClub("Night Owls").id;
        milo.EnterRace();
        ines.EnterRace();
        milo.FeedHorse(300);
        ines.FeedHorse(500);
        server.Advance(Week);
        Leave(ines);
        Assert.Equal(2, milo.CloseRace().rank);
        Assert.Equal("Night Owls", Row(milo.RaceState().HorseRaceStatus!.Previous!, owls).name);
    }

    [Fact]
    public void WhoIsRemovedAfterTwoWeeksAwayGetsThePrizeOfTheRaceBeforeLast()
    {
        var (owner, member, club) = HaveWonARace();
        owner.CloseRace();
        owner.EnterRace();
        server.Advance(Week);
        var coins = member.Coins;
        owner.Call(ClubsCalls.Kick, new { clubId = club, userId = member.Id });
        server.Pump();
        Assert.Equal(WinnersCoins, member.Coins - coins);
    }

    [Fact]
    public void AFeedThatIsSentAgainAfterTheServerDiedCountsOnceAndNoneCountsAfterMidnight()
    {
        var robot = server.NewRacer();
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        var ingredient = robot.RaceState().HorseRaceStatus!.IngredientId;
        robot.FeedHorse(7, ingredient, id: "feed-1");
        server.Restart();
        robot.ComeBack();
        robot.FeedHorse(7, ingredient, id: "feed-1");
        Assert.Equal(7, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score);

        server.Advance(new DateTime(2027, 3, 15, 0, 0, 1, DateTimeKind.Utc) - server.Now);
        Assert.Equal("notInRace", robot.FeedHorse(5, ingredient).Refusal);
        robot.EnterRace();
        Assert.Equal("lastRaceOpen", robot.FeedHorse(5, ingredient).Refusal);
    }

    [Fact]
    public void DonationsFromElsewhereCountForTheHorseOrBecomeTheDaysIngredient()
    {
        var robot = server.NewRacer();
        string Donate() => server.Run(core =>
            core.Player(robot.Id).Wallet.Grant([new RewardAmount { id = "horseRace.donation", amount = 7 }], because: "test")[0].id);
        Assert.Equal(robot.RaceState().HorseRaceStatus!.IngredientId, Donate());
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        Assert.Equal("horseRace.donation", Donate());
        Assert.Equal(7, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score);
    }
}
