using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Harbinet.Support;

namespace Harbinet.App;

/// <summary>A picture of a pack. In a few lines, its parts can show each other so often that it is never drawn.</summary>
static partial class PackPicture
{
    /// <summary>The game's own need 14.</summary>
    const int Deepest = 100;

    /// <summary>In letters, with each part as often as it is shown. The game's own need less than half a million.</summary>
    const long Longest = 20_000_000;

    /// <exception cref="AssetBundleException">It would hold up the game, or end it.</exception>
    public static void Check(string path)
    {
        using var file = File.OpenRead(path);
        // Many drawing programs name a description of the format in another place, which nobody has to read.
        using var reader = XmlReader.Create(file, new() { DtdProcessing = DtdProcessing.Parse, XmlResolver = null });
        var picture = XElement.Load(reader);
        var named = picture.DescendantsAndSelf().ToLookup(static part => part.Attribute("id")?.Value);
        var parts = picture.DescendantsAndSelf().ToDictionary(static part => part, part => (
            Length: 100 + part.Attributes().Sum(static it => it.Value.Length),
            Shown: part.Attributes().SelectMany(static it => Reference().Matches(it.Value))
                .Select(it => named[it.Groups[1].Value].FirstOrDefault()).OfType<XElement>().Concat(part.Elements()).ToArray()));
        var length = 0L;
        if (!IsDrawn(picture, 0) || !picture.DescendantsAndSelf().Attributes().All(IsReasonable))
            throw new AssetBundleException($"Nobody could draw '{Path.GetFileName(path)}'.");

        bool IsDrawn(XElement part, int depth) => depth <= Deepest && (length += parts[part].Length) <= Longest
            && Array.TrueForAll(parts[part].Shown, shown => IsDrawn(shown, depth + 1));
    }

    /// <summary>Photographs within it are measured like any others.</summary>
    static bool IsReasonable(XAttribute it) => !it.Value.StartsWith("data:", StringComparison.OrdinalIgnoreCase)
        || PictureHeader.Read(Convert.FromBase64String(it.Value[(it.Value.IndexOf(',') + 1)..])) is { IsReasonable: true };

    [GeneratedRegex("""#([^\s"');]+)""")]
    private static partial Regex Reference();
}
