using Harbinet.Competition;
using Harbinet.Home;
using Harbinet.NewHome;

namespace Harbinet.Restaurant;

/// <summary>The restaurant at dusk: the tower scrolls before a sky that stands still.</summary>
[Scene(SceneName)]
sealed class FoodPalacePanelScene : PanelScene<FoodPalacePanelController>
{
    public const string SceneName = "FoodPalaceV2DefaultPanel";

    /// <summary>What the bars cover, upright and wide.</summary>
    const float HeaderUpright = 288, HeaderWide = 132;

    /// <summary>Wide, the buttons stand to the left of the tower, and need this much.</summary>
    const float ButtonsWidth = 640;

    protected override void SetUp(FoodPalacePanelController screen)
    {
        screen.visibilityP = screen.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShow;
        (screen.showMenuBar, screen.enableNavigationFromBar, screen.disableBackground) = (true, true, true);
        (screen.backBehaviour, screen.sceneBundles) = (BackBehaviour.Redirect, [BundleGroup.FoodPalace]);
    }

    protected override Element Content(FoodPalacePanelController screen) => Area(
        TowerLook.Sky(),
        Area().Named("rest place").Hidden().Do(built => screen.restPlace = built.Transform),
        ScrollView(Axis.Vertical, 0).Named("tower").Out<ScrollRect>(scroll => screen.scroll = scroll)
            .Shaped(static (tower, isWide) =>
            {
                tower.Stretch(0, MenuLook.Height, 0, isWide ? HeaderWide : HeaderUpright);
                var storeys = tower.GetComponent<ScrollRect>()!.Content!;
                (storeys.AnchorMin, storeys.AnchorMax) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1));
                storeys.SizeDelta = storeys.SizeDelta with { X = TowerLook.Width };
                storeys.AnchoredPosition =
                    storeys.AnchoredPosition with { X = isWide ? MathF.Max(0, ButtonsWidth - (tower.Width - TowerLook.Width) / 2) : 0 };
            }),
        Fill(Color.Hex("0A1B2C")).Named("header").Shaped(static (band, isWide) =>
        {
            (band.AnchorMin, band.AnchorMax, band.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
            (band.SizeDelta, band.AnchoredPosition) = (new Vector2(0, isWide ? HeaderWide : HeaderUpright), Vector2.Zero);
        }),
        Picture("table/logo").In(new(0.5f, 1, 0, 300), new(0.5f, 1, 0, -66, 0.4f)),
        TowerHeader.Build(screen),
        ChampionshipLabelPalace.Build().Size(0, 0).In(new(1, 1, 0, -HeaderUpright - 60), new(1, 1, 0, -HeaderWide - 60)));
}
