using Harbinet.Protocol.Matches;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>Offers a running match to whoever has left it or dropped out, as often as the configuration allows.</summary>
sealed class Rejoin : Feature
{
    Limits limits = null!;

    LiveMatches Matches => Server.Feature<LiveMatches>();

    protected internal override void SetUp(Setup setup)
    {
        setup.UserData(RejoinNotice.UserDatum, "");
        setup.UserData(RejoinNotice.MissedEnd, "");
        setup.Check(() => limits = Server.Feature<RemoteConfiguration>().Read<Limits>("matchRejoin.default"));
        setup.On<SeatLeft>(left =>
        {
            if (Server.Connections.IsOnline(left.Seat.userId))
                Offer(Server.Player(left.Seat.userId), left.Room, left.Seat);
        });
        // By then a game that has just started listens for the offer.
        setup.On<CallAnswered>(answered =>
        {
            if (answered.Name == "PlayerData_GetModulesData")
                OfferLatest(answered.Player);
        });
    }

    /// <summary>A game asks this when it sits down again, but not after a mere reconnection: so this is what is counted.</summary>
    [Call(MatchCalls.GetState)]
    MatchGetStateResponse GetState(Caller player, MatchGetStateRequest request)
    {
        if (Matches.RoomNamed(request.matchId)?.Match is not { } match || match.SeatOf(player.Id) is not { } seat)
            throw LiveMatches.NotFound();
        RejoinedToday(player)[match.alias] = Server.Now;
        seat.rejoins++;
        new MatchStore(Server.Database).Save(match);
        var state = new RunningMatch
        {
            label = match.Label,
            maxPlayers = MatchCourse.Seats,
            userParameters = match.Taken.ToDictionary(taken => taken.userId, PlayerParameters? (taken) => taken.Parameters),
        };
        return new() { state = RecordJson.WriteSet(state) };
    }

    /// <summary>The socket of a game that was killed may not have been missed yet.</summary>
    void OfferLatest(Caller player)
    {
        if (Matches.RoomNamed(player.Data.Text(RejoinNotice.UserDatum)) is { } room
            && room.Match.SeatOf(player.Id) is { } seat && seat.Connection != player.Connection)
            Offer(player, room, seat);
    }

    void Offer(Caller player, Room room, Seat seat)
    {
        // Whoever dropped out before paying has nothing at stake, and would soon be too late to pay.
        if (player.Record<MatchEntries>().Find(room.Match.alias) is not { } entry)
            return;
        var rejoined = RejoinedToday(player);
        var isOneTooMany = !rejoined.ContainsKey(room.Match.alias) && rejoined.Count >= limits.maxRejoinMatchPerDay;
        if (room.IsOver || isOneTooMany || seat.rejoins >= limits.maxReconnectionsToSameMatch)
            return;
        var notice = new RejoinNotice
        {
            matchId = room.Match.alias,
            leaveDateString = (seat.leftAt ?? Server.Now).ToString("O"),
            reconnectionsToThisMatch = seat.rejoins,
            lastDayUniqueReconnections = rejoined.Count,
            table = entry.table,
            tournamentId = entry.tournamentId,
            eventId = entry.eventId,
            stake = entry.multiplier,
            targetScore = room.Match.targetScore,
        };
        player.Push(NotificationCodeId.MatchRejoin, notice, afterAnswer: true);
    }

    Dictionary<string, DateTime> RejoinedToday(Caller player)
    {
        var record = player.Record<RejoinedMatches>();
        return record.lastRejoin = record.lastRejoin.Where(match => Server.Now - match.Value < TimeSpan.FromDays(1)).ToDictionary();
    }

    sealed class RejoinedMatches
    {
        public Dictionary<string, DateTime> lastRejoin = [];
    }

    sealed record Limits(int maxRejoinMatchPerDay, int maxReconnectionsToSameMatch);
}
