namespace Harbinet.Home;

/// <summary>How one booster lands on a table's card.</summary>
public sealed class BoosterAnimationData
{
    public string BoosterId { get; set; } = "";

    public Sprite? ParticleSprite { get; set; }

    public Transform? StartPosition { get; set; }

    public Transform? TargetPosition { get; set; }

    /// <summary>Pops up where the booster lands; empty for none.</summary>
    public string DisplayText { get; set; } = "";

    public Vector2 TextOffset { get; set; }

    public float ParticleFlyTime { get; set; }

    public float ParticleDelay { get; set; }

    /// <summary>The booster has landed.</summary>
    public Action? OnCompleted { get; set; }

    public Action? OnStarted { get; set; }

    public void Validate()
    {
        foreach (var (part, name) in new (object?, string)[]
            { (ParticleSprite, nameof(ParticleSprite)), (StartPosition, nameof(StartPosition)), (TargetPosition, nameof(TargetPosition)) })
            if (part is null)
                throw new InvalidOperationException($"[{BoosterId}] {name} is null");
    }
}

/// <summary>Shows one booster after the other.</summary>
public sealed class BoosterAnimationQueueManager
{
    readonly Queue<BoosterAnimationData> queue = [];
    bool isProcessing;

    /// <summary>All have been shown, or the rest was cancelled.</summary>
    public event Action? OnQueueCompleted;

    public void Enqueue(BoosterAnimationData data)
    {
        ArgumentNullException.ThrowIfNull(data);
        data.Validate();
        queue.Enqueue(data);
        Log.Info($"[Queue] Enqueued {data.BoosterId}. Queue size: {queue.Count}");
    }

    public void Clear()
    {
        Log.Info($"[Queue] Clearing queue. Size was: {queue.Count}");
        queue.Clear();
        isProcessing = false;
    }

    public async Task ProcessQueue(ParticleAnimationExecutor executor, CancellationTokenSource cancellation)
    {
        if (isProcessing)
        {
            Log.Warning("[Queue] Already processing queue");
            return;
        }

        if (queue.Count == 0)
            return;
        isProcessing = true;
        try
        {
            while (queue.TryDequeue(out var data))
            {
                Log.Info($"[Queue] Processing {data.BoosterId}. Remaining: {queue.Count}");
                await executor.ExecuteAnimation(data, cancellation.Token);
                await Frames.Until(() => !executor.IsExecuting, executor, cancellation.Token);
            }
        }
        catch (OperationCanceledException)
        {
            Log.Info("[Queue] Queue processing cancelled");
        }
        finally
        {
            isProcessing = false;
            OnQueueCompleted?.Invoke();
        }
    }
}
