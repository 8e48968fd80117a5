using System.Collections;

namespace ZivazoV2;

/// <summary>
/// Shows the table's actions one at a time, in the order in which they came. When the table falls far behind the game
/// it runs the clock faster until it has caught up.
/// </summary>
public sealed class ActionQueue : Component
{
    /// <summary>With more waiting than this, the table hurries.</summary>
    public const int HurryAbove = 30;

    /// <summary>With no more waiting than this, it takes its time again.</summary>
    public const int CalmAt = 5;

    /// <summary>
    /// A slow frame of a hurried table lasts as long as an action may. Each step of an action needs a frame, so it gets some.
    /// </summary>
    const int FewestFrames = 20;

    readonly LinkedList<NamedAction> waiting = new();
    Routine? current;
    NamedAction? action;
    double startedAt;
    int startedIn;

    /// <summary>What is being shown.</summary>
    public string? CurrentName => action?.Name;

    /// <summary>The table catches up: what it shows is over in the game.</summary>
    public bool IsHurried { get; private set; }

    public void Add(NamedAction next)
    {
        waiting.AddLast(next);
        HurryWhenBehind();
    }

    /// <summary>For what is told late: shows it before a waiting action of that name, or last when there is none.</summary>
    public void AddBefore(string laterName, NamedAction next)
    {
        for (var at = waiting.First; at is not null; at = at.Next)
            if (at.Value.Name == laterName)
            {
                waiting.AddBefore(at, next);
                HurryWhenBehind();
                return;
            }

        Add(next);
    }

    /// <summary>Drops everything that waits, and what is being shown.</summary>
    public void Clear()
    {
        waiting.Clear();
        current?.Stop();
        (current, action) = (null, null);
        Hurry(false);
    }

    public void Add(string name, Func<IEnumerator> steps, double timeOut = NamedAction.UsualTimeOut) =>
        Add(new NamedAction(name, steps, timeOut));

    /// <summary>An action without a length of its own.</summary>
    public void Add(string name, Action show) => Add(name, () =>
    {
        show();
        return Array.Empty<object>().GetEnumerator();
    });

    protected override void OnUpdate()
    {
        // Actions that take no time must not cost a frame each.
        for (var started = 0; started <= HurryAbove; started++)
        {
            if (current is { IsRunning: true })
            {
                if (Time.Now - startedAt < action!.TimeOut || Time.FrameCount - startedIn < FewestFrames)
                    return;
                GiveUp();
            }

            action = null;
            if (IsHurried && waiting.Count <= CalmAt)
                Hurry(false);
            if (waiting.First?.Value is not { } next)
                return;
            waiting.RemoveFirst();
            action = next;
            (startedAt, startedIn) = (Time.Now, Time.FrameCount);
            current = StartRoutine(next.Steps());
        }
    }

    protected override void OnDisable() => Hurry(false);

    void GiveUp()
    {
        Log.Error($"[Marshall] '{action!.Name}' was given up after {action.TimeOut} seconds; {waiting.Count} actions wait.");
        current!.Stop();
        action.GivenUp?.Invoke();
    }

    void HurryWhenBehind()
    {
        if (waiting.Count > HurryAbove)
            Hurry(true);
    }

    void Hurry(bool hurried)
    {
        if (IsHurried == hurried)
            return;
        IsHurried = hurried;
        if (RecoveryPanel.Exist)
            RecoveryPanel.Instance.Activate(hurried);
        if (hurried)
            MatchTimeManager.FastSpeed();
        else
            MatchTimeManager.MatchSpeed();
    }
}
