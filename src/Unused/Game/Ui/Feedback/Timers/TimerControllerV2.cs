/*
 * Counts down to a date, writes the time left into a text and raises an event when it runs out.
 * Enabling the component subscribes it to its timer source and passes the source's current date to
 * Initialize, which also receives each later change. A date still ahead arms the countdown, and
 * OnUpdate then drives Refresh every frame until the time is up and execute is cleared.
 */
namespace Zivazo;

public delegate void TimerChanged(DateTime expiration);

/// <summary>Says when something ends, and when that changes.</summary>
public interface ITimerSource
{
    DateTime Expiration { get; }

    event TimerChanged? OnTimerChanged;
}

/// <summary>Counts down to the date of the timer source on its object, and hides what belongs to it when there is none.</summary>
public sealed class TimerControllerV2 : Component
{
    public enum Format
    {
        AutoFormatLegacy = 0,
        AutoFormat4WithLettersCap24H = 1,
        AutoFormat6WithLettersCap24H = 2,
    }

    public ITimerSource? timerSource;
    public bool local;

    /// <summary>A text with a place for the time, not a phrase.</summary>
    public string preTimerSentence = "";

    public Format timeFormat;
    public TextLabel timerText = null!;
    public SceneEvent OnEndTimer = new();
    public SceneObject? timeContainer;

    DateTime expirationTime;
    bool execute;
    /// <summary>
    /// Whole seconds shown last; -1 makes the first Refresh after a start write its text.
    /// </summary>
    int oldValue = -1;

    DateTime Now => local ? ServiceLocator.NowProvider.LocalNow : ServiceLocator.NowProvider.UtcNow;

    public void Initialize(DateTime expiration)
    {
        var isAhead = expiration > ServiceLocator.NowProvider.UtcNow;
        timeContainer?.SetActive(isAhead);
        if (!isAhead)
        {
            timerText.Text = "";
            return;
        }

        execute = true;
        expirationTime = expiration;
        oldValue = -1;
        Refresh();
    }

    protected override void OnEnable()
    {
        // A source assigned beforehand wins over one found on the same object.
        timerSource ??= GetComponent<ITimerSource>();
        if (timerSource is null)
            return;
        timerSource.OnTimerChanged += Initialize;
        // Changes raised while the component was disabled went unheard, so the current date is
        // read afresh.
        Initialize(timerSource.Expiration);
    }

    protected override void OnDisable()
    {
        if (timerSource is not null)
            timerSource.OnTimerChanged -= Initialize;
    }

    protected override void OnUpdate()
    {
        if (execute)
            Refresh();
    }

    void Refresh()
    {
        var difference = expirationTime - Now;
        if (difference <= TimeSpan.Zero)
        {
            // Cleared before the event, so that a listener can start a new countdown through
            // Initialize without having it switched off again.
            execute = false;
            OnEndTimer.Invoke();
        }

        // The text is rebuilt only when the whole second changes: 59.9 and 59.1 seconds left both
        // give 59.
        var newValue = (int)difference.TotalSeconds;
        if (newValue == oldValue)
            return;
        oldValue = newValue;
        var time = difference > TimeSpan.Zero ? TextOf(difference) : "";
        timerText.Text = preTimerSentence.Length == 0 ? time : preTimerSentence.FillIn(time, time);
    }

    string TextOf(TimeSpan left) => timeFormat switch
    {
        Format.AutoFormatLegacy => left.ToTimerFormat(TimeFormatType.AutoFormatLegacy),
        Format.AutoFormat4WithLettersCap24H => left.ToAutoFormat4WithLettersCap24(),
        Format.AutoFormat6WithLettersCap24H => left.ToExplicitTime(),
        _ => throw new ArgumentOutOfRangeException(nameof(timeFormat), timeFormat, "No such form of a remaining time."),
    };
}
