using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Zivazo.Bots;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>
/// A robot at a live table. Like a game it follows the match from seed and moves, plays its own seat, those of the absent
/// and those whose time is up, sends again what wasn't answered, and finds its way back after a cut. Its owner calls
/// <see cref="Step"/> as time passes.
/// </summary>
public sealed partial class MatchRobot
{
    readonly Func<DateTime> clock;
    readonly IBot bot;
    readonly OrderedDictionary<string, (long Code, string Data)> unanswered = [];
    readonly HashSet<string> present = [];
    readonly HashSet<string> paused = [];
    DateTime turnBegan;
    int timedOutTurn;
    bool isMoveUnderWay;

    public MatchRobot(Robot robot, TableConfig table, Func<DateTime> clock)
    {
        (Robot, Table, this.clock) = (robot, table, clock);
        bot = ComputerPlayer.For(table.Mode);
        robot.Received += Take;
        robot.Connected += Reconnect;
        robot.Pushed += TakeNotice;
    }

    /// <summary>Each move when it has come in its turn, with its id.</summary>
    public event Action<int>? MoveApplied;

    public event Action<int>? MoveSent;

    public Robot Robot { get; }
    public TableConfig Table { get; }

    /// <summary>How long it thinks for its own seat; for another's a little longer. Null: it never moves by itself.</summary>
    public TimeSpan? ThinkTime { get; set; } = TimeSpan.Zero;

    /// <summary>Nothing until the match has begun.</summary>
    public MatchCourse? Course { get; private set; }

    /// <summary>The user id of each seat; empty for a computer.</summary>
    public string[] Seats { get; private set; } = [];

    public int Seat => Array.IndexOf(Seats, Robot.Id);
    public int MovesApplied { get; private set; }
    public bool IsOver => Course is { IsOver: true };
    public bool IsOnTurn => Course is { IsOver: false } && Course.SeatOnTurn == Seat;

    /// <summary>What it would play for the seat on turn.</summary>
    public GameAction NextMove => BotMatch.MoveOf(bot, Course!.Deal)!;

    public void Step()
    {
        if (Course is not { IsOver: false } course || isMoveUnderWay || !isInRoom || ThinkTime is not { } thinkTime)
            return;
        var onTurn = Seats[course.SeatOnTurn];
        var isPlayedFor = !present.Contains(onTurn) || paused.Contains(onTurn) || timedOutTurn == course.Turn;
        if (IsOnTurn ? clock() - turnBegan >= thinkTime : isPlayedFor && clock() - turnBegan >= thinkTime + TimeSpan.FromSeconds(0.3))
            Play(NextMove);
    }

    /// <summary>Sends a move as the next one, allowed or not.</summary>
    public void Play(GameAction move)
    {
        isMoveUnderWay = true;
        MoveSent?.Invoke(MovesApplied + 1);
        Send(OpCodes.Move, MovePayload.Of(MovesApplied + 1, move), reliable: true);
    }

    public void Send(long code, ISorvelData payload, bool reliable = false)
    {
        var messageId = reliable ? payload.UUID : null;
        if (messageId is not null)
            unanswered[messageId] = (code, payload.ToString()!);
        Send(code, payload.ToString()!);
    }

    public void Send(long code, string data) =>
        Robot.Tell(MatchOps.Message, new MatchMessage { matchId = MatchId!, opCode = code, data = data });

    void Take(Envelope envelope)
    {
        if (envelope.Kind != EnvelopeKind.Event)
            return;
        if (envelope.Name == MatchOps.Matched)
            Join(RecordJson.Read<SorvelMatchmakerMatched>(envelope.Payload).matchId);
        else if (envelope.Name == MatchOps.Presence && RecordJson.Read<MatchPresenceEvent>(envelope.Payload) is var change
            && change.matchId == MatchId)
        {
            present.ExceptWith(change.leaves.Select(presence => presence.userId));
            present.UnionWith(change.joins.Select(presence => presence.userId));
            paused.ExceptWith(change.joins.Select(presence => presence.userId));
        }
        else if (envelope.Name == MatchOps.Message && RecordJson.Read<MatchMessage>(envelope.Payload) is var message
            && message.matchId == MatchId)
            Take(message);
    }

    void Take(MatchMessage message)
    {
        if (message.opCode == OpCodes.MatchStarted)
        {
            Begin([.. RecordJson.Read<ListedSeats>(message.data).playerOrder.Select(seat => seat?.playerId ?? "")]);
            return;
        }

        var payload = new SorvelData(message.data);
        if (unanswered.Remove(payload.UUID, out var answered) && answered.Code == OpCodes.Move && payload.GetInt(1) == MovesApplied + 1)
            (isMoveUnderWay, turnBegan) = (false, clock());
        if (message.opCode == OpCodes.Move && Course is not null && payload.GetInt(1) == MovesApplied + 1)
            Apply(MovePayload.ActionOf(payload)!);
        else if (message.opCode == OpCodes.Ping)
            Send(OpCodes.Pong, "[]");
        else if (message.opCode == OpCodes.TurnTimer && payload.GetInt(2) == 0)
            timedOutTurn = payload.GetInt(1) ?? 0;
        else if (message.opCode == OpCodes.Pause && payload.GetInt(1) == 0)
            paused.Remove(message.presence!.userId);
        else if (message.opCode == OpCodes.Pause || message.opCode == OpCodes.Leave)
            paused.Add(message.presence!.userId);
    }

    void Apply(GameAction move)
    {
        Course!.Apply(move);
        isMoveUnderWay = false;
        MovesApplied++;
        MoveApplied?.Invoke(MovesApplied);
        if (IsOver)
            End();
        else
            AnnounceTurn();
    }

    /// <summary>A robot skips the pause between two deals, and leaves the turn's length to the server.</summary>
    void AnnounceTurn()
    {
        turnBegan = clock();
        Send(OpCodes.Turn, new SorvelData().SetInt(1, Course!.Turn).SetInt(2, 0), reliable: true);
    }
}
