namespace Zivazo;

/// <summary>How the tables look: by material, and by name for those that have none or want another place.</summary>
public sealed class TableGraphicConfig
{
    public TableGraphics[] tables =
    [
        new(DivisionMaterial.Wood, "wood", "C98F58", new("village-square")),
        new(DivisionMaterial.Bronze, "bronze", "E0955F", new("old-harbour", "rust")),
        new(DivisionMaterial.Silver, "silver", "D5DEEA", new("orange-grove", "slate")),
        new(DivisionMaterial.Gold, "gold", "FFD25A", new("lantern-court", "ochre")),
        new(DivisionMaterial.Sapphire, "sapphire", "6FA2FF", new("river-boat", "sapphire")),
        new(DivisionMaterial.Ruby, "ruby", "F4687A", new("night-train", "ruby")),
        new(DivisionMaterial.Emerald, "emerald", "57D99A", new("glass-house", "emerald")),
        new(DivisionMaterial.Amethyst, "amethyst", "BC8CF5", new("lavender-hill", "amethyst")),
        new(DivisionMaterial.Diamond, "diamond", "C9F4FF", new("grand-palace", "midnight")),
        new(DivisionMaterial.MonthlyPass, "monthly-pass", "F58FD0", new("winter-lodge", "rose")),
    ];

    public TableGraphics fallbackTable = new(DivisionMaterial.Default, null, "FFE9B8", new("reading-room"));

    /// <summary>By the "prefabType" of a table's graphics.</summary>
    readonly Dictionary<string, TableLook> namedLooks = new()
    {
        ["video"] = new("sunny-garden", "olive"),
        ["expert"] = new("city-rooftops", "midnight"),
        ["super"] = new("palm-cove", "rose"),
    };

    public TableGraphics? GetTableGraphics(GameTable table) => Array.Find(tables, graphics => graphics.Material == table.DivisionMaterial);

    public TableLook? GetLook(string name) => namedLooks.GetValueOrDefault(name);

    public TableLook GetLook(GameTable table) =>
        table.TableTemplate ?? GetLook(table.Config.graphics.prefabType) ?? (GetTableGraphics(table) ?? fallbackTable).TableTemplate;
}

/// <summary>What the tables of one material share.</summary>
/// <param name="shield">The last word of the shield's picture; none for tables without a numeral.</param>
public sealed class TableGraphics(DivisionMaterial material, string? shield, string cornerColor, TableLook tableTemplate)
{
    public DivisionMaterial Material => material;

    /// <summary>The upper left one, to be tinted with <see cref="CornerColor"/>.</summary>
    public Sprite CornerSprite => Sprites.Get("home/corner");

    public Color CornerColor { get; } = Color.Hex(cornerColor);

    /// <summary>Builds the shield with a <see cref="Zivazo.TableHeader"/> on it.</summary>
    public Element? TableHeader => shield is null ? null : Zivazo.TableHeader.Build($"ranks/shield-{shield}");

    /// <summary>The picture of the place.</summary>
    public Sprite BackgroundMaterial => Sprites.Get(tableTemplate.Picture);

    public TableLook TableTemplate => tableTemplate;
}
