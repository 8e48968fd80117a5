namespace Harbinet.Engine;

public class Slider : TrackControl
{
    float minValue;
    float maxValue = 1;
    float value;
    RectTransform? fillRect;

    public SceneEvent<float> OnValueChanged { get; set; } = new();

    public float Value { get => value; set => Set(value, notify: true); }

    public float MinValue
    {
        get => minValue;
        set
        {
            minValue = value;
            Set(this.value, notify: true);
            UpdateVisuals();
        }
    }

    public float MaxValue
    {
        get => maxValue;
        set
        {
            maxValue = value;
            Set(this.value, notify: true);
            UpdateVisuals();
        }
    }

    /// <summary>The value as a share of the way from the least to the greatest.</summary>
    public float NormalizedValue
    {
        get => maxValue == minValue ? 0 : Math.Clamp((value - minValue) / (maxValue - minValue), 0, 1);
        set => Value = minValue + (maxValue - minValue) * value;
    }

    /// <summary>Covers the track up to the value; a filled image is filled instead.</summary>
    public RectTransform? FillRect
    {
        get => fillRect;
        set
        {
            fillRect = value;
            UpdateVisuals();
        }
    }

    protected override void SetShare(float share) => NormalizedValue = share;

    protected override void UpdateVisuals()
    {
        var share = NormalizedValue;
        Cover(HandleRect, share, share);
        if (fillRect.OrNull()?.GetComponent<Image>() is { ImageType: ImageType.Filled } image)
            image.FillAmount = share;
        else
            Cover(fillRect, 0, share);
    }

    void Set(float wanted, bool notify)
    {
        wanted = Math.Clamp(wanted, minValue, Math.Max(minValue, maxValue));
        if (wanted == value)
            return;
        value = wanted;
        UpdateVisuals();
        if (notify)
            OnValueChanged.Invoke(value);
    }
}
