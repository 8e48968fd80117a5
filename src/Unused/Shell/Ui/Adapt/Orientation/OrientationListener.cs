namespace Harbinet.FoundationEngine;

/// <summary>
/// Copies the settings of a hidden component onto its target: one holds those for portrait, one those for landscape.
/// </summary>
public abstract class OrientationListener<T> : OrientationBehaviour where T : Component
{
    /// <summary>Copies the settings anew in each frame, for as long as they are still moving.</summary>
    public bool updateEachFrame;

    public T? portrait;
    public T? landscape;

    public abstract T? Target { get; }

    // Whether something was moved or sized since this was last set to false.
    public bool PortraitChanged { get => IsChanged(portrait); set => SetChanged(portrait, value); }
    public bool LandscapeChanged { get => IsChanged(landscape); set => SetChanged(landscape, value); }
    public bool TargetChanged { get => IsChanged(Target); set => SetChanged(Target, value); }

    /// <summary>Takes the settings for the way the screen stands now.</summary>
    public void ApplyCurrentOrientation() =>
        ApplyOrientation(Target, OrientationManager.CurrentOrientation == DisplayOrientation.LandscapeLeft ? landscape : portrait);

    protected override void OnWakeUp() => OnAwake();

    protected override void OnLateUpdate()
    {
        if (updateEachFrame)
            ApplyCurrentOrientation();
    }

    protected virtual void OnAwake() { }

    /// <summary>Does nothing when either is absent.</summary>
    protected abstract void ApplyOrientation(T? target, T? reference);

    /// <summary>
    /// For whoever builds the scene: makes the references that are missing, as hidden siblings with the present settings.
    /// </summary>
    public abstract void Initialize();

    protected sealed override void ApplyOrientation(bool landscape) => ApplyOrientation(Target, landscape ? this.landscape : portrait);

    /// <summary>The sibling of that name, or a new hidden one behind the own object.</summary>
    protected RectTransform FindOrCreateReference(string name, int placesBehind)
    {
        if (Transform.Parent?.Find(name) is RectTransform known)
            return known;
        var reference = SceneObject.Rect(name, Transform.Parent, active: false).RectTransform!;
        reference.SiblingIndex = Transform.SiblingIndex + placesBehind;
        return reference;
    }

    static bool IsChanged(T? part) => part.OrNull()?.Transform.HasChanged ?? false;

    static void SetChanged(T? part, bool changed)
    {
        if (part.IsPresent())
            part.Transform.HasChanged = changed;
    }
}
