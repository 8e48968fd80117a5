using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Tournament;

/// <summary>The bracket of a tournament, in the hall where it is played.</summary>
abstract class TournamentScene(int teams) : PanelScene<TournamentSceneController>
{
    protected override void SetUp(TournamentSceneController screen)
    {
        screen.visibilityP = screen.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (screen.enableNavigationFromBar, screen.disableBackground) = (true, true);
    }

    protected override Element Content(TournamentSceneController screen) => Driven<TournamentPanelController>(panel =>
    {
        (screen.tournamentPanelController, panel.sceneName) = (panel, screen.SceneObject.Scene!.Name);
        var graph = panel.SceneObject.AddComponent<TournamentGraphController>();
        panel.tournamentGraphController = graph;
        return Area(
            PlaceBackdrop.Build("table/place-tournament-hall"),
            Picture("ui/stage-plum", Color.White.WithAlpha(0.7f)).Fill(-20, -20, -20, -20),
            Fill(Theme.Scrim.WithAlpha(0.52f)),
            Area(Bracket(panel, graph)).With<CanvasGroup>(group => (graph.canvasGroup, group.Alpha) = (group, 0)),
            ScreenTitle("").Out<TextLabel>(text => panel.titleText = text),
            Pill("dark", WhiteText("", 32).Out<TextLabel>(text => panel.subtitle = text)).Size(620, 62).Named("subtitle")
                .In(new(0.5f, 1, 0, -222), new(0.5f, 1, -30, -80, 0.78f)),
            Area(Buttons(panel, graph)).With<CanvasGroup>(group => (graph.buttonsGroup, group.Alpha) = (group, 0)));
    });

