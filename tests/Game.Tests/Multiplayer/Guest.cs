using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Multiplayer;

/// <summary>Another player's client beside the rig's game: the real socket and the real match layer, without a table.</summary>
sealed class Guest : IDisposable
{
    public const string Table = "ZIVAZO_1";

    public static readonly MatchArgs Args = new(4);

    readonly SorvelClient client;

    public Guest(GameRig rig, int leastPlayers = 2)
    {
        Script = new(rig.Server.Connect());
        client = new(Script, new SorvelConnectionDatabase());
        client.SetSession(rig.Await(client.SignIn(new(Identity.Device, Guid.NewGuid().ToString()), create: true))!);
        rig.RunUntil(() => client.Socket.IsConnected);
        Id = rig.Await(client.CurrentSession).UserId;
        rig.Server.Give(Id, "coins", 1000);
        Transport = new(client, client.Socket);
        var matchmaker = new MatchMakerService();
        matchmaker.SetSocket(client.Socket);
        var query = new MatchmakerQuery(Id).WithPlayers(leastPlayers, 4).AddStringParameters(MatchProperty.Table, Table)
            .AddStringParameters("displayName", "?");
        Multiplayer = new(client, Transport, matchmaker, ServiceLocator.NowProvider,
            new SorvelFakeArgsConverter(query, MatchCode.Of("Zivazo", "zivazo_1")))
        {
            SorvelMultiplayerConfig = () => ServiceLocator.MainConfig.multiplayerConfig,
            SorvelSeedGenerator = new SorvelAuthoritativeMatchSeedGenerator(),
            MatchPlayerGenerator = new SorvelAuthoritativeMatchPlayerGenerator(new ZivazoSorvelPlayerGenerator()),
        };
        Multiplayer.ChallengeReceived += (_, challenge) => Challenges.Add(challenge);
    }

    public string Id { get; }
    public ScriptedLine Script { get; }
    public LocalLine Line => Script.Line;
    public SorvelMultiplayerService Transport { get; }
    public SorvelMultiplayerAsync Multiplayer { get; }
    public List<ChallengeData> Challenges { get; } = [];
    public IGameSession Session => Multiplayer.CurrentSession!;

    public Task<IGameSession> Find(bool byTicket = false, PromiseCancellationToken? cancel = null) => byTicket
        ? Multiplayer.RandomMatch(Args, cancel ?? PromiseCancellationToken.None, null)
        : Multiplayer.RandomMatchListingVersion(Args, cancel ?? PromiseCancellationToken.None, null);

    public Task Send(GameAction move) => Session.GameActionHandler.Send(ProtobufWrapper.SerializeToByteArray(move)).AsTask();

    /// <summary>The ids of the moves that have come since it was last asked.</summary>
    public List<int> Take()
    {
        var ids = new List<int>();
        while (Session.GameActionHandler.TryReceive(out var move))
            ids.Add(move.Id);
        return ids;
    }

    public void Dispose() => client.Dispose();
}

static class RigWaits
{
    public static T Await<T>(this GameRig rig, Task<T> task, double within = 60)
    {
        rig.RunUntil(() => task.IsCompleted, within, frame: 0.1);
        return task.GetAwaiter().GetResult();
    }

    public static Exception Failure(this GameRig rig, Task task, double within = 60)
    {
        rig.RunUntil(() => task.IsCompleted, within, frame: 0.1);
        return Assert.ThrowsAny<Exception>(task.GetAwaiter().GetResult);
    }

    public static void Pass(this GameRig rig, double seconds)
    {
        var end = Engine.Time.RealtimeSinceStartup + seconds;
        rig.RunUntil(() => Engine.Time.RealtimeSinceStartup >= end, seconds + 1, frame: 0.1);
    }

    public static string[] Seats(this IGameSession session) =>
        [.. session.ConnectedPlayersHandler.MatchOrder.Select(player => $"{player.PlayerId} {player.Name}")];
}
