/// <summary>
/// A computer player. It answers for the seat it is asked about, reads the state without changing it, and
/// returns null when it has no move. One bot may serve every seat of a deal.
/// </summary>
public interface IBot
{
    /// <summary>The card the seat plays: a <see cref="PlayCard"/> that the validator accepts.</summary>
    GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator);

    /// <summary>The seat's bid. <paramref name="choosenCardID"/> is the card turned up in Zivazo; Coinche ignores it.</summary>
    GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID);

    /// <summary>What the seat announces before its first card: a <see cref="MakeDeclaration"/>.</summary>
    GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator);
}
