using System.Collections.Frozen;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Judges the moves of Coinche. The order of the checks decides which code a move with several faults gets.</summary>
public sealed class ActionValidatorCoinche(IScoreCalculator scoreCalculator) : ActionValidatorBase(scoreCalculator), IActionValidator
{
    static readonly FrozenSet<TargetScoreZivazoCoinche> validTargetScores = Enum.GetValues<TargetScoreZivazoCoinche>().ToFrozenSet();

    protected override bool PartnerFreesFromOverTrumping => false;

    /// <summary>In all trump the led suit is the only one that can win the trick, with the rules of a led trump.</summary>
    protected override SuitType CalcTrump(Contract contract, Card? leaderCard) =>
        contract.AllTrump && leaderCard is not null ? leaderCard.Suit : contract.Trump;

    public ActionValidity Visit(GameState gameState, JePrendsContractCoinche action)
    {
        if (JudgeTurn(gameState, action.PlayerId) is var turn and not ActionValidity.Ok)
            return turn;
        if (!validTargetScores.Contains(action.Value))
            return ActionValidity.InvalidTargetScore;
        if (gameState.contract is not { } contract)
            return ActionValidity.Ok;
        if (contract.Double || contract.ReDouble)
            return ActionValidity.AlreadyCoinched;
        return (int)action.Value > contract.TargetScore ? ActionValidity.Ok : ActionValidity.ContractValueMustIncrease;
    }

    public ActionValidity Visit(GameState gameState, JePasseContractCoinche action) => JudgeTurn(gameState, action.PlayerId);

    public ActionValidity Visit(GameState gameState, JeCoincheContractCoinche action)
    {
        if (JudgeTurn(gameState, action.PlayerId) is var turn and not ActionValidity.Ok)
            return turn;
        if (gameState.contract is not { } contract)
            return ActionValidity.NoContractSubscribed;
        if (contract.ReDouble)
            return ActionValidity.AlreadyCoinched;
        if (contract.Double)
            return ActionValidity.Ok;
        return AreTeammates(gameState, action.PlayerId, contract.Subscriber) ? ActionValidity.CannotCoincheTeammate : ActionValidity.Ok;
    }

    static ActionValidity JudgeTurn(GameState game, int playerId)
    {
        if (game.gamePhase != GamePhase.FirstTurnForContractProposal)
            return ActionValidity.WrongGamePhase;
        return playerId == game.currentPlayerId ? ActionValidity.Ok : ActionValidity.NotYourTurn;
    }

    static bool AreTeammates(GameState game, int seat, int other) => TeamOf(game, seat) == TeamOf(game, other);

    static int? TeamOf(GameState game, int seat) => game.players.Find(player => player.Id == seat)?.TeamId;

    public ActionValidity Visit(GameState gameState, ContractProposalCoinche action)
    {
        if (gameState.gamePhase != GamePhase.FirstTurnForContractProposal)
            return ActionValidity.WrongGamePhase;
        if (action.isPassed)
            return ActionValidity.Ok;
        if (!validTargetScores.Contains((TargetScoreZivazoCoinche)action.TargetScore))
            return ActionValidity.ContractError;
        if (action is { Double: false, ReDouble: false } && action.Subscriber != gameState.currentPlayerId)
            return ActionValidity.NotYourTurn;
        return IsAllowed(action, gameState) ? ActionValidity.Ok : ActionValidity.ContractError;
    }

    static bool IsAllowed(ContractProposalCoinche action, GameState game)
    {
        var isBid = action is { Double: false, ReDouble: false };
        if (game.contract is not { } contract)
            return isBid;
        if (isBid)
            return action.TargetScore > contract.TargetScore && contract is { Double: false, ReDouble: false };
        return !AreTeammates(game, contract.Subscriber, action.Subscriber) && (action.Double || contract.Double);
    }

    public ActionValidity Visit(GameState gameState, MakeDeclaration action)
    {
        if (gameState.gamePhase != GamePhase.Play)
            return ActionValidity.WrongGamePhase;
        return DeclarationRules.Judge(gameState, action.declarations);
    }

    public ActionValidity Visit(GameState gameState, ContractProposalZivazo action) => ActionValidity.WrongGameMode;
}
