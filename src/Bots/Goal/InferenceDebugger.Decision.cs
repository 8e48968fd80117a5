/*
 * Builds the report that explains one chosen card: the game state, the goal scores behind the
 * choice, and how the bot's inferences compare with the cards really held. DescribeDecision
 * creates one StringBuilder and hands it to the Display methods in turn, so the order of those
 * calls is the order of the sections. DisplayInferenceSummary passes it on to the Compare methods,
 * which set each seat's estimates beside the real hands and mark whether they agree.
 */
using System.Text;

namespace GOAI.Core;

public static partial class InferenceDebugger
{
    public static string DescribeDecision(Context context, Card bestCard, ChoiceLogger<Card> logger, string contextMessage)
    {
        // Null comes back when no logged entry for this card has a weighted score above zero, and
        // the header then reads Unknown.
        var primaryGoal = GetPrimaryGoalForCard(logger, bestCard)?.Name ?? "Unknown";
        // Position and TrickCount count from zero, so the header adds one to each: with three
        // tricks completed it says Trick 4, while the overview section says 3/8.
        var seat = $"Position {context.Position + 1}/4 | Player {context.PlayerId}";
        var text = new StringBuilder()
            .Line($"Trick {context.TrickCount + 1} | {seat} | {bestCard.PrintableRank} {bestCard.Suit} | Primary Goal: {primaryGoal}")
            .Heading("🤖 COMPREHENSIVE BOT DECISION ANALYSIS", contextMessage);
        DisplayGameStateOverview(text, context);
        DisplayCurrentTrickState(text, context);
        DisplayAllPlayerHands(text, context);
        DisplayValidCards(text, context);
        DisplayGoalEvaluations(text, bestCard, logger);
        DisplaySelectedCardAnalysis(text, context, bestCard);
        DisplayInferenceSummary(text, context.Inference);
        return text.Ending("🤖 END BOT ANALYSIS").ToString();
    }

    static void DisplayGameStateOverview(StringBuilder text, Context context)
    {
        var opponents = context.GetOpponentIds();
        text.Title("📋 GAME STATE OVERVIEW")
            .Line($"Current Player: {context.PlayerId}")
            .Line($"Partner: {context.GetPartnerId()}")
            .Line($"Opponents: {opponents[0]}, {opponents[1]}")
            .Line($"Game Phase: {context.GameState.gamePhase}");
        if (context.GameState.contract is { } contract)
            text.Line($"Contract: {TrumpText(contract)} (Player {contract.Subscriber})");
        text.Line($"Tricks Completed: {context.TrickCount}/8");
    }

    static void DisplayCurrentTrickState(StringBuilder text, Context context)
    {
        text.Title("🃏 CURRENT TRICK STATE");
        var table = context.GameState.CardsOnTable();
        // An empty table ends the section here, so the seat list and the led suit appear only once
        // a card lies on the table.
        if (table.Count == 0)
        {
            text.AppendLine("No cards played yet - Current player leads the trick");
            return;
        }

        text.Line($"Cards on table ({table.Count}/4):");
        for (var seat = 0; seat < 4; seat++)
        {
            var isDeciding = seat == context.PlayerId;
            if (context.GameState.TableCardOf(seat) is { } card)
                text.Line($"  Player {seat}: {GetCardDisplayString(card)}{(isDeciding ? " ← CURRENT PLAYER" : "")}");
            else
                text.Line($"  Player {seat}: (not played yet){(isDeciding ? " ← CURRENT PLAYER (to play)" : "")}");
        }

        if (context.GameState.CurrentSuit is { } ledSuit)
            text.Line($"Led suit: {SuitText(ledSuit)}");
    }

    static void DisplayAllPlayerHands(StringBuilder text, Context context)
    {
        text.Title("👥 ALL PLAYER HANDS (Perfect Information View)");
        foreach (var player in context.GameState.players)
        {
            text.AppendLine(player.Id == context.PlayerId
                ? $"🎯 Player {player.Id} (DECISION MAKER) - Team {player.TeamId}"
                : $"Player {player.Id} - Team {player.TeamId}");
            var hand = Seats.CardsOf(context.GameState, player.Id);
            if (hand.Count == 0)
                text.AppendLine("  Cards: (no cards remaining)");
            else
                text.Line($"  Cards: {CardList(hand)} ({hand.Count} cards)").Line($"  By suit: {BySuit(hand)}");
            text.AppendLine();
        }
    }

    static void DisplayValidCards(StringBuilder text, Context context)
    {
        text.Title("✅ VALID CARDS FOR CURRENT PLAYER");
        if (context.ValidCards.Count == 0)
            text.AppendLine("No valid cards available!");
        else
            text.Line($"Valid cards ({context.ValidCards.Count}): {CardList(context.ValidCards)}")
                .Line($"By suit: {BySuit(context.ValidCards)}");
    }

