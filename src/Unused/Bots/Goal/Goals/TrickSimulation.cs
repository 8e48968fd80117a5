/*
 * Estimates what playing a card is worth by filling in one trick around it from the inferred
 * hands. Score builds the scenarios, turns each into an outcome with points, winner and trumps
 * used, and averages them, with a bonus when the attacking side comes out ahead in more than half.
 * The caller's stopwatch is checked along the way, and a run with no outcomes scores 0. Sides are
 * told apart by the parity of the player id.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Imagines the rest of the trick: every other player puts down the card it most likely holds.</summary>
internal static class TrickSimulation
{
    const int MAX_LOOKAHEAD_DEPTH = 3;
    const int MAX_SCENARIOS_PER_DEPTH = 4;
    const int TimeLimitMs = 800;
    const float ContractSecurityBonus = 0.3f;

    public static float Score(Card card, Context context, int tricksRemaining, MultiTrickPlanningGoal.Stopwatch stopwatch)
    {
        var depth = Math.Min(MAX_LOOKAHEAD_DEPTH, tricksRemaining);
        // With one trick or none left there is nothing to plan, so the card gets no bonus from
        // here.
        if (depth <= 1)
            return 0f;
        var outcomes = SimulateTrickSequences(card, context, depth, stopwatch);
        // Average throws on an empty list, so a simulation that ran out of time has to leave here.
        if (outcomes.Count == 0)
            return 0f;
        return EvaluateSimulatedOutcomes(outcomes, context)
            + (DoesSequenceSecureContract(outcomes, context) ? ContractSecurityBonus : 0f);
    }

    static List<TrickSequenceOutcome> SimulateTrickSequences(
        Card card, Context context, int depth, MultiTrickPlanningGoal.Stopwatch stopwatch)
    {
        var outcomes = new List<TrickSequenceOutcome>();
        if (stopwatch.ElapsedMilliseconds > TimeLimitMs)
            return outcomes;
        // The scenarios are all built before the loop starts, so the check inside it can skip
        // scoring them but not building them. Outcomes gathered before the limit are kept.
        foreach (var scenario in GenerateFirstTrickScenarios(card, context))
        {
            if (stopwatch.ElapsedMilliseconds > TimeLimitMs)
                break;
            outcomes.Add(SimulateSingleTrickSequence(scenario, context, depth));
        }

        return outcomes;
    }

    static IEnumerable<TrickScenario> GenerateFirstTrickScenarios(Card card, Context context)
    {
        var start = new TrickScenario();
        // The judged card must go in first, because DetermineTrickWinner takes the led suit from
        // the first entry.
        start.PlayerCards.Add(context.PlayerId, card);
        TrickScenario[] scenarios =
        [
            GenerateScenarioWithLikelyCards(start, context),
            GenerateScenarioWithDefensiveCards(start, context),
            GenerateScenarioWithAggressiveCards(start, context),
        ];
        return scenarios.Take(MAX_SCENARIOS_PER_DEPTH);
    }

    // The others are taken to play neither more carefully nor more boldly than their likeliest card.
    static TrickScenario GenerateScenarioWithDefensiveCards(TrickScenario start, Context context) =>
        GenerateScenarioWithLikelyCards(start, context);

    static TrickScenario GenerateScenarioWithAggressiveCards(TrickScenario start, Context context) =>
        GenerateScenarioWithLikelyCards(start, context);

    static TrickScenario GenerateScenarioWithLikelyCards(TrickScenario start, Context context)
    {
        // A fresh scenario is filled from the start, so that the scenarios sharing that start do
        // not add cards to each other.
        var scenario = new TrickScenario();
        foreach (var (player, card) in start.PlayerCards)
            scenario.PlayerCards.Add(player, card);
        foreach (var player in context.GetOpponentIds().Prepend(context.GetPartnerId()))
        {
            // A player for whom no card has a probability above zero is left out, so a scenario
            // may hold fewer than four cards.
            if (!scenario.PlayerCards.ContainsKey(player) && GetMostLikelyCard(player, context) is { } card)
                scenario.PlayerCards.Add(player, card);
        }

        scenario.TrickWinner = DetermineTrickWinner(scenario.PlayerCards, context);
        scenario.PointsWon = scenario.PlayerCards.Values.Sum(context.CardScore);
        return scenario;
    }

    /// <summary>
    /// Returns the card with the highest inferred probability, skipping those the judging player
    /// could play now. The comparison is strict: zero never qualifies, and of equal cards the
    /// earlier in allCards stays. Null means no card qualified.
    /// </summary>
    static Card? GetMostLikelyCard(int player, Context context)
    {
        Card? likeliest = null;
        var highest = 0f;
        foreach (var card in context.GameState.allCards)
        {
            var probability = context.Inference.GetCardProbability(player, card);
            if (probability <= highest || context.ValidCards.Contains(card))
                continue;
            likeliest = card;
            highest = probability;
        }

        return likeliest;
    }

    /// <summary>The trump with the most points wins, else the card of the led suit with the most points.</summary>
    static int DetermineTrickWinner(OrderedDictionary<int, Card> cards, Context context)
    {
        if (cards.Count == 0)
            return -1;
        // Trumps shut out the plain cards whatever their points. Without trumps the list still
        // holds the led card, so MaxBy has something to choose from; on equal points it keeps the
        // one played first.
        var trumps = cards.Where(play => context.CardIsTrump(play.Value)).ToList();
        // GetAt reads by position, whereas the indexer would take 0 as a player id.
        var ledSuit = cards.GetAt(0).Value.Suit;
        var candidates = trumps.Count > 0 ? trumps : cards.Where(play => play.Value.Suit == ledSuit);
        return candidates.MaxBy(play => context.CardScore(play.Value)).Key;
    }

    static TrickSequenceOutcome SimulateSingleTrickSequence(TrickScenario scenario, Context context, int depth)
    {
        var outcome = new TrickSequenceOutcome
        {
            FinalLeader = scenario.TrickWinner,
            TrumpsUsed = CountTrumpsInScenario(scenario, context),
            Depth = depth,
        };
        // The winner's side takes all the points and the other side stays at 0. The winner must be
        // a real player: -1 % 2 is -1 in C# and would fall outside the array, which the judged
        // card, present in each scenario, prevents.
        outcome.TeamPoints[scenario.TrickWinner % 2] = scenario.PointsWon;
        return outcome;
    }

    static int CountTrumpsInScenario(TrickScenario scenario, Context context) =>
        scenario.PlayerCards.Values.Count(context.CardIsTrump);

    /// <summary>
    /// A lead of 25 points gives 25 / 50 * 0.6 = 0.3; a winner on our side adds 0.2 and at most one
    /// trump spent adds 0.1, making 0.6. A trick lost with 25 points starts from -0.3 instead.
    /// </summary>
    static float EvaluateSimulatedOutcomes(List<TrickSequenceOutcome> outcomes, Context context) =>
        outcomes.Average(outcome =>
            Lead(outcome, context) / 50f * 0.6f
            + (context.IsOurTeammate(outcome.FinalLeader) ? 0.2f : 0f)
            + (outcome.TrumpsUsed <= 1 ? 0.1f : 0f));

    /// <summary>
    /// The halving is done in integers: of three outcomes at least two must show a lead, and a
    /// single outcome is enough when it is alone.
    /// </summary>
    static bool DoesSequenceSecureContract(List<TrickSequenceOutcome> outcomes, Context context) =>
        context.Role == Role.Attack && outcomes.Count(outcome => Lead(outcome, context) > 0) > outcomes.Count / 2;

    static int Lead(TrickSequenceOutcome outcome, Context context)
    {
        var side = context.PlayerId % 2;
        return outcome.TeamPoints[side] - outcome.TeamPoints[1 - side];
    }

    /// <summary>One imagined play of the trick; the first card is the one being judged.</summary>
    internal sealed class TrickScenario
    {
        public OrderedDictionary<int, Card> PlayerCards { get; } = [];
        public int TrickWinner { get; set; } = -1;
        public int PointsWon { get; set; }
    }

    internal sealed class TrickSequenceOutcome
    {
        public int[] TeamPoints { get; } = new int[2];
        public int FinalLeader { get; init; }
        public int TrumpsUsed { get; init; }
        public int Depth { get; init; }
    }
}
