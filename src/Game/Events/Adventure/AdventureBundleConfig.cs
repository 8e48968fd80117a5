namespace Harbinet.Events.Adventure;

/// <summary>How an edition of the adventure looks.</summary>
public sealed class AdventureBundleConfig : BaseBundleConfig
{
    /// <summary>Builds the map, an <see cref="AdventureBackground"/>.</summary>
    public SceneTemplate backgroundTemplate = null!;

    /// <summary>The numbers of the steps, in their order.</summary>
    public GenericSpriteConfig numberSpriteConfig = new();

    public TableLook? table;
    public Sprite? attemptSprite, eventButtonSprite, eventCenterSprite, startInfoPopupSprite, step1InfoPopup;

    /// <summary>The traveller outside the map.</summary>
    public SceneTemplate characterAnimator = null!;

    public Color endsInColor = Color.White;
    public string infoSceneName = "";

    public SceneTemplate BackgroundTemplate => backgroundTemplate;
    public GenericSpriteConfig NumberSpriteConfig => numberSpriteConfig;
    public TableLook? Table => table;
    public Sprite? AttemptSprite => attemptSprite;
    public Sprite? EventButtonSprite => eventButtonSprite;
    public Sprite? EventCenterSprite => eventCenterSprite;
    public Sprite? StartInfoPopupSprite => startInfoPopupSprite;
    public Sprite? Step1InfoPopup => step1InfoPopup;
    public SceneTemplate CharacterAnimator => characterAnimator;
    public Color EndsInColor => endsInColor;
    public string InfoSceneName => infoSceneName;
}

public sealed class AdventureBundleDownloader : BaseBundleDownloader<AdventureBundleConfig>
{
    const string Prefix = "adventure_";
    const string DefaultSkin = "default";

    /// <summary>Known only once the adventure's data have come.</summary>
    public override string BundleAssetName => Prefix + (ServiceLocator.AdventureDataGetter.Skin ?? DefaultSkin);

    public override string DefaultBundleAssetName => Prefix + DefaultSkin;

    public override bool IsBundleDownloadNecessary => BundleAssetName.Length > 0;
}
