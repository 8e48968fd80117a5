using System.Collections;

namespace Harbinet.ClubWars;

/// <summary>Tells of eggs that were won or stolen, and lets one of them fly from basket to basket.</summary>
public sealed class EggAnimatorManager : Component
{
    const int FlyingLayer = 100;
    const float Rise = 150, ShakeSeconds = 0.4f, LandedSeconds = 0.5f;

    /// <summary>The eggs that nobody has won yet, and those of the two clubs.</summary>
    public EggsContainer mainEggContainer = null!, myEggContainer = null!, theirEggContainer = null!;

    public Element eggTemplate = null!;

    /// <summary>Where the egg is shown to everybody before it lands.</summary>
    public Transform centerTarget = null!;

    public AnimationCurve movementToCenterCurve = AnimationCurve.Of(Ease.InOutSine), rotationCurve = AnimationCurve.Of(Ease.InOutSine),
        movementToBasket = AnimationCurve.Of(Ease.InOutQuad), scaleToCentre = AnimationCurve.Of(Ease.OutBack),
        scaleToBasket = AnimationCurve.Of(Ease.InOutQuad), initialMovementCurve = AnimationCurve.Of(Ease.OutQuad);

    public float movementToCenterTime = 1, movementToBasketTime = 2, rotationAmount = 360, scaleAmount = 4, movementFirstTime = 1.5f;

    public CanvasGroup overlayContainerCanvasGroup = null!;
    public TextLabel obtainedAmountText = null!, recapActionText = null!;
    public Transform rotatingRaysTransform = null!;
    public TabChangedEvent? onTabChanged;
    public string obtainedKey = "club_war_you_obtained", stolenKey = "club_war_you_stolen";

    EggTemplateController? eggTemplateInstance;
    Routine? flight;

    public void SetContainers(EggsContainer main, EggsContainer mine, EggsContainer theirs) =>
        (mainEggContainer, myEggContainer, theirEggContainer) = (main, mine, theirs);

    public void AnimateObtainedEgg(int amount) => AnimateOverlay(mainEggContainer, myEggContainer, amount, isStolen: false);

    public void AnimateStealedEgg(int amount) => AnimateOverlay(theirEggContainer, myEggContainer, amount, isStolen: true);

    public void AnimateObtainedEggTest() => AnimateObtainedEgg(5);

    public void AnimateStealedEggTest() => AnimateStealedEgg(2);

    protected override void OnWakeUp() => overlayContainerCanvasGroup.SceneObject.SetActive(false);

    protected override void OnEnable() => ListenWhileEnabled(onTabChanged, OnTabChanged);

    void AnimateOverlay(EggsContainer from, EggsContainer to, int amount, bool isStolen)
    {
        var overlay = overlayContainerCanvasGroup;
        recapActionText.Text = (isStolen ? stolenKey : obtainedKey).GetLocalization();
        obtainedAmountText.Text = $"x {amount}";
        Tweens.Kill(overlay);
        Tweens.Kill(rotatingRaysTransform);
        (overlay.Alpha, rotatingRaysTransform.LocalScale) = (0, Vector3.Zero);
        overlay.SceneObject.SetActive(true);
        overlay.TweenFade(1, 0.75).SetDelay(0.6);
        rotatingRaysTransform.TweenScale(1.5f, 0.8).SetDelay(0.5).OnComplete(() => overlay.TweenFade(0, 0.75).SetDelay(2).OnComplete(() =>
        {
            overlay.SceneObject.SetActive(false);
            flight = StartRoutine(Fly(from, to));
        }));
    }

    /// <summary>One egg, however many were won.</summary>
    IEnumerator Fly(EggsContainer from, EggsContainer to)
    {
        if (from.GetOccupiedSpot() is not { sprite: { } picture } start || to.GetFreeEggSpot() is not { } end)
            yield break;
        var egg = eggTemplateInstance = eggTemplate(from.Transform).GetComponent<EggTemplateController>()!;
        egg.Initialize(start);
        var layer = end.sortingOrder;
        to.SaveFutureEggData(end, picture);
        from.RemoveEgg(start);

        var moved = egg.Transform;
        moved.TweenLocalMove(moved.LocalPosition + new Vector3(0, Rise, 0), movementFirstTime).SetEase(initialMovementCurve)
            .OnComplete(() => egg.SetToLayer(FlyingLayer));
        moved.TweenShakeRotation(new Vector3(0, 0, 90), ShakeSeconds).SetEase(Ease.Linear)
            .OnComplete(() => Spin(movementFirstTime - ShakeSeconds, movementToCenterCurve));
        yield return new WaitForSeconds(movementFirstTime);

        moved.TweenMove(centerTarget.Position, movementToCenterTime).SetEase(movementToCenterCurve);
        moved.TweenScale(scaleAmount, movementToCenterTime).SetEase(scaleToCentre);
        Spin(movementFirstTime, rotationCurve);
        yield return new WaitForSeconds(movementToCenterTime + 1);

        moved.TweenScale(end.Transform.LocalScale, movementToBasketTime).SetEase(scaleToBasket);
        moved.TweenRotation(end.Transform.LocalRotation, movementToCenterTime).SetEase(rotationCurve);
        moved.TweenMove(end.Transform.Position, movementToBasketTime).SetEase(movementToBasket)
            .OnStart(() => egg.SetToLayer(layer + 1))
            .OnComplete(() =>
            {
                to.AddEgg(end, picture);
                egg.Group.TweenFade(0, LandedSeconds).OnComplete(() => Destroy(egg.SceneObject));
            });
        yield return new WaitForSeconds(movementToBasketTime - LandedSeconds);
        egg.DestroyParticle();

        void Spin(float seconds, AnimationCurve curve) =>
            moved.TweenRotation(new Vector3(0, 0, moved.LocalRotation + rotationAmount), seconds).SetEase(curve);
    }

    /// <summary>Nobody sees the flight any more.</summary>
    void OnTabChanged(TabController.Tab tab)
    {
        if (!eggTemplateInstance.IsPresent())
            return;
        StopRoutine(flight);
        Tweens.Kill(eggTemplateInstance!.Transform, complete: true);
        Destroy(eggTemplateInstance.SceneObject);
        eggTemplateInstance = null;
    }
}
