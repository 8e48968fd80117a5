namespace Harbinet.Server;

/// <summary>
/// Keeps the ledger of an account within a bound. The oldest lines are drawn together, one for each currency and kind of reason, so that
/// all lines still add up to the balance.
/// </summary>
sealed class Ledger : Feature
{
    /// <summary>An eager player's last weeks.</summary>
    const int MostLines = 3000;

    /// <summary>An account is looked at once in so many of its own lines, on the average.</summary>
    const int LinesPerLook = 100;

    /// <summary>More than an account adds between two looks, and few enough that nobody waits for them.</summary>
    const int LinesDrawnTogether = 500;

    long written;

    protected internal override void SetUp(Setup setup) => setup.On<BalanceChanged>(changed =>
    {
        if (++written % LinesPerLook == 0)
            Shorten(changed.Player.Id);
    });

    /// <summary>"match:1234" is a match, "adventure_20270104:3" the adventure.</summary>
    static string KindOf(string reason) => reason.Split(':', '_')[0];

    void Shorten(string account)
    {
        if (Server.Database.First<long>($"select count(*) from ledger where account = {account}") <= MostLines)
            return;
        var oldest = Server.Database.Query<(long Line, string Currency, long Change, string Reason, long At)>(
            $"select line, currency, change, reason, at from ledger where account = {account} order by line limit {LinesDrawnTogether}");
        Server.Database.Execute($"delete from ledger where account = {account} and line <= {oldest[^1].Line}");
        foreach (var same in oldest.GroupBy(static line => (line.Currency, Kind: KindOf(line.Reason))))
            Server.Database.Execute($"""
                insert into ledger(line, account, currency, change, reason, at)
                values({same.First().Line}, {account}, {same.Key.Currency}, {same.Sum(static line => line.Change)}, {same.Key.Kind}, {same.Last().At})
                """);
    }
}
