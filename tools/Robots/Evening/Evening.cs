using Harbinet.Server;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>
/// Some evenings as one seeded run: robots sign in, use whatever the game has and leave, while messages are cut, repeated and delayed and
/// the server is killed; between two evenings it is off. Afterwards the books must balance. A failing seed fails again.
/// </summary>
public static class Evening
{
    static readonly TimeSpan Step = TimeSpan.FromSeconds(0.2);

    /// <summary>
    /// The middle of each evening. With the first end a week, a month and a season; the others bring the remaining events.
    /// </summary>
    static readonly DateTime[] Midnights =
    [
        new(2027, 3, 1, 0, 0, 0, DateTimeKind.Utc), new(2027, 3, 6, 0, 0, 0, DateTimeKind.Utc),
        new(2027, 3, 10, 0, 0, 0, DateTimeKind.Utc), new(2027, 3, 13, 0, 0, 0, DateTimeKind.Utc),
    ];

    /// <param name="Calls">How often each was carried out.</param>
    /// <param name="Faults">Empty when the books balance.</param>
    public sealed record Report(
        int Entries, int Prizes, int Purchases, int Cuts, long LedgerLines, SortedDictionary<string, int> Calls, List<string> Faults);

    /// <param name="length">Of all evenings together.</param>
    /// <param name="extraFeatures">To plant a fault.</param>
    public static Report Run(int seed, int robots, TimeSpan length, int evenings = 4, Func<IEnumerable<Feature>>? extraFeatures = null)
    {
        var half = length / evenings / 2;
        // Tokens take the place of money.
        using var server = new LocalServer(static it =>
        {
            it.Settings.allowTestPurchases = false;
            it.Settings.stakesWonOnTrustPerDay = new ServerSettings().stakesWonOnTrustPerDay;
        }, seed, Midnights[0] - half, extraFeatures);
        var guests = new List<Guest>();
        for (var number = 0; number < robots; number++)
            guests.Add(new(server, seed * 10_000 + number, guests));
        server.Pumped += () => guests.ForEach(static guest => guest.Step());

        var (cuts, faults) = (0, new List<string>());
        foreach (var (number, midnight) in Midnights.Take(evenings).Index())
        {
            if (midnight - half > server.Now)
            {
                server.Stop();
                server.Clock.Advance(midnight - half - server.Now);
                server.Start();
            }

            var start = server.Now;
            guests.ForEach(static guest => guest.FillPockets());
            guests.ForEach(static guest => guest.IsTired = false);
            using (var weather = new BadWeather(server, seed + number, guests.Select(static guest => guest.Robot.LocalLine())))
            {
                server.RunFor(2 * half, Step);
                cuts += weather.Cuts;
            }

            guests.ForEach(static guest => guest.IsTired = true);
            server.RunUntil(() => guests.TrueForAll(static guest => guest.IsDone), TimeSpan.FromMinutes(30), Step);
            // Before an erasure takes one side of a gift away.
            faults.AddRange(Books.AuditGifts(server, start));
            faults.AddRange(server.Run(static core => core.Database.Query<string>(
                $"""
                select account || ' has met a limit that is meant for altered games.' from records, json_each(records.json, '$.entries')
                where kind = 'MatchEntries' and value ->> 'isBeyondTrust'
                """)));
        }

        // Rooms that everybody has left close, and pay what is still owed.
        server.RunFor(TimeSpan.FromMinutes(12), TimeSpan.FromSeconds(2));
        var (books, calls) =
            (new Books(server), guests.SelectMany(static guest => guest.Calls).GroupBy(static call => call.Key, static call => call.Value));
        return new(Count(static guest => guest.Paid, "match:"), Count(static guest => guest.Won, "match:"),
            Count(static guest => guest.Paid, "purchase:"), cuts,
            books.Lines, new(calls.ToDictionary(static call => call.Key, static call => call.Sum())),
            [.. server.Errors, .. faults, .. books.Audit(guests)]);

        int Count(Func<Guest, Dictionary<string, BaseAmount[]>> book, string kind) =>
            guests.Sum(guest => book(guest).Keys.Count(reason => reason.StartsWith(kind)));
    }
}
