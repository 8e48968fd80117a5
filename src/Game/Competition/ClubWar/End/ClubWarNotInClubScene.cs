using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWarTower;

/// <summary>The valley without a war, and the way to a club.</summary>
abstract class NotInClubScene<T> : PanelScene<T> where T : ClubWarTowerNotInClubController, new()
{
    protected override void SetUp(T panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.OnlyBackButton;
        panel.disableBackground = true;
    }

    protected override Element Content(T panel) => Area(
        WarField.Build(static towers => towers.ShowDeserted()),
        WarLook.Fox(fox => panel.clubWarTowerFoxController = fox),
        SunButton("cw_find_club".GetLocalization(), ClubWarTowerNotInClubController.FindClub, "glyphs/club", Theme.MainButtonText)
            .Named("find a club").Shaped(static (button, isWide) =>
            {
                button.AnchorMin = button.AnchorMax = new Vector2(isWide ? 0.64f : 0.5f, 0);
                (button.SizeDelta, button.AnchoredPosition) =
                    isWide ? (new Vector2(620, 126), new Vector2(0, 110)) : (new Vector2(1008, 132), new Vector2(0, 120));
            }),
        ScreenTitle("club_war_panel_2_title".GetLocalization(), hasCounters: false));
}

[Scene(ClubWarTowerNotInClubController.SceneName)]
sealed class ClubWarNotInClubScene : NotInClubScene<ClubWarTowerNotInClubControllerV2>;
