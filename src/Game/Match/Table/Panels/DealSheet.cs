namespace ZivazoV2;

/// <summary>
/// A deal's points as a table in which each column adds up. What was made stands apart from what is scored, where the two differ.
/// </summary>
sealed class DealSheet(EndOfDeal deal)
{
    const float HeadHeight = 84;
    const float LineHeight = 48;
    const float TotalHeight = 68;
    const float ColumnWidth = 128;

    readonly EndOfDeal.Line[] lines = [.. deal.Lines()];
    readonly List<CanvasGroup> rows = [];

    public float Height => HeadHeight + lines.Length * LineHeight + TotalHeight + 14;

    /// <summary>The lines and the total, unseen at first.</summary>
    public IReadOnlyList<CanvasGroup> Rows => rows;

    bool ShowsMade => Array.Exists(lines, static line => line.Made != line.Scored);

    public Element Build() => Well(
        Scored(Picture("ui/key", Color.White.WithAlpha(0.6f))).Height(Height - 20),
        Area(Made(Head("deal_made")), Scored(Head("deal_scored"))).Top(HeadHeight - 12, 12),
        Area([.. lines.Select((line, i) => Row(line, 32, Theme.Muted).Top(LineHeight, HeadHeight + i * LineHeight))]),
        Fill(Theme.Muted.WithAlpha(0.4f)).Bottom(3, TotalHeight + 8, 30),
        Row(deal.Total, 42, Theme.Ink).Bottom(TotalHeight - 6, 16));

    static Element Head(string key) => Area(
        Text(key.GetLocalization(), 28, weight: FontWeight.ExtraBold).Top(38, 2, 8),
        Pair(Text("us".GetLocalization(), Theme.SmallestText, Theme.Teal), Text("them".GetLocalization(), Theme.SmallestText, Theme.Coral))
            .Bottom(32));

    Element Row(EndOfDeal.Line line, float size, Color ink) => Area(
            Text(line.Key.GetLocalization(), 30, ink, align: TextAlignment.CapitalLeft).Fill(32, 0, ColumnWidth * 4 + 44),
            Made(Numbers(line.Made, size)).Named("made"),
            Scored(Numbers(line.Scored, size)).Named("scored"))
        .Named(line.Key).With<CanvasGroup>(group =>
        {
            group.Alpha = 0;
            rows.Add(group);
        });

    static Element Numbers(EndOfDeal.Points points, float size) =>
        Pair(Number(points.Ours, size, Theme.Teal), Number(points.Theirs, size, Theme.Coral));

    static Element Number(int points, float size, Color color) =>
        Text(points == 0 ? "–" : points.ToString(), size, points == 0 ? color.WithAlpha(0.4f) : color, FontWeight.ExtraBold);

    static Element Pair(Element ours, Element theirs) => Area(ours.Part(Axis.Horizontal, 0, 2, 0), theirs.Part(Axis.Horizontal, 1, 2, 0));

    Element Made(Element content) => Columns(content, ColumnWidth * 2 + 32).Hidden(!ShowsMade);

    /// <summary>Wider where nothing stands between it and the lines' names.</summary>
    Element Scored(Element content) => Columns(content, 12, ShowsMade ? 2 : 3);

    static Element Columns(Element content, float fromRight, int columns = 2) => Area(content.Fill()).Do(built =>
    {
        var rect = built.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.UnitX, Vector2.One);
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(-fromRight - ColumnWidth * columns, 0), new Vector2(-fromRight, 0));
    });
}
