using System.Collections;

namespace Harbinet.Engine;

/// <summary>
/// A piece of behaviour on a scene object. Override the calls that are needed; a component without an
/// <see cref="OnUpdate"/> or <see cref="OnLateUpdate"/> of its own costs nothing in a frame.
/// </summary>
public abstract class Component : EngineObject
{
    bool enabled = true;
    bool awake;
    internal bool Running { get; private set; }
    internal bool Started { get; set; }
    internal List<Routine>? Routines;
    List<Action>? farewells;

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>The own layout rectangle; throws on an object without one.</summary>
    public RectTransform RectTransform => SceneObject.RectTransform
        ?? throw new InvalidOperationException($"'{SceneObject.Name}' has no layout rectangle, which {GetType().Name} needs.");

    public override string Name
    {
        get => SceneObject?.Name ?? "";
        set => SceneObject.Name = value;
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Refresh();
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && SceneObject is { ActiveInHierarchy: true };

    // The life cycle, in the order in which the calls come.
    /// <summary>Once, when the object is first active.</summary>
    protected virtual void OnWakeUp() { }
    protected virtual void OnEnable() { }
    /// <summary>Once, before the first update.</summary>
    protected virtual void OnStart() { }
    protected internal virtual void OnUpdate() { }
    /// <summary>After all updates and routines of the frame.</summary>
    protected internal virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    /// <summary>Once, only when the component had woken up.</summary>
    protected virtual void OnDestroy() { }
    /// <summary>Once, the very last, also when it never woke up: gives back what it was handed while it slept.</summary>
    protected virtual void OnEnd() { }

    // News from around the object; they reach components that have woken up on active objects.
    /// <summary>The own rectangle has another width or height.</summary>
    protected internal virtual void OnRectChanged() { }
    protected internal virtual void OnParentChanged() { }
    protected internal virtual void OnChildrenChanged() { }
    /// <summary>A canvas group on this object or above it has changed.</summary>
    protected internal virtual void OnCanvasGroupChanged() { }
    /// <summary>An animator has written into this component's members.</summary>
    protected internal virtual void OnAnimationApplied() { }
    protected internal virtual void OnPause(bool paused) { }
    protected internal virtual void OnFocus(bool focused) { }
    protected internal virtual void OnQuit() { }
    /// <summary><see cref="Set"/> has stored another value.</summary>
    protected virtual void OnSettingChanged() { }

    /// <summary>
    /// For setters: stores a value that differs and says whether it did. Nothing follows while the component is being set up.
    /// </summary>
    protected bool Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        if (SceneObject is not null)
            OnSettingChanged();
        return true;
    }

    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public T[] GetComponents<T>() where T : class => SceneObject.GetComponents<T>();
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInParent<T>(includeInactive);
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentInChildren<T>(includeInactive);
    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetComponentsInChildren<T>(includeInactive);

    /// <summary>
    /// For <see cref="OnEnable"/>: hears an event until the component is disabled, which it has left when
    /// <see cref="OnDisable"/> comes. Nothing happens without an event.
    /// </summary>
    protected void ListenWhileEnabled<TListener>(IListenable<TListener>? to, TListener listener) where TListener : Delegate
    {
        if (to is null)
            return;
        to.AddListener(listener);
        (farewells ??= []).Add(() => to.RemoveListener(listener));
    }

    /// <summary>
    /// Runs a routine frame by frame; its first step runs inside this call. It ends when the object is
    /// deactivated or destroyed, not when the component is disabled.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        if (IsDestroyed || !SceneObject.ActiveInHierarchy)
            throw new InvalidOperationException($"A routine can't start on '{Name}', which is not active.");
        return Routine.Start(this, steps);
    }

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (Routines is null)
            return;
        foreach (var routine in Routines.ToArray())
            routine.Stop();
    }

    /// <summary>Brings the component in line with its own switch and its object's: wakes, enables or disables it.</summary>
    internal void Refresh()
    {
        if (SceneObject is null)
            return;
        if (SceneObject.ActiveInHierarchy && !awake && !IsDestroyed)
        {
            awake = true;
            Guard(OnWakeUp);
        }

        var shouldRun = awake && IsActiveAndEnabled;
        if (shouldRun == Running)
            return;
        Running = shouldRun;
        if (shouldRun)
        {
            World.Add(this);
            Guard(OnEnable);
        }
        else
        {
            Leave();
        }
    }

    void Leave()
    {
        World.Remove(this);
        farewells?.ForEach(Guard);
        farewells?.Clear();
        Guard(OnDisable);
    }

    internal bool HearsNews => awake && !IsDestroyed && SceneObject.ActiveInHierarchy;

    internal void Start()
    {
        Started = true;
        Guard(OnStart);
    }

    internal override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        StopAllRoutines();
        if (Running)
        {
            Running = false;
            Leave();
        }

        if (awake)
            Guard(OnDestroy);
        Guard(OnEnd);
        base.DestroyNow();
        SceneObject.Forget(this);
    }

    /// <summary>One component's fault must not stop the frame for the others.</summary>
    internal void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{GetType().Name} on '{SceneObject?.Name}'");
        }
    }
}
