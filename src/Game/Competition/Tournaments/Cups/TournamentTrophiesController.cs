using System.Collections;

namespace Harbinet.Tournament;

/// <summary>The player's cups in a row that turns; the one that can be won now comes to the front.</summary>
public sealed class TournamentTrophiesController : Component
{
    static readonly Vector2 Cell = new(252, 520);

    public ChooseTableScrollRect snappedScrollRect = null!;
    public TextLabel tournamentTitle = null!, tournamentLevel = null!;
    public SceneObject beam = null!, playToWinText = null!, before = null!, after = null!;
    public CanvasGroup group = null!;
    public Transform scrollCenter = null!;

    readonly List<TrophyView> trophies = [];
    int front;

    public static Element Build() => Driven<TournamentTrophiesController>(static shelf => PaperPanel(Stage("plum",
            Picture("tournament/beam").Size(480, 640).In(new(0.5f, 0, 0, 214), new(0.5f, 0, 0, 214, 1.14f)).Do(built => shelf.beam = built),
            Area(Carousel(shelf)).With<CanvasGroup>(group => (shelf.group, group.Alpha) = (group, 0)),
            WhiteText("", 48).Bottom(64, 84, 60).Named("cup").Out<TextLabel>(text => shelf.tournamentTitle = text),
            WhiteText("", 32, FontWeight.Bold, color: Color.Hex("E4D4FF")).Bottom(44, 38, 60)
                .Out<TextLabel>(text => shelf.tournamentLevel = text),
            WhiteText("tournament_win_first".GetLocalization(), 32, FontWeight.Bold, color: Color.Hex("E4D4FF")).Bottom(44, 38, 60)
                .Do(built => shelf.playToWinText = built)).Inset(16),
        RoundButton("cream", "glyphs/back", () => shelf.Turn(-1), 84).Named("cup before")
            .At(new Vector2(0, 0.3f), 16).Do(built => shelf.before = built),
        RoundButton("cream", "glyphs/back", () => shelf.Turn(1), 84).Named("next cup")
            .Mirrored().At(new Vector2(1, 0.3f), -16).Do(built => shelf.after = built)));

    /// <summary>The level of somebody who has won a cup so many times.</summary>
    public static string GetTrophyLevelKey(int i) => i switch
    {
        0 => "",
        < 3 => "tournament_level_1",
        < 10 => "tournament_level_3",
        < 20 => "tournament_level_10",
        < 30 => "tournament_level_20",
        _ => "tournament_level_30",
    };

    public void PrepareData()
    {
        StopAllRoutines();
        snappedScrollRect.onSnapCompleted = OnSnapCompleted;
        snappedScrollRect.dragStart.RemoveAllListeners();
        snappedScrollRect.dragStart.AddListener(() => tournamentTitle.Text = tournamentLevel.Text = "");
        StartRoutine(FillTrophies());
    }

    protected override void OnEnable() => PrepareData();

    protected override void OnDisable() => snappedScrollRect.onSnapCompleted = null;

    static Element Carousel(TournamentTrophiesController shelf) =>
        Area().Size(Cell.X, Cell.Y).At(new Vector2(0.5f, 0), 0, 156, new Vector2(0.5f, 0)).Do(built =>
        {
            shelf.scrollCenter = built.Transform;
            // Drags count over the whole stage.
            Area().Fill(-380, -130, -380, 0).Blocking()(built.Transform);
            var content = Area()(built.Transform).RectTransform!;
            (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f));
            var grid = content.SceneObject.AddComponent<GridLayoutGroup>(static it =>
                (it.Constraint, it.ConstraintCount, it.CellSize) = (GridConstraint.FixedRowCount, 1, Cell));
            content.SceneObject.AddComponent<ContentSizeFitter>(static fitter => fitter.HorizontalFit = FitMode.PreferredSize);
            shelf.snappedScrollRect = built.AddComponent<ChooseTableScrollRect>(scroll =>
            {
                (scroll.Content, scroll.Viewport, scroll.m_Grid) = (content, built.RectTransform, grid);
                (scroll.Horizontal, scroll.Vertical, scroll.m_snapDurationPerElement) = (true, false, 0.1f);
            });
        });

    IEnumerator FillTrophies()
    {
        var won = ServiceLocator.RuzuraDeze?.AllTournaments ?? [];
        snappedScrollRect.Content!.Clear();
        trophies.Clear();
        beam.SetActive(won.Count > 0);
        var hasNone = won.TrueForAll(static cup => cup.times == 0);
        playToWinText.SetActive(hasNone);
        tournamentLevel.SceneObject.SetActive(!hasNone);
        foreach (var cup in won)
        {
            Log.Info($"[Tournament] {cup.id} {cup.stars} {cup.date} {cup.times}");
            var view = TrophyView.Build()(snappedScrollRect.Content!).GetComponent<TrophyView>()!;
            view.Init(cup.id, cup.times < 1 ? 0 : cup.stars == 0 ? 3 : cup.stars, cup.times, scrollCenter, cup.id.GetLocalization(),
                GetTrophyLevelKey(cup.times) is { Length: > 0 } level ? level.GetLocalization() : "");
            trophies.Add(view);
        }

        // The cells that were taken away are gone in the next frame.
        yield return null;
        snappedScrollRect.Refresh(toFirst: true, instant: true);
        group.TweenFade(1, 0.3);
        yield return new WaitForSeconds(0.35);
        var current = ServiceLocator.MultiTournamentManager.GetTournaments().FirstOrDefault()?.Config.TrophyId;
        var own = won.FindIndex(cup => cup.id == current && cup.times > 0);
        GoTo(own >= 0 ? own : trophies.FindIndex(view => view.trophyId == current), 1);
    }

    void Turn(int by) => GoTo(front + by, 0.25f);

    void GoTo(int place, float seconds)
    {
        if (trophies.Count > 0)
        {
            place = Math.Clamp(place, 0, trophies.Count - 1);
            // It is the name of the cup that goes.
            if (place != front)
                tournamentTitle.Text = tournamentLevel.Text = "";
            front = place;
            snappedScrollRect.AutoScrollTo(place, seconds);
        }

        ShowArrows();
    }

    void ShowArrows()
    {
        before.SetActive(front > 0);
        after.SetActive(front < trophies.Count - 1);
    }

    void OnSnapCompleted(Transform cell)
    {
        front = trophies.FindIndex(view => view.Transform == cell);
        ShowArrows();
        if (front < 0)
            return;
        (tournamentTitle.Text, tournamentLevel.Text) = (trophies[front].tournamentTitle, trophies[front].tournamentLevel);
        if (trophies[front].winNumberContainer.ActiveSelf)
            trophies[front].stand.cup.ShineOnce(delay: 0.3);
    }
}
