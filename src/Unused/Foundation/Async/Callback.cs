/*
 * Bridges code that reports completion through a callback and code that works with promises. An
 * operation ends by passing a CallbackResult, which the ToPromise overloads translate into
 * resolving or rejecting, and SafeInvoke lets a caller omit the callback.
 */
namespace Harbinet.Foundation.Async;

/// <summary>Called once when an operation has ended.</summary>
public delegate void Callback<T>(CallbackResult<T> result);

/// <summary>What an operation ended with: a value or an exception.</summary>
public class CallbackResult<T>
{
    /// <summary>
    /// An exception takes precedence and the result is then dropped, so the two are not both set.
    /// </summary>
    public CallbackResult(T? result, Exception? exception)
    {
        if (exception == null)
            Result = result;
        else
            Exception = exception;
    }

    /// <summary>
    /// The exception must not be null, or the result would look like a success without a value.
    /// </summary>
    public CallbackResult(Exception exception) => Exception = exception;

    public T? Result { get; }
    public Exception? Exception { get; }

    /// <summary>
    /// The two conversions let SafeInvoke pass a bare value or exception to the callback.
    /// </summary>
    public static implicit operator CallbackResult<T>(T result) => new(result, null);

    public static implicit operator CallbackResult<T>(Exception exception) => new(exception);

    public override string ToString() => $"[CallbackResult: Result={Result}, Exception={Exception}]";
}

/// <summary>Operations that take a completion callback, as promises.</summary>
public static class Callback
{
    public static Promise<T> ToPromise<T>(Action<Callback<T>> action) =>
        new((resolve, reject) => action(result =>
        {
            // Failure is recognised by the exception, not by a missing value, because null can be
            // a valid result.
            if (result.Exception != null)
                reject(result.Exception);
            else
                resolve(result.Result!);
        }));

    /// <summary>
    /// The longer overloads bind their arguments in a closure and leave the translation to the
    /// first one.
    /// </summary>
    public static Promise<T> ToPromise<A, T>(Action<A, Callback<T>> action, A argument) =>
        ToPromise<T>(callback => action(argument, callback));

    public static Promise<T> ToPromise<A1, A2, T>(Action<A1, A2, Callback<T>> action, A1 first, A2 second) =>
        ToPromise<T>(callback => action(first, second, callback));

    public static Promise<T> ToPromise<A1, A2, A3, T>(Action<A1, A2, A3, Callback<T>> action, A1 first, A2 second, A3 third) =>
        ToPromise<T>(callback => action(first, second, third, callback));
}

/// <summary>Calling a completion callback that may be missing.</summary>
public static class CallbackExtension
{
    public static void SafeInvoke<T>(this Callback<T>? callback, T result) => callback?.Invoke(result);

    public static void SafeInvoke<T>(this Callback<T>? callback, CallbackResult<T> result) => callback?.Invoke(result);

    public static void SafeInvoke<T>(this Callback<T>? callback, Exception exception) => callback?.Invoke(exception);
}
