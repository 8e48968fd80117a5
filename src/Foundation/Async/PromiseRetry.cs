namespace Harbinet.Foundation.Async;

public partial class Promise
{
    /// <summary>
    /// Calls the action again after a rejection, up to <paramref name="attempts"/> calls in all. The callback sees
    /// every failure but the last, which rejects the result.
    /// </summary>
    public static Promise<T> Retry<T>(Func<Promise<T>> action, int attempts, Action<Exception>? onIntermediateFailure = null) =>
        ValidateRetry(action, attempts).Then(() => Attempt(action, attempts, Reporting<T>(onIntermediateFailure)));

    /// <inheritdoc cref="Retry{T}(Func{Promise{T}}, int, Action{Exception})"/>
    public static Promise Retry(Func<Promise> action, int attempts, Action<Exception>? onIntermediateFailure = null) =>
        ValidateRetry(action, attempts).Then(() => Attempt(action, attempts, Reporting<Unit>(onIntermediateFailure)).Forwarded());

    /// <summary>
    /// Waits between the attempts for the promise of <paramref name="retryDelay"/>, which is given the number of
    /// attempts left and the last failure. If that promise is rejected, so is the result.
    /// </summary>
    public static Promise<T> Retry<T>(Func<Promise<T>> action, int attempts, Func<int, Exception, Promise>? retryDelay) =>
        ValidateRetry(action, attempts).Then(() => Attempt(action, attempts, Delaying<T>(retryDelay)));

    /// <inheritdoc cref="Retry{T}(Func{Promise{T}}, int, Func{int, Exception, Promise})"/>
    public static Promise Retry(Func<Promise> action, int attempts, Func<int, Exception, Promise>? retryDelay) =>
        ValidateRetry(action, attempts).Then(() => Attempt(action, attempts, Delaying<Unit>(retryDelay)).Forwarded());

    delegate Promise<T> AfterFailure<T>(int attemptsLeft, Exception error, Func<Promise<T>> tryAgain);

    static Promise ValidateRetry(object action, int attempts) => Validate(() =>
    {
        ArgumentNullException.ThrowIfNull(action);
        if (attempts <= 0)
            throw new ArgumentException("must be greter than 0", nameof(attempts));
    });

    static Promise<T> Attempt<T>(Func<Promise<T>> action, int attempts, AfterFailure<T> afterFailure) =>
        attempts < 2
            ? action()
            : action().Catch(error =>
                afterFailure(attempts - 1, error, () => Attempt(action, attempts - 1, afterFailure)));

    static AfterFailure<T> Reporting<T>(Action<Exception>? onIntermediateFailure) => (_, error, tryAgain) =>
    {
        onIntermediateFailure?.Invoke(error);
        return tryAgain();
    };

    static AfterFailure<T> Delaying<T>(Func<int, Exception, Promise>? retryDelay) => (attemptsLeft, error, tryAgain) =>
        (retryDelay == null ? Fulfilled() : retryDelay(attemptsLeft, error)).Then(tryAgain);
}
