namespace Zivazo;

/// <summary>A picture that changes with the season.</summary>
public sealed class ImageSkin
{
    public Image image = null!;
    public Sprite? defaultSprite;
    public List<SerializableTuple<SerializedDateTimeInterval, Sprite?>> overrides = [];
}

/// <summary>A picture whose material changes with the season.</summary>
public sealed class MaterialSkin
{
    public Image image = null!;
    public Material? defaultMaterial;
    public List<SerializableTuple<SerializedDateTimeInterval, Material?>> overrides = [];
}

/// <summary>The colour of the card table's buttons.</summary>
public sealed class ButtonColorSkin
{
    public TableScript? table;
    public Color defaultColor = Color.White;
    public SerializableTuple<SerializedDateTimeInterval, Color>? overrides;
}

/// <summary>
/// Dresses a screen for the season when it starts. The first open time window counts; a later one waits for the next start.
/// </summary>
public sealed class SkinController : Component
{
    public ImageSkin[]? skins;
    public MaterialSkin[] materialSkins = [];
    public ButtonColorSkin? buttonColorSkin;

    protected override void OnStart()
    {
        if (skins is null)
            return;
        var now = ServiceLocator.NowProvider.UtcNow;
        foreach (var skin in skins)
            if ((FindOpen(skin.overrides, now) ?? skin.defaultSprite) is { } sprite)
                skin.image.Sprite = sprite;
        foreach (var skin in materialSkins)
            if ((FindOpen(skin.overrides, now) ?? skin.defaultMaterial) is { } material)
                skin.image.Material = material;
        if (buttonColorSkin is { table: { IsDestroyed: false } table } colors)
            table.buttonsColor = colors.overrides is { } season && season.item1.IsInTimeWindow(now) ? season.item2 : colors.defaultColor;
    }

    static T? FindOpen<T>(List<SerializableTuple<SerializedDateTimeInterval, T?>> overrides, DateTime now) where T : class =>
        overrides.Find(season => season.item1.IsInTimeWindow(now)).item2;
}
