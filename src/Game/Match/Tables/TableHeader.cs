namespace Zivazo;

/// <summary>The shield of a table's material with its Roman numeral.</summary>
public sealed class TableHeader : Component
{
    const float Height = 170;

    public Color overlayColor = Theme.InShade;
    Image headerImage = null!;
    TextLabel tableNumber = null!;

    public Sprite? HeaderSprite => headerImage.Sprite;

    public static Element Build(string shield) => Icon(shield, Height).Named("shield").With<TableHeader>(header =>
    {
        header.headerImage = header.GetComponent<Image>()!;
        WhiteText("", 40).Size(66, 60).At(new Vector2(0.5f, 0.52f)).Out<TextLabel>(label => header.tableNumber = label)(header.Transform);
    });

    /// <summary>The finished shield of a table; nothing for a table without one.</summary>
    public static Element Of(GameTable table) =>
        table.Graphics().TableHeader?.Out<TableHeader>(header => header.SetGraphic(table.RomanNotation, locked: false)) ?? Area();

    public void SetGraphic(string text, bool locked)
    {
        tableNumber.Text = text;
        headerImage.Color = tableNumber.Color = locked ? overlayColor : Color.White;
    }
}
