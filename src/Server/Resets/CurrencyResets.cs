namespace Harbinet.Server.Resets;

/// <summary>The currencies of resets.json go back to nothing with each day of universal time, as soon as anybody looks.</summary>
public sealed class CurrencyResets : Feature
{
    const string FileName = "resets";

    string[] Daily => Server.Catalogue.Read<ResetsFile>(FileName).daily;

    [Call("Currency_EnsureReset")]
    public Currency_EnsureResetResponse Ensure(Caller player)
    {
        var (last, today) = (player.Record<LastCurrencyReset>(), Server.Now.Date);
        var isDue = last.day < today;
        last.day = today;
        return new() { resetDate = today.ToString("O"), resettables = [.. Daily.Select(Reset)] };

        CurrencyResetRewardAmount Reset(string currency)
        {
            var lost = isDue ? player.Wallet.Balance(currency) : 0;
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
