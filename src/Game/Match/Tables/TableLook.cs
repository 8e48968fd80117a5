namespace Zivazo;

/// <summary>Where a table stands and what covers it.</summary>
/// <param name="Place">Such as "old-harbour".</param>
/// <param name="Cloth">Such as "ruby"; the teal one when empty.</param>
public sealed record TableLook(string Place, string Cloth = "")
{
    /// <summary>The key of the place's picture.</summary>
    public string Picture => $"table/place-{Place}";

    /// <summary>The table's name in the player's language.</summary>
    public string Title => $"table_{Place.Replace('-', '_')}".GetLocalization();

    /// <param name="shape">"portrait" or "landscape".</param>
    public string ClothPicture(string shape) => Cloth == "" ? $"table/cloth-{shape}" : $"table/cloth-{shape}-{Cloth}";
}

public static class TableLookExtension
{
    /// <summary>The look that a feature or the catalogue gave the table, else the one of its material.</summary>
    public static TableLook Look(this GameTable table) => ServiceLocator.TableGraphicConfig.GetLook(table);

    /// <summary>The graphics of the table's material, or the plain ones.</summary>
    public static TableGraphics Graphics(this GameTable table) =>
        ServiceLocator.TableGraphicConfig.GetTableGraphics(table) ?? ServiceLocator.TableGraphicConfig.fallbackTable;
}
