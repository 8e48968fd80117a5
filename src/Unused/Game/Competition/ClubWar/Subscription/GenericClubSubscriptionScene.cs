using Harbinet.ClubWarTower;
using Harbinet.Home;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWars;

[Scene(GenericClubSubscriptionSceneController.SceneName)]
sealed class GenericClubSubscriptionScene : PanelScene<GenericClubSubscriptionSceneController>
{
    protected override void SetUp(GenericClubSubscriptionSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.OnlyBackButton;
        panel.loadBundleScene = panel.SceneObject.AddComponent<LoadBundleSceneButton>();
        panel.SceneObject.AddComponent<ClubWarSubscriptionPreset>(static preset =>
        {
            preset._preset = GenericClubSubscriptionPresets.ClubWar;
            preset._tabTitleKey = "club_war_panel_2_title";
            preset._infoSceneName = ClubWarRulesScene.SceneName;
            preset._onSubscriptionSceneDestinationName = "ClubWarV2Panel";
        });
    }

    protected override Element Content(GenericClubSubscriptionSceneController panel) => Area(
        Backdrop("table/home"),
        PaperPanel(
            Picture("war/fox-idle").Size(294, 364).At(new Vector2(0.5f, 1), 0, -220, new Vector2(0.5f)),
            Title(text => panel.tabTitleTextP = text).Shaped(static (rect, isWide) => rect.SceneObject.SetActive(!isWide)),
            Title(text => panel.tabTitleTextL = text).Shaped(static (rect, isWide) => rect.SceneObject.SetActive(isWide)),
            Text(ClubWarTowerNotInClubController.EnterInClubKey.GetLocalization(), 36, wrap: true)
                .Size(760, 150).At(new Vector2(0.5f, 1), 0, -570, new Vector2(0.5f)),
            SunButton("cw_find_club".GetLocalization(), ClubWarTowerNotInClubController.FindClub, "glyphs/club")
                .Named("find a club").Bottom(120, 200, 100),
            TealButton("cw_how_war_works".GetLocalization(), panel.OnInfoPressed).Named("info").Bottom(110, 54, 100)
        ).Size(900, 980).At(new Vector2(0.5f)));

    static Element Title(Action<TextLabel> take) =>
        Text("", Theme.TitleText).Out(take).Size(780, 90).At(new Vector2(0.5f, 1), 0, -450, new Vector2(0.5f));
}
