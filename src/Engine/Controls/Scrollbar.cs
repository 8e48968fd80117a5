namespace Harbinet.Engine;

/// <summary>A handle whose length tells how much is seen. A <see cref="ScrollRect"/> drives it.</summary>
public class Scrollbar : TrackControl
{
    /// <summary>However long the list is, its handle can still be seen and taken.</summary>
    const float SmallestHandle = 0.06f;

    float value;
    float size = 0.2f;
    int numberOfSteps;

    public SceneEvent<float> OnValueChanged { get; set; } = new();

    /// <summary>From 0 to 1.</summary>
    public float Value { get => Stepped(value); set => Set(value, notify: true); }

    /// <summary>The handle's share of the track.</summary>
    public float Size
    {
        get => size;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (size == value)
                return;
            size = value;
            UpdateVisuals();
        }
    }

    /// <summary>How many values there are; 0 or 1 for any.</summary>
    public int NumberOfSteps
    {
        get => numberOfSteps;
        set
        {
            numberOfSteps = value;
            UpdateVisuals();
        }
    }

    public void SetValueWithoutNotify(float newValue) => Set(newValue, notify: false);

    protected override float HandleShare => MathF.Max(size, SmallestHandle);

    protected override void SetShare(float share) => Value = share;

    protected override void UpdateVisuals()
    {
        var from = Value * (1 - HandleShare);
        Cover(HandleRect, from, from + HandleShare);
    }

    void Set(float wanted, bool notify)
    {
        wanted = Math.Clamp(wanted, 0, 1);
        if (wanted == value)
            return;
        var former = Value;
        value = wanted;
        UpdateVisuals();
        if (notify && Value != former)
            OnValueChanged.Invoke(Value);
    }

    float Stepped(float raw) => numberOfSteps > 1 ? MathF.Round(raw * (numberOfSteps - 1)) / (numberOfSteps - 1) : raw;
}
