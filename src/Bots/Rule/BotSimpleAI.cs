namespace Harbinet.Zivazo.Core;

/// <summary>
/// The rule bot: fixed rules for bids, declarations and card play, without search or memory.
/// </summary>
public sealed partial class BotSimpleAI(IScoreCalculator scoreCalculator) : TrickPlayer(scoreCalculator)
{
    public override GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        switch (gameState.gameMode)
        {
            case GameMode.Zivazo:
                return CalculateZivazoBestContract(player, gameState, actionValidator, choosenCardID);
            case GameMode.Coinche:
                var bid = CalculateCoincheBestContract(player, gameState, actionValidator);
                return bid.Accept(actionValidator, gameState) == ActionValidity.Ok ? bid : new JePasseContractCoinche { PlayerId = player };
            default:
                return null;
        }
    }

    /// <summary>Announces the most valuable declaration, in Coinche and only before the seat's first card.</summary>
    public override GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator)
    {
        if (gameState.gameMode == GameMode.Zivazo || gameState.players[playerId].Hand.cardList.Count < FullHand)
            return null;

        var best = Seats.PossibleDeclarations(gameState, playerId)
            .MaxBy(declaration => scoreCalculator.GetDeclarationScore(gameState, declaration));
        return best is null ? null : new MakeDeclaration { declarations = [best] };
    }
}
