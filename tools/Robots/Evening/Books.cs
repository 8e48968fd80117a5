using Harbinet.Server;
using Harbinet.Server.Clubs;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>What the server has written down, beside what the guests were told.</summary>
sealed class Books
{
    /// <summary>Reasons that stand for one prize.</summary>
    static readonly string[] PaidOnce = ["clubChest:", "monthlyPass:", "gift:", "firstStep:", "factory:tutorial", "adventure:welcome"];

    readonly LocalServer server;
    readonly ILookup<string, Line> ledger;

    public Books(LocalServer server)
    {
        this.server = server;
        ledger = server.Run(core => core.Database.Query<Line>($"select account, currency, change, reason from ledger"))
            .ToLookup(static line => line.Account);
    }

    public long Lines => ledger.Sum(static lines => lines.Count());

    /// <returns>Whatever doesn't balance.</returns>
    public List<string> Audit(IEnumerable<Guest> guests) =>
    [
        .. server.Run(AuditClubs),
        .. guests.SelectMany(guest =>
            (guest.HasLeftForGood ? AuditGone(guest) : Audit(guest, [.. ledger[guest.Robot.Id]]))
                .Select(fault => $"{guest.Robot.Id}: {fault}")),
    ];

    /// <summary>What club members give each other adds up: no gift makes or loses an ingredient.</summary>
    public static IEnumerable<string> AuditGifts(LocalServer server, DateTime since) => server.Run(core => core.Database.Query<string>($"""
        select reason from ledger where reason like 'donation:%' and currency like 'ingredient.%' and at >= {since} group by reason having sum(change) <> 0
        """).Select(static gift => $"{gift} has made or lost ingredients").ToArray());

    /// <summary>Every club has one owner, and every player's data name the club that the player is in.</summary>
    static List<string> AuditClubs(GameServer core)
    {
        var clubs = core.Feature<ClubRegister>();
        var faults = core.Database.Query<string>($"select id from clubs")
            .Where(id => clubs.MembersOf(id).Count(static member => member.Role == ClubRegister.Owner) != 1)
            .Select(static id => $"the club {id} has not one owner").ToList();
        foreach (var account in core.Database.Query<string>($"select id from accounts"))
            if (core.Player(account).Data.Text("club.id") != (clubs.Of(account)?.Id ?? "")
                || core.Player(account).Data.Text("club.role") != (clubs.MembershipOf(account)?.Role ?? ""))
                faults.Add($"{account} is in another club than its data say");
        return faults;
    }

    IEnumerable<string> Audit(Guest guest, Line[] lines)
    {
        var clubsPaid = lines.Count(static line => line.Reason == "club");
        string[] unpaid = clubsPaid == guest.ClubsFounded ? [] : [$"founded {guest.ClubsFounded} clubs and paid for {clubsPaid}"];
        return
        [
            .. AuditBalances(guest.Robot, lines), .. AuditItems(guest.Robot), .. AuditPromises(guest, lines), .. AuditPrizes(lines),
            .. unpaid,
        ];
    }

    /// <summary>An account that was to be erased is nowhere any more, if its days of grace are over.</summary>
    IEnumerable<string> AuditGone(Guest guest) =>
        server.Run(core => core.FindPlayer(guest.Robot.Id)) is null && ledger[guest.Robot.Id].Any()
            ? ["was erased, and stands in the ledger"]
            : [];

    IEnumerable<string> AuditBalances(Robot robot, Line[] lines)
    {
        foreach (var (currency, mirrored) in robot.Balances)
        {
            var balance = server.Run(core => core.Player(robot.Id).Wallet.Balance(currency));
            var sum = lines.Where(line => line.Currency == currency).Sum(static line => line.Change);
            if (balance < 0 || balance != sum || balance != mirrored)
                yield return $"holds {balance} {currency}; the ledger says {sum}, the robot {mirrored}";
        }
    }

    IEnumerable<string> AuditItems(Robot robot)
    {
        foreach (var type in server.Run(core => core.Player(robot.Id).Wallet.Items.Types.ToArray()))
        {
            var held = Sum(server.Run(core => core.Player(robot.Id).Wallet.Items.Of(type)));
            var mirrored = Sum(robot.Items.GetValueOrDefault(type, []).Where(item => !item.IsExpired(server.Now)));
            if (held != mirrored)
                yield return $"has the items {type} [{held}], and was told of [{mirrored}]";
        }

        static string Sum(IEnumerable<Item> items) =>
            string.Join(", ", items.Select(static item => item.id + item.properties).Order(StringComparer.Ordinal));
    }

    /// <summary>Matches and purchases have taken and given what they said.</summary>
    static IEnumerable<string> AuditPromises(Guest guest, Line[] lines)
    {
        var booked = lines.Where(static line => line.Reason.StartsWith("match:") || line.Reason.StartsWith("purchase:"))
            .ToLookup(static line => line.Reason);
        foreach (var reason in booked.Select(static group => group.Key).Union(guest.Paid.Keys))
        {
            var (debits, credits) = (booked[reason].Where(static line => line.Change < 0).ToArray(),
                booked[reason].Where(static line => line.Change > 0).ToArray());
            if (!guest.Paid.TryGetValue(reason, out var costs) || Sums(debits) != Sums(costs))
                yield return $"{reason} took [{Sums(debits)}], but was said to cost [{Sums(costs ?? [])}]";
            // A prize that nobody asked for may be paid too, but only once.
            var whole = credits.Where(static line => !ComesInPieces(line.Currency)).ToArray();
            var isRight = guest.Won.TryGetValue(reason, out var prize) && prize.Length > 0
                ? Sums(credits) == Sums(prize)
                : whole.DistinctBy(static line => line.Currency).Count() == whole.Length;
            if (!isRight)
                yield return $"{reason} gave [{Sums(credits)}] in {credits.Length} lines, but was said to give [{Sums(prize ?? [])}]";
        }
    }

    static IEnumerable<string> AuditPrizes(Line[] lines) => lines
        .Where(static line => line.Change > 0 && Array.Exists(PaidOnce, line.Reason.StartsWith))
        .GroupBy(static line => (line.Reason, line.Currency))
        .Where(static prize => prize.Count() > 1).Select(static prize => $"{prize.Key} was paid {prize.Count()} times");

    /// <summary>
    /// Ten pieces become a whole, so what is booked isn't what was promised. Their balances are compared like all others.
    /// </summary>
    static bool ComesInPieces(string currency) => currency.Contains("ScratchTicketLow") || currency.Contains("plinkoPlay");

    static string Sums(Line[] lines) =>
        Sums([.. lines.Select(static line => Amounts.Reward(Goods.CurrencyPrefix + line.Currency, Math.Abs(line.Change)))]);

    static string Sums(BaseAmount[] amounts) => string.Join(", ", amounts
        .Where(static amount => amount.amount > 0 && amount.id.StartsWith(Goods.CurrencyPrefix) && !ComesInPieces(amount.id))
        .GroupBy(static amount => amount.id).OrderBy(static same => same.Key)
        .Select(static same => $"{same.Sum(static amount => amount.amount)} {same.Key}"));

    sealed record Line(string Account, string Currency, long Change, string Reason);
}
