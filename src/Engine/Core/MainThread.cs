using System.Collections.Concurrent;

namespace Harbinet.Engine;

/// <summary>Brings work back to the thread that turns the frames. Awaited tasks resume here as well.</summary>
public static class MainThread
{
    static readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> Waiting = new();

    sealed class Context : SynchronizationContext
    {
        public static readonly Context Instance = new();

        public override void Post(SendOrPostCallback call, object? state) => MainThread.Post(call, state);

        public override SynchronizationContext CreateCopy() => this;
    }

    /// <summary>Makes the calling thread the main one.</summary>
    public static void Claim() => SynchronizationContext.SetSynchronizationContext(Context.Instance);

    /// <summary>Runs the action at the start of the next frame; callable from any thread.</summary>
    public static void Post(Action action) => Post(static state => ((Action)state!)(), action);

    static void Post(SendOrPostCallback call, object? state)
    {
        Waiting.Enqueue((call, state));
        World.NeedsDrawing();
    }

    internal static void Run()
    {
        for (var left = Waiting.Count; left > 0 && Waiting.TryDequeue(out var work); left--)
        {
            try
            {
                work.Call(work.State);
            }
            catch (Exception error)
            {
                Log.Exception(error, "An action on the main thread");
            }
        }
    }

    internal static void Reset() => Waiting.Clear();
}
