namespace Harbinet.Engine;

/// <summary>
/// Raises the events that belong to no object. A listener that fails is logged; it keeps neither the others from hearing
/// nor the frame from going on.
/// </summary>
public static class Listeners
{
    public static void Tell(Action? listeners, string news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                Log.Exception(error, news);
            }
        }
    }

    public static void Tell<T>(Action<T>? listeners, T argument, string news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(argument);
            }
            catch (Exception error)
            {
                Log.Exception(error, news);
            }
        }
    }
}
