using Harbinet.Protocol.Matches;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>Players who look for a match together. Whoever knows an open party's id may join it.</summary>
sealed class Party(string id, string leader, bool isOpen, int maxSize)
{
    public string Id => id;
    public string Leader => leader;
    public bool IsOpen => isOpen;
    public int MaxSize => maxSize;

    /// <summary>The leader first.</summary>
    public OrderedDictionary<string, Connection> Members { get; } = [];

    public bool IsClosed => Members.Count == 0;
}

sealed record PartyChanged(Party Party);

/// <summary>The player looks for another match. Nobody may still take them along for what they agreed to before.</summary>
sealed record SearchBegun(string UserId);

/// <summary>A player is in one party at a time, for as long as the socket lasts. A party goes with its leader.</summary>
sealed class Parties : Feature
{
    readonly Dictionary<string, Party> byId = [];
    readonly Dictionary<string, Party> byMember = [];

    public Party? Find(string partyId) => byId.GetValueOrDefault(partyId);

    /// <exception cref="CallFailed">The caller leads no such party.</exception>
    public Party LedBy(Caller player, string partyId) => Find(partyId) is { } party && party.Leader == player.Id ? party : throw NotFound();

    public bool Follows(string userId, string leaderId) => byMember.GetValueOrDefault(userId)?.Leader == leaderId;

    /// <summary>Takes the player out, if they are in that party.</summary>
    public void Remove(string userId, string partyId)
    {
        if (byMember.GetValueOrDefault(userId) is not { } party || party.Id != partyId)
            return;
        foreach (var member in party.Leader == userId ? party.Members.Keys.ToArray() : [userId])
        {
            party.Members.Remove(member);
            byMember.Remove(member);
        }

        if (party.IsClosed)
            byId.Remove(party.Id);
        Server.Raise(new PartyChanged(party));
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.On<Departed>(departed =>
        {
            if (byMember.GetValueOrDefault(departed.Player.Id) is { } party && party.Members[departed.Player.Id] == departed.Connection)
                Remove(departed.Player.Id, party.Id);
        });
        setup.On<SearchBegun>(search =>
        {
            if (byMember.GetValueOrDefault(search.UserId) is { } party && party.Leader != search.UserId)
                Remove(search.UserId, party.Id);
        });
        setup.On<PlayerBanned>(banned =>
        {
            if (banned.Type == BanType.PlayWithFriend && byMember.GetValueOrDefault(banned.Player.Id) is { } party)
                Remove(banned.Player.Id, party.Id);
        });
    }

    static CallFailed NotFound() => new("Party not found", CallFailure.NotFound);

    [Call(MatchOps.CreateParty)]
    PartyReference Create(Caller player, CreatePartyRequest request)
    {
        var size = Math.Clamp(request.maxSize, 1, MatchCourse.Seats);
        // A party that has just been made, and is asked for again, is the same one.
        if (byMember.GetValueOrDefault(player.Id) is not { Members.Count: 1 } party
            || (party.IsOpen, party.MaxSize) != (request.open, size))
        {
            party = new($"{Server.NewId()}.party", player.Id, request.open, size);
            Add(player, party);
            byId[party.Id] = party;
        }

        return new() { partyId = party.Id };
    }

    [Call(MatchOps.JoinParty)]
    void Join(Caller player, PartyReference request)
    {
        var party = Find(request.partyId) ?? throw NotFound();
        if (party.Members.ContainsKey(player.Id))
            return;
        if (!party.IsOpen || party.Members.Count == party.MaxSize)
            throw new CallFailed("The party takes nobody else.", CallFailure.Forbidden);
        Add(player, party);
        Server.Raise(new PartyChanged(party));
    }

    [Call(MatchOps.LeaveParty)]
    void Leave(Caller player, PartyReference request) => Remove(player.Id, request.partyId);

    [Call(MatchOps.CloseParty)]
    void Close(Caller player, PartyReference request) => Remove(player.Id, LedBy(player, request.partyId).Id);

    void Add(Caller player, Party party)
    {
        player.RefuseIfBannedFrom(BanType.PlayWithFriend);
        var connection = player.Socket();
        if (byMember.TryGetValue(player.Id, out var former))
            Remove(player.Id, former.Id);
        party.Members[player.Id] = connection;
        byMember[player.Id] = party;
    }
}
