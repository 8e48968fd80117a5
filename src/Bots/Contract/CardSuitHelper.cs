namespace AIContract.Core;

/// <summary>
/// What the contract bots think a card is worth. In all trump they value queens and aces a little below the
/// points that the cards score.
/// </summary>
public static class CardSuitHelper
{
#pragma warning disable format // One rank below the other.
    //                                       7  8   9  10   J  Q  K   A
    static readonly int[] TrumpValues =    [0, 0, 14, 10, 20, 3, 4, 11];
    static readonly int[] NonTrumpValues = [0, 0,  0, 10,  2, 3, 4, 11];
    static readonly int[] NoTrumpValues =  [0, 0,  0, 10,  2, 3, 4, 19];
    static readonly int[] AllTrumpValues = [0, 0,  9,  5, 14, 1, 3,  6];
#pragma warning restore format

    public static int TrumpCardValue(Card card) => TrumpValues[(int)card.Rank];

    public static int NonTrumpCardValue(Card card) => NonTrumpValues[(int)card.Rank];

    public static int SansAtoutCardValue(Card card) => NoTrumpValues[(int)card.Rank];

    public static int ToutAtoutCardValue(Card card) => AllTrumpValues[(int)card.Rank];

    public static int CardValue(Card card, SuitType trump) => card.Suit == trump ? TrumpCardValue(card) : NonTrumpCardValue(card);

    public static SuitType GetSuitFromContractSuit(ContractSuit suit) => suit < ContractSuit.AllTrump ? (SuitType)suit : SuitType.Undefined;

    /// <summary>The contract suit of the same number, so an undefined suit means all trump.</summary>
    public static ContractSuit GetContractSuitFromSuit(SuitType suit) => (ContractSuit)suit;
}
