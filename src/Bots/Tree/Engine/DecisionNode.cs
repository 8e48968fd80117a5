namespace AIDecisionTree.Core;

/// <summary>
/// A bot's reasoning as a tree of named tests and actions. Evaluating it walks one path from the root to an action,
/// and every node on the way writes a line into the context's decision log.
/// </summary>
public abstract class DecisionNode<T> where T : class
{
    public abstract T? Execute(GameContext context);

    public static When<T> If(Func<GameContext, bool> predicate) => If("unnamed", predicate);

    public static When<T> If(string name, Func<GameContext, bool> predicate) => new(predicate, name);
}

/// <summary>A yes-or-no question that hands the decision to one of two branches.</summary>
public sealed class When<T>(Func<GameContext, bool> predicate, string name) : DecisionNode<T> where T : class
{
    static readonly Func<GameContext, T?> Nothing = _ => null;

    readonly Func<GameContext, bool> _predicate = predicate;
    readonly string _name = name;
    DecisionNode<T> _then = new Do<T>(Nothing, "missing-then");
    DecisionNode<T> _else = new Do<T>(Nothing, "missing-else");

    public When<T> Then(DecisionNode<T> then)
    {
        _then = then;
        return this;
    }

    public When<T> Else(DecisionNode<T> @else)
    {
        _else = @else;
        return this;
    }

    public override T? Execute(GameContext context)
    {
        var answer = _predicate(context);
        context.LogDecision($"[{_name}] → {answer}");
        return (answer ? _then : _else).Execute(context);
    }
}

/// <summary>Computes the answer of its path.</summary>
public sealed class Do<T>(Func<GameContext, T?> action, string name) : DecisionNode<T> where T : class
{
    readonly Func<GameContext, T?> _action = action;
    readonly string _name = name;

    public override T? Execute(GameContext context)
    {
        var result = _action(context);
        context.LogDecision($"[{_name}] → {FormatResult(result)}");
        return result;
    }

    public static string FormatResult(T? result) => result switch
    {
        null => "null",
        PlayCard playCard => $"Card {playCard.SelectedCard}",
        GameAction move => move.GetType().Name,
        _ => result.ToString() ?? "null",
    };
}

public interface IDecisionTreeBuilder<T> where T : class
{
    DecisionNode<T> Build(GameContext context);
}
