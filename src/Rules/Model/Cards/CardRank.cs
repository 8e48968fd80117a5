namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// The ranks in their natural order, which sequences follow. How strong a card is in play depends on the contract: ask the score
/// calculator.
/// </summary>
public enum CardRank
{
    Seven = 0,
    Eight = 1,
    Nine = 2,
    Ten = 3,
    Jack = 4,
    Queen = 5,
    King = 6,
    Ace = 7,
}
