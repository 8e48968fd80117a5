/*
 * Sends the two inference reports to the log and holds the helpers they are written with. The two
 * Display methods wrap DescribeDecision and DescribeInference in a LazyPrint. Around them stand
 * helpers that turn suits, cards, contracts and probabilities into text, count what a seat really
 * holds, and extend StringBuilder with chainable calls for headings and lines.
 */
using System.Globalization;
using System.Text;

namespace GOAI.Core;

/// <summary>
/// Writes down how a card was chosen, for whoever tunes the goals. It shows all four hands, so it goes to the log
/// alone, and the text is only built when a logger writes it.
/// </summary>
public static partial class InferenceDebugger
{
    static readonly ILogger Log = LogManager.GetLogger(typeof(InferenceDebugger), "");

    static readonly string SEPARATOR = new('═', 79);
    static readonly string SUB_SEPARATOR = new('─', 79);
    /// <summary>
    /// Sets the order of suits in the reports. VoidedSuits is indexed by the enum's number instead,
    /// so reordering this list moves rows without changing what is read.
    /// </summary>
    static readonly SuitType[] Suits = [SuitType.Spades, SuitType.Hearts, SuitType.Diamonds, SuitType.Clubs];

    /// <summary>
    /// The report is an argument of a fixed format, so braces in it are not taken for placeholders.
    /// The lambda keeps the objects, not a finished text, so the report shows their state at the
    /// moment it is built.
    /// </summary>
    public static void DisplayComprehensiveBotAnalysis(Context context, Card bestCard, ChoiceLogger<Card> logger, string contextMessage) =>
        Log.Info("{0}", new LazyPrint(() => DescribeDecision(context, bestCard, logger, contextMessage)));

    public static void DisplayInferenceProbabilities(Inference inference, string contextMessage) =>
        Log.Info("{0}", new LazyPrint(() => DescribeInference(inference, contextMessage)));

    /// <summary>Does nothing, like <see cref="CleanupOldLogFiles"/>: reports show every hand and stay out of files of their own.</summary>
    public static void SaveLogToFile(string text)
    {
    }

    public static void CleanupOldLogFiles(string directory, string logType)
    {
    }

    public static string GetSuitSymbol(SuitType suit) => suit switch
    {
        SuitType.Hearts => "♥",
        SuitType.Diamonds => "♦",
        SuitType.Clubs => "♣",
        SuitType.Spades => "♠",
        _ => "?",
    };

    public static string GetCardDisplayString(Card card) => GetSuitSymbol(card.Suit) + card.PrintableRank;

    /// <summary>
    /// Only an exact 0 or 1 prints without a decimal, so certainty stands apart from rounding: 1
    /// gives 100%, while 0.9999 gives 100.0%.
    /// </summary>
    public static string FormatProbability(float probability) => probability switch
    {
        0f => "0%",
        1f => "100%",
        _ => string.Create(CultureInfo.InvariantCulture, $"{probability * 100:F1}%"),
    };

    /// <summary>The goal that spoke loudest for the card; none when no goal spoke for it.</summary>
    public static IGoal<Card>? GetPrimaryGoalForCard(ChoiceLogger<Card> logger, Card card) => logger.Logs
        .Where(entry => entry.Choice.Id == card.Id && entry.WeightedScore > 0)
        .OrderByDescending(entry => entry.WeightedScore)
        .Select(entry => entry.Goal)
        .FirstOrDefault();

    /// <summary>
    /// Works for any suit, since the counter it calls simply matches the suit it is given.
    /// </summary>
    static bool GetActualVoidStatus(GameState gameState, int seat, SuitType suit) =>
        GetActualTrumpCount(gameState, seat, suit) == 0;

    static int GetActualTrumpCount(GameState gameState, int seat, SuitType trump) =>
        Seats.CardsOf(gameState, seat).Count(card => card.Suit == trump);

    /// <summary>
    /// Adds up the seat's chances for the single trump cards, which gives the expected number of
    /// trumps: 0.5, 0.5 and 0.25 make 1.25.
    /// </summary>
    static float CalculateTrumpProbability(InferencePlayerInfo info, List<Card> allCards, SuitType trump) =>
        allCards.Where(card => card.Suit == trump).Sum(card => info.CardProbabilities[card.Id]);

    static float CalculateTrumpProbabilityFixed(InferencePlayerInfo info, List<Card> allCards, SuitType trump) =>
        MathF.Min(CalculateTrumpProbability(info, allCards, trump), allCards.Count(card => card.Suit == trump));

    static string SuitText(SuitType suit) => $"{GetSuitSymbol(suit)} {suit}";

    static string TrumpText(Contract contract) =>
        contract.AllTrump ? "All Trump" : contract.NoTrump ? "No Trump" : SuitText(contract.Trump);

    static bool HasTrumpSuit(Contract? contract) => contract is { AllTrump: false, NoTrump: false };

    static string CardList(IEnumerable<Card> cards) => string.Join(", ", cards.Select(GetCardDisplayString));

    /// <summary>
    /// Suits without a card are skipped, and an empty list gives an empty string. Order sorts by
    /// Card's own comparison.
    /// </summary>
    static string BySuit(List<Card> cards) => string.Join(" | ", Suits
        .Where(suit => cards.Exists(card => card.Suit == suit))
        .Select(suit => $"{GetSuitSymbol(suit)}: " +
            string.Join(" ", cards.Where(card => card.Suit == suit).Order().Select(card => card.PrintableRank))));

    static string Mark(bool agrees) => agrees ? "✓" : "❌";

    static StringBuilder Title(this StringBuilder text, string title) =>
        text.AppendLine().AppendLine(title).AppendLine(SUB_SEPARATOR);

    /// <summary>
    /// Taking a FormattableString delays formatting until the invariant culture is applied, so 0.5
    /// as F2 is 0.50 under any system culture. A plain string does not convert to it, which is why
    /// fixed text goes through AppendLine.
    /// </summary>
    static StringBuilder Line(this StringBuilder text, FormattableString line) =>
        text.AppendLine(line.ToString(CultureInfo.InvariantCulture));

    static StringBuilder Heading(this StringBuilder text, string title, string contextMessage)
    {
        text.AppendLine(SEPARATOR).AppendLine(title);
        if (contextMessage != "")
            text.AppendLine("Context: " + contextMessage);
        return text.AppendLine(SEPARATOR);
    }

    static StringBuilder Ending(this StringBuilder text, string title) =>
        text.AppendLine(SEPARATOR).AppendLine(title).AppendLine(SEPARATOR);
}
