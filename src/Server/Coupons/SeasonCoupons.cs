using Harbinet.Events;
using Harbinet.Server.Resets;
using Harbinet.Server.Store;

namespace Harbinet.Server.Coupons;

/// <summary>
/// The coupons of the season. At the first look after a season's end the player loses those that are left, once, however many seasons have
/// passed. The date of the next loss is the player's own, so that it can pass.
/// </summary>
sealed class SeasonCoupons : Feature
{
    const string Id = Goods.CurrencyPrefix + "seasonCoupons";
    const string NextReset = "couponNextResetDate";

    protected internal override void SetUp(Setup setup)
    {
        setup.UserData(NextReset, _ => SeasonEnd);
        setup.Module(CouponsDataContainer.Module, DataOf);
        setup.OpenAppPart("couponResetInfo", player =>
        {
            Look(player);
            var record = player.Record<OwnCoupons>();
            var lost = record.untold;
            record.untold = 0;
            return lost == 0 ? null : new CouponResetInfo { resetPerformed = true, resetAmount = -lost };
        });
        setup.On<Purchased>(NotePurchase);
        setup.Lapsing(Id, Look);
        setup.Cost(Id, (player, cost) =>
        {
            Look(player);
            return player.Wallet.Balance(Id) >= cost.amount;
        }, static (player, cost, because) => player.Wallet.Take(Id, cost.amount, because), static id => id == Id);
    }

    [Call("Coupon_Update")]
    Coupon_UpdateEventDataOutput Update(Caller player)
    {
        var data = DataOf(player);
        return new()
        {
            Response = new()
            {
                Success = true,
                LastResetDate = data.lastResetDate,
                LastPurchaseDate = data.lastPurchaseDate,
                LastPurchaseQuantity = data.lastPurchaseQuantity,
                SeasonalCoupons = (int)Math.Min(int.MaxValue, data.seasonalCoupons),
            },
        };
    }

    DateTime SeasonEnd => Server.Feature<Calendar>().At("season").End;

    void Look(Caller player)
    {
        var record = player.Record<OwnCoupons>();
        if (record.nextReset is { } due && Server.Now >= due)
        {
            var lost = player.Wallet.Balance(Id);
            player.Wallet.Take(Id, lost, because: "seasonOver");
            LapsedGoods.Note(player, Id, lost);
            (record.lastReset, record.untold) = (Server.Now, record.untold + lost);
        }
        else if (record.nextReset is not null)
            return;

        record.nextReset = SeasonEnd;
        player.Data.Set(NextReset, SeasonEnd);
    }

    void NotePurchase(Purchased sale)
    {
        if (sale.Rewards.Where(static reward => reward.id == Id).Sum(static reward => reward.amount) is not (> 0 and var bought))
            return;
        var record = sale.Player.Record<OwnCoupons>();
        (record.lastPurchase, record.lastQuantity) = (Server.Now, (int)Math.Min(int.MaxValue, bought));
    }

    CouponsDataContainer DataOf(Caller player)
    {
        Look(player);
        var record = player.Record<OwnCoupons>();
        return new()
        {
            lastResetDate = Write(record.lastReset),
            lastPurchaseDate = Write(record.lastPurchase),
            lastPurchaseQuantity = record.lastQuantity,
            seasonalCoupons = player.Wallet.Balance(Id),
        };

        static string Write(DateTime? date) => date is { } known ? Window.Write(known) : "";
    }

    sealed class OwnCoupons
    {
        public DateTime? nextReset, lastReset, lastPurchase;
        public int lastQuantity;

        /// <summary>Lost since the player last started the game.</summary>
        public long untold;
    }
}
