using System.Globalization;

namespace Zivazo;

/// <summary>A bar that moves towards its target at an even speed and tells of it.</summary>
public sealed class BarFillerV2 : Component
{
    public RectTransform bar = null!;

    /// <summary>The frame, which is as large as the full bar.</summary>
    public RectTransform fullBar = null!;

    public SceneEvent onBarValueChanged = new();
    public SceneEvent onAnimationCompleted = new();
    public SceneEvent onAnimationForwardStarted = new();
    public SceneEvent onAnimationBackwardStarted = new();

    float _maxValue = 10;
    float _currentValue;
    float _target;
    Tween? sequence;

    public TextLabel? Text { get; set; }

    /// <summary>Whether <see cref="Target"/> is reached by moving there.</summary>
    public bool Animated { get; set; } = true;

    public float UnitPerSecondSpeed { get; set; } = 1;

    /// <summary>{0} is the value, {1} the maximum.</summary>
    public string TextFormat { get; set; } = "{0}/{1}";

    public string NumberFormat { get; set; } = "F0";

    public Ease BarAnimationEase { get; set; } = Ease.Linear;

    /// <summary>Seconds before the bar moves.</summary>
    public float AnimationDelay { get; set; }

    /// <summary>Writes a value in place of the two formats.</summary>
    public Func<long, string>? FormatterAction { get; set; }

    public float MaxValue
    {
        get => _maxValue;
        set
        {
            _maxValue = MathF.Max(0, value);
            _currentValue = MathF.Min(_currentValue, _maxValue);
            UpdateGraphic();
        }
    }

    /// <summary>More than the maximum is kept, but shown as the maximum.</summary>
    public float CurrentValue
    {
        get => _currentValue;
        set
        {
            _currentValue = value;
            UpdateGraphic();
        }
    }

    public float Target
    {
        get => _target;
        set
        {
            if (value == _currentValue)
                return;
            _target = value;
            if (Animated)
                MoveToTarget();
            else
                CurrentValue = value;
        }
    }

    float Shown => MathF.Min(_maxValue, _currentValue);

    public void UpdateGraphic()
    {
        Fit();
        if (Text.IsPresent())
            Text.Text = (FormatterAction ?? Format)((long)Shown);
        onBarValueChanged.Invoke();
    }

    public void UpdateGraphic(float current, float maximum)
    {
        MaxValue = maximum;
        CurrentValue = current;
        UpdateGraphic();
    }

    public void ResetBar()
    {
        sequence?.Kill();
        CurrentValue = 0;
    }

    protected override void OnEnable() => Fit();

    protected override void OnRectChanged() => Fit();

    void Fit()
    {
        // Nothing out of nothing is an empty bar.
        var share = _maxValue == 0 ? 0 : MathF.Max(0, Shown / _maxValue);
        bar.SetSize(new Vector2(fullBar.Width * share, fullBar.Height));
    }

    void MoveToTarget()
    {
        sequence?.Kill();
        sequence = Tweens.To(() => _currentValue, value => CurrentValue = value, _target,
            MathF.Abs(_currentValue - _target) / UnitPerSecondSpeed)
            .SetEase(BarAnimationEase).SetDelay(AnimationDelay).SetTarget(this)
            .OnStart(() => (_target > _currentValue ? onAnimationForwardStarted : onAnimationBackwardStarted).Invoke())
            .OnComplete(onAnimationCompleted.Invoke);
    }

    string Format(long value)
    {
        var plain = value.ToString(CultureInfo.CurrentCulture);
        return TextFormat.Contains("{0}", StringComparison.Ordinal)
            ? TextFormat.FillIn(plain, InNumbers(value), InNumbers(_maxValue))
            : plain;
    }

    string InNumbers(float value) => value.ToString(NumberFormat, CultureInfo.CurrentCulture);
}
