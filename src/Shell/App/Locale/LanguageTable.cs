/*
 * Maps the device's language to a culture for numbers, a country and a culture for the help desk,
 * for the formatter, the country lookup and HBApplication. Of is the way in, and it returns an
 * entry even for a language that the table lacks. Callers supply their own fallback where a
 * culture is null.
 */
using static Harbinet.Engine.DeviceLanguage;

namespace Harbinet.FoundationEngine;

/// <summary>What follows from the language of the device.</summary>
static class LanguageTable
{
    /// <param name="Formatter">The culture that writes numbers.</param>
    /// <param name="Country">The player's country while nothing better is known.</param>
    /// <param name="Application">The culture in which the help desk answers.</param>
    public sealed record Entry(string? Formatter, string Country = "IT", string? Application = null);

    /// <summary>
    /// Arguments left out take the record's defaults: Japanese gives "ja-JP", country "IT" and no
    /// help desk culture. The two cultures may differ, as for Portuguese, with "pt-PT" for numbers
    /// and "pt-BR" for the help desk. A language entered twice would not fail; the later entry
    /// would win.
    /// </summary>
    static readonly Dictionary<DeviceLanguage, Entry> Entries = new()
    {
        [Afrikaans] = new("af-ZA"),
        [Arabic] = new("ar-SA"),
        [Basque] = new("eu-ES"),
        [Belarusian] = new("be-BY"),
        [Bulgarian] = new("bg-BG", "BG"),
        [Catalan] = new("ca-ES"),
        [Chinese] = new("zh-CN"),
        [Czech] = new("cs-CZ", "CZ"),
        [Danish] = new("da-DK", "DK"),
        [Dutch] = new("nl-NL", "NL"),
        [English] = new("en-US", "US", "en-US"),
        [Estonian] = new("et-EE", "EE"),
        [Faroese] = new("fo-FO"),
        [Finnish] = new("fi-FI", "FI"),
        [French] = new("fr-FR", "FR", "fr-FR"),
        [German] = new("de-DE", "DE"),
        [Greek] = new("el-GR", "GR"),
        [Hebrew] = new("he-IL"),
        [Hungarian] = new("hu-HU", "HU"),
        [Icelandic] = new("is-IS"),
        [Indonesian] = new("id-ID"),
        [Italian] = new("it-IT", "IT", "it-IT"),
        [Japanese] = new("ja-JP"),
        [Korean] = new("ko-KR"),
        [Latvian] = new("lv-LV", "LV"),
        [Lithuanian] = new("lt-LT", "LT"),
        [Norwegian] = new("no-NO"),
        [Polish] = new("pl-PL", "PL"),
        [Portuguese] = new("pt-PT", "PT", "pt-BR"),
        [Romanian] = new("ro-RO", "RO"),
        [Russian] = new("ru-RU"),
        [SerboCroatian] = new("sr-RS"),
        [Slovak] = new("sk-SK", "SK"),
        [Slovenian] = new("sl-SI", "SI"),
        [Spanish] = new("es-ES", "ES"),
        [Swedish] = new("sv-SE", "SE"),
        [Thai] = new("th-TH"),
        [Turkish] = new("tr-TR"),
        [Ukrainian] = new("uk-UA"),
        [Vietnamese] = new("vi-VN"),
    };

    /// <summary>
    /// The one entry without a Formatter, by which callers can tell an unknown language; its
    /// country is still "IT".
    /// </summary>
    static readonly Entry Other = new(null);

    public static Entry Of(DeviceLanguage language) => Entries.GetValueOrDefault(language, Other);
}
