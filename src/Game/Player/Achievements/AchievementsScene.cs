using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

[Scene(SceneName)]
sealed class AchievementsScene : PanelScene<MyProfileUI>
{
    public const string SceneName = "AchievementsPanel";

    const float PlateHeight = 708;
    const float PlateWidth = 620;
    const float RowHeight = 150;

    /// <summary>Enough to fill the tallest window.</summary>
    const int RowViews = 16;

    static readonly Vector2 Left = new(0, 0.5f);

    protected override Element Content(MyProfileUI view) => TitledScreen(
        "profile_title",
        DarkPlate(
            Header(view).Top(150, 20, 32),
            ScrollView(Axis.Vertical, 8).Fill(32, 28, 32, 184)
                .With<StatisticsFiller>(list => (view.statisticsFiller, list.content) = (list, list.GetComponent<ScrollRect>()!.Content!)),
            BusySign(90, Theme.Mist).Do(built => view.spinner = built)).Either(it => it.Top(PlateHeight), it => it.LeftColumn(PlateWidth)),
        PaperPanel(Driven<AchievementsVerticalScrollController>(list => Page(
                Title("profile_achievements"),
                Count().Out<TextLabel>(label => list.completedAchievementsText = label),
                Rows(view.filler = list))).Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 34))
            .Either(it => it.Fill(top: PlateHeight + 32), it => it.Fill(left: PlateWidth + 32)));

    static Element Header(MyProfileUI view) => Area(
        Picture("ui/round-cream").Size(146, 155).At(Left, 72).Do(built => view.normalCircle = built),
        Picture("ui/round-sun").Size(146, 155).At(Left, 72).Do(built => view.vipCircle = built),
        MyPortrait(100).At(Left, 72),
        WhiteText("", 40, align: CapitalLeft).Fill(172, 76, 0, 14).Out<TextLabel>(label => view.userName = label),
        WhiteText("", Theme.LabelText, FontWeight.Bold, CapitalLeft, Theme.Mist).Fill(172, 40, 0, 74)
            .Out<TextLabel>(label => view.subscriptionDateText = label),
        WhiteText("", Theme.LabelText, FontWeight.Bold, CapitalLeft, Theme.Sun).Fill(172, 4, 0, 110).Do(built => view.vipBox = built)
            .Out<TextLabel>(label => view.vipUntilDateText = label));

    static Element Rows(AchievementsVerticalScrollController list) =>
        Window(Area([.. Enumerable.Repeat(Row().Top(RowHeight), RowViews)]).Top(0).Named("Content")).Blocking()
            .With<ScrollRect>(static scroll => (scroll.Content, scroll.Horizontal) = ((RectTransform)scroll.Transform.GetChild(0), false))
            .With<AchievementsVerticalScrollView>(rows => (list.scrollview, rows.padding) = (rows, Theme.ButtonGap));

    static Element Row() => Driven<AchievementHandler>(static row => Well(
        Icon("achievements/default", 112).At(Left, 80).Out<Image>(image => row.achImage = image),
        Text("", 32, weight: FontWeight.ExtraBold, align: CapitalLeft).Fill(156, 94, 150, 14)
            .With<PhraseLocalizedTextArgs>(text => row.titleText = text),
        Text("", 26, Theme.Muted, FontWeight.SemiBold, CapitalLeft).Fill(156, 56, 150, 56)
            .With<PhraseLocalizedTextArgs>(text => row.descriptionText = text),
        ProgressBar(0).Fill(156, 20, 150, RowHeight - 48).Out<BarFillerV2>(bar => row.progress = bar),
        Text("", 38, weight: FontWeight.ExtraBold).Size(130, 60).AtRight(12).Named("percentage")
            .Out<TextLabel>(label => row.percentage = label),
        Icon("ranks/cockade-on", 112).At(new Vector2(1, 0.5f), -76, -8).Do(built => row.cockade = built)
            .Containing(Icon("glyphs/check", 40, Theme.OnSun).At(new Vector2(0.5f, 0.6f)))));
}
