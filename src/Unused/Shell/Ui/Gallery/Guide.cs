/*
 * Shows a short explanation as a popup and takes over back navigation while it is open. Open
 * builds the scrim, the steps and their controllers under the given layer; OnStart then collects
 * the steps, connects the scrim's click and plays the entrance. While enabled, the Guide stands in
 * the ServiceLocator as the navigation system: it passes scene requests on to the former one, but
 * answers a request to go back by leaving and destroying itself.
 */
namespace Harbinet.Ui.Gallery;

/// <summary>An explanation in three steps that drops in, and flies out when the last one was read.</summary>
sealed class Guide : NavigationSystem, INavigationSystem
{
    static readonly (string Picture, string Text)[] Steps =
    [
        ("icons/cards", "Follow the suit that was led"),
        ("icons/crown", "The highest trump takes the trick"),
        ("icons/trophy", "First to the target wins the match"),
    ];

    INavigationSystem former = null!;

    public static void Open(Transform layer)
    {
        var guide = Area().Named("Guide")(layer);
        var group = guide.AddComponent<CanvasGroup>(static it => it.Alpha = 0);
        // Assigned by the Do callback while Build runs, so it has its value before the tween
        // component below reads it.
        RectTransform steps = null!;
        guide.Transform.Build(
            Area().With<BlurredScreen>(it => it.Group = group),
            Fill(Theme.Scrim.WithAlpha(0.84f)).Do(static scrim => scrim.GetComponent<Image>()!.RaycastTarget = true).With<Button>(),
            Area(Area([.. Steps.Select(Step)]).Size(1080, 1920).In(new Spot(0.5f, 0.5f, 0, 100), new Spot(0.5f, 0.5f, 0, 90, 0.62f)))
                .Do(built => steps = built.RectTransform!));
        guide.AddComponent<InfoPopupAnimationController>();
        guide.AddComponent<PopupTweenMoveAndFade>(it => (it.toMove, it.toFade) = (steps, group));
        // Comes last because its OnStart looks up the two components added above and the steps
        // below them.
        guide.AddComponent<Guide>();
    }

    static Element Step((string Picture, string Text) step, int index) => Area(
        Picture("ui/glow").Size(420, 420).At(new Vector2(0.5f), 0, 60),
        Icon(step.Picture, 230).At(new Vector2(0.5f), 0, 60),
        WhiteText(step.Text)
    ).With<InfoPopupStep>().Do(built =>
    {
        var block = built.GetComponent<InfoPopupStep>()!;
        block.Setup(InfoPopupAnimationParameters.Default.StepCurve);
        block.Format(index);
    });

    /// <summary>
    /// The right side is read in full before anything is assigned, so former gets the old system
    /// and not this guide.
    /// </summary>
    protected override void OnEnable() => (former, ServiceLocator.NavigationSystem) = (ServiceLocator.NavigationSystem, this);

    protected override void OnDisable() => ServiceLocator.NavigationSystem = former;

    protected override void OnStart()
    {
        var steps = GetComponent<InfoPopupAnimationController>()!;
        steps.InfoPopupSteps.AddRange(GetComponentsInChildren<InfoPopupStep>());
        steps.Initialize();
        // The scrim carries the Button, so a click on it moves the steps along.
        GetComponentInChildren<Button>()!.OnClick.AddListener(steps.OnClick);

        GetComponent<PopupTweenMoveAndFade>()!.AnimationEnter();
    }

    void INavigationSystem.EnqueueNavigation(string scene, ISceneContext? context) => former.EnqueueNavigation(scene, context);

    void INavigationSystem.NavigateBackImmediate()
    {
        var way = GetComponent<PopupTweenMoveAndFade>()!;
        way.AnimationExit("");
        // Destroying waits for ExitTime, since removing the object at once would cut the exit
        // short.
        Tweens.Call(way.ExitTime, () => Destroy(SceneObject));
    }
}
