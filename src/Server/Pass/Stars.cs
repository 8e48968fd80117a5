using Harbinet.Server.Resets;

namespace Harbinet.Server.Pass;

/// <summary>
/// The coins of the month, which games show as stars. Those that are held when a month ends lapse: they pay for nothing, and the game takes
/// them away when it has told the player.
/// </summary>
sealed class Stars : Feature
{
    public const string Id = Goods.CurrencyPrefix + "monthlyCoins";

    /// <summary>How many of the player's stars have lapsed and not been taken away yet.</summary>
    public long Lapsed(Caller player)
    {
        var (own, month) = (player.Record<OwnStars>(), Server.Feature<Calendar>().At("month").Number);
        if (own.month < month)
        {
            var held = player.Wallet.Balance(Id);
            LapsedGoods.Note(player, Id, held - own.lapsed);
            own.lapsed = held;
        }

        if (own.month is null || own.month < month)
            own.month = month;
        return own.lapsed;
    }

    public void TakeLapsed(Caller player)
    {
        player.Wallet.Take(Id, Math.Min(Lapsed(player), player.Wallet.Balance(Id)), because: "monthlyPass:lapsed");
        player.Record<OwnStars>().lapsed = 0;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Lapsing(Id, player => Lapsed(player));
        setup.On<AppOpened>(opened => Lapsed(opened.Player));
        setup.Cost(Id, CanPay, (player, cost, because) =>
        {
            if (!CanPay(player, cost))
                throw Refusal.InsufficientFunds(Id);
            player.Wallet.Take(Id, cost.amount, because);
        }, static id => id == Id);
    }

    bool CanPay(Caller player, PaymentAmount cost) => player.Wallet.Balance(Id) - Lapsed(player) >= cost.amount;

    sealed class OwnStars
    {
        public int? month;
        public long lapsed;
    }
}
