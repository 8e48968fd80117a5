using Harbinet.Server;
using Harbinet.Server.Clubs;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>
/// A whole evening as one seeded run: robots sign in, play, buy and leave while messages are cut, repeated and delayed and the
/// server is killed. Afterwards the books must balance. A failing seed fails again.
/// </summary>
public static class Evening
{
    static readonly TimeSpan Step = TimeSpan.FromSeconds(0.2);

    /// <param name="Faults">Empty when the books balance.</param>
    public sealed record Report(int Entries, int Prizes, int Purchases, int Cuts, long LedgerLines, List<string> Faults);

    /// <param name="extraFeatures">To plant a fault.</param>
    public static Report Run(int seed, int robots, TimeSpan length, Func<IEnumerable<Feature>>? extraFeatures = null)
    {
        using var server = new LocalServer(seed: seed, extraFeatures: extraFeatures);
        var guests = Enumerable.Range(0, robots).Select(number => new Guest(server, seed * 10_000 + number)).ToList();
        server.Pumped += () => guests.ForEach(static guest => guest.Step());
        var weather = new BadWeather(server, seed, guests.Select(guest => guest.Robot.LocalLine()));
        server.RunFor(length, Step);

        weather.Dispose();
        guests.ForEach(guest => guest.IsTired = true);
        server.RunUntil(() => guests.TrueForAll(guest => guest.IsDone), TimeSpan.FromMinutes(30), Step);
        // Rooms that everybody has left close, and pay what is still owed.
        server.RunFor(TimeSpan.FromMinutes(12), TimeSpan.FromSeconds(2));

        var ledger = server.Run(core => core.Database.Query<Line>($"select account, currency, change, reason from ledger"))
            .ToLookup(line => line.Account);
        List<string> faults = [.. server.Errors, .. server.Run(AuditClubs),
            .. guests.SelectMany(guest => Audit(server, guest, ledger[guest.Robot.Id]).Select(fault => $"{guest.Robot.Id}: {fault}"))];
        return new(Count(guest => guest.Paid, "match:"), Count(guest => guest.Won, "match:"), Count(guest => guest.Paid, "purchase:"), weather.Cuts,
            ledger.Sum(lines => lines.Count()), faults);

        int Count(Func<Guest, Dictionary<string, BaseAmount[]>> book, string kind) =>
            guests.Sum(guest => book(guest).Keys.Count(reason => reason.StartsWith(kind)));
    }

    /// <summary>Every club has one owner, and every player's data name the club that the player is in. What members give each other adds up.</summary>
    static List<string> AuditClubs(GameServer core)
    {
        var clubs = core.Feature<Clubs>();
        var faults = core.Database.Query<string>($"select id from clubs")
            .Where(id => clubs.MembersOf(id).Count(static member => member.Role == Clubs.Owner) != 1).Select(static id => $"the club {id} has not one owner").ToList();
        foreach (var account in core.Database.Query<string>($"select id from accounts"))
            if (core.Player(account).Data.Text("club.id") != (clubs.Of(account)?.Id ?? "") || core.Player(account).Data.Text("club.role") != (clubs.MembershipOf(account)?.Role ?? ""))
                faults.Add($"{account} is in another club than its data say");
        // No gift makes or loses an ingredient, and no chest pays twice.
        faults.AddRange(core.Database.Query<string>($"""
            select reason from ledger where reason like 'donation:%' and currency like 'ingredient.%' group by reason having sum(change) <> 0
            """).Select(static gift => $"{gift} has made or lost ingredients"));
        faults.AddRange(core.Database.Query<string>($"""
            select account || ' ' || reason from ledger where reason like 'clubChest:%' group by account, reason, currency having count(*) > 1
            """).Select(static chest => $"{chest} was paid twice"));
        return faults;
    }

    static IEnumerable<string> Audit(LocalServer server, Guest guest, IEnumerable<Line> lines)
    {
        foreach (var (currency, mirrored) in guest.Robot.Balances)
        {
            var balance = server.Run(core => core.Player(guest.Robot.Id).Wallet.Balance(currency));
            var sum = lines.Where(line => line.Currency == currency).Sum(line => line.Change);
            if (balance < 0 || balance != sum || balance != mirrored)
                yield return $"holds {balance} {currency}; the ledger says {sum}, the robot {mirrored}";
        }

        if (lines.Count(static line => line.Reason == "club") is var paid && paid != guest.ClubsFounded)
            yield return $"founded {guest.ClubsFounded} clubs and paid for {paid}";

        var booked = lines.Where(line => line.Reason.StartsWith("match:") || line.Reason.StartsWith("purchase:")).ToLookup(line => line.Reason);
        foreach (var reason in booked.Select(group => group.Key).Union(guest.Paid.Keys))
        {
            var (debits, credits) = (booked[reason].Where(line => line.Change < 0).ToArray(), booked[reason].Where(line => line.Change > 0).ToArray());
            if (!guest.Paid.TryGetValue(reason, out var costs) || Sums(debits) != Sums(costs))
                yield return $"{reason} took [{Sums(debits)}], but was said to cost [{Sums(costs ?? [])}]";
            // A prize that nobody asked for may be paid too, but only once.
            if (guest.Won.TryGetValue(reason, out var prize) && prize.Length > 0
                ? Sums(credits) != Sums(prize)
                : credits.DistinctBy(line => line.Currency).Count() < credits.Length)
                yield return $"{reason} gave [{Sums(credits)}] in {credits.Length} lines, but was said to give [{Sums(prize ?? [])}]";
        }
    }

    static string Sums(Line[] lines) => Sums([.. lines.Select(line => Amounts.Reward(Goods.CurrencyPrefix + line.Currency, Math.Abs(line.Change)))]);

    static string Sums(BaseAmount[] amounts) => string.Join(", ", amounts.Where(amount => amount.amount > 0 && amount.id.StartsWith(Goods.CurrencyPrefix))
        .GroupBy(amount => amount.id).OrderBy(same => same.Key).Select(same => $"{same.Sum(amount => amount.amount)} {same.Key}"));

    sealed record Line(string Account, string Currency, long Change, string Reason);
}
