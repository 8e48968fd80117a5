/*
 * Builds titled paper sheets whose cells stand in a grid of four columns, and the captioned cells
 * that go into them, with all measures taken from the constants here and the sheet's height.
 */
namespace Harbinet.Ui.Gallery;

/// <summary>A sheet of paper with two rows of four small stages.</summary>
public static class GallerySheet
{
    const float Width = 920;
    const float Gap = 20;
    const float Side = 44;
    const float Below = 52;
    const float Above = 110;

    public static Element Sheet(string title, float height, Spot portrait, Spot landscape, params Element[] cells) =>
        PaperPanel(
            Text(title, Theme.TitleText, weight: FontWeight.ExtraBold).Top(60, 30, Side),
            Area(cells).With<GridLayoutGroup>(grid =>
            {
                (grid.Constraint, grid.ConstraintCount, grid.Spacing) = (GridConstraint.FixedColumnCount, 4, new Vector2(Gap));
                // What the margins and gaps leave is shared out: (920 - 88 - 60) / 4 = 193 wide
                // and, for a height of 860, (860 - 52 - 110 - 20) / 2 = 339 high. The 2 allows for
                // two rows, so a ninth cell would start a third row with no room left.
                grid.CellSize = new Vector2((Width - 2 * Side - 3 * Gap) / 4, (height - Below - Above - Gap) / 2);
            }).Fill(Side, Below, Side, Above)
        ).Size(Width, height).In(portrait, landscape).Named(title);

    public static Element Cell(string caption, Element content) => Area(
        Well().Fill(bottom: 46),
        Area(content).Fill(20, 66, 20, 20),
        Text(caption, Theme.LabelText, Theme.Muted).Bottom(38)).Named(caption);
}
