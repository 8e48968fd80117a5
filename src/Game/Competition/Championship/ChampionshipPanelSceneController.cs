using System.Collections;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>Brings the championship up to date whenever it opens, and leaves when there is nothing to show.</summary>
public sealed class ChampionshipPanelSceneController : PanelSceneController
{
    const string CHAMPIONSHIP_NOT_STARTED = "championship_not_won_yet";
    const string CHAMPIONSHIP_NOT_STARTED_MAX_GRADE = "championship_not_won_yet_final_grade";
    const string ReloadError = "championship_reload_error";
    const int SmallGradesInRow = 4;

    public CanvasGroup mainGroup = null!;
    public ChampionshipLeaderboardScroll leaderboardScroll = null!;
    public ScrollRect gradeScroll = null!;
    public Transform smallGrades = null!;
    public SceneObject championshipActive = null!, championshipInactive = null!;
    public TimerController timer = null!;
    public TextLabel waitingMessage = null!;

    /// <summary>They unroll when the week has come.</summary>
    public List<SceneObject> flags = [];

    public float snappingDelay, snappingDuration = 0.25f;
    public Ease snappingCurve = Ease.OutCubic;

    readonly List<GradeCell> gradeCells = [];
    bool snapping;

    static UserGradeChampionshipDataHandler Championship => ServiceLocator.UserGradeChampionshipDataHandler;

    static UserGradeConfig.Grade[] Grades => Championship.GradesConfig ?? [];

    static int OwnGrade => Math.Clamp(ServiceLocator.RuzuraDeze?.Grade ?? 0, 0, Math.Max(0, Grades.Length - 1));

    bool HeaderShieldsInitialized => gradeCells.Count > 0;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        mainGroup.Interactable = false;
        Championship.Reload(OnChampionshipReloaded, OnReloadError);
    }

    /// <summary>The week is over: the home tells how it went.</summary>
    public void OnChampionshipEnded() => Championship.Reload(LeaveOnceOnTop, OnReloadError);

    public void OpenOwnGrade() => ServiceLocator.NavigationSystem.EnqueueNavigation(
        ChampionshipGlobalLeaderboardSceneController.SceneName,
        new ChampionshipGlobalLeaderboardContext(Grades.ElementAtOrDefault(OwnGrade)));

    /// <summary>Brings the nearest grade to the middle.</summary>
    public void OnDragEnded()
    {
        if (snapping || gradeCells.Count < 2)
            return;
        snapping = true;
        var middle = gradeScroll.RectTransform.Position.X;
        var nearest = gradeCells.MinBy(cell => MathF.Abs(cell.Transform.Position.X - middle))!;
        gradeScroll.StopMovement();
        gradeScroll.TweenHorizontalNormalizedPosition(nearest.Grade.id / (gradeCells.Count - 1f), snappingDuration)
            .SetDelay(snappingDelay).SetEase(snappingCurve).OnComplete(() => snapping = false);
    }

    protected override void OnStart() => timer.OnEndTimer.AddListener(OnChampionshipEnded);

    void OnChampionshipReloaded()
    {
        if (!this.IsPresent())
            return;
        mainGroup.Interactable = true;
        switch (Championship.StateData)
        {
            case RunningData running:
                Show(isRunning: true, running.EndDate);
                leaderboardScroll.Init(
                    running.Leaderboard, Grades[OwnGrade].NumPromotions, Grades[OwnGrade].NumRelegations, withProfileButton: true);
                break;
            case WaitingData waiting:
                Show(isRunning: false, waiting.EndDate);
                waitingMessage.Text =
                    (OwnGrade < Grades.Length - 1 ? CHAMPIONSHIP_NOT_STARTED : CHAMPIONSHIP_NOT_STARTED_MAX_GRADE).GetLocalization();
                break;
            default:
                InstantiateGradeShields(isChampionshipActive: false);
                LeaveOnceOnTop();
                break;
        }
    }

    void OnReloadError(Exception error)
    {
        if (!this.IsPresent())
            return;
        mainGroup.Interactable = true;
        ToastManager.ShowLocalized(ReloadError, ToastType.Error, 3.5f);
        LeaveOnceOnTop();
    }

    void Show(bool isRunning, DateTime end)
    {
        InstantiateGradeShields(isRunning);
        championshipActive.SetActive(isRunning);
        championshipInactive.SetActive(!isRunning);
        InitTimer(end);
        foreach (var flag in flags)
        {
            flag.SetActive(true);
            var unrolled = flag.Transform.LocalScale;
            flag.Transform.LocalScale = unrolled with { Y = 0 };
            flag.Transform.TweenScale(unrolled, 0.5).SetEase(Ease.OutBack);
        }
    }

    /// <summary>The time slides down onto the paper, and isn't seen before.</summary>
    void InitTimer(DateTime end)
    {
        var pill = timer.RectTransform;
        var shown = pill.AnchoredPosition.Y;
        pill.LocalScale = Vector3.Zero;
        pill.AnchoredPosition = pill.AnchoredPosition with { Y = shown + 110 };
        pill.TweenAnchorPositionY(shown, 0.4).SetDelay(0.4).SetEase(Ease.OutBack).OnStart(() => pill.LocalScale = Vector3.One);
        Kit.CountDownTo(timer, end);
    }

    void InstantiateGradeShields(bool isChampionshipActive)
    {
        if (HeaderShieldsInitialized)
            return;
        foreach (var grade in Grades)
        {
            var cell = GradeCell.Build()(gradeScroll.Content!).GetComponent<GradeCell>()!;
            cell.Fill(grade, OwnGrade, isChampionshipActive);
            gradeCells.Add(cell);
        }

        smallGrades.Build([.. Grades.Chunk(SmallGradesInRow)
            .Select(static row => Kit.Row(8, [.. row.Select(static grade => GradeCell.Small(grade, OwnGrade))]))]);
        Centre();
    }

    /// <summary>Brings the own grade to the middle, also after the window has changed its shape.</summary>
    public void Centre() => StartRoutine(CentreOwnGrade());

    /// <summary>The first and the last grade can reach the middle, too.</summary>
    IEnumerator CentreOwnGrade()
    {
        if (gradeCells.Count == 0)
            yield break;
        BringOwnGrade();
        // A window that has just changed its shape gives the strip its width by then.
        yield return null;
        BringOwnGrade();
    }

    void BringOwnGrade()
    {
        LayoutRebuilder.ForceRebuildImmediate(gradeScroll.Content!);
        var side = (int)(gradeScroll.RectTransform.Width / 2 - gradeCells[0].RectTransform.Width / 2);
        gradeScroll.Content!.GetComponent<HorizontalLayoutGroup>()!.Padding = new Padding(side, side, 0, 0);
        var place = gradeScroll.GetSnapToPositionToBringChildIntoView(gradeCells[OwnGrade].RectTransform);
        gradeScroll.Content.LocalPosition = gradeScroll.Content.LocalPosition with { X = place.X };
    }
}
