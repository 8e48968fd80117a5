namespace Zivazo;

/// <summary>How far a throw of at least some speed carries a <see cref="SnappedScrollRect"/>.</summary>
[Serializable]
public sealed class SnappThreshold
{
    /// <summary>Units per second above which this applies.</summary>
    public float threshold;

    /// <summary>Cells.</summary>
    public float elementsToSnap;
}
