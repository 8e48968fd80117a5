using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Harbinet.App;

/// <summary>The game's own durations, in whole seconds: 4h, 1d12h, -2m. Unlike the backend's, a wrong one is an error.</summary>
public static partial class Duration
{
    public const long Second = 1;
    public const long Minute = 60;
    public const long Hour = 60 * Minute;
    public const long Day = 24 * Hour;
    public const long Week = 7 * Day;

    static readonly OrderedDictionary<string, long> durations =
        new() { ["s"] = Second, ["m"] = Minute, ["h"] = Hour, ["d"] = Day, ["w"] = Week };
    static readonly string[] durationKeys = [.. durations.Keys.Reverse()];

    /// <summary>Only a sign before the whole text counts.</summary>
    public static long Parse(string text)
    {
        ArgumentOutOfRangeException.ThrowIfZero(text.Length);
        var total = 0L;
        foreach (Match pair in NumberAndUnit().Matches(text))
        {
            if (!durations.TryGetValue(pair.Groups[2].Value.ToLowerInvariant(), out var unit))
                throw new FormatException("invalid unit: " + pair.Groups[2].Value);
            total += Math.Abs(long.Parse(pair.Groups[1].ValueSpan, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)) * unit;
        }

        return text[0] == '-' ? -total : total;
    }

    public static TimeSpan ParseToTimeSpan(string text) => TimeSpan.FromSeconds(Parse(text));

    public static DateTime AddDuration(DateTime date, string text) => date + ParseToTimeSpan(text);

    public static string ToString(long seconds)
    {
        if (seconds == 0)
            return "0s";
        var text = new StringBuilder(seconds < 0 ? "-" : "");
        var left = Math.Abs(seconds);
        foreach (var unit in durationKeys)
            if (Math.DivRem(left, durations[unit], out left) is > 0 and var count)
                text.Append(count).Append(unit);
        return text.ToString();
    }

    /// <summary>A number begins where none ends: looked at from each digit anew, a million of a server's would take minutes.</summary>
    [GeneratedRegex(@"(?<![\-\+\d\.])([\-\+\d\.]+)([a-z]+)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex NumberAndUnit();
}
