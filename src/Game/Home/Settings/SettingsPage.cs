namespace Harbinet.Home;

/// <summary>A page of the settings. Its sheet is as high as its rows; where the window is too low for that, they scroll.</summary>
/// <param name="Heading">The key of its text.</param>
/// <param name="Rows">Each with the gap above it and its height.</param>
public sealed record SettingsPage(string Heading, params (float Gap, float Height, Element Look)[] Rows)
{
    const float RowsFrom = 98, Foot = 48;

    public float Height => RowsFrom + Rows.Sum(static row => row.Gap + row.Height) + Foot;

    public Element Build() => Area(
        SettingsLook.Heading(Heading, 34),
        ScrollView(Axis.Vertical, 0, [.. Rows.Select(static row =>
            Area(row.Look.Top(row.Height, row.Gap, Theme.PanelPadding)).Layout(height: row.Gap + row.Height))])
            .Out<ScrollRect>(rows => rows.Enabled = Height > SettingsScene.WideHeight).Fill(0, 22, 0, RowsFrom));
}
