using System.Collections;

namespace Harbinet.Foundation;

/// <summary>Steps another routine, and ends it quietly when a step throws an exception that is handled here.</summary>
public class RoutineErrorWrapper<TException> : IEnumerator, IDisposable where TException : Exception
{
    static readonly Func<TException, bool> Always = _ => true;

    readonly IEnumerator inner;
    readonly Action<TException> onError;
    readonly Func<TException, bool> filter;

    public RoutineErrorWrapper(IEnumerator inner, Action<TException> onError, Func<TException, bool>? filter)
    {
        ArgumentNullException.ThrowIfNull(inner);
        ArgumentNullException.ThrowIfNull(onError);
        this.inner = inner;
        this.onError = onError;
        this.filter = filter ?? Always;
    }

    public object? Current => inner.Current;

    public bool MoveNext()
    {
        try
        {
            return inner.MoveNext();
        }
        catch (TException error) when (filter(error))
        {
            onError(error);
            return false;
        }
    }

    public void Reset() => inner.Reset();

    /// <summary>A routine that is stopped on its way still runs what it has in <c>finally</c>.</summary>
    public void Dispose()
    {
        (inner as IDisposable)?.Dispose();
        GC.SuppressFinalize(this);
    }
}

public static class RoutineExtension
{
    public static IEnumerator Catch(this IEnumerator routine, Action<Exception> onError, Func<Exception, bool>? filter = null) =>
        new RoutineErrorWrapper<Exception>(routine, onError, filter);

    public static IEnumerator Catch<TException>(
        this IEnumerator routine, Action<TException> onError, Func<TException, bool>? filter = null)
        where TException : Exception =>
        new RoutineErrorWrapper<TException>(routine, onError, filter);
}
