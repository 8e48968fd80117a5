using Harbinet.Competition;

namespace Harbinet.Tests.Race;

public sealed class HorseRaceTests : IDisposable
{
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    readonly LocalServer server = new();

    public void Dispose() => server.Dispose();

    static GSData_ClubLeaderboardEntry Row(HorseRaceLeaderboard race, string club) => Assert.Single(race.ClubLeaderboard, row => row.id == club);

    [Fact]
    public void AClubOfOneRacesComputerClubsAndRisesWithPrizeGoalsAndNextWeeksRace()
    {
        var robot = server.NewRacer("Milo");
        var club = robot.FoundClub("Golden Hooves").id;
        var state = robot.EnterRace().HorseRaceStatus!;
        Assert.Equal((10, 10, 0), (state.Current!.ClubLeaderboard.Length, state.Current.ClubLeaderboard.Max(row => row.rank), state.Current.League));
        Assert.StartsWith("2027-03-08", state.Current.Id);
        Assert.Equal((state.IngredientId, 20), (state.AllowedIngredientsList[0], state.AllowedIngredientsList.Distinct().Count()));

        Assert.Null(robot.FeedHorse(5).Refusal);
        Assert.Null(robot.FeedHorse(95, state.AllowedIngredientsList[^1]).Refusal);
        state = robot.RaceState().HorseRaceStatus!;
        Assert.Equal((100, 1), (Row(state.Current!, club).score, Row(state.Current!, club).rank));
        Assert.Equal((100, 100, "owner"), state.Current!.PlayersLeaderboard.Select(row => (row.score, row.clubScore, row.type)).Single());
        Assert.Equal((100, 4), (state.PersonalGoals!.score, state.PersonalGoals.AvailablePrizesCount));
        var goal = robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 25 }).RedeemPrizeResult!;
        Assert.Equal((true, 1, 25, 2), (goal.Successful, goal.StepIndex, goal.ScoreThreshold, (int)goal.Rewards[0].amount));
        Assert.False(robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 25 }).RedeemPrizeResult!.Successful);
        Assert.False(robot.Call<PersonalGoals_RedeemPrizeEventDataOutput>("XR_RedeemPersonalGoal", new { scoreThreshold = 175 }).RedeemPrizeResult!.Successful);

        // However long it was ago, one race has ended, with its own goals, and the next one begins in the higher league.
        server.Advance(Week * 6);
        state = robot.EnterRace().HorseRaceStatus!;
        Assert.Equal((1, 0, false, 3), (state.Current!.League, state.Previous!.League, state.Redeemed, state.PersonalGoals!.AvailablePrizesCount));
        Assert.Equal("lastRaceOpen", robot.FeedHorse(1).Refusal);
        var (coins, tokens) = (robot.Coins, robot.Balances["tokens"]);
        var result = robot.CloseRace();
        Assert.Equal((1, true, false), (result.rank, result.redeemed, result.StarsChanged));
        Assert.Equal((1500 + 200 + 600, 6 + 4), (robot.Coins - coins, robot.Balances["tokens"] - tokens));
        Assert.False(robot.CloseRace().redeemed);
        Assert.Equal((1500 + 200 + 600, 0, true), (robot.Coins - coins, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score, robot.RaceState().HorseRaceStatus!.Redeemed));
        Assert.Null(robot.FeedHorse(1).Refusal);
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

    [Fact]
    public void DonationsFromElsewhereCountForTheHorseOrBecomeTheDaysIngredient()
    {
        var robot = server.NewRacer();
        string Donate() => server.Run(core => core.Player(robot.Id).Wallet.Grant([new RewardAmount { id = "horseRace.donation", amount = 7 }], because: "test")[0].id);
        Assert.Equal(robot.RaceState().HorseRaceStatus!.IngredientId, Donate());
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        Assert.Equal("horseRace.donation", Donate());
        Assert.Equal(7, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score);
    }
}
