using System.Collections;

namespace Harbinet.Events;

/// <summary>An older button of one event, which says by the device's clock when that opens or ends.</summary>
public sealed class SpecialEventsButtonController : Component
{
    const float SecondsBetweenLooks = 60;

    public Image eventImage = null!;
    public TextLabel title = null!, timerText = null!;
    public SceneObject timerContainer = null!;

    DateTime start, end;

    static DateTime Now => ServiceLocator.NowProvider.LocalNow;

    public void ApplyEvent(string eventName, Sprite eventImage, DateTime eventStartDate, DateTime eventEndDate, bool timer)
    {
        title.Text = PhraseLocalization.GetTranslationText("LB18_event_title") ?? "Labour day";
        this.eventImage.Sprite = eventImage;
        timerContainer.SetActive(timer);
        (start, end) = (eventStartDate, eventEndDate);
        StopAllRoutines();
        if (IsActiveAndEnabled)
            OnEnable();
    }

    /// <summary>Whether the second date lies before the first.</summary>
    public static bool HasPassed(DateTime fromDate, DateTime expireDate) => expireDate < fromDate;

    protected override void OnEnable() => StartRoutine(ShowTime());

    IEnumerator ShowTime()
    {
        while (timerContainer.ActiveSelf && !HasPassed(Now, end))
        {
            var (key, date) = start > Now ? ("available_in", start) : ("will_end_in", end);
            var left = date - Now;
            timerText.Text = $"{key.GetLocalization("").Trim()} {left.Days:00}{"day_letter".GetLocalization()} "
                + $"{left.Hours:00}{"hour_letter".GetLocalization()} {left.Minutes:00}{"minute_letter".GetLocalization()}";
            yield return new WaitForSeconds(SecondsBetweenLooks);
        }
    }
}