    static void DisplayGoalEvaluations(StringBuilder text, Card bestCard, ChoiceLogger<Card> logger)
    {
        text.Title("🎯 GOAL EVALUATION RESULTS");
        if (logger.Logs.Count == 0)
        {
            text.AppendLine("No goal evaluations logged.");
            return;
        }

        text.AppendLine("Card evaluation summary (sorted by total score):").AppendLine();
        // GroupBy gathers what the goals logged for the same card, and the total adds all of it,
        // zero and negative entries included. The sort is stable, so cards with equal totals keep
        // the order in which they were first logged.
        var byCard = logger.Logs.GroupBy(entry => entry.Choice)
            .Select(entries => (card: entries.Key, entries, total: entries.Sum(entry => entry.WeightedScore)))
            .OrderByDescending(evaluation => evaluation.total);
        foreach (var (card, entries, total) in byCard)
        {
            text.Line($"{GetCardDisplayString(card)}: {total:F3} total{(card == bestCard ? " ⭐ SELECTED" : "")}");
            // Only entries with a positive score and weight are listed, so the lines need not add
            // up to the total. Goals at 0.5 × 2 and -0.8 × 1 give 0.200 total, with only the first
            // shown beneath it.
            foreach (var entry in entries.Where(entry => entry.Score > 0 && entry.Weight > 0))
                text.Line($"  {entry.Goal.Name}: {entry.Score:F3} × {entry.Weight:F3} = {entry.WeightedScore:F3}");
            text.AppendLine();
        }
    }

    static void DisplaySelectedCardAnalysis(StringBuilder text, Context context, Card bestCard)
    {
        text.Title("⭐ SELECTED CARD ANALYSIS")
            .Line($"Selected Card: {GetCardDisplayString(bestCard)}")
            .Line($"Card Points: {context.CardScore(bestCard)}")
            .Line($"Estimated Win Probability: {context.Inference.EstimateWinProbability(bestCard):P1}");
        // Trump needs a contract and following needs a led suit, so each answer is printed only
        // when its question has a meaning.
        if (context.GameState.contract is not null)
            text.AppendLine("Is Trump: " + YesOrNo(context.CardIsTrump(bestCard)));
        if (context.GameState.CurrentSuit is not null)
            text.AppendLine("Follows Lead Suit: " + YesOrNo(context.CardFollowsSuit(bestCard)));
    }

    static string YesOrNo(bool answer) => answer ? "Yes" : "No";

    static void DisplayInferenceSummary(StringBuilder text, Inference inference)
    {
        text.Title("🔍 INFERENCE SUMMARY & PERFECT KNOWLEDGE VALIDATION");
        CompareVoidSuits(text, inference);
        // HasTrumpSuit is false for a missing contract as well as for all trump and no trump,
        // which is what makes the null-forgiving access below hold.
        if (HasTrumpSuit(inference.GameState.contract))
            CompareTrumps(text, inference, inference.GameState.contract!.Trump);
        CompareHandSizes(text, inference);
    }

    static void CompareVoidSuits(StringBuilder text, Inference inference)
    {
        text.AppendLine("VOID SUITS - Inference vs Reality:");
        for (var seat = 0; seat < 4; seat++)
        {
            text.Line($"Player {seat}:");
            foreach (var suit in Suits)
            {
                var inferred = inference.PlayerInfo[seat].VoidedSuits[(int)suit];
                var actual = GetActualVoidStatus(inference.GameState, seat, suit);
                // The tick needs an exact match. A seat that is really void but not yet known to
                // be gets a cross, so a cross can mean missing knowledge as well as a wrong
                // deduction.
                text.Line($"  {GetSuitSymbol(suit)}{suit}: Inferred={inferred}, Actual={actual} {Mark(inferred == actual)}");
            }

            text.AppendLine();
        }
    }

    static void CompareTrumps(StringBuilder text, Inference inference, SuitType trump)
    {
        text.AppendLine("TRUMP ANALYSIS - Inference vs Reality:");
        for (var seat = 0; seat < 4; seat++)
        {
            var info = inference.PlayerInfo[seat];
            var probability = CalculateTrumpProbabilityFixed(info, inference.GameState.allCards, trump);
            // The void flag is tested first, so a flagged seat reads OUT whatever its sum. The
            // limits are exclusive: 0.7 itself gives MAYBE and 0.3 gives UNLIKELY.
            var status = info.VoidedSuits[(int)trump] ? "OUT" : probability > 0.7f ? "LIKELY" : probability > 0.3f ? "MAYBE" : "UNLIKELY";
            var held = GetActualTrumpCount(inference.GameState, seat, trump);
            var agrees = MathF.Abs(probability - (held == 0 ? 0f : 1f)) < 0.1f;
            text.Line($"  Player {seat}: Inferred={FormatProbability(probability)} ({status}), Actual={(held == 0 ? "OUT" : $"HAS {held}")} {Mark(agrees)}");
        }

        text.AppendLine();
    }

    static void CompareHandSizes(StringBuilder text, Inference inference)
    {
        text.AppendLine("PROBABILITY DISTRIBUTION VALIDATION:");
        for (var seat = 0; seat < 4; seat++)
        {
            // Each entry is the chance of holding one card, so the sum is the expected hand size.
            // A sum of 7.95 against 8 cards is an error of 0.05 and gets a tick; 7.5 is an error
            // of 0.50 and gets a cross.
            var total = inference.PlayerInfo[seat].CardProbabilities.Sum();
            var held = inference.GameState.players[seat].Hand.cardList.Count;
            var error = MathF.Abs(total - held);
            text.Line($"  Player {seat}: Total Probability={total:F2}, Actual Cards={held}, Error={error:F2} {Mark(error < 0.1f)}");
        }
    }
}
