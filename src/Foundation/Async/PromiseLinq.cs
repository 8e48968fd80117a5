/*
 * Lets C# query expressions run over promises. The compiler turns their clauses into calls of
 * Select, SelectMany and Where, which are built on Then, so a rejection skips the later clauses
 * and becomes the result. The remaining methods look at State once and never wait.
 */
namespace Harbinet.Foundation.Async;

/// <summary>Query syntax over promises, and reading the value of one that is known to be settled.</summary>
public static class PromiseLinq
{
    public static Promise<R> Select<T, R>(this Promise<T> source, Func<T, R> selector) => source.Then(selector);

    public static Promise Select<T>(this Promise<T> source, Func<T, Unit> selector) => source.Then(selector).ToUntyped();

    /// <summary>
    /// The inner Then sits inside the outer block so that resultSelector can see both values: with
    /// first = 2 and second = 3, a sum selector gives 5.
    /// </summary>
    public static Promise<R> SelectMany<T, C, R>(this Promise<T> source, Func<T, Promise<C>> selector, Func<T, C, R> resultSelector) =>
        source.Then(first => selector(first).Then(second => resultSelector(first, second)));

    /// <summary>
    /// The three type arguments force the general overload; without them the call would pick this
    /// one and recurse without end.
    /// </summary>
    public static Promise SelectMany<T, C>(this Promise<T> source, Func<T, Promise<C>> selector, Func<T, C, Unit> resultSelector) =>
        SelectMany<T, C, Unit>(source, selector, resultSelector).ToUntyped();

    /// <summary>Passes the value on when the predicate holds, and is cancelled otherwise.</summary>
    public static Promise<T> Where<T>(this Promise<T> source, Func<T, bool> predicate) =>
        source.Then(value => predicate(value) ? value : throw new OperationCanceledException());

    public static Promise Where(this Promise source, Func<Unit, bool> predicate) =>
        source.Then(value =>
        {
            if (!predicate(value))
                throw new OperationCanceledException();
        });

    /// <summary>The value, now. Throws unless the promise is fulfilled.</summary>
    public static T Result<T>(this Promise<T> source) => source.State switch
    {
        PromiseState.Fulfilled => source.AcceptedValue,
        PromiseState.Rejected => throw new InvalidOperationException("promise has been rejected", source.RejectedReason),
        PromiseState.Pending => throw new InvalidOperationException("cannot get result of pending promise."),
        _ => throw new ArgumentOutOfRangeException(nameof(source), source.State, "unknown promise state"),
    };

    /// <summary>
    /// For a value type the default hides the state: an int promise that is pending or rejected
    /// gives 0, just like one fulfilled with 0.
    /// </summary>
    public static T? ResultOrDefault<T>(this Promise<T> source) =>
        source.State == PromiseState.Fulfilled ? source.AcceptedValue : default;

    /// <summary>
    /// Gives null instead, so a fulfilled 0 stays distinct.
    /// </summary>
    public static T? ResultOrVDefault<T>(this Promise<T> source) where T : struct =>
        source.State == PromiseState.Fulfilled ? source.AcceptedValue : null;
}
