using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

[Scene(ClubWarScoresPopupController.SceneName)]
class ClubWarScoresScene : PopupScene<ClubWarScoresPopupController>
{
    protected virtual string Name => ClubWarScoresPopupController.SceneName;

    protected override PopupShape? Shape => PopupShape.OfHeight(ScreenShape.IsLandscape ? 920 : 1320);

    protected override Element Content(ClubWarScoresPopupController popup)
    {
        var war = (ScenesOmnibus.GetSceneContext(Name) as ClubWarSceneContext)?.DataModel;
        return PopupPanel("cw_scores_title".GetLocalization(), popup.Close, false,
            Choice(0, tab => popup.YourClubSelected = tab == 0, ClubName(war?.PlayerClubData), ClubName(war?.EnemyClubData))
                .Size(800, 88).At(new Vector2(0.5f, 1), 0, -150)
                .Do(static tabs =>
                    (tabs.Transform.GetChild(1).SceneObject.Name, tabs.Transform.GetChild(2).SceneObject.Name) = ("own club", "rivals")),
            ScrollView(Axis.Vertical, 0).With<RecyclingList>(list => (popup.scoresScroll, list.Spacing) = (list, Theme.ButtonGap))
                .WithScrollbar().Fill(44, 48, 30, 220),
            Text("cw_scores_nobody".GetLocalization(), 36, Theme.Muted, wrap: true)
                .Fill(80, 80, 80, 260).Hidden().Do(built => popup.emptyNote = built));
    }

    static string ClubName(ITowerClubWarClubData? club) => club is { ClubName.Length: > 0 } ? club.ClubName.EscapeMarkup() : "?";
}
