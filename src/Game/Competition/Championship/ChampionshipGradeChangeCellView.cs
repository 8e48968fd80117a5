namespace Harbinet.Competition;

/// <summary>The line between two zones of a group. Its arrows bob the way they point.</summary>
public sealed class ChampionshipGradeChangeCellView : RecyclingCell
{
    public const float Height = 68;

    const float WordsHalf = 216;
    const string PROMOTION_KEY = "rank_promotion", DEMOTION_KEY = "rank_demotion";

    public TextLabel text = null!;
    public RectTransform arrows = null!;
    public float finalArrowPoint = 6, arrowMovementDuration = 0.7f;

    public static Element Build(bool isUp)
    {
        var (color, arrow) = isUp ? (Color.Hex("35B274"), "championship/arrow-up") : (Theme.Coral, "championship/arrow-down");
        return Driven<ChampionshipGradeChangeCellView>(divider =>
        {
            divider.finalArrowPoint = isUp ? 6 : -6;
            return Area(
                Line(color, 0), Line(color, 1),
                Text("", 28, isUp ? Theme.Gain : Theme.Coral, FontWeight.ExtraBold).Size(290, 52)
                    .At(new Vector2(0.5f)).Out<TextLabel>(text => divider.text = text),
                Area(
                    Icon(arrow, 38).At(new Vector2(0.5f), -180),
                    Icon(arrow, 38).At(new Vector2(0.5f), 180)).Do(built => divider.arrows = built.RectTransform!));
        }).Layout(height: Height);
    }

    /// <summary>A line from one edge to the words in the middle.</summary>
    static Element Line(Color color, int side) => Fill(color).Do(built =>
    {
        var line = built.RectTransform!;
        (line.AnchorMin, line.AnchorMax) = (new Vector2(side * 0.5f, 0.5f), new Vector2(side * 0.5f + 0.5f, 0.5f));
        (line.OffsetMin, line.OffsetMax) = (new Vector2(side * WordsHalf, -2), new Vector2((side - 1) * WordsHalf, 2));
    });

    public void SetData(ChampionshipLeaderboardPromotionDemotionCell promotionDemotionCell)
    {
        text.Text = (promotionDemotionCell.LeagueChange == LeagueChange.Promoted ? PROMOTION_KEY : DEMOTION_KEY)
            .GetLocalization(promotionDemotionCell.InvolvedUserNumber);
        Tweens.Kill(arrows);
        arrows.AnchoredPosition = Vector2.Zero;
        arrows.TweenAnchorPositionY(finalArrowPoint, arrowMovementDuration).SetEase(Ease.OutQuad).SetLoops(-1, LoopType.Yoyo);
    }
}
