/*
 * Bids in Coinche by rating the hand as no trump, as all trump and with each suit as trump. Each
 * rater turns counts of honours into a step of the bid ladder and returns a proposal, or null when
 * the hand is too weak. ChooseCoincheContract merges the proposals two at a time, so the order in
 * which they are passed decides ties. The winning rating is only a ceiling: the bid made is the
 * next value on the table.
 */
namespace Harbinet.Zivazo.Core;

public sealed partial class BotSimpleAI
{
    /// <summary>
    /// Rates the hand for every trump and bids the next value on the table when the best rating reaches it. It never
    /// doubles, and raises its partner as readily as an opponent.
    /// </summary>
    public GameAction CalculateCoincheBestContract(int playerID, GameState gameState, IActionValidator actionValidator)
    {
        // Over a capot the next step is a general, and above a general the ladder ends and would
        // return the same value again, so the bot passes before rating anything.
        if (gameState.contract is { Taken: true, TargetScore: >= (int)TargetScoreZivazoCoinche.Capot })
            return new JePasseContractCoinche { PlayerId = playerID };

        var hasDeclaration = Seats.PossibleDeclarations(gameState, playerID).Count > 0;
        return CalcCoincheContract(playerID, Seats.CardsOf(gameState, playerID), CoincheBids.Next(gameState.contract), hasDeclaration);
    }

    public GameAction CalcCoincheContract(
        int playerID, List<Card> playerHand, TargetScoreZivazoCoinche nextContractScore, bool hasDeclaration)
    {
        // The second argument wins ties, so all trump beats an equal no trump, and a suit beats
        // both at the same rating.
        var best = ChooseCoincheContract(
            CalcCoincheSAContract(playerID, playerHand, hasDeclaration),
            CalcCoincheTAContract(playerID, playerHand, hasDeclaration));
        best = ChooseCoincheContract(best, CalcCoincheTrumpContract(playerID, playerHand, hasDeclaration));

        // With A80 on the table and a rating of A110 the bid is A90, which leaves room to go on
        // later; a rating of A80 passes.
        return best is not null && best.Value >= nextContractScore
            ? CreateValidCoincheContract(playerID, nextContractScore, best.Trump)
            : new JePasseContractCoinche { PlayerId = playerID };
    }

    public JePrendsContractCoinche? CalcCoincheSAContract(int playerID, List<Card> playerHand, bool hasDeclaration)
    {
        var suits = SuitAnalysis.OfAll(playerHand);
        // Three aces, one of them with its ten, count as 3 and 1 and rate A90; two aces without a
        // ten give null.
        return RateHonours(playerID, ContractSuit.NoTrump, suits.Count(suit => suit.HasAce),
            suits.Count(suit => suit is { HasAce: true, HasTen: true }), hasDeclaration);
    }

    public JePrendsContractCoinche? CalcCoincheTAContract(int playerID, List<Card> playerHand, bool hasDeclaration)
    {
        var suits = SuitAnalysis.OfAll(playerHand);
        return RateHonours(playerID, ContractSuit.AllTrump, suits.Count(suit => suit.HasJack),
            suits.Count(suit => suit is { HasJack: true, HasNine: true }), hasDeclaration);
    }

    /// <summary>The best rated suit, the later one on equal ratings.</summary>
    public JePrendsContractCoinche? CalcCoincheTrumpContract(int playerID, List<Card> playerHand, bool hasDeclaration) =>
        Seats.Suits.Aggregate((JePrendsContractCoinche?)null, (best, suit) =>
            ChooseCoincheContract(best, CalcCoincheTrumpContract(playerID, playerHand, suit, hasDeclaration)));

    public JePrendsContractCoinche? CalcCoincheTrumpContract(int playerID, List<Card> playerHand, SuitType trump, bool hasDeclaration)
    {
        // Ace and ten alone count as one ace; with a third card of the suit the ten counts too. A
        // ten without the ace needs one other card.
        var (aces, guardedTens) = (0, 0);
        foreach (var suit in Seats.Suits)
        {
            if (suit == trump)
                continue;
            var side = SuitAnalysis.Of(playerHand, suit);
            aces += side.HasAce ? 1 : 0;
            // Its own ace doesn't guard a ten here: the ace counts already.
            guardedTens += side.HasTen && side.CardCount > (side.HasAce ? 2 : 1) ? 1 : 0;
        }

        var suitInHand = SuitAnalysis.Of(playerHand, trump);
        var rating = CoincheBids.RateTrump(suitInHand, aces, guardedTens);
        // Nine, ace, ten and a small trump rate A90 without the jack, and one outside ace or
        // guarded ten lifts that to A100. The test must run before the declaration step, which
        // changes the rating it compares.
        var nineAceTen = suitInHand is { HasNine: true, HasAce: true, HasTen: true, CardCount: >= 4 } && aces + guardedTens >= 1;
        if (nineAceTen && rating is TargetScoreZivazoCoinche.A90)
            rating = TargetScoreZivazoCoinche.A100;

        // A declaration raises an existing rating by one step but can't make a bid out of a null
        // one.
        return rating is { } value ? CreateValidCoincheContract(playerID, CoincheBids.WithDeclaration(value, hasDeclaration), trump) : null;
    }

    /// <summary>The higher rating, the second on equal ones.</summary>
    public JePrendsContractCoinche? ChooseCoincheContract(JePrendsContractCoinche? c1, JePrendsContractCoinche? c2)
    {
        if (c1 is null || c2 is null)
            return c1 ?? c2;
        return c1.Value > c2.Value ? c1 : c2;
    }

    public JePrendsContractCoinche CreateValidCoincheContract(int playerId, TargetScoreZivazoCoinche targetScore, ContractSuit trump) =>
        new() { PlayerId = playerId, Value = targetScore, Trump = trump };

    /// <summary>
    /// The cast carries the number over, so each suit must have the same value in both enums.
    /// </summary>
    public JePrendsContractCoinche CreateValidCoincheContract(int playerId, TargetScoreZivazoCoinche targetScore, SuitType trump) =>
        CreateValidCoincheContract(playerId, targetScore, (ContractSuit)trump);

    JePrendsContractCoinche? RateHonours(int playerID, ContractSuit trump, int masters, int pairs, bool hasDeclaration) =>
        CoincheBids.RatePairs(masters, pairs) is { } rating
            ? CreateValidCoincheContract(playerID, CoincheBids.WithDeclaration(rating, hasDeclaration), trump)
            : null;
}
