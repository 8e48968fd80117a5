using BalloonSystem;
using Harbinet.Home;

namespace Harbinet.Competition;

/// <summary>The step that begins. Those below it are over.</summary>
public sealed class OnChampionshipTutorialGameEvent : BaseScriptableEvent<int>;

/// <summary>Two pages that explain the championship, then two things of the home that belong to it.</summary>
public sealed class ChampionshipHomeTutorial : Component
{
    public Button backgroundButton = null!;
    public CanvasGroup canvasGroup = null!;
    public SceneObject firstStep = null!, secondStep = null!;
    public RectTransform popup = null!;
    public Ease punchCurve = Ease.OutBack;

    /// <summary>The step that is lit up on the home.</summary>
    int? step;

    static OnChampionshipTutorialGameEvent Steps => ServiceLocator.ChampionshipTutorialEvent;

    /// <summary>Lays the tutorial over the home, where it stays until it is over.</summary>
    public static void Start(Scene home)
    {
        var hasPlace = ServiceLocator.UserGradeChampionshipDataHandler.StateData is MatchmakingData or RunningData;
        home.Find("play-tile")?.GetOrAdd<ChampionshipTutorialEnhancer>()
            .Explain(1, hasPlace ? "championship_tutorial_play_on" : "championship_tutorial_play");
        var layer = ScreenScene.BuildCanvas(
            "championship-tutorial", HomeFrame.BarOrder + 2, Area().With<ChampionshipHomeTutorial>(static it => it.Build()));
        layer.GetComponent<Canvas>()!.SortingLayerName = HomeFrame.Layer;
        layer.GetComponentInChildren<ChampionshipHomeTutorial>()!.InitTutorial();
    }

    public void InitTutorial()
    {
        canvasGroup.Alpha = 0;
        canvasGroup.TweenFade(1, 0.15).SetEase(Ease.OutBack);
        firstStep.SetActive(true);
        secondStep.SetActive(false);
        Punch();
    }

    public void OnFirstContinuePressed()
    {
        firstStep.SetActive(false);
        secondStep.SetActive(true);
        Punch();
    }

    public void OnSecondContinuePressed() => Punch(OnEnhanceChampionshipStarted);

    public void OnEnhanceChampionshipStarted()
    {
        popup.SceneObject.SetActive(false);
        backgroundButton.OnClick.AddListener(OnEnhanceSettingStarted);
        Begin(0);
    }

    public void OnEnhanceSettingStarted()
    {
        backgroundButton.OnClick.RemoveAllListeners();
        backgroundButton.OnClick.AddListener(OnTutorialConcluded);
        Begin(1);
    }

    public void OnTutorialConcluded()
    {
        backgroundButton.OnClick.RemoveAllListeners();
        Begin(2);
        BalloonManager.Hide();
        canvasGroup.TweenFade(0, 0.3).SetEase(Ease.InBack).OnComplete(() =>
        {
            EngineObject.Destroy(Transform.Parent!.SceneObject);
            ServiceLocator.UserGradeChampionshipDataHandler.SetTutorialDone();
        });
    }

    protected override void OnEnable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= OnActiveSceneChanged;

    /// <summary>What lay over the home has taken the balloon away.</summary>
    void OnActiveSceneChanged(string from, string to)
    {
        if (to == SceneObject.Scene.Name && step is { } current)
            Steps.RaiseEvent(current);
    }

    void Begin(int next)
    {
        step = next;
        Steps.RaiseEvent(next);
    }

    void Build() => Transform.Build(Area(
        Fill(Theme.Scrim.WithAlpha(0.72f)).Blocking().Named("next-hint")
            .With<Button>(button => backgroundButton = button).AsGround().AsSwitch(),
        PopupPanel("championship_title".GetLocalization(), null, false,
            Page("championship/logo", "championship_tutorial_1", OnFirstContinuePressed).Do(built => firstStep = built),
            Page("championship/arrow-up", "championship_tutorial_2", OnSecondContinuePressed).Do(built => secondStep = built)
        ).Size(900, 860).At(new Vector2(0.5f)).Do(built => popup = built.RectTransform!)
    ).With<CanvasGroup>(group => canvasGroup = group));

    static Element Page(string picture, string key, Action next) => Area(
        Icon(picture, 280).At(new Vector2(0.5f, 1), 0, -230),
        NoticeText(key.GetLocalization()).Fill(72, 200, 72, 400),
        SunButton("continue".GetLocalization(), next).Named("continue").Bottom(126, 48, 160));

    void Punch(Action? then = null)
    {
        Tweens.Kill(popup);
        popup.LocalScale = Vector3.One;
        popup.TweenPunchScale(new Vector3(0.1f), 0.2, 0, 0).SetEase(punchCurve).OnComplete(() => then?.Invoke());
    }
}

/// <summary>Lights its object up above the tutorial's shade while its step lasts, with a balloon that explains it.</summary>
public sealed class ChampionshipTutorialEnhancer : Component
{
    public int step;
    public string tutorialKey = "";
    public Orientation balloonOrientation = Orientation.Up;
    public Transform? balloonPositionTransform;

    /// <summary>From the object's upper edge.</summary>
    public float balloonRise = -16;

    public bool Concluded { get; private set; }

    static OnChampionshipTutorialGameEvent Steps => ServiceLocator.ChampionshipTutorialEvent;

    public void Explain(int ownStep, string key) => (step, tutorialKey) = (ownStep, key);

    protected override void OnEnable() => ListenWhileEnabled(Steps, OnStep);

    void OnStep(int current)
    {
        if (current == step)
        {
            Concluded = false;
            SceneObject.GetOrAdd<CanvasGroup>().Interactable = false;
            var canvas = SceneObject.GetOrAdd<Canvas>();
            (canvas.OverrideSorting, canvas.SortingLayerName, canvas.SortingOrder) = (true, HomeFrame.Layer, HomeFrame.BarOrder + 3);
            BalloonManager.Show(new BalloonParams(balloonPositionTransform ?? Transform, tutorialKey.GetLocalization(), balloonWidth: 500,
                sortingLayer: HomeFrame.Layer, sortingOrder: HomeFrame.BarOrder + 4)
            {
                ClosureType = ClosureType.FromCode, Orientation = balloonOrientation,
                FindSide = balloon => balloon.Offset = new(0, RectTransform.Height * (1 - RectTransform.Pivot.Y) + balloonRise),
            });
        }
        else if (current > step && !Concluded)
        {
            Concluded = true;
            SceneObject.GetComponent<CanvasGroup>()?.Interactable = true;
            SceneObject.GetComponent<Canvas>()?.OverrideSorting = false;
        }
    }
}
