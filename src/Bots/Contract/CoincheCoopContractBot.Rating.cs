/*
 * Rates a whole hand, for an opening or for outbidding an opponent. BestSuit gathers ratings for
 * no trump, the suits and all trump and lets Better keep the highest; only when all of them are
 * null does it turn to the fallback ratings. A null suit in a result means no bid, and the value
 * beside it then carries no meaning. The methods store nothing and read StateAnalysis, whose suit
 * array is indexed by the number of the SuitType.
 */
namespace AIContract.Bots;

public sealed partial class CoincheCoopContractBot
{
    /// <summary>
    /// The best contract for the hand. No trump keeps a tie, then the earlier suit; all trump must be strictly better.
    /// </summary>
    public (ContractSuit?, TargetScoreZivazoCoinche) BestSuit(StateAnalysis state)
    {
        // The default tuple has a null suit, which Better takes as nothing found yet, so the first
        // rating that isn't null wins whatever its value.
        var (best, value) = Better(default, EvaluateSansAtout(state));
        foreach (var suit in Seats.Suits)
            (best, value) = Better((best, value), (EvaluateColorSuit(suit, state.SuitAnalysis[(int)suit], state), (ContractSuit)suit));
        (best, value) = Better((best, value), EvaluateToutAtout(state));

        return best is null ? TryFallbackBidding(state) : (best, value);
    }

    public (TargetScoreZivazoCoinche?, ContractSuit) EvaluateSansAtout(StateAnalysis state) =>
        (CoincheBids.RateHonours(state.CountAcesInHand, state.CountTensInHand), ContractSuit.NoTrump);

    /// <summary>
    /// Jacks and nines are rated on the same scale as aces and tens in no trump.
    /// </summary>
    public (TargetScoreZivazoCoinche?, ContractSuit) EvaluateToutAtout(StateAnalysis state) =>
        (CoincheBids.RateHonours(state.CountJacksInHand, state.CountNinesInHand), ContractSuit.AllTrump);

    /// <summary>
    /// The tests run from the highest value down and the first that fits decides, so their order
    /// must stay. Jack and nine as the only two trumps reach 110 when at most three losers are
    /// estimated and otherwise get null, since the lower rules all ask for three cards or more.
    /// </summary>
    public TargetScoreZivazoCoinche? EvaluateColorSuit(SuitType suit, SuitAnalysis analysis, StateAnalysis state)
    {
        var (jack, nine, ace, ten, king, queen, count) = analysis;
        var outsideAce = state.CountOutsideAces(suit) >= 1;

        if (jack && nine && ((ace && ten) || (count >= 4 && outsideAce) || EstimateLosingCards(state, suit) <= 3))
            return TargetScoreZivazoCoinche.A110;
        if (count >= 4 && (((jack || nine) && (ace || ten)) || (count >= 5 && outsideAce)))
            return TargetScoreZivazoCoinche.A100;
        if (jack && nine && count >= 3)
            return TargetScoreZivazoCoinche.A90;
        if (count >= 3 && ((jack && (ace || ten)) || (nine && ace) || ((king || queen) && ace && ten && count >= 4)))
            return TargetScoreZivazoCoinche.A80;
        return null;
    }

    /// <summary>Roughly how many cards outside the trump suit the hand will lose.</summary>
    public int EstimateLosingCards(StateAnalysis state, SuitType trumpSuit) =>
        Seats.Suits.Where(suit => suit != trumpSuit).Sum(suit =>
        {
            // The three parts add up and can exceed the length of the suit: ten and seven count 1
            // + 2 = 3, king and eight 2 + 1 = 3, but king, eight and seven only 2, because the
            // part for short suits ends at two cards.
            var (_, _, ace, ten, king, queen, count) = state.SuitAnalysis[(int)suit];
            if (count == 0 || ace)
                return 0;
            return (ten ? 1 : 0) + (count < 3 ? count : 0) + (!ten && (king || queen) ? count - 1 : 0);
        });

    /// <summary>A second look at a hand without a rating, by the ladder that the rule bot uses.</summary>
    public (ContractSuit?, TargetScoreZivazoCoinche) TryFallbackBidding(StateAnalysis state)
    {
        var best = (suit: (ContractSuit?)null, value: TargetScoreZivazoCoinche.A80);
        // All trump comes before the suits here, so at equal values it beats a suit, the other way
        // round from BestSuit.
        foreach (var (suit, value) in new[] { FallbackSAContract(state), FallbackTAContract(state), FallbackTrumpContract(state) })
        {
            if (suit is not null && (best.suit is null || value > best.value))
                best = (suit, value);
        }

        return best;
    }

    /// <summary>
    /// The first number is the count of aces, the second the count of suits that hold both ace and
    /// ten.
    /// </summary>
    public (ContractSuit?, TargetScoreZivazoCoinche) FallbackSAContract(StateAnalysis state) =>
        FallbackHonours(ContractSuit.NoTrump, state.CountAcesInHand,
            state.SuitAnalysis.Count(suit => suit is { HasAce: true, HasTen: true }));

    public (ContractSuit?, TargetScoreZivazoCoinche) FallbackTAContract(StateAnalysis state) =>
        FallbackHonours(ContractSuit.AllTrump, state.CountJacksInHand,
            state.SuitAnalysis.Count(suit => suit is { HasJack: true, HasNine: true }));

    public (ContractSuit?, TargetScoreZivazoCoinche) FallbackTrumpContract(StateAnalysis state)
    {
        var best = default((ContractSuit?, TargetScoreZivazoCoinche));
        foreach (var suit in Seats.Suits)
            best = Better(best, (FallbackTrumpContractForSuit(suit, state), (ContractSuit)suit));
        // Without a rating the value would be the enum's default, so 80 is put beside the null
        // suit, as FallbackHonours does.
        return best.Item1 is null ? (null, TargetScoreZivazoCoinche.A80) : best;
    }

    public TargetScoreZivazoCoinche? FallbackTrumpContractForSuit(SuitType trump, StateAnalysis state)
    {
        // A ten counts only outside trumps and with another card of its suit: ten and seven do, a
        // bare ten doesn't.
        var guardedTens = Seats.Suits.Count(suit => suit != trump && state.SuitAnalysis[(int)suit] is { HasTen: true, CardCount: >= 2 });
        return CoincheBids.RateTrump(state.SuitAnalysis[(int)trump], state.CountOutsideAces(trump), guardedTens);
    }

    static (ContractSuit?, TargetScoreZivazoCoinche) FallbackHonours(ContractSuit suit, int masters, int pairs) =>
        CoincheBids.RatePairs(masters, pairs) is { } value ? (suit, value) : (null, TargetScoreZivazoCoinche.A80);

    /// <summary>The candidate when it has a rating strictly above the best so far.</summary>
    static (ContractSuit?, TargetScoreZivazoCoinche) Better(
        (ContractSuit? suit, TargetScoreZivazoCoinche value) best, (TargetScoreZivazoCoinche? rating, ContractSuit suit) candidate) =>
        candidate.rating is { } rating && (best.suit is null || rating > best.value) ? (candidate.suit, rating) : best;
}
