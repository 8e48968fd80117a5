namespace Harbinet.Economy;

/// <summary>What the screens count and fly. The store has an enumeration of the same name, with other numbers and spellings.</summary>
public enum CurrencyType
{
    Coins,
    Tokens,
    FreeSpins,
    Tickets,
    XP,
    SpecialTickets,
    ScratchTicketLow,
    ScratchTicketMedium,
    ScratchTicketHigh,
    PlayBlackOrRed,
    Ingredients,
    ForkPoints,
    PlinkoToken,
    PlinkoCoin,
    Collectible,
    ChristmasCurrency,
    SeasonalCoupons,
    PermanentCoupon,
    CouponIngredients,
    MonthlyPassPoints,
    RaceDonation,
    MonthlyCoins,
    PlinkoExp,
    ChampionshipPoint,
    ExpressTicket,
}
