using System.Collections;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>The best players of each grade this week.</summary>
[Scene(ChampionshipGlobalLeaderboardSceneController.SceneName)]
sealed class ChampionshipGlobalLeaderboardScene : PopupScene<ChampionshipGlobalLeaderboardSceneController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 900)) : new(new(1008, 1560));

    protected override Element Content(ChampionshipGlobalLeaderboardSceneController popup) => PopupPanel(
        "championship_ranking".GetLocalization(), popup.Close, false,
        Area(
            Picture("ui/well-chosen").Size(122, 150).At(new Vector2(0, 0.5f)).Do(built => popup.gradeSelector = built.RectTransform!)
                .Shaped((_, _) => popup.MarkGrade()),
            WideRow(8).Do(built => popup.gradesContent = built.Transform)
        ).Top(150, 76, 38),
        ChampionshipLeaderboardScroll.Build(list => popup.leaderboardScroll = list)
            .Fill(38, 38, 26, 250).With<CanvasGroup>(group => popup.leaderboardGroup = group),
        Text("championship_ranking_empty".GetLocalization(), 34, Theme.Muted, wrap: true)
            .Size(700, 120).At(new Vector2(0.5f), 0, -60).Hidden().Do(built => popup.empty = built),
        FailedNotice(popup.Retry).Fill(0, 0, 0, 160).Hidden().Do(built => popup.failed = built),
        BusySign(100, Theme.Muted).At(new Vector2(0.5f), 0, -60).Do(built => popup.spinner = built));
}

/// <param name="Grade">Shown first; without one, the player's own.</param>
public sealed record ChampionshipGlobalLeaderboardContext(UserGradeConfig.Grade? Grade) : ISceneContext;

/// <summary>The newly chosen grade.</summary>
public sealed class GlobalLeaderboardGradeSelectedGameEvent : BaseScriptableEvent<UserGradeConfig.Grade>;

/// <summary>True while a ranking is under way.</summary>
public sealed class OnGlobalLeaderboardFetchGameEvent : BaseScriptableEvent<bool>;

public sealed class ChampionshipGlobalLeaderboardSceneController : PopupSceneController
{
    public const string SceneName = "ChampionshipGlobalLeaderboardPopup";

    public ChampionshipLeaderboardScroll leaderboardScroll = null!;
    public Transform gradesContent = null!;
    public RectTransform gradeSelector = null!;
    public SceneObject spinner = null!, empty = null!, failed = null!;
    public CanvasGroup leaderboardGroup = null!;
    public float gradeSelectorDuration = 0.24f;
    public Ease gradeSelectorCurve = Ease.OutCubic;

    readonly GlobalLeaderboardGradeSelectedGameEvent gradeSelected = new();
    readonly OnGlobalLeaderboardFetchGameEvent fetching = new();
    readonly List<LeaderboardGradeButton> leaderboardGradeButtons = [];

    /// <summary>Fetched while this screen is open.</summary>
    readonly Dictionary<UserGradeConfig.Grade, LeaderboardEntry[]> GlobalLeaderboards = [];

    UserGradeConfig.Grade? selectedGrade;

    static UserGradeChampionshipDataHandler Championship => ServiceLocator.UserGradeChampionshipDataHandler;

    public UserGradeConfig.Grade? SelectedGrade
    {
        get => selectedGrade;
        private set
        {
            if (value is null)
                return;
            var immediate = selectedGrade is null;
            selectedGrade = value;
            StartRoutine(MoveSelector(immediate));
            gradeSelected.RaiseEvent(value);
            Fetch(value);
        }
    }

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        var grades = Championship.GradesConfig ?? [];
        foreach (var grade in grades)
        {
            var button = LeaderboardGradeButton.Build()(gradesContent).GetComponent<LeaderboardGradeButton>()!;
            button.Init(grade, chosen => SelectedGrade = chosen, gradeSelected, fetching);
            leaderboardGradeButtons.Add(button);
        }

