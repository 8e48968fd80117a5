namespace Harbinet.App;

/// <summary>Lays the pack's pattern over the room, and its pictures in the room's place behind the panels that it names.</summary>
public sealed class BackgroundMaterialCustomization : BaseAppCustomizationBehaviour
{
    /// <summary>Of two entries for one panel the later counts.</summary>
    public List<BackgroundCustomizationParams> customizationParamsList = [];

    public Image picture = null!;
    public Image pattern = null!;

    string panel = "";

    /// <summary>The parts that this dresses, to lie over the room.</summary>
    public static Element Build() => Area().With<BackgroundMaterialCustomization>(it => it.Transform.Build(
        Fill(Theme.InShade).Out<Image>(built => it.picture = built)
            .With<AspectRatioFitter>(static fitter => fitter.AspectMode = AspectMode.EnvelopeParent).Hidden(),
        Fill(Color.White).Out<Image>(built => (it.pattern = built).ImageType = ImageType.Tiled).Hidden()));

    public void EnableCustomizationById(string id, DateTime? untilDate)
    {
        if (customizationParamsList.Find(entry => entry.id == id) is not { enabled: false } entry)
            return;
        (entry.enabled, entry.UntilDate) = (true, untilDate);
        Show();
    }

    protected override bool IsAssetValid(BundleAppCustomizationConfig config) =>
        config.backgroundPattern is not null || config.secondaryBackground is not null;

    protected override void SetUpCustomization(BundleAppCustomizationConfig config)
    {
        customizationParamsList.AddRange(config.secondaryBackgroundSceneNames
            .Select(name => new BackgroundCustomizationParams { sceneNameToApply = name, fadeTexture = config.secondaryBackground }));
        customizationParamsList.AddRange(
            config.backgroundCustomizationParamsArray.Where(static entry => entry.enabled || entry.id.Length > 0));
        if (config.backgroundPattern is not null)
            Put(pattern, config.backgroundPattern);
        Show();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnActiveSceneChanged(Scene? former, Scene active)
    {
        if (!active.IsPanel())
            return;
        panel = active.Name;
        Show();
    }

    void Show()
    {
        var entry = customizationParamsList.FindLast(each => each.sceneNameToApply == panel);
        var shown = entry is { enabled: true } && !(ServiceLocator.NowProvider.UtcNow > entry.UntilDate) ? entry.fadeTexture : null;
        if (shown is not null)
            picture.GetComponent<AspectRatioFitter>()!.AspectRatio = shown.Rect.Width / shown.Rect.Height;
        Put(picture, shown);
    }

    static void Put(Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.SceneObject.SetActive(sprite is not null);
    }
}
