/*
 * Chooses the answer to a partner's contract from the seat's own cards. CompanionResponseBid is
 * the way in: it sorts the contract into all trump, suit or no trump and hands over to the
 * matching responder, which turns honours into an increment. IncreaseBid maps the sum of bid and
 * increment onto the bidding ladder, and a result beyond HighestAnswer is cut down or dropped.
 */
namespace AIContract.Bots;

// Answers to a partner's bid. They stop at 90, and a partner's contract always asks for 90 or more, so in a running
// auction the bot leaves its partner's contract alone.
public sealed partial class CoincheCoopContractBot
{
    const TargetScoreZivazoCoinche HighestAnswer = TargetScoreZivazoCoinche.A90;

    public GameAction CompanionResponseBid(StateAnalysis state)
    {
        var (contract, currentBid, _) = state.ContractInfo;
        if (contract is null || currentBid >= HighestAnswer)
            return Pass(state.PlayerId);

        // The order of the arms matters: all trump has to be caught first, so that Trump is read
        // only where the contract names a suit.
        return contract switch
        {
            { AllTrump: true, NoTrump: false } => RespondToPartnerAllTrumpBid(state, currentBid),
            { NoTrump: false } => RespondToPartnerSuitBid(state, contract.Trump, currentBid),
            _ => RespondToPartnerNoTrumpBid(state, currentBid),
        };
    }

    /// <summary>Supports the partner's suit with the honours and aces in hand, or offers a suit of its own.</summary>
    public GameAction RespondToPartnerSuitBid(StateAnalysis state, SuitType partnerSuit, TargetScoreZivazoCoinche currentBid)
    {
        var (jack, nine, _, _, _, _, count) = state.SuitAnalysis[(int)partnerSuit];
        var outsideAces = state.CountOutsideAces(partnerSuit);

        // The nine counts only with a second trump beside it. Jack, nine and seven without an
        // outside ace give 20 + 10, and the length bonus below makes it 40. A bare jack ends at 20
        // - 10 = 10.
        var increment = (jack ? 20 : 0) + (nine && count >= 2 ? 10 : 0) + 10 * outsideAces;
        if (count >= 3 && (outsideAces >= 1 || jack || nine))
            increment += 10;
        if (count <= 1)
            increment -= 10;
        if (increment <= 0)
            return ConsiderSuitSwitch(state, partnerSuit, currentBid) ?? Pass(state.PlayerId);

        // The cap keeps strong support in the bidding: from 80, an increment of 40 aims at 120 and
        // is bid as 90.
        var raised = IncreaseBid((int)currentBid, increment);
        var value = raised < HighestAnswer ? raised : HighestAnswer;
        return value > currentBid ? Bid(state, (ContractSuit)partnerSuit, value) : Pass(state.PlayerId);
    }

    /// <summary>
    /// Null leaves the pass to the caller. It comes back when no other suit scores above 0 or when
    /// the step leads past HighestAnswer.
    /// </summary>
    public GameAction? ConsiderSuitSwitch(StateAnalysis state, SuitType partnerSuit, TargetScoreZivazoCoinche currentBid)
    {
        if (FindBestColorSuitForSwitch(state, partnerSuit) is not ({ } suit, var score))
            return null;

        var value = IncreaseBid((int)currentBid, score < 20 ? 10 : 20);
        return value <= HighestAnswer && value > currentBid ? Bid(state, (ContractSuit)suit, value) : null;
    }

    public GameAction RespondToPartnerNoTrumpBid(StateAnalysis state, TargetScoreZivazoCoinche currentBid)
    {
        if (state.CountAcesInHand >= 2 || state.CountTensInHand >= 2)
        {
            var raised = IncreaseBid((int)currentBid, 10);
            if (raised <= HighestAnswer && raised > currentBid)
                return Bid(state, ContractSuit.NoTrump, raised);
        }

        // No suit is barred here, since the partner named none. The score itself serves as the
        // increment, where the suit switch only picks a step of 10 or 20 by it.
        if (FindBestColorSuitForSwitch(state, null) is ({ } suit, >= 20 and var score)
            && IncreaseBid((int)currentBid, score) is <= HighestAnswer and var value)
            return Bid(state, (ContractSuit)suit, value);
        return Pass(state.PlayerId);
    }

    public GameAction RespondToPartnerAllTrumpBid(StateAnalysis state, TargetScoreZivazoCoinche currentBid)
    {
        // Each jack and each nine adds 10. The sum isn't capped as in suit support: from 80, a
        // single jack answers 90, and a value past HighestAnswer passes.
        var increment = (state.CountJacksInHand + state.CountNinesInHand) * 10;
        var value = IncreaseBid((int)currentBid, increment);
        return increment > 0 && value <= HighestAnswer && value > currentBid
            ? Bid(state, ContractSuit.AllTrump, value)
            : Pass(state.PlayerId);
    }

    public (SuitType?, int score) FindBestColorSuitForSwitch(StateAnalysis state, SuitType? excludeSuit)
    {
        var best = (suit: (SuitType?)null, score: 0);
        foreach (var suit in Seats.Suits)
        {
            if (suit == excludeSuit)
                continue;
            var (jack, nine, ace, _, _, _, count) = state.SuitAnalysis[(int)suit];
            // The 10 that a suit starts with is lost below four cards, so a short suit without
            // jack, ace or accompanied nine scores 0 and isn't picked. Jack, nine and seven score
            // 10 + 20 + 10 - 10 = 30. Equal scores keep the earlier suit.
            var score = 10 + (jack ? 20 : 0) + (nine && count >= 2 ? 10 : 0) + (ace ? 10 : 0) - (count < 4 ? 10 : 0);
            if (score > best.score)
                best = (suit, score);
        }

        return best;
    }

    /// <summary>The highest bid that the increment reaches.</summary>
    public TargetScoreZivazoCoinche IncreaseBid(int bid, int increment) =>
        CoincheBids.Ladder.LastOrDefault(value => (int)value <= bid + increment, TargetScoreZivazoCoinche.General);
}
