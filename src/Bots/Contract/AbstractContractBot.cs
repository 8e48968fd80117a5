using AIContract.Core;

namespace AIContract.Bots;

/// <summary>
/// A bot that only bids; a composite bot joins it with one that plays. It rates the hand of its seat together with
/// its partner's.
/// </summary>
public abstract class AbstractContractBot : IBot
{
    public virtual GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator) =>
        throw new NotImplementedException($"{GetType().Name} only bids, it plays no cards");

    public abstract GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID);

    public virtual GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) =>
        throw new NotImplementedException($"{GetType().Name} only bids, it declares nothing");

    public int GetCompanionId(int player) => Seats.PartnerOf(player);

    public int CalcTrumpScore(SuitType trumpSuit, List<Card> hand) =>
        hand.Sum(card => card.Suit == trumpSuit ? CardSuitHelper.TrumpCardValue(card) : 0);

    public int CalcNonTrumpScore(SuitType trumpSuit, List<Card> hand) =>
        hand.Sum(card => card.Suit == trumpSuit ? 0 : CardSuitHelper.NonTrumpCardValue(card));

    private protected NotImplementedException WrongMode(GameState gameState) =>
        new($"{GetType().Name} doesn't bid in {gameState.gameMode}");

    /// <summary>Whole numbers from fractions, halves to the even neighbour.</summary>
    private protected static int Round(float score) => (int)MathF.Round(score);
}
