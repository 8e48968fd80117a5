namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>The name of a screen, beside the top bar's back button.</summary>
    public static Element ScreenTitle(string title, bool hasCounters = true) =>
        WhiteText(title, 48, align: TextAlignment.CapitalLeft).Height(70).Named("screen-title")
            .At(new Vector2(0, 1), 156, -80, new Vector2(0, 0.5f))
            // Upright, the counters are near: two of them, or all three in a roomy bar.
            .Shaped((rect, isWide) => rect.SizeDelta = rect.SizeDelta with
            {
                X = !hasCounters ? 820
                    : isWide ? 540 : MathF.Min((ScreenShape.HasRoomyBar ? 74 : 310) + ScreenShape.SpareWidthUpright, 540),
            });

    /// <summary>A teal band on a line across the width, above a section of a long page. The title fills the band.</summary>
    public static Element SectionHeader(Element title) => Area(
        Fill(Theme.Mist.WithAlpha(0.2f)).Height(2),
        Picture("store/header").Size(620, 108).Scaled(0.66f).At(new Vector2(0.5f)).Containing(title.Fill(110, 8, 110, 0).Scaled(1.4f)));

    /// <summary>
    /// A count-down in gold on dark. Take its <see cref="TimerController"/> out and let it <see cref="CountDownTo"/> a date.
    /// </summary>
    public static Element TimerPill(float width = 220, string textBefore = "") =>
        Pill("dark", IconAndText("glyphs/clock", 30, Theme.Sun, WhiteText("", Theme.BodyText, color: Theme.Sun), gap: 10))
            .Size(width, 58).Named("timer")
            .With<TimerController>(timer => (timer.timeFormat, timer.preTimerSentence) = (TimeFormatType.Adaptive4Numbers, textBefore));

    /// <summary>Begins anew, in the first text below the timer.</summary>
    public static void CountDownTo(this TimerController timer, DateTime end)
    {
        timer.Initialize(end, reset: true);
        timer.StartTimer(timer.GetComponentInChildren<TextLabel>(includeInactive: true)!);
    }

    /// <summary>Begins anew, and counts unseen.</summary>
    public static void RingAt(this TimerController alarm, DateTime date)
    {
        alarm.Initialize(date, reset: true);
        alarm.StartTimer();
    }
}
