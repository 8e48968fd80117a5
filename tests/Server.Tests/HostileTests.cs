using System.Net;
using System.Net.WebSockets;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Host;
using Harbinet.Server.Matches;
using Harbinet.Sorvel.Clubs;
using Harbinet.Tests.Matches;
using Harbinet.Tests.Tables;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Harbinet.Tests;

/// <summary>What one account can make grow or hold up.</summary>
public sealed class HostileTests : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AnAllowanceBelongsToTheAccountWhateverSocketOrRequestItUses()
    {
        server.Settings.messagesPerSecond = 1;
        server.Restart();
        var (greedy, other) = (server.NewRobot(), server.NewRobot());
        // A call for which nothing is left ends the socket, and is sent again with the next one.
        var calls = Enumerable.Range(0, 100).Select(_ => greedy.Start("GetSafeDate")).ToArray();
        server.RunFor(TimeSpan.FromSeconds(0.5));
        Assert.InRange(calls.Count(call => call.Succeeded), 80, 90);
        Assert.Contains(calls, call => call.Failure?.status == CallFailure.TooMany);
        Assert.Equal(0, server.Run(core => core.Connections.Of(greedy.Id).Count));
        var reply = server.Connect().Request(WebCall.ToCall(Envelope.Call("1", AccountCall.Get, "{}"), greedy.Session!.token));
        server.Pump();
        Assert.Equal(CallFailure.TooMany, reply.Result.Status);

        Assert.True(other.Try("GetSafeDate").Succeeded);
        server.RunFor(TimeSpan.FromSeconds(5));
        Assert.True(greedy.Try("GetSafeDate").Succeeded);
    }

    [Fact]
    public void WhoIsCutOffWhileNothingCanBeSavedIsNotLeftWithASocketThatNobodyHears()
    {
        server.Settings.messagesPerSecond = 1;
        server.Restart();
        var (greedy, other) = (server.NewRobot(), server.NewRobot());
        while (server.Run(core => core.Connections.IsOnline(greedy.Id)) && greedy.Try("GetSafeDate").Succeeded)
        {
            // Until little is left.
        }

        server.RunFor(TimeSpan.FromSeconds(5));
        Assert.True(greedy.Try("GetSafeDate").Succeeded);
        server.Protect();
        for (var i = 0; i < 12; i++)
        {
            greedy.Start("GetSafeDate");
            other.Start("GetSafeDate");
        }

        other.Start("openapp");
        server.Pump();
        server.Protect(false);
        server.RunFor(TimeSpan.FromSeconds(20));
        Assert.True(greedy.Try("GetSafeDate").Succeeded);
        server.Errors.Clear();
    }

    [Theory]
    [InlineData("Purchasing_GetActiveContainer", "nextScheduling", 32_000)]
    [InlineData("Match_Start", "eventId", 250_000)]
    public void ATextThatWouldHoldEverybodyUpIsNotRead(string call, string field, int length)
    {
        var before = System.Diagnostics.Stopwatch.StartNew();
        Assert.Equal(
            CallFailure.BadRequest, server.NewRobot().Try(call, $$"""{ "{{field}}": "{{new string('9', length)}}" }""").Failure?.status);
        Assert.True(before.Elapsed < TimeSpan.FromSeconds(10), $"It took {before.Elapsed.TotalSeconds:0} s.");
    }

    [Fact]
    public void ThousandsOfKeysThatNobodyReadsAreNotPassedOverOneByOne()
    {
        string Request(int keys) => $"{{{string.Join(',', Enumerable.Range(0, keys).Select(static key => $"\"{key}\":0"))}}}";
        var robot = server.NewRobot();
        Assert.True(robot.Try(ClubsCalls.GetClubById, Request(50)).Succeeded);
        Assert.Equal(CallFailure.BadRequest, robot.Try(ClubsCalls.GetClubById, Request(20_000)).Failure?.status);
    }

    [Fact]
    public void WorkBesideTheLoopIsDoneOnceAtATimeForEachSenderAndKeepsNobodyWaiting()
    {
        var work = new SideWork(threads: 2);
        var gate = new ManualResetEventSlim();
        var done = new CountdownEvent(2);
        var ended = new SemaphoreSlim(0);
        var (running, most, refused) = (0, 0, 0);
        void Work()
        {
            most = Math.Max(most, Interlocked.Increment(ref running));
            gate.Wait();
            Interlocked.Decrement(ref running);
            ended.Release();
        }

        for (var i = 0; i < 20; i++)
            work.Add("greedy", "work", Work, _ => refused++);
        foreach (var sender in (string[])["other", "third"])
            work.Add(sender, "work", () => done.Signal(), _ => Assert.Fail(sender));
        Assert.True(done.Wait(TimeSpan.FromSeconds(20)));
        gate.Set();
        for (var search = 0; search < 8; search++)
            Assert.True(ended.Wait(TimeSpan.FromSeconds(20)));
        Assert.Equal((12, 1), (refused, most));
    }

    [Fact]
    public void ARushAtTheDoorHoldsNobodyUpWhoIsIn()
    {
        var (inside, outside, order) = (server.NewRobot(), server.NewRobot(), new List<string>());
        var (player, newcomers) =
            (new Doorstep(order, "in"), Enumerable.Range(0, 30).Select(number => new Doorstep(order, $"{number}")).ToArray());
        server.Core!.Open(player, inside.Session!.token);
        server.Pump();
        order.Clear();
        foreach (var newcomer in newcomers)
            server.Core.Open(newcomer, outside.Session!.token);
        server.Core.Receive(player, Envelope.Call("1", "GetSafeDate", "{}"));
        // One that has left the queue again leaves nothing behind.
        server.Core.Close(newcomers[^1]);
        server.Pump();
        Assert.Equal(1, order.IndexOf("in"));
        Assert.DoesNotContain(server.Run(core => core.Connections.Peers.ToArray()), newcomers[^1].Equals);
    }

    [Fact]
    public void AMadeUpTokenBringsItsLineNoFurtherTurn()
    {
        var order = new List<string>();
        void Ask(string address) => server.Core!.Serve(
            WebCall.Get(WebPath.Health).With("Authorization", $"Bearer {Guid.NewGuid()}"), address, _ => order.Add(address));
        for (var i = 0; i < 20; i++)
            Ask("198.51.100.1");
        Ask("198.51.100.2");
        server.Pump();
        Assert.Equal(21, order.Count);
        Assert.InRange(order.IndexOf("198.51.100.2"), 0, 1);
    }

    [Fact]
    public void SocketsOpenedWithoutAPauseRunOutAndThoseOfABadLineDoNot()
    {
        var (greedy, unlucky, order) = (server.NewRobot(), server.NewRobot(), new List<string>());
        int Admitted(Robot robot, int tries, TimeSpan pause)
        {
            order.Clear();
            for (var i = 0; i < tries; i++)
            {
                var socket = new Doorstep(order, "in");
                server.Core!.Open(socket, robot.Session!.token);
                server.Pump();
                server.Core.Close(socket);
                server.Advance(pause);
            }

            return order.Count;
        }

        Assert.InRange(Admitted(greedy, 300, TimeSpan.Zero), 40, 100);
        Assert.Equal(300, Admitted(unlucky, 300, TimeSpan.FromSeconds(2)));
    }

    /// <summary>All its members' games load the club again each time.</summary>
    [Fact]
    public void AClubIsNotChangedWithoutEnd()
    {
        var owner = server.NewClubRobot();
        owner.FoundClub("The Lanterns");
        var data = new ClubUpdateData();
        bool Change(int number)
        {
            data.SetDescription($"{number}");
            return owner.Call<ClubsOperationResponse>(ClubsCalls.Update, new ClubUpdateRequest { data = data }).OperationCompleted;
        }

        Assert.Equal(20, Enumerable.Range(0, 50).Count(Change));
        server.Advance(TimeSpan.FromSeconds(3));
        Assert.Equal((true, false), (Change(1), Change(2)));
    }

    [Theory]
    [InlineData("answers", 400)]
    [InlineData("characters of answers", 1 << 20)]
    [InlineData("purchases", 51)]
    [InlineData("identities", 16)]
    [InlineData("tokens", 40)]
    [InlineData("matches", 13)]
    public void WhatAnAccountMakesStaysWithinABound(string table, int most)
    {
        var robot = server.NewPlayer(1000);
        for (var i = 0; i < 450; i++)
            _ = table switch
            {
                "answers" or "characters of answers" => robot.Try("openapp"),
                "purchases" => robot.Try("Purchasing_StartPurchase", new { purchasableId = "freeChest", amount = 1 }),
                "identities" => robot.Try(AccountCall.Link, new Identity(Identity.Device, $"{Guid.NewGuid()}")),
                "tokens" => Refresh(robot),
                _ => robot.Try(MatchCalls.Create, new CreateMatchRequest { tableShortCode = "ZIVAZO_1" }),
            };

        var rows = server.Run(core => table switch
        {
            "answers" => core.Database.First<long>($"select count(*) from answers"),
            "characters of answers" => core.Database.First<long>($"select sum(length(json)) from answers"),
            "purchases" => core.Database.First<long>($"select count(*) from purchases"),
            "identities" => core.Database.First<long>($"select count(*) from identities"),
            "tokens" => core.Database.First<long>($"select count(*) from tokens"),
            _ => core.Database.First<long>($"select count(*) from matches"),
        });
        Assert.InRange(rows, 1, most);
        Assert.InRange(server.Run(core => core.Feature<LiveMatches>().Count), 0, 12);

        RobotCall? Refresh(Robot robot)
        {
            server.Connect().Request(WebCall.Post(WebPath.Refresh, RecordJson.Write(new RefreshRequest(robot.Session!.refreshToken))));
            server.Pump();
            return null;
        }
    }

    [Fact]
    public void AnEntryIsTakenOnlyWhileItsRoomIsThereToSettleIt()
    {
        var robot = server.NewPlayer(1000);
        var match = robot.Call<MatchReference>(MatchCalls.Create, new CreateMatchRequest { tableShortCode = "ZIVAZO_1" }).matchId;
        Assert.True(robot.StartMatch("ZIVAZO_1", match).confirm);
        server.RunFor(TimeSpan.FromMinutes(11), TimeSpan.FromSeconds(10));
        Assert.Equal(0, server.Run(core => core.Feature<LiveMatches>().Count));
        Assert.NotNull(server.Run(core => core.Player(robot.Id).Record<Server.Tables.MatchEntries>().Find(match)!.paid));

        match = robot.Call<MatchReference>(MatchCalls.Create, new CreateMatchRequest { tableShortCode = "ZIVAZO_1" }).matchId;
        server.RunFor(TimeSpan.FromMinutes(11), TimeSpan.FromSeconds(10));
        var coins = robot.Coins;
        robot.StartMatch("ZIVAZO_1", match);
        Assert.Null(server.Run(core =>
            core.Player(robot.Id).Record<Server.Tables.MatchEntries>().entries.Find(entry => entry is { isLive: true, paid: null })));
    }

    [Fact]
    public void NobodyOpensTenThousandChestsWhileTheOthersWait()
    {
        var robot = server.NewRobot();
        server.Run(core => core.Player(robot.Id).Wallet.Add("tokens", 200_000, "test"));
        Assert.Equal([false, true], [robot.Buy("storeChest1", 10_000), robot.Buy("storeChest1", 100)]);
        Assert.Equal(1, server.Run(core => core.Database.First<long>($"select count(*) from purchases")));
    }

    [Fact]
    public void APaddedMoveIsRefused()
    {
        using var table = new LiveTable();
        var mover = table.OnTurn;
        var move = MovePayload.Of(1, mover.NextMove).SetString(4, new('x', 500));
        mover.Send(OpCodes.Move, move, reliable: true);
        table.Settle();
        Assert.Equal(0, table.Match.MovesPlayed);
        Assert.True(table.TryMove(mover));
    }

    [Fact]
    public void EventsOfOneAddressFillNoDisk()
    {
        WebReply Post(string line)
        {
            var reply = server.Connect().Request(WebCall.Post("/api/v3/zivazo/live/events", line));
            server.Pump();
            return reply.Result;
        }

        string Line(int length) => RecordJson.Write(new Analytics.FullEvent(
            Convert.ToBase64String(System.Security.Cryptography.RandomNumberGenerator.GetBytes(length * 3 / 4)), [],
            $"{Guid.NewGuid()}", "run", "now", true));

        Assert.Equal(200, Post("""{"\ud800":1}""").Status);
        Assert.Equal(200, Post(Line(20_000)).Status);
        Assert.Equal(0, server.Run(core => core.Database.First<long>($"select count(*) from events")));
        var statuses = Enumerable.Range(0, 40)
            .Select(_ => Post(string.Join('\n', Enumerable.Range(0, 10).Select(_ => Line(10_000)))).Status).ToArray();
        Assert.Equal((200, CallFailure.TooMany), (statuses[0], statuses[^1]));
        Assert.InRange(server.Run(core => core.Database.First<long>($"select sum(length(packed)) from events")), 1, 3 << 20);
    }

    [Fact]
    public void WhenRoomRunsOutTheLineThatHoldsTheMostLosesNeitherItsOldestNorItsNewest()
    {
        var (room, lost) = (new SharedRoom(most: 100), new List<string>());
        SharedRoom.Place Hold(string line, int number)
        {
            var place = room.PlaceFor(line, () => lost.Add($"{line} {number}"), basis: 1);
            place.Hold(1);
            return place;
        }

        Hold("other", 0);
        var whole = Hold("greedy", 0);
        whole.Settle();
        for (var i = 1; i < 100; i++)
            Hold("greedy", i);
        Assert.Equal(51, lost.Count);
        Assert.DoesNotContain(lost, static place => place is "other 0" or "greedy 0" or "greedy 1" or "greedy 99");
        whole.Dispose();
        whole.Dispose();
        Hold("other", 1);
        Assert.Equal(51, lost.Count);
    }

    [Fact]
    public void AmongLinesThatHoldOnePlaceEachNewcomersFindRoom()
    {
        var (room, lost) = (new SharedRoom(most: 100), new List<int>());
        for (var line = 0; line < 130; line++)
        {
            var number = line;
            room.PlaceFor($"{line}", () => lost.Add(number)).Hold(1);
        }

        Assert.Equal(Enumerable.Range(0, 30), lost);
    }

    [Fact]
    public void WhereFewFilesMayBeOpenIdleStrangersTakeNoPlayersPlace()
    {
        var gate = new Gate(proxies: [], mostFiles: 100);
        Visitor Come(int number, Action<ConnectionContext> begin)
        {
            var visitor = new Visitor { RemoteEndPoint = new IPEndPoint(new IPAddress([198, 51, 100, (byte)number]), 1) };
            _ = gate.Pass(visitor, connection =>
            {
                begin(connection);
                return Task.Delay(Timeout.Infinite);
            });
            return visitor;
        }

        var player = Come(0, static connection => Gate.LetIn(new DefaultHttpContext(connection.Features)));
        var strangers = Enumerable.Range(1, 200).Select(number => Come(number, static _ => { })).ToArray();
        Assert.Equal((false, 150), (player.IsCutOff, strangers.Count(static stranger => stranger.IsCutOff)));
    }

    [Fact]
    public async Task OfThoseWhoDoNotReadTheLineThatWasToldTheMostIsCutOff()
    {
        var unread = new SharedRoom(most: 1_000_000);
        (SocketPeer Peer, Task Serving) Open(string line)
        {
            var context = new DefaultHttpContext();
            context.Features.Set<IHttpWebSocketFeature>(new DeafClient());
            var peer = new SocketPeer(
                server.Core!, line, new(perSecond: 50), static _ => throw new InvalidOperationException(), unread, new((_, _) => { }));
            peer.Accept();
            return (peer, peer.Serve(context, token: null, default));
        }

        var (greedy, other) = (Open("greedy"), Open("other"));
        foreach (var (peer, length) in (ReadOnlySpan<(SocketPeer, int)>)
            [(greedy.Peer, 300_000), (other.Peer, 400_000), (greedy.Peer, 350_000)])
            peer.Deliver(Envelope.Tell("news", new('x', length)));
        await greedy.Serving.WaitAsync(Patience);
        Assert.False(other.Serving.IsCompleted);
        greedy.Peer.Deliver(Envelope.Tell("news", new('x', 700_000)));
        other.Peer.Deliver(Envelope.Tell("news", new('x', 400_000)));
        Assert.False(other.Serving.IsCompleted);
        other.Peer.Close(unauthorized: false);
        await other.Serving.WaitAsync(Patience);
    }

    /// <summary>A socket that notes when it is let in and when it is answered.</summary>
    sealed class Doorstep(List<string> order, string name) : IPeer
    {
        public void Accept() => order.Add(name);

        public void Deliver(Envelope envelope)
        {
            if (envelope.Kind == EnvelopeKind.Answer)
                order.Add(name);
        }

        public void Close(bool unauthorized) { }
    }

    /// <summary>A connection that takes its time to end.</summary>
    sealed class Visitor : DefaultConnectionContext
    {
        public bool IsCutOff { get; private set; }

        public override void Abort(ConnectionAbortedException reason) => IsCutOff = true;
    }

    /// <summary>Takes nothing and says nothing.</summary>
    sealed class DeafClient : WebSocket, IHttpWebSocketFeature
    {
        public bool IsWebSocketRequest => true;
        public override WebSocketCloseStatus? CloseStatus => null;
        public override string? CloseStatusDescription => null;
        public override WebSocketState State => WebSocketState.Open;
        public override string? SubProtocol => null;

        public Task<WebSocket> AcceptAsync(WebSocketAcceptContext context) => Task.FromResult<WebSocket>(this);

        public override void Abort() { }

        public override Task CloseAsync(WebSocketCloseStatus status, string? reason, CancellationToken cancel) =>
            Task.Delay(Timeout.Infinite, cancel);

        public override Task CloseOutputAsync(WebSocketCloseStatus status, string? reason, CancellationToken cancel) =>
            Task.Delay(Timeout.Infinite, cancel);

        public override void Dispose() { }

        public override async Task<WebSocketReceiveResult> ReceiveAsync(ArraySegment<byte> buffer, CancellationToken cancel)
        {
            await Task.Delay(Timeout.Infinite, cancel);
            return null!;
        }

        public override Task SendAsync(ArraySegment<byte> buffer, WebSocketMessageType type, bool isEnd, CancellationToken cancel) =>
            Task.Delay(Timeout.Infinite, cancel);
    }
}
