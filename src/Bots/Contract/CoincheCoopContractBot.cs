namespace AIContract.Bots;

/// <summary>
/// Bids what the rule bot bids. Where that one passes it rates the hand once more by its own measure and opens,
/// outbids an opponent or answers its partner. It never doubles.
/// </summary>
public sealed partial class CoincheCoopContractBot : AbstractCoincheContractBot
{
    static readonly ILogger Log = LogManager.GetLogger<CoincheCoopContractBot>();

    readonly BotSimpleAI _fallbackBiddingBot = new(new ScoreCalculatorCoinche());

    public override GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        if (gameState.gameMode != GameMode.Coinche)
            throw WrongMode(gameState);
        if (_fallbackBiddingBot.CalculateContractProposal(player, gameState, actionValidator, choosenCardID)
            is JePrendsContractCoinche ruleBid)
            return ruleBid;

        var contract = AnalyzeContract(gameState.contract, player);
        // After a coinche the rules refuse every bid.
        if (contract.currentTargetScore == TargetScoreZivazoCoinche.General || gameState.contract is { Double: true })
            return Pass(player);

        var state = AnalyzeState(gameState, contract, player);
        var answer = !contract.IsTaken ? OpeningBid(state)
            : contract.PartnerHasContract ? CompanionResponseBid(state)
            : OpponentResponseBid(state);

        var validity = answer.Accept(actionValidator, gameState);
        if (answer is not JePrendsContractCoinche bid || validity == ActionValidity.Ok)
            return answer;

        Log.Warning("Generated invalid bid {0} {1} - {2}", bid.Value, bid.Trump, validity);
        return Pass(player);
    }

    public override GameAction EvaluateContract(
        int player, int contractValue, List<Card> playerHand, List<Card> companionHand, bool opponentHasContract) =>
        throw new InvalidOperationException("Should use CalculateContractProposal override");

    public ContractInfo AnalyzeContract(Contract? contract, int playerId) => new(
        contract,
        CoincheBids.Next(contract),
        contract is { Taken: true } && contract.Subscriber == GetCompanionId(playerId));

    public StateAnalysis AnalyzeState(GameState gameState, ContractInfo contractInfo, int playerId)
    {
        var hand = Seats.CardsOf(gameState, playerId);
        return new(playerId, contractInfo, hand, AnalyzeSuits(hand));
    }

    public SuitAnalysis[] AnalyzeSuits(List<Card> hand) => SuitAnalysis.OfAll(hand);

    public GameAction OpeningBid(StateAnalysis state) =>
        BestSuit(state) is ({ } suit, var value) ? Bid(state, suit, value) : Pass(state.PlayerId);

    /// <summary>Outbids an opponent only with a rating above the next value on the table.</summary>
    public GameAction OpponentResponseBid(StateAnalysis state) =>
        BestSuit(state) is ({ } suit, var value) && value > state.ContractInfo.currentTargetScore
            ? Bid(state, suit, value)
            : Pass(state.PlayerId);

    static JePrendsContractCoinche Bid(StateAnalysis state, ContractSuit trump, TargetScoreZivazoCoinche value) =>
        new() { PlayerId = state.PlayerId, Value = value, Trump = trump };

    static JePasseContractCoinche Pass(int player) => new() { PlayerId = player };

    /// <summary>The contract as one seat sees it; <c>currentTargetScore</c> is the lowest value it may bid now.</summary>
    public readonly record struct ContractInfo(
        Contract? currentContract, TargetScoreZivazoCoinche currentTargetScore, bool PartnerHasContract)
    {
        public bool IsTaken => currentContract is { Taken: true };

        public int ContractHolder => currentContract?.Subscriber ?? -1;
    }

    /// <summary>What a seat bids from. The suits stand in the order hearts, diamonds, clubs, spades.</summary>
    public readonly record struct StateAnalysis(int PlayerId, ContractInfo ContractInfo, List<Card> Hand, SuitAnalysis[] SuitAnalysis)
    {
        public int CountAcesInHand => SuitAnalysis.Count(suit => suit.HasAce);

        public int CountTensInHand => SuitAnalysis.Count(suit => suit.HasTen);

        public int CountJacksInHand => SuitAnalysis.Count(suit => suit.HasJack);

        public int CountNinesInHand => SuitAnalysis.Count(suit => suit.HasNine);

        public int CountOutsideAces(SuitType excludingSuit) => CountAcesInHand - (SuitAnalysis[(int)excludingSuit].HasAce ? 1 : 0);
    }
}
