using Harbinet.Protocol.Matches;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2;

namespace Harbinet.Server.Matches;

/// <summary>
/// A running match: who is present, and what passes between them. The room orders and judges the moves and keeps the
/// clock; it makes no move itself, so with nobody present the match stands still.
/// </summary>
sealed partial class Room(GameServer server, MatchRecord match, TurnTimes times)
{
    static readonly TimeSpan PingEvery = TimeSpan.FromSeconds(10);
    static readonly TimeSpan GoneAfter = TimeSpan.FromSeconds(20);
    // As "clientPopupDuration" in configuration/matches.json and the text "close_game_text" say.
    static readonly TimeSpan LongestAbsence = TimeSpan.FromMinutes(3);
    static readonly TimeSpan KeptEmptyFor = TimeSpan.FromMinutes(10);
    static readonly TimeSpan KeptAfterRematchTime = TimeSpan.FromSeconds(10);

    readonly BotTimings botTimings = server.Feature<TableCatalogue>().Find(match.table)?.overrideBotTimings ?? new();
    readonly MatchStore store = new(server.Database);
    readonly MatchCourse course = new(match.mode, match.seed, match.targetScore);
    Deadline? closing;
    Deadline? nextPing;

    /// <summary>The message that told the others that the match is over.</summary>
    string? endMessageId;

    public MatchRecord Match => match;

    /// <summary>When the match began, or was taken up again after the server's restart.</summary>
    public DateTime Begun { get; } = server.Now;

    public bool IsOver => course.IsOver;

    public bool IsAttended => Present.Any();

    IEnumerable<Seat> Present => match.Taken.Where(seat => seat.IsPresent);

    public JoinedMatch AsSeenBy(SorvelMatchmakerPresence self) => new()
    {
        matchId = match.alias,
        authoritative = true,
        label = RecordJson.WriteSet(match.Label),
        presences = [.. Present.Select(seat => seat.Presence)],
        size = Present.Count(),
        self = self,
    };

    /// <summary>Seats the player through this socket, in the place of an earlier one, and sends all that they may have missed.</summary>
    public void Enter(Seat seat, Connection connection)
    {
        SorvelMatchmakerPresence[] former = seat.IsPresent && seat.Connection != connection ? [seat.Presence] : [];
        seat.Connection = connection;
        seat.Silent = null;
        seat.LastHeard = server.Now;
        seat.IsPaused = false;
        seat.hasQuit = false;
        seat.hasCome = true;
        seat.leftAt = null;
        seat.WasCutOff = false;
        store.Save(match);
        if (!IsOver)
            server.Player(seat.userId).Data.Set(RejoinNotice.UserDatum, match.alias);
        TellOthers(seat, new() { joins = [seat.Presence], leaves = former });
        if (match.isListed && !seat.HasSpoken)
            Send(seat, Message(OpCodes.MatchStarted, RecordJson.WriteSet(match.ListedSeats)));
        CatchUp(seat, after: 0);
        Watch();
    }

    /// <param name="onPurpose">Not for a lost connection.</param>
    public void Exit(Seat seat, bool onPurpose)
    {
        (seat.hasQuit, seat.Silent) = (onPurpose, null);
        if (seat.IsPresent)
        {
            TellOthers(seat, new() { leaves = [seat.Presence] });
            (seat.Connection, seat.leftAt) = (null, server.Now);
            server.Raise(new SeatLeft(this, seat));
        }

        store.Save(match);
        Watch();
    }

    public void NotePayment(string userId)
    {
        match.SeatOf(userId)!.hasPaid = true;
        store.Save(match);
    }

    /// <summary>Sets the room's timers by who is there.</summary>
    public void Watch()
    {
        if (IsAttended)
            nextPing ??= server.Deadlines.After(PingEvery, Ping);
        RunClock(IsAttended && !IsOver);
        if (!IsOver)
            CloseAt(IsAttended ? null : match.Taken.Max(KeptFor));
        else if (match.Taken.All(seat => seat.hasQuit || !seat.hasCome))
            CloseAt(server.Now);
        else if (closing is null)
            CloseAfterRematchTime();
    }

