using Zivazo;

namespace Harbinet.Home;

/// <summary>An announcement, perhaps with a button that opens a scene, takes a gift or opens a web page.</summary>
public class News
{
    public string id = "";

    /// <summary>A file among the content server's news pictures. Where its name has a "{0}", each language has a file of its own.</summary>
    public string imageId = "";

    /// <summary>The lowest version of the game that may show it.</summary>
    public string? versionRequired;

    public Phrase titleKey = new();
    public Phrase descriptionKey = new();
    public Phrase buttonKey = new();
    public string? navigationScene;
    public string? purchasableId;
    public NewsSchedule schedule = new();
    public string? externalLink;

    /// <summary>Higher ones come first.</summary>
    public int priority;

    /// <summary>It opens by itself on the home, until it was seen <see cref="autoOpenings"/> times.</summary>
    public bool startOpened;

    public int autoOpenings;

    public bool HasRedeemablePurchasable => !string.IsNullOrWhiteSpace(purchasableId);

    /// <param name="language">Two letters.</param>
    public string ImageIn(string language) => imageId.Replace("{0}", language, StringComparison.Ordinal);

    /// <param name="contentAddress">The pattern of the content packs' addresses.</param>
    public static string ImageAddress(string contentAddress, string imageId) =>
        $"{contentAddress[..contentAddress.IndexOf("{0}", StringComparison.Ordinal)]}NewsImages/{imageId}";
}

/// <summary>Dates in ISO 8601; each has two spellings.</summary>
public sealed class NewsSchedule
{
    public string? from, to, start, end, id;
}

public sealed class NewsData
{
    public const string Module = "News";

    public News[]? news;
}
