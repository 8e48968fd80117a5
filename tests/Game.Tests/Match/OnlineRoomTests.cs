using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public sealed class OnlineRoomTests : IDisposable
{
    readonly SentEvents events = [];
    readonly FakeSeat away = new("carla", "Carla", isHere: false);
    readonly FakeSeat other =
        new("bob", "Bob", data: new() { ["Level"] = 7L, ["division"] = "3", ["socialIds"] = """{"Nowhere":"1","GP":"g-2"}""" });
    readonly FakeLiveMatch live;

    public OnlineRoomTests()
    {
        World.Reset();
        Log.Echo = false;
        BareServices.Run();
        ServiceLocator.Analytics = events;
        ServiceLocator.RuzuraDeze!.UserId = "me";
        live = new(other, new FakeSeat("me", "Me"), away, new FakeSeat("dan", "Dan"));
    }

    public void Dispose() => World.Reset();

    OnlineRoom Join(params GameAction[] restored)
    {
        var room = new OnlineRoom(
            BareServices.UserManager, ServiceLocator.MainConfig, live, live, GameMode.Coinche, new(new()), new(restored));
        room.Initialize();
        return room;
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            World.Step(0.02);
            World.EndFrame();
        }
    }

    [Fact]
    public void MovesGoThroughTheLiveMatch()
    {
        using var room = Join();
        room.Send(new PlayCard { PlayerId = 1, SelectedCard = 12 });
        Assert.Null(room.Receive());
        Frames(2);
        Assert.Equal(12, Assert.IsType<PlayCard>(room.Receive()).SelectedCard);

        live.GoAway();
        room.Send(new PlayCard());
        Frames(2);
        Assert.Null(room.Receive());
    }

    [Fact]
    public void RestoredMovesComeFirst()
    {
        GameAction[] restored = [new StartGame(), new PlayCard()];
        using var room = Join(restored);
        room.Send(new JePasseContractCoinche());
        Frames(2);
        Assert.Equal(restored, [room.Receive()!, room.Receive()!]);
        Assert.Null(room.Receive());
    }

    [Fact]
    public void SeatsAreThoseOfTheMatchOrder()
    {
        using var room = Join();
        Assert.Equal(1, room.MyIndex);
        Assert.Equal([false, false, true, false, false, false], new[] { 0, 1, 2, 3, -1, 4 }.Select(room.IsBot));
        var info = room.GetUserByIndex(0)!;
        Assert.Equal(
            ("bob", 7, 3, new SocialNetworkId(SocialNetwork.GooglePlus, "g-2")), (info.id, info.level, info.division, info.socialId));

        var senders = new List<int>();
        room.ChatReceived += (_, chat) => senders.Add(chat.Value.SenderID);
        live.Say(new ChatMove(null, [1], away));
        live.Say(new ChatMove(null, [1], new FakeSeat("stranger", "Stranger")));
        Assert.Equal([2, -1], senders);
    }

    [Fact]
    public void ClocksOfTheServerArePassedOn()
    {
        using var room = Join();
        var seen = new List<string>();
        room.TurnChanged += (_, seconds) => seen.Add($"turn {seconds.Value}");
        room.TimerChanged += (_, seconds) => seen.Add($"{seconds.Value}");
        room.TimeOut += (_, _) => seen.Add("over");
        live.AnnounceTurn(-1, 9);
        live.AnnounceTurn(0, 15);
        live.Tick(1);
        live.Tick(0);
        Assert.Equal(["turn 15", "1", "0", "over"], seen);
    }

    [Fact]
    public void ClockOfAnotherTurnIsKeptFromTheLoop()
    {
        using var room = Join();
        var seen = new List<string>();
        room.SetTurn(1, 15);
        room.TurnChanged += (_, seconds) => seen.Add($"turn {seconds.Value}");
        room.TimeOut += (_, _) => seen.Add("over");
        live.AnnounceTurn(2, 40);
        live.Tick(0);
        Assert.Empty(seen);
        room.SetTurn(2, 40);
        Assert.Equal(["turn 40", "over"], seen);
    }

    [Fact]
    public void MoveThatWasOvertakenIsNotSentAsTheNext()
    {
        using var room = Join();
        room.Send(new PlayCard { SelectedCard = 1 });
        live.Send(new MoveData(ProtobufWrapper.SerializeToByteArray(new PlayCard { SelectedCard = 2 })));
        Assert.NotNull(room.Receive());
        Frames(2);
        Assert.Null(room.Receive());
        room.Dispose();
    }

    [Fact]
    public void ComputerPlayersThatTakeOverAreReported()
    {
        using var room = Join();
        live.ChangeState(other, connected: true, paused: true);
        live.ChangeState(other, connected: false, paused: true);
        live.ChangeState(other, connected: true, paused: false);
        live.ChangeState(other, connected: false, paused: false);
        Assert.Equal(
            [new GameplayAddbot("bob", "pause_received"), new GameplayRemovebot("bob"),
                new GameplayAddbot("bob", "no_connection")], events);
    }

    [Fact]
    public void OnlyALossAndNotALeaveDisposesOfTheRoom()
    {
        var disposed = 0;
        using var left = Join();
        left.RoomDisposed += (_, _) => disposed++;
        left.LeaveRoom();
        using var lost = Join();
        lost.RoomDisposed += (_, _) => disposed++;
        live.GoAway();
        Assert.True(live.IsLeft);
        Assert.Equal(1, disposed);
    }

    [Fact]
    public void FlowOfMovesIsReportedAtIntervals()
    {
        var config = ServiceLocator.MainConfig.analyticsLoggerConfig;
        (config.GamePlayAnalyticsActive, config.AnalyticsAfterMoveAmount, config.AnalyticsAfterMoveRejectedAmount) = (true, 4, 2);
        using var room = Join();
        for (var i = 0; i < 4; i++)
        {
            room.Send(new PlayCard());
            Frames(2);
            room.Receive();
        }

        live.Refusal = new InvalidOperationException("too late");
        for (var i = 0; i < 3; i++)
            room.Send(new PlayCard());
        Frames(3);
        // A move of one's own counts when it is accepted and when it comes back.
        Assert.Equal([new GameplayAcceptedmoves(4), new GameplayAcceptedmoves(8), new GameplayRejectedmoves(2)], events);
    }

    void LeaveTheOtherSeatsToTheComputer()
    {
        foreach (var seat in live.MatchOrder.Cast<FakeSeat>())
            seat.Set(seat.PlayerId == "me", false);
    }

    GameLoop BeginDeal(GameLoopSetup setup)
    {
        setup.multiplayer = live;
        setup.userManager = BareServices.UserManager;
        setup.derivaDezuri = ServiceLocator.MainConfig;
        setup.matchCloudOps = FakeMatchCloudOps.Value;
        var loop = new SceneObject("GameLoop").AddComponent<GameLoop>();
        loop.Setup(setup);
        return loop;
    }

    /// <summary>The game loops play a whole match through the live match, from another seat than the first.</summary>
    [Theory]
    [InlineData("stays at the table")]
    [InlineData("loses the connection")]
    [InlineData("is away")]
    [InlineData("comes back into the first deal")]
    public void WholeMatchIsPlayedOverTheLiveMatch(string person)
    {
        LeaveTheOtherSeatsToTheComputer();
        var former = person == "comes back into the first deal" ? BotGame.Begin(GameMode.Coinche, seed: 5, moves: 25) : [];
        using var room = Join([.. former]);
        var table = new SceneObject("Table").AddComponent<ScriptedTable>();
        if (person == "is away")
            table.ThinkTime = null;
        var record = new MoveRecord();
        var state = new MatchState(501);
        var config = new MatchConfig { gameMode = GameMode.Coinche };
        Deal(5);
        void Deal(int seed) => record.Watch(BeginDeal(new()
        {
            room = room, matchState = state, injectedSeed = new(seed), matchConfig = config, continueGameSignal = () => Deal(seed + 1),
            resetInactivity = state.scores.Count == 0,
        }));

        for (var second = 1; second < 3600 && table.EndMatchArgs is null; second++)
        {
            if (person == "loses the connection" && second % 7 == 0)
                live.Connect(second % 2 == 0);
            World.Run(1, 0.1);
            live.Tick();
        }

        var expected = record.Replay();
        Assert.NotNull(table.EndMatchArgs);
        Assert.InRange(expected.scores.Count, 2, int.MaxValue);
        Assert.Equal(expected.GetPrintableScores(), state.GetPrintableScores());
        Assert.Equal(expected.GetTotalScore(1), table.EndMatchArgs.team0score);
        Assert.Equal(live.Turns.Select(turn => turn.Turn).Distinct().Order(), live.Turns.Select(turn => turn.Turn));
        Assert.Equal(20, live.EndedWithRematchTimeout);
        Assert.Equal(person == "is away", table.Calls.Contains("PlayerIsInactive"));
        var losses = events.OfType<LogIssue>().Select(issue => issue.issue_type).Take(2);
        Assert.Equal(person == "loses the connection" ? ["GameRecoveryStart", "GameRecoveryEnd"] : [], losses);
    }

    /// <summary>A live match that is gone answers nothing any more, whatever the loop was about to do.</summary>
    [Fact]
    public void MatchThatGoesAwayIsLeftWithoutAFault()
    {
        LeaveTheOtherSeatsToTheComputer();
        using var room = Join();
        using var errors = new LoggedErrors();
        var left = new List<(bool, string)>();
        BeginDeal(new() { room = room, injectedSeed = new(5), leaveGameSignal = (isInactive, reason) => left.Add((isInactive, reason)) });
        World.Run(2, 0.1);
        live.GoAway();
        World.Run(30, 0.1);
        Assert.Equal([(false, "room_disposed")], left);
        Assert.Empty(errors.Texts);
    }
}
