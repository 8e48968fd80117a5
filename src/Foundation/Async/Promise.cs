using System.Collections;

namespace Harbinet.Foundation.Async;

internal enum PromiseState
{
    Pending = 0,
    Fulfilled = 1,
    Rejected = 2,
}

/// <summary>
/// A result that arrives later: settled exactly once, with a value or with an exception. Callers chain
/// blocks on it and never read its state. Made, chained and settled on the main thread only.
/// A frame-stepped routine can wait for it by returning it as its current step.
/// </summary>
public partial class Promise<T> : ISettled, IEnumerator
{
    static readonly ILogger Log = LogManager.GetLogger<Promise<T>>();

    // The successors in the order they registered, linked through each other: most promises have one.
    Successor<T>? firstSuccessor;
    Successor<T>? lastSuccessor;

    /// <summary>Runs the resolver at once. What it throws rejects the promise, unless that is settled already.</summary>
    public Promise(Resolver resolver, PromiseCallbackRunner? runner = null)
        : this(runner ?? PromiseCallbackRunner.DefaultRunner)
    {
        try
        {
            resolver(SetAccepted, SetRejected);
        }
        catch (Exception error)
        {
            SetRejected(error);
        }
    }

    /// <summary>A promise that the library settles itself.</summary>
    internal Promise(PromiseCallbackRunner runner) => Runner = runner;

    public delegate void Resolver(Action<T> resolve, Action<Exception> reject);

    internal PromiseState State { get; private set; }
    internal T AcceptedValue { get; private set; } = default!;
    internal Exception RejectedReason { get; private set; } = null!;
    internal PromiseCallbackRunner Runner { get; }

    object? IEnumerator.Current => null;

    public static implicit operator Promise(Promise<T> promise) => promise.ToUntyped();

    public static Promise<T> Fulfilled(T value, PromiseCallbackRunner? runner = null) =>
        new(runner ?? PromiseCallbackRunner.DefaultRunner) { State = PromiseState.Fulfilled, AcceptedValue = value };

    public static Promise<T> Rejected(Exception reason, PromiseCallbackRunner? runner = null) =>
        new(runner ?? PromiseCallbackRunner.DefaultRunner) { State = PromiseState.Rejected, RejectedReason = reason };

    /// <summary>
    /// The same outcome without the value. A <c>Promise&lt;Unit&gt;</c> needs this call: to the compiler it is the
    /// base class of <see cref="Promise"/>, so a cast would only test the type.
    /// </summary>
    public Promise ToUntyped() => Then(static _ => { });

    internal void SetAccepted(T value) => ISettled.Notify(TryAccept(value));

    internal void SetRejected(Exception reason) => ISettled.Notify(TryReject(reason));

    /// <summary>Settles without telling the successors; returns what is left to notify, nothing if it was settled before.</summary>
    internal ISettled? TryAccept(T value)
    {
        if (State != PromiseState.Pending)
            return null;
        State = PromiseState.Fulfilled;
        AcceptedValue = value;
        return this;
    }

    internal ISettled? TryReject(Exception reason)
    {
        if (State != PromiseState.Pending)
            return null;
        State = PromiseState.Rejected;
        RejectedReason = reason;
        return this;
    }

    internal void AddSuccessor(Successor<T> successor)
    {
        if (State != PromiseState.Pending)
        {
            ISettled.Notify(successor.Follow(this));
            return;
        }
        if (lastSuccessor == null)
            firstSuccessor = successor;
        else
            lastSuccessor.Next = successor;
        lastSuccessor = successor;
    }

    ISettled? ISettled.NotifySuccessors()
    {
        var successor = firstSuccessor;
        firstSuccessor = lastSuccessor = null;
        while (successor != null)
        {
            var next = successor.Next;
            var settled = successor.Follow(this);
            if (next == null)
                return settled;
            ISettled.Notify(settled);
            successor = next;
        }
        return null;
    }

    bool IEnumerator.MoveNext()
    {
        if (State == PromiseState.Rejected)
            Log.LogException(RejectedReason);
        return State == PromiseState.Pending;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
