using System.Runtime.CompilerServices;

namespace Zivazo;

/// <summary>Where every exception goes that nobody else handles. The caller goes on.</summary>
public static class ExceptionHandler
{
    /// <summary>A failure may pass through several hands, each of which reports it. Only the first is heard.</summary>
    static readonly ConditionalWeakTable<Exception, object> Known = [];

    /// <summary>For the service that collects crash reports. It takes its leave when the game restarts.</summary>
    public static event Action<Exception>? Reported;

    public static void HandleException(Exception error) => HandleException(error, null);

    /// <param name="context">The object that the log names with it.</param>
    public static void HandleException(Exception error, EngineObject? context)
    {
        if (!Known.TryAdd(error, Known))
            return;
        Reported?.Invoke(error);
        Log.Exception(error, context?.Name);
    }

    /// <summary>Takes a step whose fault must not stop what comes after it.</summary>
    public static void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            HandleException(error);
        }
    }

    /// <summary>Lets a task run on by itself. Its failure is reported; its cancellation is no failure.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                HandleException(error);
        }
    }
}