    public void Receive(Seat seat, long code, string data)
    {
        (seat.LastHeard, seat.HasSpoken) = (server.Now, true);
        if (Read(data) is not { } payload)
            return;
        if (code == OpCodes.Move)
            TakeMove(seat, payload, data);
        else if (code == OpCodes.Turn)
            TakeTurn(seat, payload);
        else if (code == OpCodes.RestoreMoves && seat.Restores.Take(server.Now))
            CatchUp(seat, after: payload.GetInt(2) ?? 0);
        else if (code == OpCodes.Chat)
            TakeChat(seat, payload);
        else if (code == OpCodes.Pause || code == OpCodes.Leave)
            TakeAbsence(seat, code, payload);
        else if (code == OpCodes.EndMatch)
            TakeEnd(seat, payload, data);
        else if (code == OpCodes.AskRematch)
            TakeRematch(seat, data);
    }

    static SorvelData? Read(string data)
    {
        try
        {
            return new(data);
        }
        catch (ArgumentException)
        {
            // No client could read it either.
            return null;
        }
    }

    /// <summary>A client that heard of its own pause would answer that it is back.</summary>
    void TakeAbsence(Seat seat, long code, SorvelData payload)
    {
        var isAway = code == OpCodes.Leave || payload.GetInt(1) is not (null or 0);
        // Whoever goes away too often counts as there.
        if (isAway ? !seat.News.Take(server.Now) : !seat.IsPaused)
            return;
        seat.IsPaused = isAway;
        // Made anew: what else the sender has written would fill the others' lines.
        var news = SorvelData.Answering(payload).SetInt(1, isAway ? 1 : 0).ToString()!;
        Relay(Message(code, news, seat), except: code == OpCodes.Pause ? seat : null);
    }

    /// <summary>Only the first counts, since each one starts a count-down on every client.</summary>
    void TakeEnd(Seat seat, SorvelData payload, string data)
    {
        if (IsOver && endMessageId is null)
        {
            endMessageId = payload.UUID;
            // Whatever the sender says, or nobody else would have the time to ask for a rematch.
            Relay(Message(OpCodes.EndMatch, SorvelData.Answering(payload).SetInt(1, times.rematch).ToString()!, seat));
            CloseAfterRematchTime();
        }
        else
            Send(seat, endMessageId == payload.UUID ? Message(OpCodes.EndMatch, data, seat) : Message(OpCodes.Reject, data));
    }

    void TakeRematch(Seat seat, string data)
    {
        if (!IsOver || data.Length > LongestMove || !seat.News.Take(server.Now))
        {
            Send(seat, Message(OpCodes.Reject, data));
            return;
        }

        Relay(Message(OpCodes.AskRematch, data, seat));
        server.Raise(new RematchAsked(match.alias, seat.userId));
    }

    /// <summary>
    /// The rules have ended the match. Whoever has left it has lost, but a crash or a lost line just before the end costs nothing.
    /// </summary>
    void Finish()
    {
        for (var place = 0; place < match.seats.Length; place++)
            if (match.seats[place] is { } seat)
                seat.result = seat.IsPresent || WasHereJustNow(seat) ? course.ResultOf(place) : MatchResult.Lost;
        store.Save(match);
        ReleasePlayers();
        foreach (var seat in match.Taken.Where(static seat => seat is { IsPresent: false, hasQuit: false, hasPaid: true }))
            server.FindPlayer(seat.userId)?.Data.Set(RejoinNotice.MissedEnd, match.alias);
        Watch();
    }

    /// <summary>Also true of a player who is being offered the seat at this moment.</summary>
    bool WasHereJustNow(Seat seat) => seat is { hasCome: true, hasQuit: false }
        && (server.Now - AwaySince(seat) < LongestAbsence || server.Now - seat.LastAsked < LongestAbsence);

