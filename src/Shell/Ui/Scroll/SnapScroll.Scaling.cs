namespace Harbinet.FoundationEngine;

// The element in the middle is larger than the others.
public partial class SnapScroll
{
    /// <summary>Elements grow when they are centred.</summary>
    public bool enableScaling;

    /// <summary>The element that loses the centre shrinks at once, not only when another one is centred.</summary>
    public bool scaleDownOnUncenter = true;

    /// <summary>In every frame each element has the size that its distance from <see cref="centerReference"/> gives.</summary>
    public bool useContinuousAnimation;

    public RectTransform? centerReference;

    /// <summary>The distance at which an element is as small as it gets.</summary>
    public float continuousAnimationDistanceRange = 300;

    public float focusedPortraitScale = 1;
    public float unfocusedPortraitScale = 0.85f;

    /// <summary>Seconds.</summary>
    public float scalingDuration = 0.25f;

    readonly ElementScales scaling = new();

    protected virtual void OnElementCentered(int index, RectTransform rect)
    {
        if (!enableScaling)
            return;
        foreach (var element in ScrollElements)
            if (element.IsPresent())
                ScaleTo(element.RectTransform, element.RectTransform == rect ? focusedPortraitScale : unfocusedPortraitScale);
    }

    protected virtual void OnElementUncentered(int index, RectTransform rect)
    {
        if (enableScaling && scaleDownOnUncenter)
            ScaleTo(rect, unfocusedPortraitScale);
    }

    void ScaleTo(RectTransform rect, float scale) => scaling.To(rect, scale, scalingDuration);

    void ScaleByDistance()
    {
        if (!centerReference.IsPresent())
            return;
        foreach (var element in ScrollElements)
        {
            if (!element.IsPresent())
                continue;
            var distance = MathF.Abs(centerReference.Position.X - element.Transform.Position.X);
            var share = Math.Clamp(distance / continuousAnimationDistanceRange, 0, 1);
            element.Transform.LocalScale = new Vector3(float.Lerp(focusedPortraitScale, unfocusedPortraitScale, share));
        }
    }
}
