using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

// What the game keeps inside a club's texts, and the records of the older calls.

/// <summary>The parts of a crest, by their places in the pack's lists. The league chooses what its frame is made of.</summary>
public sealed record ClubLogoData(int background = 0, int shape = 0, int symbol = 0, int league = 0) : ClubLogo;

/// <summary>The server's own: whatever a game sends of it is passed over.</summary>
public sealed class ZivazoClubCustomData : ClubCustomData
{
    public int xrStars;

    [Stored] List<ClubVanityItems> vanityItems = [];

    /// <summary>When the daily message was written, in the form "O".</summary>
    public string messageWrittenDate = "";

    public IReadOnlyList<ClubVanityItems> VanityItems
    {
        get => vanityItems;
        init => vanityItems = [.. value];
    }
}

/// <summary>An ornament that a club has for a while.</summary>
public sealed class ClubVanityItems
{
    [Stored] string expires = "", received = "";

    [Stored("type")] public string Type { get; init; } = "";
    [Stored("itemId")] public string ItemId { get; init; } = "";

    public DateTime Expires { get => DateOf(expires); init => expires = value.ToString("O"); }

    public DateTime Received { get => DateOf(received); init => received = value.ToString("O"); }

    static DateTime DateOf(string text) =>
        DateTime.TryParse(
            text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date)
            ? date
            : default;
}

/// <summary>A club in a list.</summary>
public sealed class ClubSearchItem
{
    public string id = "", name = "";
    public int members;
    public ClubLogoData? logo;
    public string description = "";
    public int stars;

    public ClubSearchItem() { }

    public ClubSearchItem(ClubData clubData)
    {
        (id, name, members, description) = (clubData.id, clubData.displayName, clubData.members.Count, clubData.description);
        (logo, stars) = (clubData.GetLogo<ClubLogoData>(), clubData.GetCustomData<ZivazoClubCustomData>()?.xrStars ?? 0);
    }
}

/// <summary>A club in the ranking by dishes.</summary>
public sealed class ClubLBDishesItem
{
    public int rank;
    public string id = "", name = "";
    public long dishes;
    public int members;
    public ClubLogoData? logo;
    public int xrStars;

    public int Stars => xrStars;
}

/// <summary>A member's request for an ingredient, with what has been given.</summary>
public sealed class IngredientRequest
{
    public string id = "", user_id = "", ingredient_id = "";

    /// <summary>How many it can take, and how many it has got.</summary>
    public int req_qty, qty;

    /// <summary>Without the name of its kind.</summary>
    public string IngredientId => ingredient_id[(ingredient_id.LastIndexOf('.') + 1)..];
}
