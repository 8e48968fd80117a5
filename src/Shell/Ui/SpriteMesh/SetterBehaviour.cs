namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>A component whose settings act at once, and only when they change.</summary>
public abstract class SetterBehaviour<TSelf> : Component where TSelf : SetterBehaviour<TSelf>
{
    /// <summary>Stores a value that differs and then runs what follows from it.</summary>
    protected void Setter<T>(ref T field, T value, Action<TSelf> followUp)
    {
        if (!IsAligned(value, ref field))
            followUp((TSelf)this);
    }

    /// <summary>True when the copy equals the value; otherwise brings it up to date.</summary>
    protected static bool IsAligned<T>(T current, ref T applied)
    {
        if (EqualityComparer<T>.Default.Equals(Living(current), Living(applied)))
            return true;
        applied = current;
        return false;
    }

    /// <summary>A destroyed object is as good as none.</summary>
    static T? Living<T>(T value) => value is EngineObject { IsDestroyed: true } ? default : value;
}
