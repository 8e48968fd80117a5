using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Zivazo;

/// <summary>Texts by their keys, and what else is read from or written into texts.</summary>
public static partial class StringExtensions2
{
    /// <summary>In letters. Servers word both texts and names: a few thousand places for a long name would fill the memory.</summary>
    const int LongestFilled = 1_000_000;

#nullable disable annotations
    /// <summary>
    /// The text behind a localization key, with the arguments filled in. Labels take a missing one for an empty text:
    /// it is null without arguments and empty with some.
    /// </summary>
    public static string GetLocalization(this string key, params object[] args)
#nullable restore annotations
    {
        if (string.IsNullOrEmpty(key) || args is null || Array.IndexOf(args, null) >= 0)
            return "";
        var text = PhraseLocalization.GetTranslationText(key);
        if (args.Length == 0)
            return text!;
        return string.IsNullOrEmpty(text) ? "" : text.FillIn("", args);
    }

    /// <summary>Fills the arguments into a text. One whose places don't fit them is reported and gives the fallback instead.</summary>
    public static string FillIn(this string text, string fallback, params ReadOnlySpan<object?> args)
    {
        try
        {
            return !EndlessPlace().IsMatch(text)
                ? new StringBuilder(text.Length, LongestFilled).AppendFormat(CultureInfo.CurrentCulture, text, args).ToString()
                : throw new FormatException("A place in a text is hundreds of letters long.");
        }
        catch (Exception error) when (error is FormatException or ArgumentOutOfRangeException)
        {
            ExceptionHandler.HandleException(error);
            return fallback;
        }
    }

    public static bool IsPopupName(this string? sceneName) => EndsWith(sceneName, "popup");

    public static bool IsPanelName(this string? sceneName) => EndsWith(sceneName, "panel");

    static bool EndsWith(string? sceneName, string kind) => sceneName?.EndsWith(kind, StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>"hELLO" gives "Hello".</summary>
    public static string FirstCharToUpper(this string? text) => string.IsNullOrEmpty(text)
        ? ""
        : text[..1].ToUpperInvariant() + text[1..].ToLowerInvariant();

    /// <summary>A date as the server writes it, in UTC; an empty text gives the minimum date.</summary>
    public static DateTime ToDateTime(this string? text) => DateTimeUtils.ParseStringToDate(text, "O");

    /// <summary>What a factor adds: 1.5 gives "50%".</summary>
    public static string MultiplierToPercentage(this float factor)
    {
        Log.Info($"[EXTENSION] Parsing multiplier factor to percentage. Provided Vale {factor}");
        return string.Format(CultureInfo.CurrentCulture, "{0:F0}%", (factor - 1) * 100);
    }

    /// <summary>Minutes in the largest unit that holds them without a rest: 2880 gives "2 d", 90 gives "90 m".</summary>
    public static string ParseDurationFromAmount(this long minutes) => minutes switch
    {
        < 1 => "",
        _ when minutes % 1440 == 0 => $"{minutes / 1440} d",
        _ when minutes % 60 == 0 => $"{minutes / 60} h",
        _ => $"{minutes} m",
    };

    /// <summary>An enumeration's value by its name or number; null when it has none like that.</summary>
    public static T? ToEnum<T>(this string? text, bool ignoreCase = false) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase, out var value) ? value : null;

    /// <summary>The number in "{0:D999999999}" would fill the memory before it comes into the text.</summary>
    [GeneratedRegex(@"\{[^{}]*[1-9]\d\d")]
    private static partial Regex EndlessPlace();
}
