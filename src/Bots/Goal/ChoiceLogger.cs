/*
 * Keeps what CardEvaluator logs while it adds up a card's total: one entry for a goal and a card,
 * zero weights included. ChoiceEvaluator clears the list before a new decision.
 */
namespace GOAI.Core;

/// <summary>Remembers what every goal said about every choice of the latest decision.</summary>
public class ChoiceLogger<T>
{
    readonly List<LogEntry> _log = [];

    /// <summary>
    /// This is the live list, so a caller that holds on to it sees it emptied when the next
    /// decision starts.
    /// </summary>
    public IReadOnlyList<LogEntry> Logs => _log;

    public void Log(LogEntry entry) => _log.Add(entry);

    public void Clear() => _log.Clear();

    public override string ToString() => string.Concat(_log
        .Where(entry => entry.Score != 0 && entry.Weight != 0)
        .Select(entry => $"Choice: {entry.Choice}, Goal: {entry.Goal.Name}, Score: {entry.Score}, " +
            $"Weight: {entry.Weight}, WeightedScore: {entry.WeightedScore}{Environment.NewLine}"));

    public readonly record struct LogEntry(T Choice, IGoal<T> Goal, float Score, float Weight)
    {
        public float WeightedScore => Score * Weight;

        public static LogEntry CreateLogEntry(T choice, IGoal<T> goal, float score, float weight) =>
            new(choice, goal, score, weight);
    }
}

public sealed class PlayLogger : ChoiceLogger<Card>;
