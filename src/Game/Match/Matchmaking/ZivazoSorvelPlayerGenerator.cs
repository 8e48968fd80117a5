using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>
/// Fills the empty seats with computer players. Every client must come to the same ids and names: they are drawn from
/// the match's id, three draws for each, in the order of the seats.
/// </summary>
public sealed class ZivazoSorvelPlayerGenerator : IMatchPlayerGenerator
{
    static readonly string[] RankKeys = ["grade", "Division", "user.division"];

    public IEnumerable<Player> GetPlayers(
        MatchArgs args, SorvelMatchmakerMatched matched, ISorvelMatch match, IEnumerable<SorvelMatchmakerUser?>? matchOrder = null)
    {
        if (matchOrder is null)
            Log.Info("[ZivazoPlayerGenerator] Creating client side matchOrder");
        List<SorvelMatchmakerUser?> seats = [.. matchOrder ?? matched.Users.OrderBy(user => user.Presence.UserId, StringComparer.Ordinal)];
        while (seats.Count < args.NumberOfPlayers)
            seats.Add(null);
        var random = new Random(GetSeed(match));
        // By the first person at the table, whom all clients agree on.
        var rank = RankOf(seats.Find(user => user is not null)) ?? ServiceLocator.RuzuraDeze?.Grade ?? 0;
        return seats.ConvertAll(user => GetPlayerOrBot(random, 0, rank, rank, user));
    }

    public static int GetSeed(ISorvelMatch match) => match.Id.Where(char.IsAsciiDigit).Sum(digit => 2 * (digit - '0'));

    static int? RankOf(SorvelMatchmakerUser? user) =>
        user is not null && Array.Find(RankKeys, user.NumericProperties.ContainsKey) is { } key ? (int)user.NumericProperties[key] : null;

    static Player GetPlayerOrBot(Random random, int n, int division, int grade, SorvelMatchmakerUser? user) => user is null
        ? GetFakeUser(random, n, division, grade)
        : new SorvelPlayer(user.Presence.UserId, user.StringProperties.GetValueOrDefault("displayName", ""), 0, user.NumericProperties,
            user.StringProperties);

    static SorvelBot GetFakeUser(Random random, int n, int division, int grade) => new(
        GetBotId(random, n),
        $"$GUEST$ {random.Next(1234567, 9999999)}",
        new Dictionary<string, object> { ["division"] = division, ["grade"] = grade });

    static string GetBotId(Random random, int n) => $"bot-{GetRandom(random):X2}-{GetRandom(random):X2}-{n}";

    static int GetRandom(Random random) =>
        unchecked((int)Math.Min(MathF.Floor((float)random.NextDouble() * 2147483648f), (double)int.MaxValue) + 1);
}
