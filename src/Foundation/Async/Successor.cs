namespace Harbinet.Foundation.Async;

/// <summary>A settled promise whose successors don't know it yet.</summary>
internal interface ISettled
{
    /// <summary>
    /// Tells the successors, in order. A promise that the last of them settled is returned for the caller to
    /// notify, so that an outcome runs down a chain of any length without using up the stack.
    /// </summary>
    ISettled? NotifySuccessors();

    static void Notify(ISettled? settled)
    {
        while (settled != null)
            settled = settled.NotifySuccessors();
    }
}

/// <summary>Something that is told once, when the promise it registered on has settled.</summary>
internal abstract class Successor<T>
{
    internal Successor<T>? Next { get; set; }

    /// <summary>Acts on the outcome of the source. Returns the promise that this settled at once, if any.</summary>
    internal abstract ISettled? Follow(Promise<T> source);
}

/// <summary>Hands the outcome on as it is.</summary>
internal sealed class ForwardSuccessor<T>(Promise<T> derived) : Successor<T>
{
    internal override ISettled? Follow(Promise<T> source) =>
        source.State == PromiseState.Fulfilled
            ? derived.TryAccept(source.AcceptedValue)
            : derived.TryReject(source.RejectedReason);
}

/// <summary>Runs a block with the value; an exception goes past it.</summary>
internal sealed class ThenSuccessor<T, TOut>(GuardedStep<T, TOut> step) : Successor<T>
{
    internal override ISettled? Follow(Promise<T> source)
    {
        if (source.State == PromiseState.Rejected)
            return step.Derived.TryReject(source.RejectedReason);
        step.Post(source.AcceptedValue);
        return null;
    }
}

/// <summary>Runs a block with the exception; a value goes past it.</summary>
internal sealed class CatchSuccessor<T, TOut>(GuardedStep<Exception, TOut> step) : Successor<T>
{
    internal override ISettled? Follow(Promise<T> source)
    {
        if (source.State == PromiseState.Fulfilled)
            return PassValue(source.AcceptedValue, step.Derived);
        step.Post(source.RejectedReason);
        return null;
    }

    /// <summary>The derived promise carries either the same type of value or none at all.</summary>
    internal static ISettled? PassValue(T value, ISettled derived) =>
        derived is Promise<T> typed
            ? typed.TryAccept(value)
            : ((Promise<Unit>)derived).TryAccept(Unit.Value);
}

/// <summary>Runs a block with an exception of one type; values and other exceptions go past it.</summary>
internal sealed class TypedCatchSuccessor<T, TException, TOut>(GuardedStep<TException, TOut> step) : Successor<T>
    where TException : Exception
{
    internal override ISettled? Follow(Promise<T> source)
    {
        if (source.State == PromiseState.Fulfilled)
            return CatchSuccessor<T, TOut>.PassValue(source.AcceptedValue, step.Derived);

        var reason = source.RejectedReason;
        source.Runner.Run(() =>
        {
            if (reason is TException error)
                step.Post(error);
            else
                step.Derived.SetRejected(reason);
        });
        return null;
    }
}

/// <summary>The end of a chain: runs the caller's blocks, and logs the exceptions that nobody handles.</summary>
internal sealed class DoneSuccessor<T>(Action<T>? thenBlock, Action<Exception> catchBlock, ILogger log) : Successor<T>
{
    internal override ISettled? Follow(Promise<T> source)
    {
        source.Runner.Run(() =>
        {
            try
            {
                if (source.State == PromiseState.Fulfilled)
                    thenBlock?.Invoke(source.AcceptedValue);
                else
                    catchBlock(source.RejectedReason);
            }
            catch (Exception error)
            {
                log.LogException(error);
            }
        });
        return null;
    }
}

/// <summary>Logs a rejection at the moment it happens.</summary>
internal sealed class LogSuccessor<T>(ILogger log) : Successor<T>
{
    internal override ISettled? Follow(Promise<T> source)
    {
        if (source.State == PromiseState.Rejected)
            log.LogException(source.RejectedReason);
        return null;
    }
}
