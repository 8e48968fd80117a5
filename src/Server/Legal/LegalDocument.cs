using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Harbinet.Server.Legal;

/// <summary>
/// A text that players accept, in each language. The files in "legal/" are plain text: "# " begins the title, "## " a heading, "- " an
/// item of a list, and each other line is a paragraph. One line says which version it is; a new one asks every player again.
/// </summary>
sealed partial class LegalDocument
{
    readonly Dictionary<string, byte[]> pages = [];
    readonly string address;

    /// <param name="address">Up to the language.</param>
    public LegalDocument(string folder, string name, string address)
    {
        this.address = address;
        foreach (var path in Directory.EnumerateFiles(folder, $"{name}.*.txt").Order(StringComparer.Ordinal))
        {
            var (language, text) = (Path.GetFileName(path).Split('.')[1], File.ReadAllText(path));
            var version = VersionLine().Match(text).Groups[1].Value;
            if (version == "" || (Version != "" && version != Version))
                throw new ServerStartException($"The text {path} needs a line like \"Version 1\", the same in every language.");
            (Version, Modified) = (version, File.GetLastWriteTimeUtc(path));
            pages.Add(language, Encoding.UTF8.GetBytes(PageOf(text, language)));
        }

        if (!pages.ContainsKey(DefaultLanguage))
            throw new ServerStartException($"The folder {folder} has no {name}.{DefaultLanguage}.txt.");
    }

    public string Version { get; } = "";

    public DateTime Modified { get; }

    static string DefaultLanguage => "en";

    /// <summary>Nothing for a language that it isn't written in.</summary>
    public byte[]? In(string language) => pages.GetValueOrDefault(language);

    /// <summary>With the version that is shown there, which the acceptance names.</summary>
    /// <param name="page">Where whoever runs the server has it instead.</param>
    public string AddressIn(string language, string page = "") =>
        $"{(page == "" ? $"{address}/{(pages.ContainsKey(language) ? language : DefaultLanguage)}.html" : page)}{Fragment}{Version}";

    public static string VersionIn(string address) => address.Split(Fragment) is [_, { Length: <= 32 } version] ? version : "";

    const string Fragment = "#version-";

    static string PageOf(string text, string language)
    {
        var body = new StringBuilder();
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var (tag, from) =
                line.StartsWith("## ") ? ("h2", 3) : line.StartsWith("# ") ? ("h1", 2) : line.StartsWith("- ") ? ("li", 2) : ("p", 0);
            body.Append($"<{tag}>{WebUtility.HtmlEncode(line[from..])}</{tag}>\n");
        }

        return $"""
            <!doctype html>
            <html lang="{language}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
            <style>body {"{"} max-width: 40em; margin: 2em auto; padding: 0 1em; font: 1.1em/1.5 sans-serif {"}"}</style></head>
            <body>
            {body}</body></html>
            """;
    }

    [GeneratedRegex(@"^Version (\S+)\s*$", RegexOptions.Multiline)]
    private static partial Regex VersionLine();
}
