namespace Harbinet.Scripts.UIElementTween;

/// <summary>The rhythm of the whole interface: how long and how far its elements move. Seconds and shares of the scale.</summary>
public sealed class UiTweenParameters
{
    static UiTweenParameters? shared;

    /// <summary>The game's own, from assets/settings/UiTweenParameters.json.</summary>
    public static UiTweenParameters Default => shared ??= SettingsAsset.Load<UiTweenParameters>();

    public TweenPreset[] TweenPresets { get; init; } = [];

    public float PopupMagnitude { get; init; }
    public float PopupDuration { get; init; }
    public float PopupElasticity { get; init; }
    public int PopupVibrato { get; init; }
    public AnimationCurve? PopupCurve { get; init; }

    public float PopUpSmallMagnitude { get; init; }
    public float PopUpSmallDuration { get; init; }
    public float PopUpSmallElasticity { get; init; }
    public int PopUpSmallVibrato { get; init; }
    public AnimationCurve? PopUpSmallCurve { get; init; }

    public Vector3 ScaleDownEndingValue { get; init; }
    public float ScaleDownDuration { get; init; }
    public AnimationCurve? ScaleDownCurve { get; init; }

    public float PopDownDuration { get; init; }
    public AnimationCurve? PopDownCurve { get; init; }

    public float ScaleToOneDuration { get; init; }
    public AnimationCurve? ScaleToOneCurve { get; init; }

    public float FadeDuration { get; init; }
    public AnimationCurve? FadeCurve { get; init; }

    public Vector3 ShakePositionMagnitude { get; init; }
    public float ShakePositionDuration { get; init; }
    public float ShakePositionRandomness { get; init; }
    public int ShakePositionVibrato { get; init; }
    public AnimationCurve? ShakePositionCurve { get; init; }

    /// <summary>Between the elements of a list that appear one after the other.</summary>
    public float ListElementDelay { get; init; }

    /// <summary>What the preset plays; nothing for one that isn't there.</summary>
    public UIAction[] FindPreset(TweenPresetEnum preset) =>
        Array.Find(TweenPresets, each => each.Preset == preset)?.UiActions ?? [];
}
