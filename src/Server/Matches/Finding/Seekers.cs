using System.Text.Json;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>A player, or a party behind its leader, who looks for a match at a table.</summary>
class Seekers
{
    const int MostClaims = 64;
    const int LongestClaim = 8 * 1024;

    /// <summary>Where fewer are online, members of one club would often have nobody else to play with.</summary>
    const int Crowd = 100;

    readonly MatchQuery query;

    /// <exception cref="CallFailed">The query or the claims are malformed, or name no table at which the leader may sit.</exception>
    public Seekers(Caller leader, string query, IReadOnlyCollection<KeyValuePair<string, object?>> claims)
    {
        if (query.Length > LongestClaim || claims.Count > MostClaims
            || claims.Sum(claim => claim.Key.Length + ((claim.Value as string)?.Length ?? 0)) > LongestClaim)
            throw new CallFailed("The search is too long.");
        AvoidsClubMates = leader.Server.Connections.Online.Count >= Crowd;
        this.query = new(query, ignored: AvoidsClubMates ? null : "club.id");
        Members = [PlayerProperties.Of(leader)];
        Leader = Members[0].With(claims);
        Table = leader.Server.Feature<LiveMatches>().TableNamed(Leader.texts.GetValueOrDefault(MatchProperty.Table));
        Teams = TeamsIn(Leader.texts.GetValueOrDefault(MatchProperty.TeamPreferences));
        leader.Server.Feature<Stakes>().RequireSeat(leader, Table);
    }

    /// <summary>What the others' queries test.</summary>
    public PlayerProperties Leader { get; }

    public List<PlayerProperties> Members { get; }

    public TableConfig Table { get; }

    /// <summary>Every game asks for other people than its player's club mates, which is only heeded in a crowd.</summary>
    public bool AvoidsClubMates { get; }

    /// <summary>In a match that is still filling, until when they wait for friends, their own or the others'.</summary>
    public DateTime WaitsUntil { get; set; }

    /// <summary>A letter for each member who has a wish: equal letters sit together.</summary>
    public IReadOnlyDictionary<string, string> Teams { get; set; }

    /// <summary>Only those of one pool can meet: at one table, or at duels of one game, whatever their stakes.</summary>
    public (string Table, string MatchCode) Pool =>
        (Table.IsForDuels() ? $"{Table.Mode}" : Table.shortCode, Leader.texts.GetValueOrDefault(MatchProperty.MatchCode, ""));

    /// <exception cref="CallFailed">The text is no map of texts.</exception>
    public static Dictionary<string, string> TeamsIn(string? json)
    {
        try
        {
            return string.IsNullOrEmpty(json) ? [] : RecordJson.Read<Dictionary<string, string>>(json);
        }
        catch (JsonException)
        {
            throw new CallFailed("The team preferences are malformed.");
        }
    }

    /// <summary>
    /// Draws the seats, from those orders that grant the most wishes, and then make most friends partners. Nobody has
    /// a say about a stranger's team.
    /// </summary>
    public static Seat?[] Seat(
        IReadOnlyCollection<(IEnumerable<PlayerProperties> Members, IReadOnlyDictionary<string, string> Teams)> parties, Random chance,
        Func<string, string, bool>? areFriends = null)
    {
        var places = new (PlayerProperties Player, int Party, string? Team)?[MatchCourse.Seats];
        var taken = 0;
        foreach (var (party, (members, teams)) in parties.Index())
            foreach (var member in members)
                places[taken++] = (member, party, teams.GetValueOrDefault(member.UserId));
        chance.Shuffle(places);
        // There are three ways to make two teams of four.
        int[][] orders = [[0, 1, 2, 3], [0, 2, 1, 3], [0, 1, 3, 2]];
        var best = orders.Select(order => Array.ConvertAll(order, place => places[place]))
            .MaxBy(seats => (WishesGranted(seats), Pairs(seats)))!;
        return Array.ConvertAll(
            best, place => place is { Player: var player } ? new Seat { userId = player.UserId, properties = player } : null);

        int Pairs((PlayerProperties Player, int Party, string? Team)?[] seats) =>
            areFriends is null
                ? 0
                : Enumerable.Range(0, seats.Length / 2).Count(seat =>
                    seats[seat] is { } one && seats[seat + (seats.Length / 2)] is { } other
                    && areFriends(one.Player.UserId, other.Player.UserId));
    }

    /// <summary>How well the two suit each other; nothing unless each meets the other's demands.</summary>
    public int? Rate(Seekers other) =>
        query.Rate(other.Leader) is { } mine && other.query.Rate(Leader) is { } theirs && !Shuns(other) && !other.Shuns(this)
            ? mine + theirs
            : null;

    static int WishesGranted((PlayerProperties Player, int Party, string? Team)?[] seats) => (
        from one in seats.Index()
        from other in seats.Index()
        where one.Item is { Team: not null } && other.Item is { Team: not null } && one.Item?.Party == other.Item?.Party
        where (one.Item?.Team == other.Item?.Team) == (MatchCourse.TeamOf(one.Index) == MatchCourse.TeamOf(other.Index))
        select one).Count();

    bool Shuns(Seekers other) => other.Members.Exists(them => Leader.Blocks(them.UserId) || Members.Exists(us => us.UserId == them.UserId));
}
