namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>The kinds of prize, in the order in which a chest reveals them.</summary>
public enum RedeemableType
{
    Coins,
    Tokens,
    SeasonCoupons,
    ScratchTicketLow,
    ScratchTicketMedium,
    ScratchTicketHigh,
    PlayBlackOrRed,
    PassPoint,
    Avatar,
    Emoji,
    NoAds,
    DoubleMatchCoins,
    Medals,
    Ingredient,
    Collectibles,
    RaceIngredient,
    MonthlyCoins,
    DonationMagnet,
    PlinkoPlay,
    PlinkoExp,
    LeaguePoint,
    ExpressTicket,
    HorseRaceIngredientDonation,
    ClubWarSword,
    CoinsFeverExtension,
    TableUnlock,
    HorseRaceSpecialIngredient,
    HorseRaceSpecialIngredientBooster,
}
