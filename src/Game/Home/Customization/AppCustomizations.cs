using R3;

namespace Harbinet.App;

/// <summary>Dresses its object as the home's pack says, and anew when that becomes another.</summary>
public abstract class BaseAppCustomizationBehaviour : Component
{
    public SceneEvent customizationDone = new();

    /// <summary>The pack has nothing for this object, or there is no pack.</summary>
    public SceneEvent noCustomization = new();

    bool _customized;
    BundleAppCustomizationConfig? _lastBundleConfig;
    IDisposable? _disposable;

    protected abstract bool IsAssetValid(BundleAppCustomizationConfig config);

    protected abstract void SetUpCustomization(BundleAppCustomizationConfig config);

    protected virtual void ClearCustomization() { }

    protected override void OnEnable() =>
        _disposable = ServiceLocator.HomeBundleInitializer.ObserveBundleDownload().Prepend("").Subscribe(_ => CheckCustomization());

    protected override void OnDisable() => _disposable?.Dispose();

    void CheckCustomization()
    {
        var config = ServiceLocator.HomeBundleInitializer.BundleConfig;
        if (config != _lastBundleConfig)
        {
            Log.Info($"[{GetType().Name}] Bundle config changed from {_lastBundleConfig} to {config}");
            if (_lastBundleConfig is not null)
                ClearCustomization();
            (_customized, _lastBundleConfig) = (false, config);
        }

        if (_customized)
            return;
        _customized = config is not null;
        if (config is null || !IsAssetValid(config))
        {
            noCustomization.Invoke();
            return;
        }

        SetUpCustomization(config);
        customizationDone.Invoke();
    }
}

/// <summary>Dresses its object by building templates of the pack below it.</summary>
public abstract class BaseAppCustomizationSceneObjectInstantiator : BaseAppCustomizationBehaviour
{
    /// <summary>What is built fills this object.</summary>
    public bool setExtended;

    /// <summary>What is built lies behind the object's other children.</summary>
    public bool setAsFirstSibling;

    readonly List<SceneObject> _instantiatedObjects = [];

    protected void InstantiateCustomTemplate(SceneTemplate? template)
    {
        if (template?.Build(Transform) is not { } built)
            return;
        _instantiatedObjects.Add(built);
        if (setAsFirstSibling)
            built.Transform.SiblingIndex = 0;
        if (setExtended)
            built.RectTransform!.Stretch();
    }

    protected override void ClearCustomization()
    {
        _instantiatedObjects.ForEach(Destroy);
        _instantiatedObjects.Clear();
    }
}

/// <summary>The home's way to the tables.</summary>
public sealed class HomeChooseTableCustomization : BaseAppCustomizationSceneObjectInstantiator
{
    protected override bool IsAssetValid(BundleAppCustomizationConfig config) => config.playButtonTemplate is not null;

    protected override void SetUpCustomization(BundleAppCustomizationConfig config) => InstantiateCustomTemplate(config.playButtonTemplate);
}

/// <summary>What hangs over the home in a season or an event, in the place of its lanterns.</summary>
public sealed class GarlandCustomization : BaseAppCustomizationBehaviour
{
    const string WithLanterns = "table/home", WithoutLanterns = "table/home-bare";

    Image garland = null!;
    Backdrop home = null!;

    /// <summary>With the home's picture behind it. Across it hangs less deep, since buttons begin higher there.</summary>
    public static Element Build() => Area().With<GarlandCustomization>(static it => it.Transform.Build(
        Backdrop(WithLanterns).Out<Backdrop>(picture => it.home = picture),
        Fill(Color.White).Top(300).Out<Image>(image => (it.garland = image).ImageType = ImageType.Tiled).Hidden()
            .Shaped(static (shown, isWide) => (shown.SizeDelta, shown.GetComponent<Image>()!.PixelsPerUnitMultiplier) =
                isWide ? (new Vector2(0, 214), 1.4f) : (new Vector2(0, 300), 1))));

    protected override bool IsAssetValid(BundleAppCustomizationConfig config) => config.garland is not null;

    protected override void SetUpCustomization(BundleAppCustomizationConfig config)
    {
        garland.Sprite = config.garland;
        Hang(isShown: true);
    }

    protected override void ClearCustomization() => Hang(isShown: false);

    void Hang(bool isShown)
    {
        garland.SceneObject.SetActive(isShown);
        home.Key = isShown ? WithoutLanterns : WithLanterns;
        home.FindPlace();
    }
}

/// <summary>Gives the image on its object the pack's sprite of a name. That stays until another pack has one.</summary>
public sealed class SpriteSubstitutionCustomization : BaseAppCustomizationBehaviour
{
    public string imageName = "";

    protected override bool IsAssetValid(BundleAppCustomizationConfig config) =>
        GetComponent<Image>() is not null && config.GetSprite(imageName) is not null;

    protected override void SetUpCustomization(BundleAppCustomizationConfig config) =>
        GetComponent<Image>()!.Sprite = config.GetSprite(imageName);
}
