namespace Harbinet.Home;

public sealed class MenuIconAnimationConfig
{
    public float upMovementDuration = 0.3f;
    public float downMovementDuration = 0.18f;
    public Vector3 upScalingMagnitude = new(1.3f, 1.3f, 1);
    public Ease upMovementCurve = Ease.OutBack;
    public Ease downMovementCurve = Ease.OutQuad;
    public Ease upScalingCurve = Ease.OutBack;
    public Ease downScalingCurve = Ease.OutQuad;

    /// <summary>How high the icon is lifted.</summary>
    public float movementOffset = 20;
}

/// <summary>Lifts the icon of the selected menu button into the light.</summary>
public sealed class MenuIconAnimation : Component
{
    public MenuIconAnimationConfig _menuIconAnimationConfig = new();

    /// <summary>Without one, the component's own object is lifted.</summary>
    public RectTransform? iconTransform;

    public void OnSelected()
    {
        var config = _menuIconAnimationConfig;
        Move(config.movementOffset, config.upScalingMagnitude, Theme.Candle,
            config.upMovementDuration, config.upMovementCurve, config.upScalingCurve);
    }

    public void OnDeselected()
    {
        var config = _menuIconAnimationConfig;
        Move(0, Vector3.One, Theme.Mist, config.downMovementDuration, config.downMovementCurve, config.downScalingCurve);
    }

    void Move(float height, Vector3 scale, Color tint, float seconds, Ease movement, Ease scaling)
    {
        var icon = iconTransform ?? RectTransform;
        Tweens.Kill(icon);
        icon.TweenAnchorPositionY(height, seconds).SetEase(movement);
        icon.TweenScale(scale, seconds).SetEase(scaling);
        icon.GetComponent<Image>()?.TweenColor(tint, seconds).SetTarget(icon);
    }
}
