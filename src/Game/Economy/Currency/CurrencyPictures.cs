namespace Harbinet.Economy;

public static class CurrencyPictures
{
    /// <summary>The key of the currency's icon among the pictures.</summary>
    public static string IconKey(this CurrencyType currency) => "icons/" + currency switch
    {
        CurrencyType.Tokens => "token",
        CurrencyType.SeasonalCoupons => "coupon-season",
        CurrencyType.ExpressTicket => "express-ticket",
        CurrencyType.MonthlyCoins => "monthly-coin",
        CurrencyType.MonthlyPassPoints => "pass-point",
        CurrencyType.ChampionshipPoint => "championship-point",
        CurrencyType.ScratchTicketLow => "scratch-low",
        CurrencyType.ScratchTicketMedium => "scratch-medium",
        CurrencyType.ScratchTicketHigh => "scratch-high",
        CurrencyType.PlayBlackOrRed => "red-or-black",
        CurrencyType.Ingredients => "ingredients",
        CurrencyType.RaceDonation => "race-donation",
        CurrencyType.CouponIngredients => "coupon-ingredients",
        CurrencyType.Collectible => "sticker",
        CurrencyType.XP => "xp",
        _ => "coin",
    };

    public static Sprite Icon(this CurrencyType currency) => Sprites.Get(currency.IconKey());
}
