namespace AIDecisionTree.Core;

/// <summary>Everything a tree may look at while it decides for one seat, and the log of how it decided.</summary>
public sealed class GameContext(
    int playerId, GameState gameState, IActionValidator actionValidator, IScoreCalculator scoreCalculator, int zivazoContractChoosenCardId)
{
    readonly List<string> _decisionLog = [];

    public int PlayerId { get; } = playerId;
    public GameState GameState { get; } = gameState;
    public IActionValidator ActionValidator { get; } = actionValidator;
    public IScoreCalculator ScoreCalculator { get; } = scoreCalculator;

    /// <summary>The card turned up for Zivazo bidding, or -1.</summary>
    public int ChosenCardId { get; set; } = zivazoContractChoosenCardId;

    /// <summary>The led suit as a <see cref="SuitType"/> number, or -1 when the player leads.</summary>
    public int WinningSuit { get; set; } = (int?)gameState.CurrentSuit ?? -1;

    /// <summary>The seat that plays last in the current trick.</summary>
    public int LastPlayerId { get; set; } =
        (gameState.startingPlayerId == 0 ? gameState.numberOfPlayers : gameState.startingPlayerId) - 1;

    public IReadOnlyList<string> DecisionLog => _decisionLog;

    public void LogDecision(string decision) => _decisionLog.Add(decision);

    public bool IsTeamSubscriber() => Seats.AreTeam(TakenContract().Subscriber, PlayerId);

    public bool IsFirstTrick() => GetPlayerHand().cardList.Count == 8;

    public PlayCard? CreateValidPlayCardAction(int cardId) => Seats.LegalPlay(GameState, PlayerId, cardId, ActionValidator);

    public List<Card> GetPlayedCards() => GameState.PlayedCards();

    public PlayerHand GetPlayerHand() => GameState.players[PlayerId].Hand;

    public PlayCard? FallbackMove() =>
        GameState.EnhancedFallbackMove(PlayerId, GetPlayerHand(), ActionValidator, ScoreCalculator, WinningSuit);

    /// <summary>Drops a trump once the opponents have shown out of trumps.</summary>
    public PlayCard? ApplyTrumpConservation(PlayCard? playCard) => GameState.ValidateWithTrumpConservation(playCard, PlayerId);

    public bool IsTeammateWinning() => GameState.IsTeammateWinning(PlayerId);

    public bool IsLastPlayerInTrick() => GameState.IsLastPlayerInTrick(PlayerId);

    public bool DidOpponentPlayTrump() => GameState.DidOpponentPlayTrump(PlayerId);

    public int? GetWinningTeamID() => GameState.GetWinningTeamID();

    public Card GetChosenCard() => GameUtils.GetCardById(ChosenCardId);

    public List<Card> GetPlayerHandWithChosenCard() =>
        ChosenCardId == -1 ? GetPlayerHandForCoinche() : [.. GetPlayerHandForCoinche(), GetChosenCard()];

    public List<Card> GetPlayerHandForCoinche() => Seats.CardsOf(GameState, PlayerId);

    public bool IsFirstTurnForContractProposal() => GameState.gamePhase == GamePhase.FirstTurnForContractProposal;

    /// <summary>The level that the next Coinche bid has to reach.</summary>
    public TargetScoreZivazoCoinche GetNextContractScore() => CoincheBids.Next(GameState.contract);

    public bool HasDeclarations() => CountDeclarations(PlayerId) > 0;

    /// <summary>Whether our side has something to declare and the opponents have little.</summary>
    public bool PKHasDeclarations() =>
        (HasDeclarations() || CountDeclarations(Seats.PartnerOf(PlayerId)) > 0)
        && CountDeclarations((PlayerId + 1) % 4) + CountDeclarations((PlayerId + 3) % 4) <= 2;

    public ContractProposalZivazo CreateContractProposal(bool pass, SuitType trump) => new()
    {
        Subscriber = PlayerId,
        TargetScore = 0,
        Trump = trump,
        isPassed = pass,
        CardId = ChosenCardId,
    };

    public JePrendsContractCoinche CreateCoincheContract(TargetScoreZivazoCoinche targetScore, SuitType trump) =>
        CreateCoincheContract(targetScore, (ContractSuit)trump);

    public JePrendsContractCoinche CreateCoincheContract(TargetScoreZivazoCoinche targetScore, ContractSuit trump) =>
        new() { PlayerId = PlayerId, Value = targetScore, Trump = trump };

    public JePasseContractCoinche CreatePassContract() => new() { PlayerId = PlayerId };

    Contract TakenContract() => GameState.contract
        ?? throw new InvalidOperationException("There is no contract yet, so no side has taken it.");

    int CountDeclarations(int seat) => Seats.PossibleDeclarations(GameState, seat).Count;
}
