using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Scripts.UIElementTween;

/// <summary>The rhythm of the whole interface: how long and how far its elements move. Seconds and shares of the scale.</summary>
public sealed class UiTweenParameters
{
    static readonly AnimationCurve Out = AnimationCurve.Of(Ease.OutQuad);
    static readonly AnimationCurve In = AnimationCurve.Of(Ease.InCubic);

    /// <summary>The game's own.</summary>
    public static readonly UiTweenParameters Default = new();

    public TweenPreset[] TweenPresets { get; init; } =
    [
        new(TweenPresetEnum.None),
        new(TweenPresetEnum.NormalButton, new UIAction(UIEvent.OnClick, UIActionTween.PopUpSmall)),
        new(TweenPresetEnum.ButtonInitialPop, new UIAction(UIEvent.OnShow, UIActionTween.PopUp), new UIAction(UIEvent.OnClick, UIActionTween.PopUpSmall)),
        new(TweenPresetEnum.MoveOnStart, new UIAction(UIEvent.OnShow, UIActionTween.Move)),
    ];

    public float PopupMagnitude { get; init; } = 0.12f;
    public float PopupDuration { get; init; } = 0.32f;
    public float PopupElasticity { get; init; } = 0.4f;
    public int PopupVibrato { get; init; } = 4;
    public AnimationCurve PopupCurve { get; init; } = Out;

    public float PopUpSmallMagnitude { get; init; } = 0.05f;
    public float PopUpSmallDuration { get; init; } = 0.2f;
    public float PopUpSmallElasticity { get; init; } = 0.3f;
    public int PopUpSmallVibrato { get; init; } = 4;
    public AnimationCurve PopUpSmallCurve { get; init; } = Out;

    public Vector3 ScaleDownEndingValue { get; init; } = new(0.94f);
    public float ScaleDownDuration { get; init; } = 0.12f;
    public AnimationCurve ScaleDownCurve { get; init; } = Out;

    public float PopDownDuration { get; init; } = 0.16f;
    public AnimationCurve PopDownCurve { get; init; } = In;

    public float ScaleToOneDuration { get; init; } = 0.12f;
    public AnimationCurve ScaleToOneCurve { get; init; } = Out;

    public float FadeDuration { get; init; } = 0.2f;
    public AnimationCurve FadeCurve { get; init; } = Out;

    public Vector3 ShakePositionMagnitude { get; init; } = new(12, 0, 0);
    public float ShakePositionDuration { get; init; } = 0.4f;
    public float ShakePositionRandomness { get; init; } = 20;
    public int ShakePositionVibrato { get; init; } = 12;
    public AnimationCurve ShakePositionCurve { get; init; } = AnimationCurve.Of(Ease.Linear);

    /// <summary>Between the elements of a list that appear one after the other.</summary>
    public float ListElementDelay { get; init; } = 0.06f;

    /// <summary>What the preset plays; nothing for one that isn't there.</summary>
    public UIAction[] FindPreset(TweenPresetEnum preset) =>
        Array.Find(TweenPresets, each => each.Preset == preset)?.UiActions ?? [];
}
