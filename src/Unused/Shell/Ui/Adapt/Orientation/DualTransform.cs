namespace Zivazo;

/// <summary>Takes place, turn and scale of one hidden object upright and of another one across.</summary>
public class DualTransform : OrientationListener<Transform>
{
    public override Transform? Target => Transform;

    /// <summary>Makes the two hidden objects where they are missing, with the present settings.</summary>
    public override void Initialize()
    {
        portrait = FindOrCreate(portrait, $"{Name} P");
        landscape = FindOrCreate(landscape, $"{Name} L");
    }

    protected override void ApplyOrientation(Transform? target, Transform? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        target.Position = reference.Position;
        target.EulerAngles = reference.EulerAngles;
        target.LocalScale = reference.LocalScale;
        target.HasChanged = true;
    }

    Transform FindOrCreate(Transform? present, string name)
    {
        if (present.IsPresent() && present.Name == name)
            return present;
        if (Transform.Parent?.Find(name) is { } known)
            return known;
        var made = new SceneObject(name, Transform.Parent, active: false).Transform;
        ApplyOrientation(made, Target);
        return made;
    }
}
