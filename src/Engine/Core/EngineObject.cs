using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Engine;

/// <summary>Anything that can be destroyed while others still hold it: scene objects, components, pictures.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private protected set; }

    /// <summary>Destroys at the end of this frame.</summary>
    public static void Destroy(EngineObject? target)
    {
        if (target.IsPresent())
            World.DestroyLater(target);
    }

    /// <summary>Destroys before the call returns. For tools and set-up code; play code uses <see cref="Destroy"/>.</summary>
    public static void DestroyImmediate(EngineObject? target)
    {
        if (target.IsPresent())
            target.DestroyNow();
    }

    internal virtual void DestroyNow() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtension
{
    /// <summary>True while the object is there: neither absent nor destroyed.</summary>
    public static bool IsPresent([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>The object, or null once it is destroyed, so that <c>held.OrNull()?.Do()</c> is safe.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target.IsPresent() ? target : null;
}
