namespace Harbinet.Economy;

/// <summary>The icons that texts of this game show.</summary>
public static class TextIcons
{
    /// <summary>Texts count on the places 0 (coins), 1 (tokens), 6 (race ingredient) and 17 (sword).</summary>
    public static TextSpriteSheet Currencies { get; } = new(
        ("coins", "icons/coin"), ("tokens", "icons/token"),
        ("SeasonalCoupon", "icons/coupon-season"), ("seasonCoupons", "icons/coupon-season"),
        ("monthlyCoins", "icons/monthly-coin"), ("passPoint", "icons/pass-point"), ("raceIngredient", "icons/race-donation"),
        ("ScratchTicketLow", "icons/scratch-low"), ("ScratchTicketMedium", "icons/scratch-medium"),
        ("ScratchTicketHigh", "icons/scratch-high"), ("PlayBlackOrRed", "icons/red-or-black"),
        ("ingredients", "icons/ingredients"), ("generic_ingredient", "icons/ingredients"),
        ("expressTicket", "icons/express-ticket"), ("rvSkipTicket", "icons/express-ticket"), ("chest", "icons/chest-wood"),
        ("video", "icons/video"), ("clubWarSword", "icons/war-sword"), ("forkToken", "icons/fork-point"),
        ("plinkoPlay", "icons/plinko-ball"), ("plinkoExp", "icons/plinko-xp"),
        ("DoubleMatchCoins", "icons/double-coins"), ("coinPoint", "icons/championship-point"),
        ("noAds", "icons/no-ads"), ("hay", "icons/hay"));

    /// <summary>Named after the table whose chest it lies in, each shows the table that comes next.</summary>
    public static TextSpriteSheet TableUnlocks { get; } = new(
        [.. "I II III IV V VI VII VIII IX".Split(' ')
            .Select(static (numeral, place) => ($"tableUnlock.{numeral}", $"ranks/unlock-{place + 2}"))]);
}
