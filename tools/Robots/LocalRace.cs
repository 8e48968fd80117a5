using Harbinet.Competition;

namespace Harbinet.Robots;

/// <summary>Robots in the clubs' horse race, for tests and tools.</summary>
public static class LocalRace
{
    /// <summary>A player who has got so far that the race is open, with some of each ingredient.</summary>
    public static Robot NewRacer(this LocalServer server, string name = "", long ingredients = 1000)
    {
        var robot = server.NewClubRobot(name, points: 80);
        server.Run(core =>
        {
            core.Feature<Server.Home.FeatureSwitches>().Set(core.Player(robot.Id), "horseRace", true);
            foreach (var id in core.Feature<Server.Race.HorseRace>().Rules.feedIngredients)
                core.Player(robot.Id).Wallet.Add(id, ingredients, because: "test");
        });
        server.Pump();
        return robot;
    }

    /// <summary>Asks how the race stands, and joins it for the club when the server says so, as a game does.</summary>
    public static XR_ClubLeaderboardEventDataOutput EnterRace(this Robot robot)
    {
        var state = robot.RaceState();
        if (state.MatchmakingState != HorseRaceMatchmakingState.ToMatch)
            return state;
        var segment = robot.Call<HorseRace_JoinEventDataOutput>("AsyncMatchmaking_JoinEvent", state.Matchmaking);
        robot.Call("XR_RegisterRace", new { segment });
        return robot.RaceState();
    }

    public static XR_ClubLeaderboardEventDataOutput RaceState(this Robot robot) =>
        robot.Call<XR_ClubLeaderboardEventDataOutput>("XR_ClubLeaderboard");

    public static RobotCall FeedHorse(this Robot robot, int amount, string? ingredient = null, string? id = null) =>
        robot.Try("XR_Feed", new { amount, ingredientId = ingredient ?? robot.RaceState().HorseRaceStatus!.IngredientId }, id);

    public static XR_RedeemResult CloseRace(this Robot robot) => robot.Call<XR_RedeemEventDataOutput>("XR_Redeem").Result!;
}
