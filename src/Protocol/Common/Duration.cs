using System.Globalization;
using System.Text.RegularExpressions;

namespace Harbinet.Sorvel;

/// <summary>Durations as the backend writes them: 90s, 1.5h, -1d12h. The sizes are in milliseconds.</summary>
public static partial class Duration
{
    public const int Nanosecond = 0;
    public const int Microsecond = 0;
    public const int Millisecond = 1;
    public const int Second = 1000;
    public const int Minute = 60 * Second;
    public const int Hour = 60 * Minute;
    public const int Day = 24 * Hour;
    public const int Week = 7 * Day;

    static readonly Dictionary<string, int> UnitMap = new()
    {
        ["ns"] = Nanosecond,
        ["us"] = Microsecond,
        ["\u00b5s"] = Microsecond,
        ["\u03bcs"] = Microsecond,
        ["ms"] = Millisecond,
        ["s"] = Second,
        ["m"] = Minute,
        ["h"] = Hour,
        ["d"] = Day,
        ["w"] = Week,
    };

    /// <summary>Never fails: what can't be read counts as nothing. Only a sign before the whole text counts.</summary>
    public static TimeSpan Parse(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return TimeSpan.Zero;

        var sum = 0f;
        foreach (Match pair in NumberAndUnit().Matches(text))
            if (float.TryParse(pair.Groups[1].ValueSpan, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
                && UnitMap.TryGetValue(pair.Groups[2].Value, out var unit))
                sum += MathF.Abs(number) * unit;
        // Asked this way round, a sum that is no number counts as nothing, too.
        if (!(sum < TimeSpan.MaxValue.TotalMilliseconds))
            return TimeSpan.Zero;
        return TimeSpan.FromMilliseconds(text[0] == '-' ? -MathF.Floor(sum) : MathF.Floor(sum));
    }

    /// <summary>A number begins where none ends: looked at from each digit anew, a million of a server's would take minutes.</summary>
    [GeneratedRegex(@"(?<![\-+\d.])([\-+\d.]+)([a-z\u00b5\u03bc]+)")]
    private static partial Regex NumberAndUnit();
}
