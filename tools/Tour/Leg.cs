namespace Harbinet.Tools.Touring;

/// <summary>A stretch of the tour, walked with an empty profile and a server of its own. Found by reflection.</summary>
public abstract class Leg
{
    public string Name => GetType().Name;

    /// <summary>Who walks it, and what the catalogue holds. Window and language are the tour's.</summary>
    public virtual RigOptions Start => new();

    public abstract void Walk(Tourist you, GameRig rig);
}
