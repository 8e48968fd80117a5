using Harbinet.Events;
using Harbinet.MiniGames;

namespace Harbinet.Home;

/// <summary>
/// Shows the boosters that raise a table's prize as they land on its card, when the chooser has come to rest there. Each table gets them
/// once in a visit; whoever moves on meanwhile has seen enough, and finds the prize raised on coming back.
/// </summary>
public sealed class ChooseTableBoosterOrchestrator : Component
{
    /// <summary>Whoever passes a table by sees nothing.</summary>
    const double RestBeforeStart = 1;

    public ParticleAnimationExecutor animationExecutor = null!;

    readonly BoosterAnimationQueueManager queue = new();

    /// <summary>By the table's code: the card whose prize is raised. A list that is built anew brings other cards.</summary>
    readonly Dictionary<string, ChooseTableButtonController?> processedTables = [];

    CancellationTokenSource? current;

    /// <summary>The card on which the chooser rests, until its boosters have landed.</summary>
    ChooseTableButtonController? restingOn;

    /// <summary>The table whose boosters were sent off last.</summary>
    string? lastCentered;

    static ChooseTableButtonEvents Channels => ServiceLocator.ChooserEvents;

    /// <summary>Comes after the boosters' icons in the chooser, since each starts from its own.</summary>
    public static Element Build() => Area().Named("boosters")
        .With<CoinFeverBoosterHandler>(static handler => handler.StartFrom(In<CoinsFeverIconController>(handler).coinsFeverImage))
        .With<DoubleCoinsBoosterHandler>(static handler => handler.StartFrom(In<ChooseTableDoubleCoinsBooster>(handler).boosterImage))
        .With<HayBoosterHandler>(static handler => handler.StartFrom(In<HorseRaceHayBoosterController>(handler).hayBoosterImage))
        .With<ParticleAnimationExecutor>()
        .With<ChooseTableBoosterOrchestrator>(static it => it.animationExecutor = it.GetComponent<ParticleAnimationExecutor>()!);

    public void StopAnimations()
    {
        queue.Clear();
        current?.Cancel();
        (current, restingOn) = (null, null);
    }

    protected override void OnWakeUp() => queue.OnQueueCompleted += MarkProcessed;

    protected override void OnDestroy() => queue.OnQueueCompleted -= MarkProcessed;

    protected override void OnEnable()
    {
        ListenWhileEnabled(Channels.ChooseTableCenteredEvent, OnTableCentered);
        ListenWhileEnabled(Channels.ChooseTableBeginDragEvent, StopAnimations);
    }

    protected override void OnDisable()
    {
        processedTables.Clear();
        lastCentered = null;
        StopAnimations();
    }

    static T In<T>(Component chooser) where T : Component => chooser.Transform.Parent!.GetComponentInChildren<T>(includeInactive: true)!;

    IBoosterAnimationHandler[] Available(GameTable table) =>
        [.. GetComponents<IBoosterAnimationHandler>().Where(handler => handler.IsAvailable(table))
            .OrderByDescending(static handler => handler.Priority)];

    void MarkProcessed()
    {
        if (lastCentered is { } code)
            processedTables.TryAdd(code, null);
    }

    void OnTableCentered(SceneObject card)
    {
        // A list that is measured anew centres the same card again.
        if (card.GetComponent<ChooseTableButtonController>() is not { CurrentTable: { } table } button || button == restingOn)
            return;
        StopAnimations();
        if (processedTables.TryGetValue(table.ShortCode, out var raised))
        {
            if (raised == button)
                return;
            processedTables[table.ShortCode] = button;
            foreach (var handler in Available(table))
                handler.OnAnimationCompleted(button);
            return;
        }

        (current, restingOn) = (new(), button);
        Show(button, table, current).Forget();
    }

    async Task Show(ChooseTableButtonController button, GameTable table, CancellationTokenSource cancellation)
    {
        try
        {
            await Frames.Delay(RestBeforeStart, this, cancellation.Token);
            var available = Available(table);
            Log.Info($"[Orchestrator] Found {available.Length} available boosters for table {table.ShortCode}");
            if (available.Length == 0)
                return;
            queue.Clear();
            foreach (var handler in available)
                queue.Enqueue(handler.GetAnimationData(button));
            lastCentered = table.ShortCode;
            await queue.ProcessQueue(animationExecutor, cancellation);
            if (!cancellation.IsCancellationRequested)
                processedTables[table.ShortCode] = button;
        }
        catch (OperationCanceledException)
        {
            Log.Info("[Orchestrator] Animation cancelled");
        }
        finally
        {
            if (current == cancellation)
                (current, restingOn) = (null, null);
            cancellation.Dispose();
        }
    }
}
