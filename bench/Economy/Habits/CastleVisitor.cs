using Harbinet.MiniGames;
using Harbinet.Robots;
using Harbinet.Server.Configuration;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>
/// Plays in the fun castle whatever costs nothing: the wheel's free spin, the balls of plinko, and games and tickets that were won.
/// </summary>
sealed class CastleVisitor(LocalServer server, Robot robot, Random luck, Attendance events, bool watchesVideos)
{
    RedOrBlackExpert Expert => field ??= new(server.Run(core =>
    {
        var configuration = core.Feature<RemoteConfiguration>();
        return configuration.Read<BlackOrRedPrizeMap>("blackOrRedPointPrizeMap.default").map
            .Select(step => configuration.Read<Content>("prizes." + step.prize).prizes[0].amount).ToArray();
    }));

    public void Visit()
    {
        if (events.IsOn("wheel") && robot.Buy("freeSpin"))
        {
            robot.Call("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" });
            events.Join("wheel");
        }

        if (events.IsOn("plinko"))
            DropBalls();
        while (Has("PlayBlackOrRed") && robot.Buy("redOrBlackStart"))
            robot.Call("BlackOrRed_Result", new { successes = Expert.Play(luck) });
        foreach (var kind in (string[])["ScratchTicketLow", "ScratchTicketMedium", "ScratchTicketHigh"])
            while (Has(kind))
                robot.Call("ScratchTicket_Consume", new { vgoodShortCode = kind });
    }

    void DropBalls()
    {
        if (watchesVideos)
            robot.WatchAndBuy(server, "plinko_ball", "plinkoBall");
        for (; Has("plinkoPlay"); events.Join("plinko"))
            robot.Call("Plinko_Play");
    }

    bool Has(string currency) => robot.Balances.GetValueOrDefault(currency) > 0;

    sealed record Content(RewardAmount[] prizes);
}
