namespace Harbinet.Foundation.Async;

/// <summary>
/// A caller's block on its way through the runner. The derived promise takes the outcome of the block,
/// and also what the block throws: nothing reaches whoever settled the source.
/// </summary>
internal abstract class GuardedStep<TIn, TOut>(Promise<TOut> derived)
{
    TIn argument = default!;

    internal Promise<TOut> Derived { get; } = derived;

    internal void Post(TIn value)
    {
        argument = value;
        Derived.Runner.Run(Run);
    }

    protected abstract void Settle(TIn value);

    void Run()
    {
        try
        {
            Settle(argument);
        }
        catch (Exception error)
        {
            Derived.SetRejected(error);
        }
    }
}

internal sealed class ActionStep<TIn>(Action<TIn> block, Promise derived) : GuardedStep<TIn, Unit>(derived)
{
    protected override void Settle(TIn value)
    {
        block(value);
        Derived.SetAccepted(Unit.Value);
    }
}

internal sealed class ValueStep<TIn, TOut>(Func<TIn, TOut> block, Promise<TOut> derived) : GuardedStep<TIn, TOut>(derived)
{
    protected override void Settle(TIn value) => Derived.SetAccepted(block(value));
}

internal sealed class PromiseStep<TIn, TOut>(Func<TIn, Promise<TOut>> block, Promise<TOut> derived) : GuardedStep<TIn, TOut>(derived)
{
    protected override void Settle(TIn value) => block(value).AddSuccessor(new ForwardSuccessor<TOut>(Derived));
}
