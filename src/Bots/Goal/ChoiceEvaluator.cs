namespace GOAI.Core;

/// <summary>Weighs choices against an ordered list of goals; the order of registration is the order of asking.</summary>
public abstract class ChoiceEvaluator<T>(ChoiceLogger<T> logger)
{
    protected readonly List<IGoal<T>> _goals = [];
    protected readonly ChoiceLogger<T> _logger = logger;
    protected Context? _context;

    public ChoiceLogger<T> Logger => _logger;

    public ChoiceEvaluator<T> AddGoal(IGoal<T> goal)
    {
        _goals.Add(goal);
        return this;
    }

    public T? EvaluateBest(Context context)
    {
        _context = context;
        _logger.Clear();
        return Evaluate();
    }

    public abstract T? Evaluate();
}

/// <summary>Plays the card with the highest sum of weight × score; the earlier card in the hand keeps a tie.</summary>
public sealed class CardEvaluator(PlayLogger logger) : ChoiceEvaluator<Card>(logger)
{
    public CardEvaluator(IEnumerable<PlayGoal> goals, PlayLogger logger) : this(logger) => _goals.AddRange(goals);

    public override Card? Evaluate()
    {
        var context = _context ?? throw new InvalidOperationException("EvaluateBest sets the context to evaluate in.");
        Card? best = null;
        var bestTotal = float.MinValue;

        foreach (var card in context.ValidCards)
        {
            var total = TotalOf(card, context);
            if (total <= bestTotal)
                continue;
            best = card;
            bestTotal = total;
        }

        return best;
    }

    float TotalOf(Card card, Context context)
    {
        var total = 0f;
        foreach (var goal in _goals)
        {
            var weight = goal.GetWeight(context);
            var score = goal.Evaluate(card, context);
            _logger.Log(ChoiceLogger<Card>.LogEntry.CreateLogEntry(card, goal, score, weight));
            total += weight * score;
            if (goal.ShouldStopEvaluation(context))
                break;
        }

        return total;
    }
}
