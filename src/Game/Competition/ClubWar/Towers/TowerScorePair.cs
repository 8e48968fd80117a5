namespace Harbinet.ClubWarTower;

/// <summary>What both clubs have on a tower, side by side. The leader's box is higher, and reaches over the middle.</summary>
public sealed class TowerScorePair : Component
{
    const float LeaderHeight = 105, TrailerHeight = 78, TieHeight = 88;
    const float LeaderReach = 14;
    const float LeaderText = 58, PlainText = 44;

    public RectTransform yourScoreContainerTransform = null!, otherScoreContainerTransform = null!;
    public TextLabel yourScoreText = null!, otherScoreText = null!;

    public static Element Build() => Driven<TowerScorePair>(static pair => Area(
        Area(Box("us", text => pair.yourScoreText = text).Do(box => pair.yourScoreContainerTransform = box.RectTransform!))
            .Fill(right: 135),
        Area(Box("them", text => pair.otherScoreText = text).Do(box => pair.otherScoreContainerTransform = box.RectTransform!))
            .Fill(left: 135)))
        .Size(252, LeaderHeight);

    /// <param name="isNeutral">Nobody is told to lead.</param>
    public void Show(int yours, int others, bool isNeutral = false)
    {
        var lead = isNeutral ? 0 : yours.CompareTo(others);
        Write(yourScoreText, yourScoreContainerTransform, yours, lead);
        Write(otherScoreText, otherScoreContainerTransform, others, -lead);
        yourScoreContainerTransform.SetRight(ReachOf(lead));
        otherScoreContainerTransform.SetLeft(ReachOf(-lead));
    }

    static float ReachOf(int lead) => lead > 0 ? -LeaderReach : lead == 0 ? -LeaderReach / 2 : 0;

    static void Write(TextLabel label, RectTransform box, int score, int lead)
    {
        label.Text = CoreEngineFormatter.FormatNumber(score);
        (label.FontSize, label.MaxSize, label.Color) = lead > 0 ? (LeaderText, LeaderText, Theme.Sun) : (PlainText, PlainText, Color.White);
        box.SizeDelta = box.SizeDelta with { Y = lead > 0 ? LeaderHeight : lead < 0 ? TrailerHeight : TieHeight };
    }

    static Element Box(string side, Action<TextLabel> take) => Picture($"ui/score-{side}").Bottom(TieHeight).Containing(
        WhiteText("", PlainText).Fill(8, 0, 8, 4).Out(take));
}