    DateTime AwaySince(Seat seat) => seat.leftAt ?? Begun;

    /// <summary>
    /// The team has won without this player, who was away for too long. At the table it would look like their own victory.
    /// </summary>
    public bool HasMissedVictory(Seat seat) => IsOver && seat.result != course.ResultOf(Array.IndexOf(match.seats, seat));

    /// <summary>Until when an empty room waits for this player, who may be reading the offer to return.</summary>
    DateTime KeptFor(Seat seat) => new[] { AwaySince(seat) + KeptEmptyFor, seat.LastAsked + LongestAbsence }.Max();

    void ReleasePlayers()
    {
        foreach (var player in match.Humans.Select(server.FindPlayer).OfType<Caller>())
            if (player.Data.Text(RejoinNotice.UserDatum) == match.alias)
                player.Data.Set(RejoinNotice.UserDatum, "");
    }

    void CloseAfterRematchTime() => CloseAt(server.Now + TimeSpan.FromSeconds(times.rematch) + KeptAfterRematchTime);

    void CloseAt(DateTime? due)
    {
        closing?.Cancel();
        closing = due is null ? null : server.Deadlines.At(due.Value, Close);
    }

    public void Close()
    {
        // Whoever looks only now whether the server runs again could do nothing for the match, and gets the stake back.
        foreach (var seat in match.Taken.Where(static seat =>
            seat is { result: MatchResult.Unfinished, WasCutOff: true, hasQuit: false, hasPaid: true }))
        {
            seat.result = MatchResult.Draw;
            server.FindPlayer(seat.userId)?.Data.Set(RejoinNotice.MissedEnd, match.alias);
        }

        // The line may have gone silent just before the end, and nobody had missed its player yet.
        foreach (var seat in match.Taken.Where(seat => IsOver && !seat.hasQuit))
            if (server.FindPlayer(seat.userId) is { } player && player.Record<MatchEntries>().Find(match.alias) is { paid: null })
                player.Data.Set(RejoinNotice.MissedEnd, match.alias);

        store.Close(match, server.Now);
        ReleasePlayers();
        server.Raise(new MatchClosed(match));
        server.WhenKept(() =>
        {
            closing?.Cancel();
            nextPing?.Cancel();
            nextTick?.Cancel();
        });
    }

    void Ping()
    {
        nextPing = null;
        Relay(Message(OpCodes.Ping, "[]"));
        foreach (var seat in Present.Where(seat => server.Now - seat.LastHeard >= GoneAfter).ToArray())
        {
            var connection = seat.Connection;
            Exit(seat, onPurpose: false);
            seat.Silent = connection;
        }

        Watch();
    }

    Envelope Message(long code, string data, Seat? sender = null) => Envelope.Event(MatchOps.Message,
        RecordJson.WriteSet(new MatchMessage { matchId = match.alias, opCode = code, data = data, presence = sender?.Presence }));

    /// <summary>
    /// Tells the others who comes and goes, but not each time when that has no end: the clock names those who are there every second.
    /// </summary>
    void TellOthers(Seat seat, MatchPresenceEvent change)
    {
        if (!seat.News.Take(server.Now))
            return;
        change.matchId = match.alias;
        Relay(Envelope.Event(MatchOps.Presence, RecordJson.WriteSet(change)), except: seat);
    }

    void Relay(Envelope message, Seat? except = null)
    {
        foreach (var seat in match.seats)
            if (seat is { IsPresent: true } && seat != except)
                Send(seat, message);
    }

    /// <summary>After the answer, so that a client knows the match by the time its messages come.</summary>
    void Send(Seat to, Envelope message) => server.Send(to.Connection!, message, afterAnswer: true);
}

/// <summary>A player is no longer in the room, on purpose or not.</summary>
sealed record SeatLeft(Room Room, Seat Seat);

sealed record RematchAsked(string Alias, string UserId);
