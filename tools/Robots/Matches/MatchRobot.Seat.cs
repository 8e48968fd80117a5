using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using Harbinet.Server;
using Harbinet.Sorvel.Purchasing;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>How a robot comes to its seat, pays, comes back and leaves.</summary>
public sealed partial class MatchRobot
{
    int seed;
    bool isInRoom;

    public string? MatchId { get; private set; }

    /// <summary>Whether it reports the match's start and end, and so pays and is paid.</summary>
    public bool PlaysForStakes { get; set; }

    /// <summary>The tournament whose round it plays.</summary>
    public string TournamentId { get; set; } = "-";

    /// <summary>Why its last search or join came to nothing.</summary>
    public string? Failure { get; private set; }

    /// <summary>The report of the end, once it is under way.</summary>
    public RobotCall? EndReport { get; private set; }

    /// <summary>More terms for its searches, in the form of a ticket's.</summary>
    public string Demands { get; set; } = "";

    /// <summary>What it says of itself in its searches.</summary>
    public Dictionary<string, string> Claims => field ??= new()
    {
        [MatchProperty.Table] = Table.shortCode,
        [MatchProperty.MatchCode] = MatchCode.Of($"{Table.Mode}", Table.matchmaking?.group ?? ""),
    };

    string Query => $"+properties.matchCode:{Claims[MatchProperty.MatchCode]} {Demands}";

    /// <summary>Looks for a match in the table's own way.</summary>
    public RobotCall Find() => Table.matchmaking is { version: > 1 } ? Search() : AddTicket();

    public RobotCall AddTicket(int least = 2, string partyId = "") => Robot.Start(MatchOps.AddTicket,
        new TicketRequest { partyId = partyId, query = Query, minCount = least, maxCount = 4, stringProperties = Claims });

    public RobotCall Search(params string[] friends)
    {
        var call = Robot.Start(MatchCalls.Search, new CreateMatchListingRpcPayload
        {
            userIds = [Robot.Id, .. friends],
            parameters = new()
            {
                maxPlayers = 4,
                query = Query.Replace("properties.", "label.properties."),
                properties = Claims.ToDictionary(claim => claim.Key, claim => (object?)claim.Value),
            },
        });
        call.Then(found =>
        {
            Failure = found.Failure?.message;
            if (!found.Succeeded)
                return;
            Join(found.Answer<MatchReference>().matchId);
            ShareMatch(MatchId!);
        });
        return call;
    }

    public void Join(string matchId)
    {
        if (matchId != MatchId)
            Reset();
        MatchId = matchId;
        Robot.Start(MatchOps.Join, new JoinMatchRequest { matchId = matchId }).Then(call =>
        {
            Failure = call.Failure?.message;
            if (call.Succeeded && matchId == MatchId)
                SitDown(call.Answer<JoinedMatch>());
        });
    }

    /// <summary>Leaves as a game does. What it knows of the match stays, for a later <see cref="Join"/>.</summary>
    public RobotCall Leave()
    {
        Send(OpCodes.Leave, "[]");
        (isInRoom, HasLeft) = (false, true);
        return Robot.Start(MatchOps.Leave, new MatchReference { matchId = MatchId! });
    }

    public bool HasLeft { get; private set; }

    void Reset()
    {
        Course = null;
        Seats = [];
        MovesApplied = 0;
        EndReport = null;
        isMoveUnderWay = false;
        timedOutTurn = 0;
        unanswered.Clear();
    }

    void Reconnect()
    {
        isInRoom = false;
        if (MatchId is not null && !HasLeft)
            Join(MatchId);
    }

    void SitDown(JoinedMatch match)
    {
        var label = MatchLabel.Read(match.label)!;
        (seed, isInRoom, HasLeft) = (label.seed, true, false);
        present.Clear();
        paused.Clear();
        present.UnionWith(match.presences.Select(presence => presence.userId));
        foreach (var (code, data) in unanswered.Values)
            Send(code, data);
        if (label.playerOrder is { Length: > 0 } seats)
            Begin(Array.ConvertAll(seats, userId => userId ?? ""));
    }

    void Begin(string[] seats)
    {
        if (Course is not null)
            return;
        Seats = seats;
        Course = new(Table.Mode, seed, Table.TargetFor(Table.Mode));
        if (PlaysForStakes)
            Robot.Start("Match_Start", new StartMatchEventDataInput
            {
                matchConfigKey = Table.shortCode,
                matchId = MatchId!,
                tournamentId = TournamentId,
                tableMultiplier = 1
            });
        AnnounceTurn();
    }

    void End()
    {
        Send(OpCodes.EndMatch, new SorvelData().SetInt(1, 20), reliable: true);
        if (PlaysForStakes)
            EndReport = Robot.Start("Match_End", new EndMatchEventDataInput<CloudOpsMatchResult>
            {
                matchConfigKey = Table.shortCode, matchId = MatchId!, tableMultiplier = 1,
                matchResult = new() { result = Course!.ResultOf(Seat) },
            });
    }
}

public static class MatchRobots
{
    /// <summary>A table as the server delivers it to games.</summary>
    public static TableConfig ReadTable(this Robot robot, string shortCode) => RecordJson.Read<TableConfig>(
        robot.Call<ReadConfigObjectsResponse>(
            "readConfigObjects", new ReadConfigObjectsRequest { configIds = [$"table.{shortCode}"] }).objects[0].c);

    /// <summary>
    /// A new player who is ready for that table, and takes a step at every pump. It looks for a match when it is told to.
    /// </summary>
    /// <param name="coins">Without any it has the stake, and doesn't pay it.</param>
    public static MatchRobot NewMatchRobot(this LocalServer server, string table, long coins = 0, bool keepsHistory = true)
    {
        var robot = server.NewRobot(coins, keepsHistory: keepsHistory);
        var player = new MatchRobot(robot, robot.ReadTable(table), () => server.Now) { PlaysForStakes = coins > 0 };
        foreach (var cost in player.Table.Costs.Where(cost => cost.IsCurrency() && (coins == 0 || cost.id != Goods.Coins)))
            server.Give(robot.Id, cost.id, cost.amount);
        server.Pumped += player.Step;
        return player;
    }
}
