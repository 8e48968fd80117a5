using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

/// <summary>The statistics page of another player's profile. Its arrows, a tap or a swipe slide between the career and the month.</summary>
public sealed class ProfileStatisticsController : BaseProfileTab, IPointerClickHandler, IBeginDragHandler, IDragHandler
{
    const float AnimationDuration = 0.35f;

    readonly StatisticsBoard<OtherProfileSlider> real = new(), fake = new();
    RectTransform realContainer = null!;

    /// <summary>Shows what was there while it slides away.</summary>
    RectTransform fakeContainer = null!;

    TextLabel statTitleText = null!;
    bool globalStatistics;

    public static Element Build() => Driven<ProfileStatisticsController>(static tab => Page(
        Title().Named("period").Out<TextLabel>(label => tab.statTitleText = label),
        Area(
            RoundButton("cream", "glyphs/back", tab.PreviousStatistics, 76).AsSwitch().Named("previous").AtRight(100),
            Area(RoundButton("cream", "glyphs/back", tab.NextStatistics, 76).AsSwitch().Named("next").Mirrored()).Size(76, 81).AtRight(4)),
        Area(
            tab.real.Build().Out<RectTransform>(rect => tab.realContainer = rect),
            tab.fake.Build().Hidden().Out<RectTransform>(rect => tab.fakeContainer = rect)))).Blocking();

    public void NextStatistics() => SwitchStatistics(toLeft: true);

    public void PreviousStatistics() => SwitchStatistics(toLeft: false);

    public void OnPointerClick(PointerEvent e)
    {
        if (!e.IsSecondHalf && !e.IsDragging)
            SwitchStatistics(e.LocalPosition(Transform).X > 0);
    }

    public void OnBeginDrag(PointerEvent e) => SwitchStatistics(e.Delta.X < 0);

    public void OnDrag(PointerEvent e) { }

    /// <summary>While a switch is under way, this only finishes it.</summary>
    public void SwitchStatistics(bool toLeft)
    {
        if (Tweens.Kill(this, complete: true) > 0)
            return;
        FillStatistics(fake);
        globalStatistics = !globalStatistics;
        FillStatistics(real);
        new Sequence().Append(statTitleText.TweenFade(0, AnimationDuration / 2)).AppendCallback(ShowTitle)
            .Append(statTitleText.TweenFade(1, AnimationDuration / 2)).SetTarget(this);

        var way = (RectTransform.Width + 2 * Theme.PanelPadding) * (toLeft ? -1 : 1);
        (realContainer.AnchoredPosition, fakeContainer.AnchoredPosition) = (new Vector2(-way, 0), Vector2.Zero);
        fakeContainer.SceneObject.SetActive(true);
        realContainer.TweenAnchorPositionX(0, AnimationDuration).SetEase(Ease.OutSine).SetTarget(this);
        fakeContainer.TweenAnchorPositionX(way, AnimationDuration).SetEase(Ease.OutSine).SetTarget(this)
            .OnComplete(() => fakeContainer.SceneObject.SetActive(false));
    }

    protected override void SetupTabGraphics()
    {
        globalStatistics = true;
        FillStatistics(real);
        ShowTitle();
    }

    void ShowTitle() => statTitleText.Text = (globalStatistics ? "stats_all_time" : "stats_this_month").GetLocalization();

    void FillStatistics(StatisticsBoard<OtherProfileSlider> board)
    {
        var figures = ProfileFigures.OfOtherProfile(User, globalStatistics ? StatsPeriod.Total : StatsPeriod.Monthly);
        board.Won.Initialize("profile_game_won", CoreEngineFormatter.FormatPercentage(figures.WonPercentage), figures.WonPercentage / 100);
        board.Played.Initialize("profile_game_played", $"{figures.Played}", 0);
        board.Mode.Initialize("profile_game_mode", figures.Mode.FirstCharToUpper(), 0);
        board.Recipes.Initialize("profile_receipes_cooked", $"{figures.Recipes}", 0);
        board.Floors.Initialize("profile_floor_unlocked", $"{figures.Floors}", 0);
        board.Donations.Initialize("profile_club_donations", $"{figures.Donations}", 0);
    }
}

public sealed class OtherProfileSlider : StatisticRow
{
    /// <param name="fill">From 0 to 1.</param>
    public void Initialize(string nameKey, string valueText, float fill)
    {
        (statName.Text, statValue.Text) = (nameKey.GetLocalization(), valueText);
        slider?.UpdateGraphic(Math.Clamp(fill, 0, 1), 1);
    }
}
