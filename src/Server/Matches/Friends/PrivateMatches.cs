using Harbinet.Protocol.Matches;
using Harbinet.Server.Tables;
using Harbinet.Support;

namespace Harbinet.Server.Matches;

/// <summary>
/// Matches for chosen players. Games follow the call to one without asking, so only those can be invited who have said
/// yes: to the host's challenge, or to a rematch with the host.
/// </summary>
sealed class PrivateMatches : Feature
{
    /// <summary>How long the host can call the others. Later the call would take them out of something else.</summary>
    static readonly TimeSpan TimeToCall = TimeSpan.FromMinutes(2);

    /// <summary>The match after which each player has asked for another.</summary>
    readonly Dictionary<string, string> wantsRematchOf = [];

    LiveMatches Matches => Server.Feature<LiveMatches>();

    Challenges Challenges => Server.Feature<Challenges>();

    protected internal override void SetUp(Setup setup)
    {
        setup.On<RematchAsked>(asked => wantsRematchOf[asked.UserId] = asked.Alias);
        setup.On<Departed>(departed => wantsRematchOf.Remove(departed.Player.Id));
        setup.On<SearchBegun>(search => wantsRematchOf.Remove(search.UserId));
    }

    /// <summary>The seat of whoever has backed out meanwhile goes to a computer.</summary>
    [Call(MatchCalls.Create)]
    MatchReference Create(Caller host, CreateMatchRequest request)
    {
        host.RefuseIfBannedFrom(BanType.PlayWithFriend);
        var table = Matches.TableNamed(request.tableShortCode);
        Server.Feature<Stakes>().RequireSeat(host, table);
        var match = MatchRecord.At(table, Server);
        string[] players = [host.Id, .. (request.invitedPlayers ?? []).Distinct()
            .Where(userId => userId != host.Id && HasAgreed(userId, host.Id)).Take(3)];
        match.host = host.Id;
        match.invitations.AddRange(Challenges.AcceptedBy(host.Id));
        match.seats =
            Seekers.Seat([(players.Select(Server.Player).Select(PlayerProperties.Of), request.teamPreferences ?? [])], Server.Chance);
        Matches.Open(match);
        foreach (var userId in players)
            wantsRematchOf.Remove(userId);
        return new() { matchId = match.alias };
    }

    /// <summary>
    /// Calls the others to the match, unless they have been there: a private one of the caller's, or a listed one that
    /// keeps seats for the caller's party.
    /// </summary>
    [Call(ChallengeCalls.SendMatched)]
    SorvelMatchmakerMatched Share(Caller host, SendMatchedRequest request)
    {
        var room = Matches.RoomNamed(request.matchId);
        var match = room?.Match;
        var players = match is { MovesPlayed: 0 } && match.host == host.Id && Server.Now - room!.Begun < TimeToCall
            ? match.Taken.Select(seat => seat.properties)
            : Server.Feature<Listing>().PartyIn(request.matchId, host.Id) ?? throw LiveMatches.NotFound();
        var users = players.Select(player => new SorvelMatchmakerUser(player.PresenceOn(null), player.texts, player.numbers)).ToList();
        var accepted = Challenges.AcceptedBy(host.Id).Select(invitation => invitation.Friend).ToArray();
        foreach (var guest in users.Where(user => user.presence.userId != host.Id
            && (match is null ? accepted.Contains(user.presence.userId) : !match.SeatOf(user.presence.userId)!.hasCome)))
            Server.Player(guest.presence.userId).Push(PushCode.ChallengeMatched, Found(guest));
        // Otherwise it lapses, and whoever has said yes and isn't called hears that and needn't wait any more.
        if (accepted.Length > 0 && accepted.All(friend => users.Exists(user => user.presence.userId == friend)))
            Challenges.End(host.Id, request.partyId);
        return Found(users.First(user => user.presence.userId == host.Id));

        SorvelMatchmakerMatched Found(SorvelMatchmakerUser self) =>
            new(request.matchId, SorvelMatchmakerMatched.ForcedTicket, request.partyId, self, users);
    }

    bool HasAgreed(string userId, string hostId) =>
        (Challenges.AcceptedBy(hostId).Any(invitation => invitation.Friend == userId)
            || (wantsRematchOf.TryGetValue(hostId, out var last) && wantsRematchOf.GetValueOrDefault(userId) == last))
        && !Server.Player(userId).IsBannedFrom(BanType.PlayWithFriend);
}
