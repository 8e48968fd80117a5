using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Tournament;

/// <summary>The cups that the player has, and the tournaments of the weekend.</summary>
[Scene(MultiTournamentSceneController.SceneName)]
sealed class MultiTournamentScene : PanelScene<MultiTournamentSceneController>
{
    static readonly Vector2 Card = new(496, 972);

    protected override void SetUp(MultiTournamentSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
    }

    protected override Element Content(MultiTournamentSceneController panel) => Driven<TournamentsPanelController>(list => Area(
        ScreenTitle("menu_bar_tournament".GetLocalization()),
        TournamentTrophiesController.Build().Size(0, 0)
            .Out<TournamentTrophiesController>(shelf => list._tournamentTrophiesController = shelf)
            .Shaped(static (shelf, isWide) =>
            {
                (shelf.AnchorMin, shelf.AnchorMax) =
                    isWide ? (new Vector2(0.5f, 0), new Vector2(0.5f, 1)) : (new Vector2(0.5f, 1), new Vector2(0.5f, 1));
                (shelf.OffsetMin, shelf.OffsetMax) =
                    isWide ? (new Vector2(-912, 48), new Vector2(-124, -150)) : (new Vector2(-504, -864), new Vector2(504, -184));
            }),
        // As high as the window allows: the cards keep their shape.
        Area(
            Row(16, TournamentView.Build().Layout(Card.X, Card.Y).Out<TournamentView>(list.tournamentViews.Add),
                TournamentView.Build().Layout(Card.X, Card.Y).Out<TournamentView>(list.tournamentViews.Add)),
            TimeTournamentView.Build().Fill().Out<TimeTournamentView>(card => list.timeTournament = card),
            PaperPanel(
                Icon("notices/no-events", 330).At(new Vector2(0.5f), 0, 120),
                Text("tournament_none".GetLocalization(), 46, weight: FontWeight.ExtraBold).Size(800, 70).At(new Vector2(0.5f), 0, -110),
                Text("tournament_none_hint".GetLocalization(), 34, Theme.Muted, wrap: true).Size(800, 100).At(new Vector2(0.5f), 0, -190)
            ).Do(built => list.noTournaments = built)
        ).Size(2 * Card.X + 16, Card.Y).In(new(0.5f, 0, 0, 526), new(0.5f, 0.5f, 440, -52, 0.9f))));
}

public sealed class MultiTournamentSceneController : PanelSceneController
{
    public const string SceneName = "MultiTournamentPanel";

    protected override void ShowBundleToastIfNecessary()
    {
        if (!ServiceLocator.TrophiesManager.IsServerBundle)
            ToastManager.ShowLocalized(MissingBundleKey, ToastType.Error, 7);
    }
}
