using Harbinet.NewHome;

namespace Zivazo.CurrencyAnimation;

/// <summary>How one row of reward tiles is shown.</summary>
public sealed class AnimationParams
{
    public float Scale { get; set; } = 0.7f;

    /// <summary>Seconds that the finished tiles stay.</summary>
    public float AdditionalDuration { get; set; }

    /// <summary>Darkens the screen, but for the targets.</summary>
    public bool UseBlackOverlay { get; set; } = true;

    /// <summary>Lets the held gains fly when the tiles are done.</summary>
    public bool UseCgaActivation { get; set; }

    /// <summary>What else stays above the dark.</summary>
    public SceneObject[]? AdditionalEnhancements { get; set; }

    /// <summary>The top bar's mode meanwhile.</summary>
    public UserInfoBarComponent.InfoBarVisibility? CurrencyBarBehaviour { get; set; }
}

/// <summary>One tile.</summary>
public sealed class CustomRewardAnimationParams
{
    public string? RewardId { get; set; }

    public Sprite? Sprite { get; set; }

    public long Amount { get; set; }

    /// <summary>Where the particles fly; without one the tile only counts.</summary>
    public Transform? Target { get; set; }

    /// <summary>Where the tile stands, in place of the row.</summary>
    public Transform? From { get; set; }

    /// <summary>The tile's own when there is none.</summary>
    public Sprite? ParticleSprite { get; set; }

    public bool DisplayTextAmount { get; set; } = true;

    public bool DisplayImageSprite { get; set; } = true;

    /// <summary>Seconds; below 0 the tile's own.</summary>
    public float OverrideParticleFlyTime { get; set; } = -1;

    /// <inheritdoc cref="OverrideParticleFlyTime"/>
    public float OverrideParticleDelay { get; set; } = -1;

    public Action? OnParticleSequenceCompleted { get; set; }
}
