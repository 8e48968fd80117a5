namespace Harbinet.Engine;

/// <summary>Plays one state of its controller after the other, led by parameters.</summary>
public sealed class Animator : Component
{
    static readonly List<Animator> Playing = [];

    readonly Dictionary<string, float> numbers = [];
    readonly HashSet<string> triggers = [];
    readonly Dictionary<AnimationTrack, Component?> bound = [];
    AnimatorState? current;
    float time;

    static Animator()
    {
        World.Motion += Advance;
        World.Emptied += Playing.Clear;
    }

    public AnimatorController? Controller { get; set; }

    public float Speed { get; set; } = 1;

    public AnimatorStateInfo CurrentState => current is null ? default : Info(current);

    public void SetBool(string name, bool value) => numbers[name] = value ? 1 : 0;

    public bool GetBool(string name) => numbers.GetValueOrDefault(name) != 0;

    public void SetFloat(string name, float value) => numbers[name] = value;

    public float GetFloat(string name) => numbers.GetValueOrDefault(name);

    public void SetInteger(string name, int value) => numbers[name] = value;

    public int GetInteger(string name) => (int)numbers.GetValueOrDefault(name);

    /// <summary>Stays set until a way takes it.</summary>
    public void SetTrigger(string name)
    {
        triggers.Add(name);
        World.NeedsDrawing();
    }

    public void ResetTrigger(string name) => triggers.Remove(name);

    public void ResetTriggers() => triggers.Clear();

    /// <summary>The behaviours of all states.</summary>
    public IEnumerable<T> GetBehaviours<T>() where T : AnimatorStateBehaviour =>
        Controller?.States.Values.SelectMany(static state => state.Behaviours).OfType<T>() ?? [];

    /// <summary>Begins a state now, whatever the ways say.</summary>
    public void Play(string state)
    {
        if (Controller?[state] is { } next)
            Enter(next);
        else
            Log.Warning($"The animator of '{Name}' has no state '{state}'.");
    }

    protected override void OnEnable()
    {
        Playing.Add(this);
        if (Controller?.First is { } first)
            Enter(first);
    }

    protected override void OnDisable()
    {
        Playing.Remove(this);
        current = null;
    }

    static void Advance()
    {
        for (var i = Playing.Count - 1; i >= 0; i--)
        {
            // A callback may have ended several.
            if (i >= Playing.Count)
                continue;
            var animator = Playing[i];
            try
            {
                animator.Move();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"The animator of '{animator.Name}' stops: its state '{animator.CurrentState.Name}' is broken");
                animator.Enabled = false;
            }
        }
    }

    void Move()
    {
        if (current is null && Controller?.First is { } first)
            Enter(first);
        if (current is null)
            return;
        var length = current.Clip?.Length ?? 0;
        var before = time;
        time += Time.DeltaTime * Speed * current.Speed;
        Sample(before);
        if (current?.Clip is { Loop: true } && length > 0)
            time %= length;
        TakeWay();
    }

    void TakeWay()
    {
        foreach (var way in Controller!.Ways)
        {
            if (current is null || !LeadsOut(way, current.Name) || !IsOpen(way))
                continue;
            if (way.Trigger is not null)
                triggers.Remove(way.Trigger);
            Play(way.To);
            return;
        }
    }

    static bool LeadsOut(AnimatorController.Way way, string state) => way.From is null ? way.To != state : way.From == state;

    bool IsOpen(AnimatorController.Way way)
    {
        if (way.Trigger is null && way.When is null)
            return time >= (current!.Clip?.Length ?? 0);
        return (way.Trigger is null || triggers.Contains(way.Trigger)) && (way.When is null || way.When(this));
    }

    void Enter(AnimatorState next)
    {
        if (current is { } former)
            foreach (var behaviour in former.Behaviours)
                behaviour.OnStateExit(this, Info(former), 0);
        current = next;
        time = 0;
        foreach (var behaviour in next.Behaviours)
            behaviour.OnStateEnter(this, Info(next), 0);
        if (current == next)
            Sample(-1);
    }

    AnimatorStateInfo Info(AnimatorState state) => new(state.Name, state.Clip?.Length ?? 0, state.Clip?.Loop ?? false, time);

    /// <summary>Writes the curves' values and makes the calls that were passed since <paramref name="before"/>.</summary>
    void Sample(float before)
    {
        if (current?.Clip is not { } clip)
            return;
        var length = clip.Length;
        if (before >= length && !clip.Loop)
            return;
        var at = clip.Loop && length > 0 ? time % length : Math.Min(time, length);
        foreach (var track in clip.Tracks)
        {
            if (!bound.TryGetValue(track, out var component) || component is { IsDestroyed: true })
                bound[track] = component = track.Find(this);
            if (component is not null)
                track.Apply(component, at);
        }

        foreach (var track in clip.Tracks)
            if (bound[track] is { } component)
                component.OnAnimationApplied();
        foreach (var call in clip.Events)
            if ((call.Time > before && call.Time <= time) || (clip.Loop && call.Time + length > before && call.Time + length <= time))
                call.Call(this);
    }
}
