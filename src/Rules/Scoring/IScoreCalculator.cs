using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Points and strength under a contract, from single cards to the whole match. Each game mode has its own
/// calculator (<see cref="ScoreCalculatorFactory"/>); none keeps any state.
/// </summary>
public interface IScoreCalculator
{
    /// <summary>The points of a finished game as they were played, before the contract is settled.</summary>
    GameFinalScore CalculatePreFinalScore(GameState gameState);

    GameFinalScore CalculateFinalScore(GameState gameState);

    /// <summary>The card's points; 0 for no card.</summary>
    int GetCardScore(Card? card, Contract contract);

    /// <summary>The card's strength: of two cards of a suit, or a trump and another card, the higher wins. 0 for no card.</summary>
    int GetCardRank(Card? card, Contract contract);

    int GetCardRank(Card? card, SuitType trump);

    /// <summary>The points of the trick's cards, without the last trick's bonus.</summary>
    int GetTrickScore(Trick? cards, Contract contract);

    /// <summary>The seat that wins the trick.</summary>
    int CalculateWinnerID(Trick trick, Contract contract);

    /// <summary>Whether the best declaration of <paramref name="d1"/> beats the best of <paramref name="d2"/>; equal ones don't.</summary>
    bool DeclarationSetGreaterThan(List<Declaration>? d1, List<Declaration>? d2, List<int> orderedPlayersId, GameState gameState);

    /// <summary>Whether the match is over; the winner is -1 when it ends level.</summary>
    bool CalculateEndMatch(MatchState matchState, out int teamWinnerId);

    int GetDeclarationScore(GameState gameState, Declaration declararion);

    /// <summary>Why the contract of a finished game was made or lost.</summary>
    ContractVerdict JudgeContract(GameState gameState);
}
