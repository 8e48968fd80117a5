/// <summary>
/// A card that knows how strong it is under a contract and, inside a trick, against the suit that was led.
/// Sorting puts the weakest first.
/// </summary>
public sealed class ZivazoComparableCard(Card card, Contract contract, GameMode gameMode, int winningSuit) : IComparable
{
    public readonly Card card = card;
    public readonly Contract contract = contract;
    public readonly IScoreCalculator calculator = ScoreCalculatorFactory.GetScoreCalculator(gameMode);

    /// <summary>The led suit as a <see cref="SuitType"/> number, or -1 outside a trick.</summary>
    public readonly int winningSuit = winningSuit;

    public static List<ZivazoComparableCard> GetComparableCardsFromCardList(
        List<int> cardList, Contract contract, GameMode gameMode, int winningSuit) =>
        cardList.ConvertAll(id => new ZivazoComparableCard(GameUtils.GetCardById(id), contract, gameMode, winningSuit));

    public int CompareTo(object? obj)
    {
        if (obj is not ZivazoComparableCard other)
            throw new ArgumentException($"A card compares only with another comparable card, not with {obj ?? "null"}", nameof(obj));

        if (winningSuit != -1 && card.Suit != other.card.Suit)
        {
            if ((int)card.Suit == winningSuit)
                return other.card.Suit == contract.Trump ? -1 : 1;
            if ((int)other.card.Suit == winningSuit)
                return card.Suit == contract.Trump ? 1 : -1;
        }

        return calculator.GetCardRank(card, contract).CompareTo(calculator.GetCardRank(other.card, contract));
    }
}