    Element Bracket(TournamentPanelController panel, TournamentGraphController graph) => parent =>
    {
        var view = Area().Blocking()(parent);
        var field = Area()(view.Transform);
        graph.scroll = view.AddComponent<ScrollRect>(scroll =>
        {
            scroll.Content = field.RectTransform;
            scroll.Viewport = view.RectTransform;
            scroll.Horizontal = teams == 16;
            scroll.Vertical = false;
        });
        field.Adjust(it => it.Shaped((rect, isWide) =>
        {
            (rect.AnchorMin, rect.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
            rect.SizeDelta = new Vector2(isWide ? 1920 : teams == 16 ? BracketLayout.UprightWidth : 1080, 0);
            rect.AnchoredPosition = Vector2.Zero;
            rect.LocalScale = new Vector3(isWide || teams == 8 ? 1 : BracketLayout.UprightScale);
            graph.scroll.Horizontal = teams == 16 && !isWide && BracketLayout.ScrollsUpright;
        }));

        var last = BracketLayout.LastPhase(teams);
        Picture("tournament/beam").Size(480, 640)
            .In(At(BracketLayout.Cup(teams, false), 0.9f), At(BracketLayout.Cup(teams, true), 0.8f))(field.Transform);
        CupStand.Build(224).In(At(BracketLayout.Cup(teams, false)), At(BracketLayout.Cup(teams, true)))
            .Out<CupStand>(stand => panel.trophy = stand)(field.Transform);
        Point().In(At(BracketLayout.Cup(teams, false)), At(BracketLayout.Cup(teams, true)))
            .With<Confetti>(it => panel.particles = it)(field.Transform);
        for (var phase = 0; phase <= last; phase++)
            Headers(panel, field.Transform, phase);

        var lines = Enumerable.Range(0, last).Select(phase => Each(phase, index =>
            TournamentAvatarWinAnimator.Build(teams, phase, index)(field.Transform)
                .GetComponent<TournamentAvatarWinAnimator>()!)).ToArray();
        graph.phases = [.. Enumerable.Range(0, last + 1).Select(phase => Each(phase, index =>
            TournamentGroup.Build(teams, phase, index)(field.Transform).GetComponent<TournamentGroup>()!))];
        foreach (var group in graph.phases.SelectMany(static phase => phase))
        {
            group.runner = TeamEmblem.Build().At(new Vector2(0.5f)).Hidden()(field.Transform).GetComponent<TeamEmblem>()!;
            if (group.phase == last)
                continue;
            (group.next, group.animator) = (graph.phases[group.phase + 1][group.index / 2], lines[group.phase][group.index]);
        }

        return view;

        T[] Each<T>(int phase, Func<int, T> build) => [.. Enumerable.Range(0, BracketLayout.BoxesIn(teams, phase)).Select(build)];
    };

    /// <summary>The name of a column stands above it, on both sides where the teams come from both.</summary>
    void Headers(TournamentPanelController panel, Transform field, int phase)
    {
        if (teams >> phase < 2)
            return;
        foreach (var box in new[] { 0, teams == 16 ? BracketLayout.BoxesIn(teams, phase) - 1 : 0 }.Distinct())
            Picture("ui/pill-dark").Size(210, 54).In(Above(box, false), Above(box, true)).Containing(
                    WhiteText($"tournament_round_{teams >> phase}".GetLocalization(), 27).Fill(14, 4, 14, 0))
                .Do(built => panel.columnHeaders.Add((phase, built)))(field);

        // Across, the cup stands where the final's would be, so that lies below its box.
        Spot Above(int box, bool isWide) => new(0.5f, 0.5f, BracketLayout.Box(teams, phase, box, isWide).X,
            !isWide ? 651 : teams == 16 && phase == 3 ? -430 : 376);
    }

    static Element Buttons(TournamentPanelController panel, TournamentGraphController graph) => Area(
        IconAndText("glyphs/computer", 34, Theme.Mist,
            WhiteText("tournament_drawn".GetLocalization(), 28, FontWeight.Bold, color: Theme.Mist))
            .Size(760, 50).In(new(0.5f, 0, 0, 36), new(0.5f, 0, -480, 78)),
        Area(
            TealButton("duel_invite".GetLocalization(), icon: "glyphs/friends").Named("invite").Hidden()
                .Do(built => panel.inviteButton = built),
            SunButton("", panel.OnPlayPressed, size: 52).Fill().Named("play").Do(built =>
            {
                (panel.playButton, panel.playButtonText) =
                    (built.GetComponent<Button>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!);
                graph.mainButtons.Add(panel.playButton);
            }),
            Text("", 28, Theme.Mist).Size(560, 44).At(new Vector2(0.5f, 1), 0, 26).Out<TextLabel>(text => panel.matchCostText = text),
            Balloon("down", false, Text("tournament_coupon_hint".GetLocalization(), 30, wrap: true)).Size(620, 120)
                .At(new Vector2(0.5f, 1), 0, 124).Hidden().Do(built => panel.couponExplanation = built.Transform)
        ).Size(820, 128).In(new(0.5f, 0, 0, 136), new(0.5f, 0, 570, 78, 0.86f)));

    static Spot At(Vector2 place, float scale = 1) => new(0.5f, 0.5f, place.X, place.Y, scale);
}

[Scene(SceneName)]
sealed class EightTeamsScene() : TournamentScene(8)
{
    public const string SceneName = "TournamentGraphPanel";
}

[Scene(SceneName)]
sealed class SixteenTeamsScene() : TournamentScene(16)
{
    public const string SceneName = "TournamentGraph4StepMirroredPanel";
}

public sealed class TournamentSceneController : PanelSceneController
{
    public TournamentPanelController tournamentPanelController = null!;

    TournamentSceneContext? _context;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        _context = context as TournamentSceneContext ?? _context;
        // The list may have moved on to another weekend.
        if (_context?.tournamentId is { } id && ServiceLocator.MultiTournamentManager.GetTournamentById(id) is not null)
            tournamentPanelController.Init(id);
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(MultiTournamentSceneController.SceneName);
    }
}
