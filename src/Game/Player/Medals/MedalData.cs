namespace Harbinet.Players;

/// <summary>A medal's size.</summary>
public enum MedalType
{
    None = 0,
    Small = 1,
    Medium = 2,
    Large = 3,
}

public enum MedalMaterialType
{
    Bronze = 0,
    Silver = 1,
    Gold = 2,
}

/// <summary>A medal of one season. The default value is no medal.</summary>
/// <param name="Id">The id of its item in the inventory.</param>
public readonly record struct MedalData(
    string? Id, MedalType Type, int Year, Season Season, MedalMaterialType Material, Sprite? Sprite, string? NameKey)
{
    public string LocalizedName => (NameKey ?? "").GetLocalization() ?? "";

    public string LocalizedSeason => $"seasons_{Season.ToString().ToLowerInvariant()}".GetLocalization();

    public string RomanNumber => new('I', (int)Type);

    public string FullName => $"{LocalizedName} {RomanNumber}";

    /// <summary>What stands in the place of a medal that isn't won yet.</summary>
    public static MedalData GetDefault(Season season, MedalMaterialType material) =>
        new(null, MedalType.None, 0, season, material, ServiceLocator.MedalsBundleConfig.PictureOf(season, material, MedalType.None), null);

    public override string ToString() => $"[MedalData] Type: {Type}, Year: {Year}, Season: {Season}";
}
