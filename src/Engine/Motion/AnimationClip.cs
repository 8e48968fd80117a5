namespace Harbinet.Engine;

/// <summary>Curves that write into members of components, and calls at set times.</summary>
public sealed class AnimationClip(string name)
{
    internal readonly record struct Event(float Time, Action<Animator> Call);

    internal readonly List<AnimationTrack> Tracks = [];
    internal readonly List<Event> Events = [];
    float length;

    public string Name { get; } = name;

    public bool Loop { get; init; }

    /// <summary>Seconds; that of the longest curve unless set.</summary>
    public float Length
    {
        get => length;
        init => length = value;
    }

    /// <param name="path">From the animator's object down to the component's: "" for the object itself, "Lid/Glow".</param>
    public AnimationClip Animate<T>(string path, AnimationCurve curve, Action<T, float> apply) where T : Component
    {
        Tracks.Add(new AnimationTrack<T>(path, curve, apply));
        length = Math.Max(length, curve.Duration);
        return this;
    }

    public AnimationClip Call(float time, Action<Animator> call)
    {
        Events.Add(new Event(time, call));
        length = Math.Max(length, time);
        return this;
    }
}

abstract class AnimationTrack(string path)
{
    public Component? Find(Animator animator)
    {
        var place = path.Length == 0 ? animator.Transform : animator.Transform.Find(path);
        return place is null ? null : Pick(place);
    }

    public abstract void Apply(Component component, float time);

    protected abstract Component? Pick(Transform place);
}

sealed class AnimationTrack<T>(string path, AnimationCurve curve, Action<T, float> apply) : AnimationTrack(path) where T : Component
{
    public override void Apply(Component component, float time) => apply((T)component, curve.Evaluate(time));

    protected override Component? Pick(Transform place) => place.GetComponent<T>();
}
