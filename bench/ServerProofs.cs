using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>
/// evening [robots] [minutes] [seed]: the books after four seeded evenings in bad weather, among them the last of a week and a month.
/// </summary>
[Bench("evening")]
static class EveningProof
{
    public static void Run(string[] args)
    {
        int Number(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;

        var report = Evening.Run(seed: Number(2, 1), robots: Number(0, 200), TimeSpan.FromMinutes(Number(1, 120)));
        Console.WriteLine($"{report.Entries} entries paid, {report.Prizes} ends reported, {report.Purchases} purchases, "
            + $"{report.Cuts} cut lines, {report.LedgerLines} ledger lines");
        Console.WriteLine(
            $"{report.Calls.Count} kinds of calls: {string.Join(", ", report.Calls.Select(static call => $"{call.Key} {call.Value}"))}");
        report.Faults.Take(30).ToList().ForEach(Console.WriteLine);
        Console.WriteLine(
            report.Faults.Count == 0 ? "The books balance." : throw new InvalidOperationException($"{report.Faults.Count} faults."));
    }
}

/// <summary>kills [count]: kills a real server under load, and counts what it had answered.</summary>
[Bench("kills")]
static class KillsProof
{
    public static void Run(string[] args)
    {
        var kills = args is [var count] ? int.Parse(count) : 20;
        Console.WriteLine($"{kills} kills: each of {KillProof.Run(kills, robots: 64)} answered calls was carried out once.");
    }
}
