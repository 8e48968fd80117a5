using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// Counts down to a date and shows the time left. The label is written only when the seconds change. The end is told once, in a frame of
/// its own; a timer that was out of sight at that moment tells it as soon as it shows again.
/// </summary>
public sealed class TimerController : Component
{
    /// <summary>
    /// The game's clock may run ahead of the server's. Whoever asks the server at the end, and gets the same date again, would else ask
    /// with every frame. Each such date in a row waits twice as long.
    /// </summary>
    const double FirstPause = 1, LongestPause = 30;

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
    double pause = FirstPause, nextLateEnd = double.NegativeInfinity;

    /// <summary>The date had passed when it was set.</summary>
    bool isLate;

    /// <summary>The whole seconds left have changed.</summary>
    public event EventHandler<ValueChangedEventArgs<int>>? OnSecondChanged;

    public bool IsExecuting { get; set; }

    public double TotalSeconds => difference.TotalSeconds;

    /// <summary>A date in the past ends the count-down with the next frame, also without a start.</summary>
    public void Initialize(DateTime expiration, bool reset)
    {
        if (reset)
            ResetTimer();
        var now = GetNow();
        isLate = expiration <= now;
        expirationTime = isLate ? now : expiration;
        difference = expirationTime - now;
        oldValue = (int)difference.TotalSeconds;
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
        IsExecuting = isLate = false;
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

    protected override void OnUpdate()
    {
        if (!IsExecuting && !isLate)
            return;
        var left = expirationTime - GetNow();
        difference = left > TimeSpan.Zero ? left : TimeSpan.Zero;
        var (former, seconds) = (oldValue, (int)difference.TotalSeconds);
        if (seconds != former)
            OnSecondChanged?.Invoke(this, new ValueChangedEventArgs<int>(former, oldValue = seconds));
        if (left <= TimeSpan.Zero && (!isLate || Time.Now >= nextLateEnd))
            End();
    }

    void End()
    {
        pause = isLate ? Math.Min(pause * 2, LongestPause) : FirstPause;
        nextLateEnd = Time.Now + pause;
        IsExecuting = isLate = false;
        OnEndTimer.Invoke();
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
