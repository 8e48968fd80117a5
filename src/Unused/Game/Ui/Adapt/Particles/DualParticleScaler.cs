namespace Zivazo;

/// <summary>The largest size of some particles, as a share of the screen's height, upright and across.</summary>
[Serializable]
public struct ParticleSizeAssociation
{
    public ParticleSystem? particle;
    public float particleVerticalScale;
    public float particleHorizontalScale;
}

/// <summary>Limits the size of particles by the way the screen stands.</summary>
public sealed class DualParticleScaler : Component
{
    const string Vertical = "vertical";
    const string Horizontal = "horizontal";

    public ParticleSizeAssociation[] particle = [];

    public void AdjustParticles(object? sender, OrientationChangedEventArgs? e)
    {
        var orientation = e?.newOrientation ?? OrientationManager.CurrentOrientation;
        SetParticleSize(orientation is DisplayOrientation.Portrait or DisplayOrientation.PortraitUpsideDown ? Vertical : Horizontal);
    }

    /// <param name="label">"vertical" or "horizontal".</param>
    public void SetParticleSize(string label)
    {
        foreach (var entry in particle)
        {
            if (!entry.particle.IsPresent())
                continue;
            if (label == Vertical)
                Log.Info(entry.particle.ToString());
            entry.particle.MaxParticleSize = label == Vertical ? entry.particleVerticalScale : entry.particleHorizontalScale;
        }
    }

    protected override void OnStart() => AdjustParticles(this, null);

    protected override void OnEnable() => OrientationManager.OrientationChangedOneFrameAgo += AdjustParticles;

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= AdjustParticles;
}
