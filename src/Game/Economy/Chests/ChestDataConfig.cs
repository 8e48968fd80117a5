namespace Harbinet.Economy;

/// <summary>What is opened: a chest, a gift, or a packet of stickers.</summary>
public enum ContainerType { Chest, Gift, Miscellaneous }

/// <summary>Which row of looks a chest is taken from.</summary>
public enum ChestBundleType { Division, SuperTable, Grades }

/// <summary>Says which container the chest panel shows.</summary>
public sealed class ChestDataConfig
{
    /// <summary>The tier of the look: a division, a grade or the size of a gift.</summary>
    public int league;

    public ChestBundleData.AnimatorType animatorType;
    public ChestBundleData.ChestType type;
    public ContainerType containerType;

    /// <summary>For the chest model only; empty keeps its own.</summary>
    public string? materialName;

    public string? chestName;
    public ChestBundleType chestBundleType;
}
