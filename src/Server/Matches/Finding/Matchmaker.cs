using Harbinet.Protocol.Matches;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>Brings tickets together: four players at once, fewer when one of them has waited for a while.</summary>
sealed class Matchmaker : Feature
{
    /// <summary>
    /// How many tickets on each side of it a ticket is held against. Those that suit each other leave at once, so a long
    /// queue is one of misfits, and looking further would only hold up the loop.
    /// </summary>
    const int Neighbours = 32;

    static readonly TimeSpan WaitForFour = TimeSpan.FromSeconds(5);

    readonly Dictionary<(string, string), LinkedList<Ticket>> pools = [];

    /// <summary>By the leader's id: an account has one at a time.</summary>
    readonly Dictionary<string, Ticket> tickets = [];

    public int Count => tickets.Count;

    protected internal override void SetUp(Setup setup)
    {
        setup.On<Departed>(departed =>
        {
            if (tickets.GetValueOrDefault(departed.Player.Id) is { } ticket && ticket.Connection == departed.Connection)
                Drop(ticket);
        });
        setup.On<PartyChanged>(changed => Follow(changed.Party));
        setup.On<PlayerBanned>(banned =>
        {
            if (banned.Type == BanType.PlayWithFriend && tickets.GetValueOrDefault(banned.Player.Id) is { } ticket)
                Drop(ticket);
        });
    }

    [Call(MatchOps.AddTicket)]
    MatchmakerTicket Add(Caller player, TicketRequest request)
    {
        player.RefuseIfBannedFrom(BanType.PlayWithFriend);
        var asked = RecordJson.WriteSet(request);
        var former = tickets.GetValueOrDefault(player.Id);
        if (former?.Request == asked && former.Connection == player.Socket())
            return former.Name;
        var party = request.partyId is "" ? null : Server.Feature<Parties>().LedBy(player, request.partyId);
        var ticket = new Ticket(player, request, asked, new() { partyId = request.partyId, ticket = Server.NewId() });
        if (former is not null)
            Drop(former);
        if (party is null)
            Server.Raise(new SearchBegun(player.Id));
        if (!pools.TryGetValue(ticket.Pool, out var pool))
            pool = pools[ticket.Pool] = [];
        ticket.Place = pool.AddLast(tickets[player.Id] = ticket);
        ticket.Impatience = Server.Deadlines.After(WaitForFour, () =>
        {
            ticket.IsImpatient = true;
            TryToMatch(ticket);
        });
        if (party is null)
            TryToMatch(ticket);
        else
            Follow(party);
        return ticket.Name;
    }

    /// <summary>A member's wait ends with the party's ticket, which only its leader can take out.</summary>
    [Call(MatchOps.RemoveTicket)]
    void Remove(Caller player, MatchmakerTicket request)
    {
        if (tickets.GetValueOrDefault(player.Id) is { } ticket && ticket.Name.ticket == request.ticket)
            Drop(ticket);
    }

    /// <summary>A party's ticket stands for those who are in the party now, and each of them is told its name.</summary>
    void Follow(Party party)
    {
        if (tickets.GetValueOrDefault(party.Leader) is not { } ticket || ticket.Name.partyId != party.Id)
            return;
        if (party.IsClosed)
        {
            Drop(ticket);
            return;
        }

        ticket.Members.RemoveAll(member => !party.Members.ContainsKey(member.UserId));
        foreach (var (userId, connection) in party.Members.Where(member => !ticket.Members.Exists(known => known.UserId == member.Key)))
        {
            ticket.Members.Add(PlayerProperties.Of(Server.Player(userId)));
            Server.SendEvent(connection, MatchOps.PartyTicket, ticket.Name, afterAnswer: true);
        }

        TryToMatch(ticket);
    }

    void TryToMatch(Ticket ticket)
    {
        List<Ticket> table = [ticket];
        var size = ticket.Members.Count;
        foreach (var (other, _) in Around(ticket).Select(other => (Ticket: other, Rating: ticket.Rate(other)))
            .Where(rated => rated.Rating is not null)
            .OrderByDescending(rated => rated.Rating).ThenBy(rated => rated.Ticket.Impatience!.Due))
        {
            var grown = size + other.Members.Count;
            if (grown > other.Most || table.Exists(seated => grown > seated.Most || (seated != ticket && seated.Rate(other) is null)))
                continue;
            table.Add(other);
            size = grown;
        }

        // Those who insist on more players go on waiting.
        while (table.Find(seated => seated.Least > size) is { } choosy)
        {
            table.Remove(choosy);
            size -= choosy.Members.Count;
        }

        if (table.Exists(seated => seated.IsImpatient || seated.Most == size))
            Match(table);
    }

    static IEnumerable<Ticket> Around(Ticket ticket)
    {
        for (var (before, left) = (ticket.Place!.Previous, Neighbours); before is not null && left-- > 0; before = before.Previous)
            yield return before.Value;
        for (var (after, left) = (ticket.Place.Next, Neighbours); after is not null && left-- > 0; after = after.Next)
            yield return after.Value;
    }

    void Match(List<Ticket> table)
    {
        var match = MatchRecord.At(table[0].Table, Server);
        match.seats = Seekers.Seat([.. table.Select(ticket => (ticket.Members, ticket.Teams))], Server.Chance);
        Server.Feature<LiveMatches>().Open(match);
        foreach (var ticket in table)
        {
            Drop(ticket);
            var party = Server.Feature<Parties>().Find(ticket.Name.partyId);
            foreach (var member in ticket.Members)
            {
                var matched = match.AsFoundBy(member.UserId, ticket.Name.ticket);
                Server.SendEvent(party?.Members[member.UserId] ?? ticket.Connection, MatchOps.Matched, matched, afterAnswer: true);
            }

            Server.Feature<Challenges>().End(ticket.Leader.UserId, ticket.Name.partyId);
        }
    }

    void Drop(Ticket ticket)
    {
        var pool = ticket.Place!.List!;
        pool.Remove(ticket.Place);
        if (pool.Count == 0)
            pools.Remove(ticket.Pool);
        tickets.Remove(ticket.Leader.UserId);
        ticket.Impatience!.Cancel();
    }

    sealed class Ticket(Caller leader, TicketRequest request, string json, MatchmakerTicket name)
        : Seekers(leader, request.query, ClaimsOf(request))
    {
        public MatchmakerTicket Name => name;

        /// <summary>As it was sent: the same again is the same ticket.</summary>
        public string Request => json;

        public Connection Connection { get; } = leader.Socket();
        public int Least { get; } = Math.Clamp(request.minCount, 2, MatchCourse.Seats);
        public int Most { get; } = Math.Clamp(Math.Max(request.maxCount, request.minCount), 2, MatchCourse.Seats);
        public LinkedListNode<Ticket>? Place { get; set; }
        public Deadline? Impatience { get; set; }
        public bool IsImpatient { get; set; }

        static KeyValuePair<string, object?>[] ClaimsOf(TicketRequest request) =>
        [
            .. request.stringProperties.Select(text => KeyValuePair.Create(text.Key, (object?)text.Value)),
            .. request.numericProperties.Select(number => KeyValuePair.Create(number.Key, (object?)number.Value)),
        ];
    }
}
