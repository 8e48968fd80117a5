/*
 * Builds the report on what the deciding player believes about the four seats, without comparing
 * it with the real hands. DescribeInference passes one StringBuilder through the Display methods,
 * and their call order sets the section order. The card and void tables share Row, which asks a
 * delegate for the cell of each seat, while the trump section runs only when the contract names a
 * single trump suit.
 */
using System.Text;

namespace GOAI.Core;

public static partial class InferenceDebugger
{
    const string PlayerColumns = " | Player 0 | Player 1 | Player 2 | Player 3 |";
    const string ColumnRule = "----------|----------|----------|----------|----------|";

    public static string DescribeInference(Inference inference, string contextMessage)
    {
        var text = new StringBuilder().AppendLine().Heading("🔍 INFERENCE SYSTEM DEBUG", contextMessage);
        DisplayGameContext(text, inference);
        DisplayCardProbabilities(text, inference);
        DisplayVoidSuits(text, inference);
        if (HasTrumpSuit(inference.GameState.contract))
            DisplayTrumpStatus(text, inference, inference.GameState.contract!.Trump);
        DisplayAdditionalInferenceState(text, inference);
        return text.Ending("🔍 END INFERENCE DEBUG").ToString();
    }

    static void DisplayGameContext(StringBuilder text, Inference inference)
    {
        var opponents = inference.GetOpponentIds();
        text.Title("📋 GAME CONTEXT")
            .Line($"Current Player: {inference.CurrentPlayerId}")
            .Line($"Partner: {inference.GetPartnerId()}")
            .Line($"Opponents: {opponents[0]}, {opponents[1]}");
        // Without a contract, or before a suit is led, the line is left out rather than printed
        // empty.
        if (inference.GameState.contract is { } contract)
            text.AppendLine("Trump: " + TrumpText(contract));
        if (inference.GameState.CurrentSuit is { } ledSuit)
            text.Line($"Led Suit: {SuitText(ledSuit)}");
    }

    static void DisplayCardProbabilities(StringBuilder text, Inference inference)
    {
        text.Title("🃏 CARD PROBABILITY DISTRIBUTIONS");
        foreach (var suit in Suits)
        {
            text.AppendLine().Line($"{SuitText(suit)} SUIT:").AppendLine("Card     " + PlayerColumns).AppendLine(ColumnRule);
            // The card's Id is the index into CardProbabilities, so ids must stay within that
            // array's 32 entries. Row runs the lambda at once, before the loop moves to the next
            // card.
            foreach (var card in inference.GameState.allCards.Where(card => card.Suit == suit))
                Row(text, GetCardDisplayString(card), inference, info => FormatProbability(info.CardProbabilities[card.Id]));
        }
    }

    static void DisplayVoidSuits(StringBuilder text, Inference inference)
    {
        text.Title("🚫 VOID SUIT INFORMATION").AppendLine("Suit     " + PlayerColumns).AppendLine(ColumnRule);
        foreach (var suit in Suits)
            Row(text, SuitText(suit), inference, info => info.VoidedSuits[(int)suit] ? "VOID" : "----");
    }

    /// <summary>
    /// Writes one cell for each entry of PlayerInfo in list order, so the entries must be in seat
    /// order to belong to the right Player heading. Padding only adds spaces and never cuts a long
    /// label or cell.
    /// </summary>
    static void Row(StringBuilder text, string label, Inference inference, Func<InferencePlayerInfo, string> cell)
    {
        text.Append(label.PadRight(9));
        foreach (var info in inference.PlayerInfo)
            text.Append(" |").Append(cell(info).PadLeft(8));
        text.AppendLine(" |");
    }

    static void DisplayTrumpStatus(StringBuilder text, Inference inference, SuitType trump)
    {
        text.Title("🎺 TRUMP STATUS")
            .Line($"Trump Suit: {SuitText(trump)}")
            .AppendLine()
            .AppendLine("Player | Trump Probability | Status")
            .AppendLine("-------|-------------------|--------");
        for (var seat = 0; seat < 4; seat++)
        {
            var info = inference.PlayerInfo[seat];
            var probability = CalculateTrumpProbability(info, inference.GameState.allCards, trump);
            // A known void outranks the sum. The upper limit is 0.8 here but 0.7 in CompareTrumps,
            // so a sum of 0.75 reads MIGHT HAVE TRUMPS in this report and LIKELY in the other.
            var status = info.VoidedSuits[(int)trump] ? "OUT OF TRUMPS"
                : probability > 0.8f ? "LIKELY HAS TRUMPS"
                : probability > 0.3f ? "MIGHT HAVE TRUMPS"
                : "UNLIKELY TRUMPS";
            text.Line($"   {seat}   |      {FormatProbability(probability)}      | {status}");
        }
    }

    static void DisplayAdditionalInferenceState(StringBuilder text, Inference inference)
    {
        text.Title("📊 ADDITIONAL INFERENCE STATE").AppendLine("Cards played by each player:");
        for (var seat = 0; seat < 4; seat++)
        {
            var used = inference.PlayerInfo[seat].UsedCards;
            text.AppendLine(used.Count == 0
                ? $"Player {seat}: No cards played yet"
                : $"Player {seat}: {CardList(used)} ({used.Count} cards)");
        }

        text.AppendLine().AppendLine("Total card probabilities per player:");
        // The sum is the number of cards the seat is expected to hold: eight cards at 1 and the
        // rest at 0 give 8.00.
        for (var seat = 0; seat < 4; seat++)
            text.Line($"Player {seat}: {inference.PlayerInfo[seat].CardProbabilities.Sum():F2} total probability");
    }
}
