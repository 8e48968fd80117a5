using Harbinet.TweenLibrary;

namespace Harbinet.Home;

/// <summary>A slide show that a host walks in to present.</summary>
public sealed class StepTutorialController : Component
{
    public float showDuration = 0.25f;

    CanvasGroup canvasGroup = null!;
    Button nextTutorialButton = null!;
    RectTransform characterTransform = null!, speechBalloon = null!, container = null!;
    UITweenMovement uiTweenCharacter = null!;
    UITweenPunchScale uiTweenSpeechBalloon = null!;
    UITweenScale uiTweenContainer = null!;
    SceneObject[] tutorialStepObject = [];
    int tutorialCount;

    /// <summary>Covers its parent, and is hidden until it is shown. The slides get 800 by 400.</summary>
    public static Element Build(string host, params Element[] slides) => Area().Named("slides").Hidden().With<StepTutorialController>(it =>
    {
        it.canvasGroup = it.SceneObject.AddComponent<CanvasGroup>();
        it.Transform.Build(
            Fill(Theme.Scrim.WithAlpha(0.8f)).Blocking(),
            Area(
                Area(Picture(host).At(new Vector2(0.5f, 0), pivot: new Vector2(0.5f, 0))
                    .Do(built => it.characterTransform = built.RectTransform!))
                    .Size(0, 0).In(new(0.5f, 0, -240, -4), new(0.5f, 0, -600, -4)),
                Balloon("down", hot: false,
                    Area(slides).Fill(20, 140, 20, 30)
                        .Do(built => it.tutorialStepObject = [.. built.Transform.Children.Select(static slide => slide.SceneObject)]),
                    SunButton("home_tour_forward".GetLocalization(), () => it.GoToNextTutorial(next: true)).Named("next-slide")
                        .Size(320, 100).At(new Vector2(1, 0), -180, 72).Out<Button>(button => it.nextTutorialButton = button)
                ).Size(900, 580).In(new(0.5f, 0, 0, 990), new(0.5f, 0.5f, 200, 60)).Do(built => it.speechBalloon = built.RectTransform!)
            ).Do(built => it.container = built.RectTransform!));
        it.AddTweens();
    });

    public void ShowTutorial()
    {
        Log.Info("SHOW TUTORIAL");
        InitializeTutorial();
        canvasGroup.TweenFade(1, showDuration).SetEase(Ease.Linear);
    }

    public void InitializeTutorial()
    {
        SceneObject.SetActive(true);
        tutorialStepObject.SetActiveIfNot(false);
        speechBalloon.SceneObject.SetActive(false);
        (tutorialCount, container.LocalScale) = (0, Vector3.One);
        (canvasGroup.Alpha, canvasGroup.Interactable, nextTutorialButton.Interactable) = (0, true, false);
        characterTransform.AnchoredPosition = new Vector2(0, -characterTransform.Height);
        uiTweenCharacter.ForcePlaySequence();
    }

    public void OnCharacterMovementCompleted()
    {
        nextTutorialButton.Interactable = true;
        GoToNextTutorial(next: false);
    }

    public void GoToNextTutorial(bool next)
    {
        tutorialCount += next ? 1 : 0;
        if (tutorialCount >= tutorialStepObject.Length)
        {
            CloseTutorial();
            return;
        }

        foreach (var (index, slide) in tutorialStepObject.Index())
            slide.SetActive(index == tutorialCount);
        ShowBalloon();
    }

    public void ShowBalloon()
    {
        speechBalloon.SceneObject.SetActive(true);
        uiTweenSpeechBalloon.ForcePlaySequence();
    }

    public void CloseTutorial()
    {
        canvasGroup.Interactable = false;
        uiTweenContainer.ForcePlaySequence();
        canvasGroup.TweenFade(0, showDuration).SetEase(Ease.Linear).OnComplete(() => SceneObject.SetActive(false));
    }

    void AddTweens()
    {
        const TweenActivationEvent WhenAsked = TweenActivationEvent.Custom;
        var arrived = new SceneEvent();
        arrived.AddListener(OnCharacterMovementCompleted);
        uiTweenCharacter = characterTransform.SceneObject.AddComponent<UITweenMovement>(it => it.uiTweenSequence =
            new(WhenAsked, new UITweenMovementData(0.45f, AnimationCurve.Of(Ease.OutCubic))) { TweenCompletedEvent = arrived });
        uiTweenSpeechBalloon = speechBalloon.SceneObject.AddComponent<UITweenPunchScale>(static it => it.uiTweenSequence =
            new(WhenAsked, new UITweenPunchScaleData(0.25f, punchMagnitude: new(0.05f, 0.05f, 0))) { ResetInitialValueOnKill = true });
        uiTweenContainer = container.SceneObject.AddComponent<UITweenScale>(it => it.uiTweenSequence =
            new(WhenAsked, new UITweenScaleData(showDuration, AnimationCurve.Of(Ease.InCubic), finalScale: new(0.9f))));
    }
}
