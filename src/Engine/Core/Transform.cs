using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// An object's place: position, rotation and scale within its parent. Lengths are three-dimensional, but drawing
/// and hit-testing see the plane only: turning about x or y narrows a picture, and a z scale of 0 is harmless.
/// </summary>
public class Transform : Component
{
    /// <summary>
    /// Far more than any screen shows. Many numbers of a server's become as many objects, and a billion would hold up the frame for ever.
    /// </summary>
    const int MostChildren = 10_000;

    readonly List<Transform> children = [];
    Vector3 localPosition;
    Vector3 localEulerAngles;
    Vector3 localScale = Vector3.One;
    Matrix3x2 localToWorld;
    float worldZ;
    bool matrixStale = true;
    bool changed = true;

    public Transform? Parent { get; private set; }

    public IReadOnlyList<Transform> Children => children;

    public int ChildCount => children.Count;

    public Transform Root
    {
        get
        {
            var at = this;
            while (at.Parent is { } parent)
                at = parent;
            return at;
        }
    }

    /// <summary>Relative to the parent's pivot.</summary>
    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>Degrees about x, y and z; a positive z turns counter-clockwise.</summary>
    public Vector3 LocalEulerAngles
    {
        get => localEulerAngles;
        set
        {
            if (localEulerAngles == value)
                return;
            localEulerAngles = value;
            MarkMoved();
        }
    }

    /// <summary>The turn about z alone, in degrees.</summary>
    public float LocalRotation
    {
        get => localEulerAngles.Z;
        set => LocalEulerAngles = localEulerAngles with { Z = value };
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get
        {
            var matrix = LocalToWorld;
            return new Vector3(matrix.M31, matrix.M32, worldZ);
        }
        set
        {
            if (Parent is null)
            {
                LocalPosition = value;
                return;
            }

            var inParent = Parent.InverseTransformPoint(new Vector2(value.X, value.Y));
            LocalPosition = new Vector3(inParent, value.Z - Parent.Position.Z);
        }
    }

    /// <summary>Degrees in the world.</summary>
    public Vector3 EulerAngles
    {
        get => Parent is null ? localEulerAngles : Parent.EulerAngles + localEulerAngles;
        set => LocalEulerAngles = Parent is null ? value : value - Parent.EulerAngles;
    }

    /// <summary>The scales from the root down, multiplied.</summary>
    public Vector3 LossyScale => Parent is null ? localScale : Parent.LossyScale * localScale;

    public Matrix3x2 LocalToWorld
    {
        get
        {
            if (matrixStale)
                Recompute();
            return localToWorld;
        }
    }

    /// <summary>Set by every change of place or size, here or above; only code that has seen the change clears it.</summary>
    public bool HasChanged
    {
        get
        {
            if (matrixStale)
                Recompute();
            return changed;
        }
        set
        {
            if (matrixStale)
                Recompute();
            changed = value;
        }
    }

