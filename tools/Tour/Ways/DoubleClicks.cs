namespace Harbinet.Tools.Touring;

/// <summary>
/// Many people double-click everything. Whoever does so comes to the same stops as with single clicks, and has changed,
/// paid and got the same things on the server.
/// </summary>
public sealed class DoubleClicks : Way
{
    /// <summary>Seconds between the halves, from a quick hand's to a slow one's.</summary>
    static readonly double[] Pauses = [0.25, 0.12, 0.36];

    public override void Walk(Leg leg, Tour tour)
    {
        string[] plain = [], doubled = [];
        tour.Go(leg, static (_, _) => { }, after: rig => plain = DeedsOf(rig));
        tour.Go(leg, (rig, stop) =>
        {
            if (stop.EndsWith("stuck"))
                tour.Picture(stop, rig);
        }, static rig =>
        {
            var clicks = 0;
            rig.PauseToSecondClick = () => Pauses[clicks++ % Pauses.Length];
        }, rig =>
        {
            doubled = DeedsOf(rig);
            tour.Note(leg.Name, [.. Compare(plain, doubled), .. rig.Differences()]);
        });
    }

    /// <summary>
    /// Each call that has changed something, and each line of the ledger. How much it was, and for which match, is often up to chance.
    /// </summary>
    static string[] DeedsOf(GameRig rig) => rig.OnServer(static player =>
    {
        var database = player.Server.Database;
        return database.Query<string>($"select name from answers where account = {player.Id}")
            .Concat(database.Query<(string Currency, long Change, string Reason)>(
                $"select currency, change, reason from ledger where account = {player.Id}")
                .Select(static line => $"{line.Currency} {(line.Change < 0 ? "paid" : "got")} for {line.Reason.Split(':')[0]}")).ToArray();
    });

    static IEnumerable<string> Compare(string[] plain, string[] doubled)
    {
        var (expected, found) = (plain.CountBy(static deed => deed).ToDictionary(), doubled.CountBy(static deed => deed).ToDictionary());
        return expected.Keys.Union(found.Keys).Where(deed => expected.GetValueOrDefault(deed) != found.GetValueOrDefault(deed))
            .Select(deed => $"{deed}: {found.GetValueOrDefault(deed)} times, by single clicks {expected.GetValueOrDefault(deed)}");
    }
}
