using Harbinet.Foundation;

namespace Harbinet.Club;

/// <summary>The parts of crests. Clubs name them by their places in these lists, so new ones go to the end.</summary>
public sealed class ClubIconConfig : BaseBundleConfig
{
    public IconPart[] shapes = [], backgrounds = [], symbols = [];

    /// <summary>The same shapes once more for each league.</summary>
    public List<IconMaterialShape> materialShapes = [];

    public int LeagueCount => materialShapes.Count;

    /// <summary>Leagues beyond the last have its shapes.</summary>
    public IconPart[] GetMaterialShapes(int leagueId)
    {
        if (materialShapes.Count == 0)
            return shapes;
        var league = Math.Clamp(leagueId, 0, Math.Max(0, materialShapes.Max(static entry => entry.leagueId)));
        return materialShapes.Find(entry => entry.leagueId == league)?.shapes ?? shapes;
    }

    /// <summary>A part beyond the ends of a list is the last one there.</summary>
    public ClubIcon Resolve(int shape, int background, int symbol, int league, int stars) =>
        new(At(GetMaterialShapes(league), shape), At(backgrounds, background), At(symbols, symbol), stars);

    static IconPart At(IconPart[] parts, int index) => parts.Length == 0 ? new() : parts.Nearest(index);
}

/// <summary>One picture of a crest.</summary>
public sealed class IconPart
{
    public Sprite? sprite;

    /// <summary>For a shape, what it leaves of the background.</summary>
    public Sprite? mask;

    public Color color = Color.White;
    public int sortNumber;
    public bool active = true;
}

public sealed class IconMaterialShape
{
    public int leagueId;
    public string leaguekey = "";
    public IconPart[] shapes = [];

    public int Id => leagueId;

    public string Leaguekey => leaguekey;
}

public sealed record ClubIcon(IconPart shape, IconPart background, IconPart symbol, int Stars);

public sealed class ClubsIconsController : BaseBundleDownloader<ClubIconConfig>
{
    public override string BundleAssetName =>
        ServiceLocator.MainConfig.bundles_name.clubs_icons is { Length: > 0 } name ? name : DefaultBundleAssetName;

    public override string DefaultBundleAssetName => "clubs_icons_v0";
}
