using Harbinet.Collections;

namespace Harbinet.Server.Collections;

/// <summary>What the designer writes in albums.json.</summary>
sealed class AlbumsFile
{
    public const string Name = "albums";

    /// <summary>The table-unlock points from which on stickers are found.</summary>
    public long opensAt;

    /// <summary>How likely a victory brings no sticker, one, two and so on.</summary>
    public int[] perVictory = [];

    public GiftEntry gift = new();
    public AlbumEntry[] albums = [];

    internal IEnumerable<AlbumEntry> InARow => albums.Where(static album => album.type == CollectionType.Division);

    internal string? ProblemOf(AlbumEntry album, GameServer server) =>
        album.stickers.Length == 0 || album.stickers.Distinct().Count() < album.stickers.Length ? "it needs stickers, each once"
        : album.stickers.Append(album.id).Any(static id => id == "" || id.Contains('.')) ? "no id is empty or holds a point"
        : !album.stickers.Contains(album.cover) ? "its cover shows one of its stickers"
        : !server.Feature<Prizes.PrizeBook>().Has(album.prize) ? $"there is no prize \"{album.prize}\""
        : (album.calendar == "") == (album.type == CollectionType.Special) ? "a special album, and no other, needs an entry of the calendar"
        : album.calendar != "" && !server.Feature<Calendar>().Has(album.calendar) ? $"the calendar has no \"{album.calendar}\""
        : null;
}

sealed class AlbumEntry
{
    public string id = "";
    public string cover = "";
    public string prize = "";
    public string[] stickers = [];

    /// <summary>For a special album: it is emptied with each edition.</summary>
    public string calendar = "";

    /// <summary>It is there only while an edition runs.</summary>
    public bool isTemporary;

    public CollectionType type;

    /// <summary>As a reward and as a configuration object call it.</summary>
    internal string TypeName => $"{type}".ToLowerInvariant();
}

sealed class GiftEntry
{
    /// <summary>So many of any kind fill it.</summary>
    public int stickers;

    public int everyHours;
    public string prize = "";
}
