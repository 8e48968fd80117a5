namespace Harbinet.Players;

/// <summary>The pictures of the medals, by season, material and size.</summary>
public sealed class MedalsBundleConfig : GenericDataBundleConfig<SeasonMedals>
{
    public Sprite? defaultMedalSprite;

    public Sprite? DefaultMedalSprite => defaultMedalSprite;

    public SeasonMedals? this[Season season] => dataList.Find(entry => entry.season == season);

    /// <summary>The default picture where there is none of its own.</summary>
    public Sprite? PictureOf(Season season, MedalMaterialType material, MedalType type) =>
        this[season]?[material]?[type] ?? defaultMedalSprite;
}

public sealed class SeasonMedals
{
    public Season season;
    public MaterialMedals[] materialMedals = [];

    public MaterialMedals? this[MedalMaterialType material] => Array.Find(materialMedals, entry => entry.material == material);
}

public sealed class MaterialMedals
{
    public MedalMaterialType material;
    public Dictionary<MedalType, Sprite> medalSprites = [];

    public Sprite? this[MedalType type] => medalSprites.GetValueOrDefault(type);
}

public sealed class MedalsBundleDownloader : BaseBundleDownloader<MedalsBundleConfig>
{
    public override string BundleAssetName => "medals_bundle_config";
}
