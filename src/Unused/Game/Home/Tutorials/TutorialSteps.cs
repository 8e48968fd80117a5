using BalloonSystem;

namespace Harbinet.Home;

/// <param name="index">The steps run in the order of these.</param>
/// <param name="delay">Seconds before the step shows.</param>
/// <param name="clickable">Whether the lifted element takes taps.</param>
public readonly record struct BaseStep(int index, BalloonStepParams balloonParams, float delay = 0,
    bool clickable = false, float backgroundAlpha = 0.7f);

/// <param name="contentKey">Without one the step has no balloon.</param>
/// <param name="arrowOffset">Where the pointer stands along its side, from 0 to 1.</param>
public readonly record struct BalloonStepParams(
    string? contentKey, RectTransform? anchor = null, Orientation orientation = Orientation.Up, string? buttonContentKey = null,
    SceneEvent? buttonCallback = null, ClosureType closureType = ClosureType.FromConfirmButton, float arrowOffset = 0.5f,
    Vector2 offset = default);

/// <param name="enhancer">Is lifted above the darkness.</param>
public readonly record struct InspectorStep(BaseStep stepBaseInfo, RectTransform? enhancer);

/// <summary>A step whose elements are made later, and found by their names.</summary>
public readonly record struct RuntimeStep(BaseStep stepBaseInfo, string enhancerName, string anchorName);
