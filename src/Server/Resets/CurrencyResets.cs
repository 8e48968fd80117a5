namespace Harbinet.Server.Resets;

/// <summary>
/// A day is over, and what was left of a currency of that day is gone. Whoever had promised something for it pays that now.
/// </summary>
public sealed record CurrencyReset(Caller Player, string Id, long Lost, DateTime Day);

/// <summary>The currencies of resets.json go back to nothing with each day of universal time, as soon as anybody looks.</summary>
public sealed class CurrencyResets : Feature
{
    const string FileName = "resets";

    string[] Daily => Server.Catalogue.Read<ResetsFile>(FileName).daily;

    [Call("Currency_EnsureReset")]
    public Currency_EnsureResetResponse Ensure(Caller player)
    {
        var (record, today) = (player.Record<LastCurrencyReset>(), Server.Now.Date);
        var last = record.day;
        record.day = today;
        CurrencyResetRewardAmount[] resets = [.. Daily.Select(Reset)];
        foreach (var reset in resets.Where(static reset => reset.amount < 0))
            Server.Raise(new CurrencyReset(player, reset.id, -reset.amount, last));
        return new() { resetDate = today.ToString("O"), resettables = resets };

        CurrencyResetRewardAmount Reset(string currency)
        {
            var lost = last < today ? player.Wallet.Balance(currency) : 0;
            player.Wallet.Take(currency, lost, because: "dailyReset");
            return new() { id = Goods.CurrencyPrefix + currency, amount = -lost, nextResetDate = today.AddDays(1).ToString("O") };
        }
    }

    protected internal override void SetUp(Setup setup)
    {
        if (Array.Find(Daily, currency => !Server.Goods.Currencies.ContainsKey(currency)) is { } unknown)
            throw Catalogue.Fault(FileName, unknown, "there is no such currency");
        setup.OpenAppPart("resetData", Ensure);
    }

    sealed record ResetsFile(string[] daily);

    sealed class LastCurrencyReset
    {
        public DateTime day;
    }
}
