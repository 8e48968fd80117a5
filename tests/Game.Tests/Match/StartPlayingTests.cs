using System.Net.WebSockets;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Match;

/// <summary>What becomes of a search that goes wrong, and of a match that the player has dropped out of.</summary>
public sealed class StartPlayingTests
{
    public static TheoryData<Exception[], int, string> Failures => new()
    {
        { [Blocked, Blocked, new MatchNotFoundException()], 3, "found" },
        { [new ServerReadyTimeoutException(), new ServerReadyTimeoutException(), new ServerReadyTimeoutException()], 3, "found" },
        { [Blocked, Blocked, Blocked], 3, "error" },
        { [new WebSocketException("Match is full")], 1, "error" },
        { [new MatchmakingException("refused")], 1, "failure" },
        { [new OperationCanceledException()], 1, "cancelled" },
    };

    static Exception Blocked => new RpcException("Blocked user 17");

    [Theory]
    [MemberData(nameof(Failures), DisableDiscoveryEnumeration = true)]
    public void ASearchIsRepeatedReplacedByComputersOrGivenUp(Exception[] failures, int attempts, string outcome)
    {
        using var rig = new GameRig(new() { Coins = 1000 });
        var (matchmaking, search, heard) = (ServiceLocator.MatchmakingController, new FailingSearch(failures), new List<string>());
        matchmaking.onMatchmakingComplete.AddListener(_ => heard.Add("found"));
        matchmaking.onMatchMakingError.AddListener(() => heard.Add("error"));
        matchmaking.onMatchMakingFailure.AddListener(() => heard.Add("failure"));
        matchmaking.onMatchMakingCancelled.AddListener(() => heard.Add("cancelled"));

        matchmaking.DoJoinOperation(MatchmakingController.WrapStartPlayingOperation(search),
            new(false, ServiceLocator.GameTableCollection.Get("ZIVAZO_1")!, null), new(), MatchType.NORMAL, null, 1, invite: false);
        rig.RunUntil(() => matchmaking.ActiveOperation is null);
        rig.Run(1);

        Assert.Equal([outcome], heard);
        Assert.Equal((attempts, outcome == "found"), (search.Attempts, rig.Scene == "MatchScene"));
    }

    [Fact]
    public void WhoeverRefusesToReturnIsAskedTwiceAndNeverAgain()
    {
        using var rig = DropOut();

        rig.Back();
        rig.Run(1);
        Assert.Equal("RecoverMatchPopup", rig.Scene);
        rig.Back();
        rig.WaitFor("HomePanel");

        rig.Relaunch();
        rig.Run(5);
        Assert.Equal(("HomePanel", 900), (rig.Scene, ServiceLocator.RuzuraDeze!.Coins));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheSeatWaitsForThreeMinutesAndForAFailingLine()
    {
        using var rig = DropOut();
        rig.Run(150, MatchRoad.LongFrame);

        rig.Click("accept");
        rig.Line.Cut();
        rig.Run(2);
        Assert.Equal("RecoverMatchPopup", rig.Scene);
        rig.Click("accept");
        rig.WaitForCards();
    }

    /// <summary>Until the seat in a live match is offered.</summary>
    static GameRig DropOut()
    {
        var rig = new GameRig(new() { Coins = 1000, Size = (400, 700) });
        var other = rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000);
        other.ThinkTime = null;
        other.Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        rig.Relaunch();
        rig.WaitFor("RecoverMatchPopup");
        return rig;
    }

    sealed class FailingSearch(Exception[] failures) : IStartPlayingOperation
    {
        public int Attempts { get; private set; }

        public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
            Promise<JoinOperationResult>.Rejected(failures[Attempts++]);

        public string GetOperationTableRange() => "";
    }
}
