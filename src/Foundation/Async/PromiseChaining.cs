using System.Runtime.CompilerServices;

namespace Harbinet.Foundation.Async;

/// <summary>
/// Chaining. Each call returns a new promise that takes the outcome of the block: its value, the outcome of
/// the promise it returns, or the exception it throws. Blocks run through the runner of this promise.
/// </summary>
public partial class Promise<T>
{
    public Promise Then(Action<T> block)
    {
        var derived = new Promise(Runner);
        AddSuccessor(new ThenSuccessor<T, Unit>(new ActionStep<T>(block, derived)));
        return derived;
    }

    public Promise<T2> Then<T2>(Func<T, T2> block)
    {
        var derived = new Promise<T2>(Runner);
        AddSuccessor(new ThenSuccessor<T, T2>(new ValueStep<T, T2>(block, derived)));
        return derived;
    }

    public Promise Then(Func<T, Promise> block)
    {
        var derived = new Promise(Runner);
        AddSuccessor(new ThenSuccessor<T, Unit>(new PromiseStep<T, Unit>(block, derived)));
        return derived;
    }

    public Promise<T2> Then<T2>(Func<T, Promise<T2>> block)
    {
        var derived = new Promise<T2>(Runner);
        AddSuccessor(new ThenSuccessor<T, T2>(new PromiseStep<T, T2>(block, derived)));
        return derived;
    }

    public Promise Catch(Action<Exception> block)
    {
        var derived = new Promise(Runner);
        AddSuccessor(new CatchSuccessor<T, Unit>(new ActionStep<Exception>(block, derived)));
        return derived;
    }

    public Promise<T> Catch(Func<Exception, T> block)
    {
        var derived = new Promise<T>(Runner);
        AddSuccessor(new CatchSuccessor<T, T>(new ValueStep<Exception, T>(block, derived)));
        return derived;
    }

    public Promise Catch(Func<Exception, Promise> block)
    {
        var derived = new Promise(Runner);
        AddSuccessor(new CatchSuccessor<T, Unit>(new PromiseStep<Exception, Unit>(block, derived)));
        return derived;
    }

    public Promise<T> Catch(Func<Exception, Promise<T>> block)
    {
        var derived = new Promise<T>(Runner);
        AddSuccessor(new CatchSuccessor<T, T>(new PromiseStep<Exception, T>(block, derived)));
        return derived;
    }

    public Promise Catch<TException>(Action<TException> block) where TException : Exception
    {
        var derived = new Promise(Runner);
        AddSuccessor(new TypedCatchSuccessor<T, TException, Unit>(new ActionStep<TException>(block, derived)));
        return derived;
    }

    public Promise<T> Catch<TException>(Func<TException, T> block) where TException : Exception
    {
        var derived = new Promise<T>(Runner);
        AddSuccessor(new TypedCatchSuccessor<T, TException, T>(new ValueStep<TException, T>(block, derived)));
        return derived;
    }

    public Promise Catch<TException>(Func<TException, Promise> block) where TException : Exception
    {
        var derived = new Promise(Runner);
        AddSuccessor(new TypedCatchSuccessor<T, TException, Unit>(new PromiseStep<TException, Unit>(block, derived)));
        return derived;
    }

    public Promise<T> Catch<TException>(Func<TException, Promise<T>> block) where TException : Exception
    {
        var derived = new Promise<T>(Runner);
        AddSuccessor(new TypedCatchSuccessor<T, TException, T>(new PromiseStep<TException, T>(block, derived)));
        return derived;
    }

    /// <summary>Ends the chain: a rejection that got here is logged at once.</summary>
    public void Done() => AddSuccessor(new LogSuccessor<T>(Log));

    /// <summary>Ends the chain with last blocks. What they throw is logged, and so is a rejection without a block for it.</summary>
    [OverloadResolutionPriority(1)]
    public void Done(Action<T>? thenBlock, Action<Exception>? catchBlock = null) =>
        AddSuccessor(new DoneSuccessor<T>(thenBlock, catchBlock ?? Log.LogException, Log));

    public void Done(Action? thenBlock, Action<Exception>? catchBlock = null) =>
        Done(_ => thenBlock?.Invoke(), catchBlock);

    /// <summary>The value as another type; rejected with an invalid-cast exception when it isn't one.</summary>
    public Promise<T2> OfType<T2>() => Then(value => (T2)(object)value!);
}
