using Harbinet.Competition;
using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Takes what lies ready: the pass's chests, the championship's prize, the week's free offer, and what videos pay.</summary>
sealed class GiftTaker(LocalServer server, Robot robot, bool watchesVideos)
{
    public void Visit()
    {
        robot.Try("MonthlyPass_RedeemAll");
        robot.Buy("trail1");
        Compete();
        if (!watchesVideos)
            return;
        robot.WatchAndBuy(server, "StoreCoins", "dailyVideoCoins");
        // One step of the television at each visit, since it cools down in between.
        for (var step = 0; step < 5; step++)
            while (robot.WatchAndBuy(server, "TelevisionWatch", "televisionWatch"))
                robot.Buy($"televisionStep{step}");
    }

    void Compete()
    {
        var state = robot.Call<UserGradeChampionshipData>("UserLeagues_SetMatchmaking");
        if (state.State is State.Concluded or State.Unplayed)
            state = robot.Call<UserGradeChampionshipData>("UserLeagues_Continue");
        if (state is { State: State.Matchmaking, matchmakingParams: { leaderboardId.Length: > 0 } invitation })
            robot.Call("AsyncMatchmaking_JoinEvent", new { invitation.leaderboardId });
    }
}