    public int SiblingIndex
    {
        get => Parent is { } parent ? parent.children.IndexOf(this) : SceneObject.RootScene?.IndexOf(SceneObject) ?? 0;
        set
        {
            if (Parent is null)
            {
                SceneObject.RootScene?.Move(SceneObject, value);
            }
            else
            {
                var siblings = Parent.children;
                var from = siblings.IndexOf(this);
                var to = Math.Clamp(value, 0, siblings.Count - 1);
                if (from == to)
                    return;
                siblings.RemoveAt(from);
                siblings.Insert(to, this);
                Parent.SceneObject.News(static component => component.OnChildrenChanged());
            }

            World.OrderChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public Transform GetChild(int index) => children[index];

    /// <summary>A direct child by name, or one further down by a path with slashes.</summary>
    public Transform? Find(string path)
    {
        Transform? at = this;
        foreach (var name in path.Split('/'))
        {
            at = at.children.Find(child => child.SceneObject.Name == name);
            if (at is null)
                return null;
        }

        return at;
    }

    public bool IsChildOf(Transform other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at == other)
                return true;
        return false;
    }

    public void SetParent(Transform? parent, bool worldPositionStays = true)
    {
        if (parent == Parent && (parent is not null || SceneObject.RootScene is not null))
            return;
        if (parent is not null && parent.IsChildOf(this))
            throw new InvalidOperationException($"'{Name}' can't move under '{parent.Name}', which is below it.");
        if (parent?.ChildCount >= MostChildren)
            throw new InvalidOperationException($"'{parent.Name}' already holds {MostChildren} objects.");

        var (position, angles, scale) = (Position, EulerAngles, LossyScale);
        var formerParent = Parent;
        var formerScene = SceneObject.RootScene;
        Detach();
        formerScene?.Remove(SceneObject);

        Parent = parent;
        if (parent is null)
            (formerScene ?? SceneManager.ActiveScene).Add(SceneObject, refresh: false);
        else
            parent.children.Add(this);

        ParentSizeChanged();
        if (worldPositionStays)
        {
            EulerAngles = angles;
            var above = parent?.LossyScale ?? Vector3.One;
            LocalScale = new Vector3(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
            Position = position;
        }

        MarkMoved();
        SceneObject.RefreshActive();
        SceneObject.Broadcast(static component => component.OnParentChanged());
        formerParent.OrNull()?.SceneObject.News(static component => component.OnChildrenChanged());
        parent?.SceneObject.News(static component => component.OnChildrenChanged());
        World.OrderChanged();

        static float Ratio(float value, float by) => by == 0 ? value : value / by;
    }

    public Vector2 TransformPoint(Vector2 local) => Vector2.Transform(local, LocalToWorld);

    /// <summary>A world point in local units; the origin where the object is squeezed flat.</summary>
    public Vector2 InverseTransformPoint(Vector2 world) =>
        Matrix3x2.Invert(LocalToWorld, out var inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    internal void Detach()
    {
        Parent?.children.Remove(this);
        Parent = null;
    }

    /// <summary>The place or turn is another one: everything below moves with it.</summary>
    private protected void MarkMoved()
    {
        World.NeedsDrawing();
        MarkStale();
    }

    private protected void MarkChanged() => changed = true;

    void MarkStale()
    {
        // Whatever lies below a stale matrix is stale already.
        if (matrixStale)
            return;
        matrixStale = true;
        foreach (var child in children)
            child.MarkStale();
    }

    internal virtual void ParentSizeChanged() { }

    void Recompute()
    {
        var position = LocalPosition;
        var local = Turn(localEulerAngles);
        local.M11 *= localScale.X;
        local.M12 *= localScale.X;
        local.M21 *= localScale.Y;
        local.M22 *= localScale.Y;
        local.M31 = position.X;
        local.M32 = position.Y;
        if (Parent is null)
        {
            localToWorld = local;
            worldZ = position.Z;
        }
        else
        {
            localToWorld = local * Parent.LocalToWorld;
            worldZ = Parent.worldZ + position.Z;
        }

        matrixStale = false;
        changed = true;
    }

    static Matrix3x2 Turn(Vector3 degrees)
    {
        if (degrees == Vector3.Zero)
            return Matrix3x2.Identity;
        var z = float.DegreesToRadians(degrees.Z);
        var (sin, cos) = MathF.SinCos(z);
        var turned = new Matrix3x2(cos, sin, -sin, cos, 0, 0);
        if (degrees.X == 0 && degrees.Y == 0)
            return turned;
        // Seen from the front, a turn about x or y only narrows the picture.
        turned.M12 *= MathF.Cos(float.DegreesToRadians(degrees.X));
        turned.M22 *= MathF.Cos(float.DegreesToRadians(degrees.X));
        turned.M11 *= MathF.Cos(float.DegreesToRadians(degrees.Y));
        turned.M21 *= MathF.Cos(float.DegreesToRadians(degrees.Y));
        return turned;
    }
}
