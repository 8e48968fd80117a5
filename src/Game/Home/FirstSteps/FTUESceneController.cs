using Harbinet.Home;
using Harbinet.NewHome;

namespace Harbinet.FTUE;

/// <summary>Names the mission that the missions screen scrolls to.</summary>
public sealed record FTUESceneContext(string missionId) : ISceneContext;

/// <summary>The screen of the first steps.</summary>
public sealed class FTUESceneController : PanelSceneController
{
    public const string SceneName = "FTUEPanel";

    public FtueUIManager manager = null!;

    public FTUESceneController()
    {
        visibilityP = visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        enableNavigationFromBar = disableBackground = true;
    }

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        manager.MoveScrollToCurrentMission((context as FTUESceneContext)?.missionId);
    }
}

/// <summary>The guide above a sheet of missions that climbs to the last prize.</summary>
[Scene(FTUESceneController.SceneName)]
sealed class FTUEScene : PanelScene<FTUESceneController>
{
    const float PrizeHeight = 180;

    /// <summary>To the right of the cards, for their shadows.</summary>
    const int CardsMargin = 18;

    /// <summary>The sheet lies this low, to leave the guide room above it.</summary>
    const float UprightMiddle = -340;

    protected override Element Content(FTUESceneController screen)
    {
        var manager = screen.manager = screen.SceneObject.AddComponent<FtueUIManager>();
        var guide = screen.SceneObject.AddComponent<FTUEPrizeUIManager>();
        var missions = Math.Max(0, (ServiceLocator.ftueManager?.Roadmap.Length ?? 0) - 1);
        var needed = 130 + PrizeHeight + missions * (FTUEMissionTemplate.Height + FTUEMissionTemplate.Gap);
        var (upright, wide) = (new Vector2(1008, MathF.Min(needed, 1180)), new Vector2(1240, MathF.Min(needed, 830)));
        return Area(
            Backdrop("table/terrace"),
            Guide(guide).In(new(0.5f, 0.5f, -294, UprightMiddle + upright.Y / 2 - 40), new(0.5f, 0, -630, -4)),
            PaperPanel(
                    ScrollView(Axis.Vertical, FTUEMissionTemplate.Gap, LastPrize(manager)).Out<ScrollRect>(list =>
                        (manager.scrollView, list.Content!.GetComponent<LayoutGroup>()!.Padding) =
                            (list, new Padding(0, CardsMargin, 10, 10)))
                        .WithScrollbar(isInMargin: true).Fill(20, 30, 20 + CardsMargin, 78)
                        // The list reaches below its bar, or it would cut off the cards' shadows.
                        .Do(_ => manager.scrollView.RectTransform.OffsetMax = new Vector2(CardsMargin, 0)),
                    Ribbon("ftue_title".GetLocalization(), size: 48).Size(640, 124).At(new Vector2(0.5f, 1), 0, -4))
                .Size(0, 0).Shaped((sheet, isWide) => sheet.SizeDelta = isWide ? wide : upright)
                .In(new(0.5f, 0.5f, 0, UprightMiddle), new(0.5f, 0.5f, 300, -90)));
    }

    /// <summary>Upright the guide looks over the sheet's edge; across she stands beside it, and her words are above her.</summary>
    static Element Guide(FTUEPrizeUIManager guide) => Area(
        Picture("ui/glow").Size(620, 620).At(new Vector2(0.5f), 0, 320),
        Figure("hosts/odeline-pointing").Do(built => guide.odeline = built),
        Figure("hosts/fernand-thumbs-up").Do(built => guide.fernand = built),
        Speech.Build(label => guide.characterNameText = label, label => guide.dialogue = label, head: 50)
            .Containing(Text("", 38, Theme.Teal, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Top(48, 42, 36).Named("title")
                .Out<TextLabel>(label => guide.title = label))
            .Size(560, 274)
            .In(new(0.5f, 0.5f, 518, 330), new(0.5f, 0.5f, 0, 754)).Shaped(Speech.PointLeftOrDown)).Size(0, 0);

    static Element Figure(string picture) => Picture(picture).At(new Vector2(0.5f), pivot: new Vector2(0.5f, 0)).Scaled(0.92f);

    static Element LastPrize(FtueUIManager manager) => Area(
        Area(Around("ui/shadow-round", 0.4f, 0.5f), Picture("ui/round-cream").Fill(), Icon("icons/star", 72).At(new Vector2(0.5f), 0, 5))
            .Size(112, 119).At(new Vector2(0, 0.5f), FTUEMissionTemplate.Rail, -4),
        Area(
            HomeLook.Ground("violet", new(0, 0.5f, 80), new(0, 0.5f, 80)),
            Icon("chests/gift-big", 140).At(new Vector2(0, 0.5f), 88, 8),
            WhiteText("ftue_last_prize".GetLocalization(), 42, align: TextAlignment.CapitalLeft).Fill(168, 100, 270, 24),
            ScoreBar.Build().Fill(168, 40, 32, 96).Out<ScoreBar>(bar => manager.missionsDone = bar),
            SunButton("ftue_collect".GetLocalization(), manager.LastPrizeRedeem, size: 36)
                .Named("collect").Size(240, 100).At(new Vector2(1, 0.5f), -148, 6)
                .Hidden().Out<Button>(button => manager.getPrizeButton = button)
        ).Fill(FTUEMissionTemplate.Indent)).Layout(height: PrizeHeight).Named("last-prize");
}
