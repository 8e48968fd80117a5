using Harbinet.Foundation;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace AIContract.Bots;

/// <summary>
/// Scores every kind of contract from the card values and the combinations of both hands, the partner's at a
/// discount, and bids what the best one supports. It may overcall an opponent with a little less than that.
/// </summary>
public sealed class CoincheTotalStrengthContractBot(float companionWeight, bool enableDefensiveBidding, int defensiveBiddingMargin)
    : AbstractCoincheContractBot
{
    const float StrongerCompanionWeight = 0.45f;

    static readonly ILogger Log = LogManager.GetLogger<CoincheTotalStrengthContractBot>();

    readonly float companionWeight = Math.Clamp(companionWeight, 0, 1);

    public override GameAction EvaluateContract(
        int player, int contractValue, List<Card> playerHand, List<Card> companionHand, bool opponentHasContract)
    {
        var (suit, score) = (ContractSuit.NoTrump, Math.Max(0, SansAtout(playerHand, companionHand)));
        Consider(ContractSuit.AllTrump, ToutAtout(playerHand, companionHand));
        foreach (var trump in Seats.Suits)
            Consider((ContractSuit)trump, Trump(trump, playerHand, companionHand));

        var value = ConvertScoreToTargetScore(score, (TargetScoreZivazoCoinche)contractValue);
        var required = CalculateRequiredScore(contractValue);
        var threshold = required - defensiveBiddingMargin;
        var outbids = (int)value > contractValue;

        if (outbids && score >= required)
            return Bid();
        if (!outbids || !opponentHasContract || !enableDefensiveBidding || score < (int)TargetScoreZivazoCoinche.A80 || score < threshold)
            return new JePasseContractCoinche { PlayerId = player };

        Log.Info("Player {0}: Defensive bid with score {1} (required: {2}, threshold: {3})", player, score, required, threshold);
        return Bid();

        void Consider(ContractSuit candidate, int candidateScore)
        {
            if (candidateScore > score)
                (suit, score) = (candidate, candidateScore);
        }

        JePrendsContractCoinche Bid() => new() { PlayerId = player, Value = value, Trump = suit };
    }

    /// <summary>The score at which the bot bids over a contract; the higher the contract, the more it wants.</summary>
    public int CalculateRequiredScore(int contractValue) => contractValue switch
    {
        0 => (int)TargetScoreZivazoCoinche.A80,
        < 100 => contractValue + 8,
        < 120 => contractValue + 10,
        _ => contractValue + 12,
    };

    public int SansAtout(List<Card> playerHand, List<Card> companionHand) =>
        Together(playerHand, companionHand, hand => CalcSansAtoutScore(hand) + CalcSansAtoutBonus(hand));

    public int ToutAtout(List<Card> playerHand, List<Card> companionHand) =>
        Together(playerHand, companionHand, hand => CalcToutAtoutScore(hand) + CalcToutAtoutBonus(hand));

    public int Trump(SuitType trump, List<Card> playerHand, List<Card> companionHand) =>
        Together(playerHand, companionHand, hand =>
            CalcTrumpScore(trump, hand) + CalcNonTrumpScore(trump, hand) + CalcTrumpCombinationBonus(trump, hand));

    public int CalcSansAtoutBonus(List<Card> hand)
    {
        var suits = SuitAnalysis.OfAll(hand);
        return HonourBonus(suits.Count(suit => suit.HasAce), suits.Count(suit => suit is { HasAce: true, HasTen: true }));
    }

    public int CalcToutAtoutBonus(List<Card> hand)
    {
        var suits = SuitAnalysis.OfAll(hand);
        return HonourBonus(suits.Count(suit => suit.HasJack), suits.Count(suit => suit is { HasJack: true, HasNine: true }));
    }

    public int CalcTrumpCombinationBonus(SuitType trump, List<Card> hand)
    {
        var (jack, nine, ace, ten, king, queen, count) = SuitAnalysis.Of(hand, trump);

        var masters = (jack, nine) switch
        {
            (true, true) => 30 + (ace || ten ? 5 : 0) - (count < 4 ? 12 : 0),
            (true, false) => count >= 4 ? 8 : count == 3 ? 5 : 0,
            (false, true) => count >= 4 && (ace || ten) ? 5 : 0,
            _ => 0,
        };
        var length = (ace && ten, count) switch
        {
            (true, < 4) => 5,
            (true, 4) => 8,
            (true, 5) => 13,
            (true, 6) => 21,
            (true, _) => 33,
            (false, 5) => 5,
            (false, 6) => 13,
            (false, >= 7) => 25,
            _ => 0,
        };
        var sideSuits = Seats.Suits.Where(suit => suit != trump).Sum(suit => SuitAnalysis.Of(hand, suit) switch
        {
            { HasAce: true, HasTen: true, CardCount: >= 3 } => 4,
            { HasAce: true, CardCount: >= 2 } => 2,
            _ => 0,
        });

        return masters + length + (king && queen ? 3 : 0) + sideSuits;
    }

    static int HonourBonus(int masters, int pairs) =>
        masters switch { >= 3 => 15, 2 => 8, _ => 0 } + pairs switch { >= 2 => 10, 1 => 5, _ => 0 };

    int Together(List<Card> playerHand, List<Card> companionHand, Func<List<Card>, int> rate)
    {
        var (own, companion) = (rate(playerHand), rate(companionHand));
        return own + Round((own < companion ? StrongerCompanionWeight : companionWeight) * companion);
    }
}
