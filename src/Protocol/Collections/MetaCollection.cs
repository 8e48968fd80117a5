using Zivazo;

namespace Harbinet.Collections;

/// <summary>An album and the stickers that belong in it.</summary>
[ConfigType("collection")]
public class MetaCollection : ConfigObject
{
    public string id = "";

    /// <summary>The name of a <see cref="CollectionType"/>.</summary>
    public string type = "";

    /// <summary>The sticker whose picture is on the cover.</summary>
    public string bookCollectibleId = "";

    /// <summary>Is filled next when this one is full.</summary>
    public string willUnlockCollectionId = "";

    public string isLockedByCollectionId = "";

    /// <summary>The name of the prize for filling it.</summary>
    public string completedPrizeVgShortCode = "";

    /// <summary>The stickers' ids, in the order of its pages.</summary>
    public string[] collectibles = [];

    /// <summary>It is emptied again and again.</summary>
    public bool isResettable;

    /// <summary>It is there only between the dates, which are empty for any other.</summary>
    public bool isTemporary;

    public string startDate = "", extractionEndDate = "", redeemableEndDate = "";
    public bool isSeasonal;
}

/// <summary>One of the albums that are filled one after the other.</summary>
[ConfigType("division")]
public sealed class MetaCollectionDivision : MetaCollection;

[ConfigType("special")]
public sealed class MetaCollectionSpecial : MetaCollection;

/// <summary>The rules of all albums together, and of the gift for stickers of any kind.</summary>
[ConfigType("collectible")]
public sealed class MetaCollectionGeneric : ConfigObject
{
    /// <summary>So many stickers fill the gift.</summary>
    public int collectedForRedeem;

    /// <summary>From one gift to the next.</summary>
    public int redeemCollectedDisabledHours;

    public string vgCollectedPrizeShortCode = "";
    public string firstDivisionCollectionId = "", lastDivisionCollectionId = "";
    public bool isActive;

    public int CollectedTarget => collectedForRedeem;

    public string CollectedPrizeShortCode => vgCollectedPrizeShortCode;
}

public enum CollectionType
{
    /// <summary>One of these is filled at a time.</summary>
    Division = 0,

    /// <summary>Its stickers are lost at a date.</summary>
    Special = 1,

    /// <summary>Its prize takes one copy of each sticker.</summary>
    Event = 2,
}
