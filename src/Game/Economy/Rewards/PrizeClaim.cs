namespace Zivazo;

/// <summary>
/// The way to claim a prize. A component claims once at a time, and a further click is ignored. The counters hold still from the
/// call until the screen that shows the prize has come, or until it is clear that none does. After a failure the player hears
/// why, and may click again.
/// </summary>
public static class PrizeClaim
{
    /// <param name="taken">Not called once the claimer is gone: the gains fly to their counters all the same.</param>
    /// <param name="failed">For what is to be given back beside the click and the counters. Also called when the claimer is gone.</param>
    public static void Send<TInput, TOutput>(Component claimer, TInput input, Action<TOutput> taken, Action? failed = null)
        where TInput : BaseDataInput where TOutput : BaseDataOutput =>
        Run(claimer, () => ServerEventHandler.CallEventAsync<TInput, TOutput>(input), taken, failed);

    /// <summary>
    /// For a prize that comes in another way than by one call. What must happen though the claimer is gone belongs into the task.
    /// </summary>
    /// <inheritdoc cref="Send"/>
    public static void Run<T>(Component claimer, Func<Task<T>> claim, Action<T> taken, Action? failed = null)
    {
        if (!IsUnderWay(claimer))
            Carry(claimer, ServiceLocator.CgaController.Hold(claimer), claim, taken, failed).Forget();
    }

    /// <summary>From the click until the prize's screen has come.</summary>
    public static bool IsUnderWay(Component claimer) => ServiceLocator.CgaController.IsHeldBy(claimer);

    static async Task Carry<T>(Component claimer, CounterHold hold, Func<Task<T>> claim, Action<T> taken, Action? failed)
    {
        T prize;
        try
        {
            prize = await claim();
        }
        catch (Exception error)
        {
            hold.Release();
            ExceptionHandler.HandleException(error);
            CallFailures.Tell(
                error, error is PrizeGoneException || CallFailures.IsRefusal(error) ? "prize_not_waiting" : "prize_not_collected");
            failed?.Invoke();
            return;
        }

        hold.Leave();
        if (claimer.IsPresent())
            taken(prize);
    }
}

/// <summary>The server has answered, and paid nothing: the prize was taken on another device, or its time is up.</summary>
public sealed class PrizeGoneException(string message) : InvalidOperationException(message);
