using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Judges the moves of classic Zivazo, which has no declarations.</summary>
public sealed class ActionValidatorZivazo(IScoreCalculator scoreCalculator) : ActionValidatorBase(scoreCalculator), IActionValidator
{
    protected override bool PartnerFreesFromOverTrumping => true;

    public ActionValidity Visit(GameState gameState, ContractProposalZivazo action)
    {
        if (action.Subscriber != gameState.currentPlayerId)
            return ActionValidity.NotYourTurn;
        if (gameState.gamePhase is not (GamePhase.FirstTurnForContractProposal or GamePhase.SecondTurnForContractProposal))
            return ActionValidity.WrongGamePhase;
        if (action.isPassed)
            return ActionValidity.Ok;
        // A classic game is always played with a trump suit and for more than the others, whatever another player's client may send.
        if (action.Trump >= SuitType.Undefined || action.TargetScore != 0)
            return ActionValidity.ContractError;

        // The first round is about the suit of the turned-up card, the second about the other three.
        var takesTurnedUp = action.Trump == Card.SuitOf(gameState.TrumpShown.cardList[0]);
        var isFirstRound = gameState.gamePhase == GamePhase.FirstTurnForContractProposal;
        return takesTurnedUp == isFirstRound ? ActionValidity.Ok : ActionValidity.ContractError;
    }

    public ActionValidity Visit(GameState gameState, ContractProposalCoinche action) => ActionValidity.WrongGameMode;

    public ActionValidity Visit(GameState gameState, MakeDeclaration action) => ActionValidity.WrongGameMode;

    public ActionValidity Visit(GameState gameState, JePrendsContractCoinche action) => ActionValidity.WrongGameMode;

    public ActionValidity Visit(GameState gameState, JePasseContractCoinche action) => ActionValidity.WrongGameMode;

    public ActionValidity Visit(GameState gameState, JeCoincheContractCoinche action) => ActionValidity.WrongGameMode;
}
