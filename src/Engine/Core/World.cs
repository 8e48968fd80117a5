namespace Harbinet.Engine;

/// <summary>
/// Turns the frames. One call of <see cref="Step"/> is one frame: waiting input and posted actions, starts and
/// updates, routines and motion, late updates, layout; then the frame may be drawn, and what was destroyed goes.
/// </summary>
public static class World
{
    static readonly List<Component> Updating = [];
    static readonly List<Component> LateUpdating = [];
    static List<Component> starting = [];
    static List<Component> startingNow = [];
    static readonly List<EngineObject> Doomed = [];
    static int removedWhileUpdating;

    static World() => FrameStreams.Install();

    /// <summary>Raised in each frame before the updates: input and everything that acts like it.</summary>
    public static event Action? BeforeUpdates;
    /// <summary>Between the updates and the late updates: tweens, animators, particles.</summary>
    public static event Action? Motion;
    /// <summary>After the late updates: layouts rebuild here.</summary>
    public static event Action? BeforeDrawing;
    /// <summary>When the frame is drawn, or would have been.</summary>
    public static event Action? FrameEnded;

    /// <summary>The world was emptied: whoever keeps running work of its own drops it.</summary>
    public static event Action? Emptied;

    /// <summary>Work that belongs to no object is to be dropped: waits, tweens, streams, loads under way.</summary>
    internal static event Action? Abandoned;

    /// <summary>True when anything that is seen may have changed since the last drawing.</summary>
    public static bool DrawingNeeded { get; private set; } = true;

    /// <summary>
    /// Set anew in each frame by what is strewn over the window for a while. Without a graphics card, frames come half as often then.
    /// </summary>
    public static bool IsDearToPaint { get; set; }

    /// <summary>Grows whenever something appears, goes, moves in the hierarchy or sorts differently: sorted lists are stale then.</summary>
    public static int OrderVersion { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>Nobody sees the window.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Call this whenever a change can be seen. Cheap, and harmless when nothing changed.</summary>
    public static void NeedsDrawing() => DrawingNeeded = true;

    public static void DrawingDone() => DrawingNeeded = false;

    internal static void OrderChanged()
    {
        OrderVersion++;
        DrawingNeeded = true;
    }

    /// <summary>Runs one frame of the given real length in seconds, up to the point where it can be drawn.</summary>
    public static void Step(double seconds)
    {
        IsDearToPaint = false;
        Time.Advance(seconds);
        MainThread.Run();
        Listeners.Tell(BeforeUpdates, "Before the updates");
        StartNew();
        Run(Updating, static component => component.OnUpdate());
        Routine.StepAll();
        Listeners.Tell(Motion, "Motion");
        Run(LateUpdating, static component => component.OnLateUpdate());
        Listeners.Tell(BeforeDrawing, "Before drawing");
    }

    /// <summary>Ends the frame that <see cref="Step"/> began, after it was drawn.</summary>
    public static void EndFrame()
    {
        Listeners.Tell(FrameEnded, "At the frame's end");
        Routine.EndFrame();
        for (var i = 0; i < Doomed.Count; i++)
            Doomed[i].DestroyNow();
        Doomed.Clear();
    }

    /// <summary>Whole frames without a picture, for tests and tools.</summary>
    public static void Run(double seconds, double frame = 1 / 60.0)
    {
        for (var left = seconds; left > 1e-9; left -= frame)
        {
            Step(Math.Min(frame, left));
            EndFrame();
        }
    }

    /// <param name="paused">The window is minimised or hidden.</param>
    public static void Pause(bool paused)
    {
        IsPaused = paused;
        Tell(component => component.OnPause(paused));
    }

    public static void Focus(bool focused) => Tell(component => component.OnFocus(focused));

    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Tell(static component => component.OnQuit());
    }

    /// <summary>
    /// Drops the running work that belongs to no object, so that nothing of it reaches into a new start. Not from within such work.
    /// </summary>
    public static void Abandon() => Abandoned?.Invoke();

    /// <summary>Back to an empty world: every scene and object goes, and the clock starts again.</summary>
    public static void Reset()
    {
        SceneManager.Reset();
        EndFrame();
        Routine.Reset();
        MainThread.Reset();
        Time.Reset();
        (IsQuitting, IsPaused) = (false, false);
        Abandon();
        Emptied?.Invoke();
        OrderChanged();
    }

    internal static void DestroyLater(EngineObject target) => Doomed.Add(target);

    internal static void Add(Component component)
    {
        var calls = ComponentCalls.Of(component.GetType());
        if (calls.Update)
            Updating.Add(component);
        if (calls.LateUpdate)
            LateUpdating.Add(component);
        if (!calls.Start)
            component.Started = true;
        else if (!component.Started)
            starting.Add(component);
        OrderChanged();
    }

    internal static void Remove(Component component)
    {
        var calls = ComponentCalls.Of(component.GetType());
        if (calls.Update)
            Leave(Updating, component);
        if (calls.LateUpdate)
            Leave(LateUpdating, component);
        if (!component.Started)
            starting.Remove(component);
        OrderChanged();
    }

    static void StartNew()
    {
        // One started component may bring others, which start in the same frame.
        while (starting.Count > 0)
        {
            (starting, startingNow) = (startingNow, starting);
            foreach (var component in startingNow)
                if (!component.Started && component.Running)
                    component.Start();
            startingNow.Clear();
        }
    }

    static void Run(List<Component> list, Action<Component> call)
    {
        // What joins during the frame waits for the next one; what leaves keeps its place empty until the end.
        var count = list.Count;
        for (var i = 0; i < count; i++)
        {
            var component = list[i];
            if (component is null || !component.Started)
                continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{component.GetType().Name} on '{component.Name}'");
            }
        }

        if (removedWhileUpdating == 0)
            return;
        Updating.RemoveAll(static component => component is null);
        LateUpdating.RemoveAll(static component => component is null);
        removedWhileUpdating = 0;
    }

    static void Leave(List<Component> list, Component component)
    {
        var index = list.IndexOf(component);
        if (index < 0)
            return;
        list[index] = null!;
        removedWhileUpdating++;
    }

    static void Tell(Action<Component> call)
    {
        foreach (var scene in SceneManager.All.ToArray())
            foreach (var root in scene.Roots.ToArray())
                root.Broadcast(call);
    }
}
