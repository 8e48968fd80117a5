using System.Globalization;

namespace Zivazo;

public enum TimeFormatType
{
    AutoFormatLegacy = 0,
    Auto4Letters = 1,
    Auto6Letters = 2,
    Adaptive4Numbers = 3,
}

/// <summary>Remaining times as texts.</summary>
public static class TimeSpanExtension
{
    public static char DayLetter => Letter("day_letter", 'd');
    public static char HourLetter => Letter("hour_letter", 'h');
    public static char MinuteLetter => Letter("minute_letter", 'm');
    public static char SecondLetter => Letter("second_letter", 's');

    public static string ToTimerFormat(this TimeSpan span, TimeFormatType formatType) => formatType switch
    {
        TimeFormatType.AutoFormatLegacy =>
            Math.Abs(span.TotalSeconds) > 86400 ? span.ToExplicitTime() : span.ToExplicitTimeWithoutLetters(),
        TimeFormatType.Auto4Letters => span.ToAutoFormat4WithLettersCap24(),
        TimeFormatType.Auto6Letters => span.ToExplicitTime(),
        TimeFormatType.Adaptive4Numbers => span.ToAdaptive4NumbersNoCap(),
        _ => throw new ArgumentOutOfRangeException(nameof(formatType), formatType, "No such form of a remaining time."),
    };

    /// <summary>27:05:09, with all hours.</summary>
    public static string ToExplicitTimeWithoutLetters(this TimeSpan span) =>
        Write($"{(long)span.TotalHours:D2}:{span.Minutes:D2}:{span.Seconds:D2}");

    /// <summary>2d 05h 07m, 3h 05m 09s, 15m 09s, 7s.</summary>
    public static string ToExplicitTime(this TimeSpan span) => span.Duration() switch
    {
        { TotalDays: >= 1 } => Write($"{(long)span.TotalDays:D1}{DayLetter} {span.Hours:D2}{HourLetter} {span.Minutes:D2}{MinuteLetter}"),
        { TotalHours: >= 1 } => Write($"{span.Hours}{HourLetter} {span.Minutes:D2}{MinuteLetter} {span.Seconds:D2}{SecondLetter}"),
        { TotalMinutes: >= 1 } => Write($"{span.Minutes}{MinuteLetter} {span.Seconds:D2}{SecondLetter}"),
        _ => Write($"{span.Seconds}{SecondLetter}"),
    };

    /// <summary>Never more than a day: 24H 00M, 3h 05m, 15m 09s.</summary>
    public static string ToAutoFormat4WithLettersCap24(this TimeSpan span) => span.Duration() switch
    {
        { TotalDays: >= 1 } => "24H 00M",
        { TotalHours: >= 1 } => Write($"{span.Hours}{HourLetter} {span.Minutes:D2}{MinuteLetter} "),
        _ => span.ToExplicitTime(),
    };

    /// <summary>2d 05h, 3h 05m, 15m 09s.</summary>
    public static string ToAdaptive4NumbersNoCap(this TimeSpan span) => span.Duration().TotalDays >= 1
        ? Write($"{(long)span.TotalDays:D1}{DayLetter} {span.Hours:D2}{HourLetter} ")
        : span.ToAutoFormat4WithLettersCap24();

    /// <summary>Within the day: 03:05:09.</summary>
    public static string ToHHMMSS(this TimeSpan span) => Write($"{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}");

    public static string ToMMSS(this TimeSpan span) => Write($"{(long)span.TotalMinutes:D2}:{span.Seconds:D2}");

    public static string ToDDHHMM(this TimeSpan span) => Write(
        $"{span.Days:D1}{"day_letter".GetLocalization()} {span.Hours:D2}{"hour_letter".GetLocalization()} {span.Minutes:D2}{"minute_letter".GetLocalization()}");

    static string Write(FormattableString text) => text.ToString(CultureInfo.CurrentCulture);

    static char Letter(string phrase, char fallback) =>
        PhraseLocalization.GetTranslationText(phrase) is { Length: > 0 } text ? text[0] : fallback;
}
