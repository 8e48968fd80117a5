namespace Harbinet.Home;

/// <summary>
/// Teaches a screen in steps: each darkens it, lifts one element and says something about it. A feature's own tutorial decides when
/// it starts, and raises <see cref="continueEvent"/> and <see cref="finishedEvent"/>. Finished, it never starts again on this device.
/// </summary>
public abstract class TutorialController : Component
{
    public const string LiftLayer = "Challenge_Env_1";

    public TutorialBalloonController balloonController = null!;
    public List<InspectorStep> baseSteps = [];
    public List<RuntimeStep> runtimeSteps = [];
    public string tutorialPPKey = "";

    /// <summary>Darkens the screen and stops the pointer.</summary>
    public Image background = null!;

    public TutorialInitializedEvent initializedEvent = new();

    /// <summary>The place of the step that is done.</summary>
    public TutorialContinueEvent continueEvent = new();

    public TutorialFinishedEvent finishedEvent = new();

    /// <summary>Of each lifted element, the graphics that were kept from taking taps.</summary>
    readonly Dictionary<RectTransform, Graphic[]> silenced = [];

    public List<InspectorStep> Steps => [.. baseSteps.OrderBy(static step => step.stepBaseInfo.index)];

    ObjectEnhancer Enhancer => background.SceneObject.GetOrAdd<ObjectEnhancer>();

    /// <summary>Covers its parent, and is hidden until it is initialized.</summary>
    public static Element Build<T>(Action<T> setUp) where T : TutorialController, new() =>
        Area().Named(typeof(T).Name).Hidden().With<T>(it =>
        {
            it.Transform.Build(
                Fill(Theme.Scrim.WithAlpha(0)).Blocking().Out<Image>(shade => it.background = shade),
                TutorialBalloonController.Build().Out<TutorialBalloonController>(balloon => it.balloonController = balloon));
            setUp(it);
        });

    public void InitializeTutorial()
    {
        var isDue = Preferences.GetInt(tutorialPPKey) == 0 && ShouldInitialize();
        SceneObject.SetActive(isDue);
        if (isDue)
            initializedEvent.RaiseEvent();
    }

    public void ShowStepAt(int index)
    {
        var (step, element) = Steps[index];
        Tweens.Kill(background);
        background.TweenFade(step.backgroundAlpha, 0.25).SetDelay(step.delay).OnStart(() =>
        {
            AddCanvas(element, step.clickable);
            ShowBalloon(index);
        });
    }

    public void CompleteStepAt(int index)
    {
        CloseBalloon();
        RemoveCanvas(Steps[index].enhancer);
    }

    public void ShowBalloon(int index)
    {
        var balloon = Steps[index].stepBaseInfo.balloonParams;
        balloonController.Show(new TutorialBalloonParams(
            balloon.anchor, balloon.contentKey, balloon.closureType, balloon.orientation, balloon.buttonContentKey,
            balloon.arrowOffset, balloon.offset), balloon.buttonCallback);
    }

    public void CloseBalloon() => balloonController.CloseBalloon();

    public void SetRuntimeStep(SceneObject root)
    {
        foreach (var step in runtimeSteps)
            SetRuntimeStep(step, root.FindObject(step.enhancerName)?.RectTransform, root.FindObject(step.anchorName)?.RectTransform);
    }

    public void SetRuntimeStep(RuntimeStep step, RectTransform? enhancer, RectTransform? anchor) => AddRuntimeStep(
        new InspectorStep(step.stepBaseInfo with { balloonParams = step.stepBaseInfo.balloonParams with { anchor = anchor } }, enhancer));

    public void AddCanvas(RectTransform? element, bool clickable)
    {
        if (!element.IsPresent() || silenced.ContainsKey(element))
            return;
        Enhancer.Enhance(element, -1, SortingLayer.IndexOf(LiftLayer));
        silenced[element] = clickable
            ? []
            : Array.FindAll(element.GetComponentsInChildren<Graphic>(includeInactive: true), static graphic => graphic.RaycastTarget);
        SetChildClickable(element, false);
    }

    /// <summary>Leaves the element as it was before.</summary>
    public void RemoveCanvas(RectTransform? element)
    {
        if (element is null || !silenced.ContainsKey(element))
            return;
        SetChildClickable(element, true);
        silenced.Remove(element);
        Enhancer.Unenhance(element);
    }

    protected abstract bool ShouldInitialize();

    protected virtual void OnTutorialInitialized() => ShowStepAt(0);

    protected override void OnEnable()
    {
        ListenWhileEnabled(initializedEvent, OnTutorialInitialized);
        ListenWhileEnabled(continueEvent, OnTutorialContinue);
        ListenWhileEnabled(finishedEvent, OnTutorialFinished);
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnTutorialContinue(int index)
    {
        CompleteStepAt(index);
        if (index < baseSteps.Count - 1)
            ShowStepAt(index + 1);
    }

    void OnTutorialFinished(bool finished)
    {
        Preferences.SetInt(tutorialPPKey, finished ? 1 : 0);
        CloseBalloon();
        foreach (var element in silenced.Keys.ToArray())
            RemoveCanvas(element);
        Tweens.Kill(background);
        background.TweenFade(0, 0.2).OnComplete(() => SceneObject.SetActive(false));
    }

    /// <summary>A popup that opens meanwhile takes the pointer.</summary>
    void OnActiveSceneChanged(Scene? before, Scene now) => background.RaycastTarget = now == SceneObject.Scene || !now.IsPopup();

    void AddRuntimeStep(InspectorStep step)
    {
        baseSteps.RemoveAll(other => other.stepBaseInfo.index == step.stepBaseInfo.index);
        baseSteps.Add(step);
    }

    void SetChildClickable(RectTransform element, bool clickable)
    {
        foreach (var graphic in silenced[element])
            graphic.RaycastTarget = clickable;
    }
}

public sealed class TutorialInitializedEvent : GameEvent;

public sealed class TutorialContinueEvent : GameEvent<int>;

public sealed class TutorialFinishedEvent : GameEvent<bool>;
