namespace Harbinet.Store.Backend;

/// <summary>The currencies as the server spells them after "currency.".</summary>
public enum CurrencyType
{
    Coins,
    Tokens,
    SeasonCoupons,
    ScratchTicketLow,
    ScratchTicketMedium,
    ScratchTicketHigh,
    PlayBlackOrRed,
    PassPoint,
    Ingredient,
    DoubleMatchCoins,
    MonthlyCoins,
    PlinkoPlay,
    PlinkoExp,
    RvSkipTicket,
    ClubWarSword,
}
