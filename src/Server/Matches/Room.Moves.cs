using Harbinet.Protocol.Matches;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>
/// The one order of the moves. Several clients send a computer's move at once: the first wins, and the others are refused.
/// </summary>
sealed partial class Room
{
    const int RefusalsRemembered = 32;

    /// <summary>Five times as many as the longest match has had; only bids that nobody ever takes come so far.</summary>
    const int MostMoves = 2000;

    /// <summary>A move that is longer wasn't written by a game.</summary>
    const int LongestMove = 400;

    /// <summary>No hand is quicker.</summary>
    static readonly TimeSpan QuickestTap = TimeSpan.FromSeconds(0.25);

    /// <summary>How long a seat waits for a player who has dropped out, or hasn't come yet, before others play for it.</summary>
    static readonly TimeSpan TimeToComeBack = TimeSpan.FromSeconds(5);

    readonly List<StoredMove> moves = [];

    /// <summary>The moves as they go to the players, made once however often they are asked for.</summary>
    readonly List<Envelope> announcements = [];

    DateTime lastMove;

    /// <summary>Takes up a match that was running when the server stopped.</summary>
    /// <returns>False when it can only be closed: another version's rules let a move through that these refuse.</returns>
    public bool Resume(int turn, int seconds)
    {
        (clockTurn, secondsLeft) = (turn, seconds);
        // Nobody can come back while the server doesn't run, so that time counts only for whoever has left on purpose.
        var pause = server.Now - match.Taken.Max(static seat => seat.leftAt);
        foreach (var seat in match.Taken.Where(static seat => !seat.hasQuit))
            seat.leftAt += pause;
        foreach (var seat in match.Taken)
            seat.WasCutOff = WasHereJustNow(seat);
        return store.MovesOf(match.alias).All(Repeat);
    }

    bool Repeat(StoredMove move)
    {
        if (Read(move.Data) is not { } payload || MovePayload.ActionOf(payload) is not { } action
            || course.Validate(action) != ActionValidity.Ok)
            return false;
        Apply(move, action);
        return true;
    }

    void TakeMove(Seat sender, SorvelData payload, string data)
    {
        var id = payload.GetInt(1) ?? 0;
        // A message that is sent again gets the answer that it got the first time.
        if (id >= 1 && id <= moves.Count && moves[id - 1] == new StoredMove(sender.userId, data))
        {
            Send(sender, Message(OpCodes.Move, data, sender));
            return;
        }

        if (id != moves.Count + 1 || sender.Refused.Contains(payload.UUID) || !MayMove(sender) || data.Length > LongestMove
            || moves.Count >= MostMoves || MovePayload.ActionOf(payload) is not { } action || course.Validate(action) != ActionValidity.Ok)
        {
            Refuse(sender, payload.UUID, data);
            return;
        }

        // A due time that is further off was reckoned before the clock was turned back.
        if (EarliestMove(sender) is var due && server.Now < due && due <= server.Now + TimeToComeBack)
        {
            // A game whose clock runs a little fast must not wait for an answer that never comes.
            sender.EarlyMove?.Cancel();
            sender.EarlyMove = server.Deadlines.At(due, () =>
            {
                if (sender.IsPresent)
                    TakeMove(sender, payload, data);
            });
            return;
        }

        lastMove = server.Now;
        var move = new StoredMove(sender.userId, data);
        store.AddMove(match.alias, id, move);
        Apply(move, action);
        Relay(AnnouncementOf(id - 1));
        if (IsOver)
            Finish();
    }

    /// <summary>A person who is at the table moves for themselves, until their time is up. Anybody may move for the other seats.</summary>
    bool MayMove(Seat sender) =>
        match.seats[course.SeatOnTurn] is not { IsPresent: true, IsPaused: false } onTurn
        || onTurn == sender || IsTimeUp || !match.IsPlayedBy(onTurn);

    /// <summary>No sooner than a game makes the move, so that nobody can win a match before the others are back.</summary>
    DateTime EarliestMove(Seat sender)
    {
        var onTurn = match.seats[course.SeatOnTurn];
        if (onTurn == sender || IsTimeUp)
            return lastMove + QuickestTap;
        var state = course.Deal.GameState;
        var isLastCard = state.gamePhase == GamePhase.Play && state.players[course.SeatOnTurn].Hand.cardList.Count == 1;
        var thought = lastMove + (isLastCard ? QuickestTap : TimeSpan.FromSeconds(botTimings.GetMinTimeForPhase(state.gamePhase)));
        var back = onTurn is { IsPresent: false, hasQuit: false } && match.IsPlayedBy(onTurn)
            ? (onTurn.Silent is null ? AwaySince(onTurn) : onTurn.LastHeard) + TimeToComeBack
            : DateTime.MinValue;
        return thought > back ? thought : back;
    }

    void Apply(StoredMove move, GameAction action)
    {
        course.Apply(action);
        moves.Add(move);
        match.movesPlayed = moves.Count;
    }

    void Refuse(Seat sender, string messageId, string data)
    {
        if (messageId.Length > 0 && !sender.Refused.Contains(messageId))
            sender.Refused.Enqueue(messageId);
        if (sender.Refused.Count > RefusalsRemembered)
            sender.Refused.Dequeue();
        Send(sender, Message(OpCodes.Reject, data));
    }

    /// <summary>
    /// The moves, and who is away. A game that was started anew hears none of it when it comes, and asks once it can listen.
    /// </summary>
    void CatchUp(Seat to, int after)
    {
        for (var index = Math.Max(0, after); index < moves.Count; index++)
            Send(to, AnnouncementOf(index));
        foreach (var away in Present.Where(other => other.IsPaused && other != to))
            Send(to, Message(OpCodes.Pause, new SorvelData().SetInt(1, 1).ToString()!, away));
    }

    Envelope AnnouncementOf(int index)
    {
        while (announcements.Count <= index)
            announcements.Add(Message(OpCodes.Move, moves[announcements.Count].Data, match.SeatOf(moves[announcements.Count].Sender)));
        return announcements[index];
    }
}

/// <summary>A move of the rules inside a match message.</summary>
public static class MovePayload
{
    static readonly ZivazoSerializer Serializer = new();

    public static ISorvelData Of(int id, GameAction action) =>
        new SorvelData().SetInt(1, id).SetString(2, null).SetString(3, Convert.ToBase64String(Serializer.ToBytes(action)));

    /// <summary>Nothing where the message holds no move.</summary>
    public static GameAction? ActionOf(ISorvelData payload)
    {
        try
        {
            return payload.GetString(3) is { } base64 ? Serializer.FromBytes<GameAction>(Convert.FromBase64String(base64)) : null;
        }
        catch (Exception error) when (error is FormatException or WireFormatException)
        {
            return null;
        }
    }
}
