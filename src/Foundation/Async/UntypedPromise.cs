/*
 * Builds the promise without a value on Promise<Unit>, so chaining is inherited and Unit.Value
 * fills the place of the value. The static methods give promises that are already settled or that
 * take the outcome of an action. The Then and Catch overloads adapt blocks without a parameter to
 * the inherited ones.
 */
namespace Harbinet.Foundation.Async;

/// <summary>A promise without a value: it tells only that something is done, or why it failed.</summary>
public partial class Promise : Promise<Unit>
{
    public Promise(Resolver resolver, PromiseCallbackRunner? runner = null)
        : base((resolve, reject) => resolver(() => resolve(Unit.Value), reject), runner) { }

    internal Promise(PromiseCallbackRunner runner) : base(runner) { }

    public new delegate void Resolver(Action resolve, Action<Exception> reject);

    public static Promise Fulfilled(PromiseCallbackRunner? runner = null)
    {
        var promise = new Promise(runner ?? PromiseCallbackRunner.DefaultRunner);
        promise.SetAccepted(Unit.Value);
        return promise;
    }

    /// <summary>
    /// Hides the inherited Rejected, which would give a Promise&lt;T&gt; rather than a Promise.
    /// </summary>
    public static new Promise Rejected(Exception reason, PromiseCallbackRunner? runner = null)
    {
        var promise = new Promise(runner ?? PromiseCallbackRunner.DefaultRunner);
        promise.SetRejected(reason);
        return promise;
    }

    public static Promise<T> FulfilledWith<T>(T value, PromiseCallbackRunner? runner = null) =>
        Promise<T>.Fulfilled(value, runner);

    /// <summary>Runs the action now; what it throws becomes the rejection.</summary>
    public static Promise Validate(Action action) =>
        new((resolve, _) =>
        {
            // A throw here skips resolve, so the promise can't be fulfilled first.
            action();
            resolve();
        });

    public static Promise<T> Validate<T>(Func<T> action) => new((resolve, _) => resolve(action()));

    /// <summary>
    /// The lambda takes a parameter, so the call binds to an inherited Then and not to this one.
    /// </summary>
    public Promise Then(Action block) => Then(_ => block());

    public Promise<T2> Then<T2>(Func<T2> block) => Then(_ => block());

    public Promise Then(Func<Promise> block) => Then(_ => block());

    public Promise<T2> Then<T2>(Func<Promise<T2>> block) => Then(_ => block());

    /// <summary>
    /// Drops the exception: once the block returns, the new promise is fulfilled.
    /// </summary>
    public Promise Catch(Action block) => Catch(_ => block());

    public Promise Catch(Func<Promise> block) => Catch(_ => block());
}
