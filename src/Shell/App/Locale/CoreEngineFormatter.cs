using System.Globalization;

namespace Harbinet.FoundationEngine;

/// <summary>Writes amounts the way the player's language does.</summary>
public static class CoreEngineFormatter
{
    const string UnknownCulture = "zz-US";

    static (DeviceLanguage Language, CultureInfo Culture)? known;

    static CultureInfo Culture
    {
        get
        {
            var language = Application.Language;
            if (known is not { } last || last.Language != language)
            {
                // No catalogue has the unknown culture; under that name digits would not even be grouped.
                known = last = (language, CultureInfo.GetCultureInfo(LanguageTable.Of(language).Formatter ?? "en-US"));
            }

            return last.Culture;
        }
    }

    /// <summary>With group separators and without decimals.</summary>
    public static string FormatNumber(long number) => number.ToString("n0", Culture);

    /// <summary>With two decimals and without a currency.</summary>
    public static string FormatPrice(decimal price) => price.ToString("F2", Culture);

    /// <summary>A number from 0 to 100, with two decimals and its sign.</summary>
    public static string FormatPercentage(float percentage) => (percentage / 100.0).ToString("P2", Culture);

    public static string ToCountryCode(DeviceLanguage language) => LanguageTable.Of(language).Formatter ?? UnknownCulture;

    /// <summary>Whole thousands, millions or billions with a letter.</summary>
    public static string FormatNumberK(long number, string k = "K", string m = "M", string b = "B") => number switch
    {
        >= 1_000_000_000 => $"{number / 1_000_000_000}{b}",
        >= 1_000_000 => $"{number / 1_000_000}{m}",
        >= 1_000 => $"{number / 1_000}{k}",
        _ => $"{number}",
    };

    /// <summary>From a billion on, whole billions with the word behind the localization key.</summary>
    public static string FormatNumberMilliard(long number, string milliardKey = "milliard") =>
        number < 1_000_000_000 ? FormatNumber(number) : $"{number / 1_000_000_000}{milliardKey.GetLocalization()}";
}

/// <summary>For example the experience that belongs to a level.</summary>
public readonly record struct IntRange(int Min, int Max);
