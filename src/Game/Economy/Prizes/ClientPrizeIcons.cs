/*
 * Gives a prize kind its fixed icon: GetSprite finds the kind's key in a static table and asks
 * Sprites for the picture. PrizeReader falls back on it when a prize brings no picture of its own.
 */
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Economy;

/// <summary>The icons of the prizes that always look the same.</summary>
public sealed class ClientPrizeIcons
{
    /// <summary>
    /// RaceIngredient and HorseRaceIngredientDonation share one picture. A kind without an entry,
    /// such as Avatar or Medals, makes GetSprite return null, so PrizeReader has to pass a picture
    /// for it or the prize stays without one. A new kind with a fixed look needs its entry here.
    /// </summary>
    static readonly Dictionary<RedeemableType, string> Pictures = new()
    {
        [RedeemableType.Coins] = "icons/coin",
        [RedeemableType.Tokens] = "icons/token",
        [RedeemableType.SeasonCoupons] = "icons/coupon-season",
        [RedeemableType.ScratchTicketLow] = "icons/scratch-low",
        [RedeemableType.ScratchTicketMedium] = "icons/scratch-medium",
        [RedeemableType.ScratchTicketHigh] = "icons/scratch-high",
        [RedeemableType.PlayBlackOrRed] = "icons/red-or-black",
        [RedeemableType.PassPoint] = "icons/pass-point",
        [RedeemableType.NoAds] = "icons/no-ads",
        [RedeemableType.DoubleMatchCoins] = "icons/double-coins",
        [RedeemableType.RaceIngredient] = "icons/race-donation",
        [RedeemableType.MonthlyCoins] = "icons/monthly-coin",
        [RedeemableType.DonationMagnet] = "icons/donation-magnet",
        [RedeemableType.PlinkoPlay] = "icons/plinko-ball",
        [RedeemableType.PlinkoExp] = "icons/plinko-xp",
        [RedeemableType.LeaguePoint] = "icons/championship-point",
        [RedeemableType.ExpressTicket] = "icons/express-ticket",
        [RedeemableType.HorseRaceIngredientDonation] = "icons/race-donation",
        [RedeemableType.ClubWarSword] = "icons/war-sword",
        [RedeemableType.CoinsFeverExtension] = "icons/coin-fever",
        [RedeemableType.HorseRaceSpecialIngredient] = "icons/hay",
        [RedeemableType.HorseRaceSpecialIngredientBooster] = "icons/hay-booster",
    };

    /// <summary>None for the kinds whose every prize has a picture of its own.</summary>
    public Sprite? GetSprite(RedeemableType type) => Pictures.TryGetValue(type, out var key) ? Sprites.Get(key) : null;
}
