using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// Counts down to a date and shows the time left. The label is written only when the seconds change; the end is told once.
/// </summary>
public sealed class TimerController : Component
{
    /// <summary>Counts in the player's own time instead of UTC.</summary>
    public bool local;

    /// <summary>A phrase around the time; where it has no "{0}", the time follows it.</summary>
    public string preTimerSentence = "";

    public TimeFormatType timeFormat;

    /// <summary>Starts by itself with the date and the label below.</summary>
    public bool hasSerializedDate;
    public string serializedDate = "";
    public TextLabel? serializedTimerText;

    public SceneEvent OnEndTimer = new();
    public SceneEvent OnStartTimer = new();

    /// <summary>Goes down to nothing with each start.</summary>
    public BarFillerV2? bar;

    TimeSpan difference;
    DateTime expirationTime;
    int oldValue = -1;
    TextLabel? timerText;

    /// <summary>The whole seconds left have changed.</summary>
    public event EventHandler<ValueChangedEventArgs<int>>? OnSecondChanged;

    public bool IsExecuting { get; set; }

    public double TotalSeconds => difference.TotalSeconds;

    /// <summary>A date in the past ends the count-down at once.</summary>
    public void Initialize(DateTime expiration, bool reset)
    {
        if (reset)
            ResetTimer();
        var now = GetNow();
        expirationTime = expiration < now ? now : expiration;
        difference = expirationTime - now;
        oldValue = (int)difference.TotalSeconds;
        EndWhenOver();
    }

    public void StartTimer(TextLabel label)
    {
        timerText = label;
        OnSecondChanged -= WriteTime;
        OnSecondChanged += WriteTime;
        StartTimer();
    }

    /// <summary>Counts without a label.</summary>
    public void StartTimer()
    {
        IsExecuting = true;
        OnSecondChanged?.Invoke(this, new ValueChangedEventArgs<int>(oldValue, oldValue));
        if (bar.IsPresent())
            bar.Target = 0;
        OnStartTimer.Invoke();
    }

    /// <summary>Stops without a word and forgets who listened.</summary>
    public void ResetTimer()
    {
        IsExecuting = false;
        OnSecondChanged = null;
    }

    public string GetFormattedText() => difference.ToTimerFormat(timeFormat);

    public DateTime GetNow() => local ? ServiceLocator.NowProvider.LocalNow : ServiceLocator.NowProvider.UtcNow;

    protected override void OnEnable()
    {
        if (!hasSerializedDate)
            return;
        Initialize(serializedDate.ToDateTime(), reset: true);
        StartTimer(serializedTimerText!);
    }

    protected override void OnDisable()
    {
        if (timerText is not null)
            OnSecondChanged = null;
    }

    protected override void OnUpdate()
    {
        if (!IsExecuting)
            return;
        difference = expirationTime - GetNow();
        if (EndWhenOver() || OnSecondChanged is null)
            return;
        var newValue = (int)difference.TotalSeconds;
        if (newValue == oldValue)
            return;
        var former = oldValue;
        oldValue = newValue;
        OnSecondChanged(this, new ValueChangedEventArgs<int>(former, newValue));
    }

    bool EndWhenOver()
    {
        if (difference > TimeSpan.Zero)
            return false;
        (IsExecuting, difference) = (false, TimeSpan.Zero);
        // A computer that slept over the end would keep the time of the evening before.
        if (oldValue > 0)
            OnSecondChanged?.Invoke(this, new ValueChangedEventArgs<int>(oldValue, oldValue = 0));
        if (timerText is not null)
            OnSecondChanged = null;
        OnEndTimer.Invoke();
        return true;
    }

    void WriteTime(object? sender, ValueChangedEventArgs<int> e)
    {
        if (!timerText.IsPresent())
            return;
        var time = GetFormattedText();
        var sentence = preTimerSentence.GetLocalization();
        timerText.Text = string.IsNullOrEmpty(sentence) ? time
            : sentence.Contains("{0}", StringComparison.Ordinal) ? sentence.FillIn(time, time)
            : $"{sentence} {time}";
    }
}