        spinner.SetActive(false);
        SelectedGrade = (context as ChampionshipGlobalLeaderboardContext)?.Grade
            ?? Array.Find(grades, static grade => grade.id == ServiceLocator.RuzuraDeze?.Grade) ?? grades.FirstOrDefault();
    }

    public void Retry() => Fetch(selectedGrade!);

    /// <summary>The buttons have other places in another window.</summary>
    public void MarkGrade()
    {
        if (selectedGrade is not null)
            StartRoutine(MoveSelector(immediate: true));
    }

    IEnumerator MoveSelector(bool immediate)
    {
        yield return null;
        LayoutRebuilder.RebuildMarked();
        if (leaderboardGradeButtons.Find(button => button.Grade.id == selectedGrade!.id) is not { } chosen)
            yield break;
        var x = chosen.RectTransform.LocalPosition.X + gradesContent.LocalPosition.X;
        Tweens.Kill(gradeSelector);
        gradeSelector.SizeDelta = gradeSelector.SizeDelta with { X = chosen.RectTransform.Width };
        if (immediate)
            gradeSelector.LocalPosition = gradeSelector.LocalPosition with { X = x };
        else
            gradeSelector.TweenLocalMove(gradeSelector.LocalPosition with { X = x }, gradeSelectorDuration).SetEase(gradeSelectorCurve);
    }

    void Fetch(UserGradeConfig.Grade grade)
    {
        leaderboardGroup.Alpha = 0;
        empty.SetActive(false);
        failed.SetActive(false);
        if (GlobalLeaderboards.TryGetValue(grade, out var known))
        {
            Show(known, grade);
            return;
        }

        spinner.SetActive(true);
        fetching.RaiseEvent(true);
        Championship.FetchGlobalLeaderboard(grade.id,
            answer =>
            {
                if (this.IsPresent())
                    Show(GlobalLeaderboards[grade] = answer.Leaderboard, grade);
            },
            exceptionCallback: _ =>
            {
                if (this.IsPresent())
                    failed.SetActive(true);
            },
            () =>
            {
                if (!this.IsPresent())
                    return;
                fetching.RaiseEvent(false);
                spinner.SetActive(false);
            });
    }

    void Show(LeaderboardEntry[] rows, UserGradeConfig.Grade grade)
    {
        Tweens.Kill(leaderboardGroup);
        leaderboardGroup.TweenFade(1, 0.2).SetEase(Ease.Linear);
        leaderboardScroll.Init(rows, grade, withProfileButton: true);
        empty.SetActive(rows.Length == 0);
    }
}

/// <summary>Chooses a grade in the ranking. The chosen one rises and grows.</summary>
public sealed class LeaderboardGradeButton : Component
{
    public RectTransform shieldRect = null!;
    public Image shield = null!;
    public TextLabel gradeName = null!;
    public Button button = null!;
    public float selectedYPosition = 8, enhanceDuration = 0.2f, enhanceScale = 1.16f;
    public Ease enhanceCurve = Ease.OutBack;

    GlobalLeaderboardGradeSelectedGameEvent? gradeSelected;
    OnGlobalLeaderboardFetchGameEvent? fetching;
    Action<UserGradeConfig.Grade>? clicked;

    public UserGradeConfig.Grade Grade { get; private set; } = new();

    public bool Enhanced { get; private set; }

    public float BaseScale { get; private set; } = 1;

    public static Element Build() => Driven<LeaderboardGradeButton>(static it => Area(
            Icon("ranks/grade-novice", 92).At(new Vector2(0.5f), 0, 18)
                .Do(built => (it.shieldRect, it.shield) = (built.RectTransform!, built.GetComponent<Image>()!)),
            Text("", 22).Bottom(34, 10, 4).Out<TextLabel>(text => it.gradeName = text)))
        .Pressable<LeaderboardGradeButton>(static it => it.OnClick()).AsGround().Layout(height: 150, flexibleWidth: 1)
        .Do(static built => built.GetComponent<LeaderboardGradeButton>()!.button = built.GetComponent<Button>()!);

    public void Init(UserGradeConfig.Grade grade, Action<UserGradeConfig.Grade> onGradeClicked,
        GlobalLeaderboardGradeSelectedGameEvent selected, OnGlobalLeaderboardFetchGameEvent fetch)
    {
        Grade = grade;
        clicked = onGradeClicked;
        gradeSelected = selected;
        fetching = fetch;
        BaseScale = shieldRect.LocalScale.X;
        gradeName.Text = grade.LocalizationKey.GetLocalization();
        shield.Sprite = ServiceLocator.IRankingsConfig.GraphicOf(grade.id)?.SmallShield;
        selected.Subscribe(OnGradeSelected);
        fetch.Subscribe(OnFetch);
    }

    public void OnClick() => clicked?.Invoke(Grade);

    protected override void OnDestroy()
    {
        gradeSelected?.UnSubscribe(OnGradeSelected);
        fetching?.UnSubscribe(OnFetch);
    }

    void OnFetch(bool isUnderWay) => button.Interactable = !isUnderWay;

    void OnGradeSelected(UserGradeConfig.Grade grade)
    {
        var isOwn = grade.id == Grade.id;
        if (isOwn == Enhanced)
            return;
        Enhanced = isOwn;
        Tweens.Kill(shieldRect);
        shieldRect.TweenScale(isOwn ? enhanceScale : BaseScale, enhanceDuration).SetEase(enhanceCurve);
        shieldRect.TweenAnchorPositionY(isOwn ? 18 + selectedYPosition : 18, enhanceDuration).SetEase(enhanceCurve);
    }
}
