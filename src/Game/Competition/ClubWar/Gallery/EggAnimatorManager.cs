using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.ClubWars;

/// <summary>An egg on its way from one basket to another.</summary>
public sealed class EggTemplateController : Component
{
    public Image eggImg = null!;

    public Image EggImage => eggImg;

    public static Element Build() => Driven<EggTemplateController>(static egg =>
        Area().With<Image>(image => (egg.eggImg, image.PreserveAspect, image.RaycastTarget) = (image, true, false))).Size(0, 0).At(new Vector2(0.5f));

    public void Initialize(Image startingSocket)
    {
        eggImg.Sprite = startingSocket.Sprite;
        RectTransform.SizeDelta = startingSocket.RectTransform.Size;
        (Transform.Position, Transform.LocalRotation) = (startingSocket.Transform.Position, startingSocket.Transform.LocalRotation);
    }
}

/// <summary>Tells how many eggs were won or stolen, and then lets one of them fly.</summary>
public sealed class EggAnimatorManager : Component
{
    const string obtainedKey = "club_war_you_obtained", stolenKey = "club_war_you_stolen";
    const float Rise = 150, ShakeSeconds = 0.4f;

    public EggsContainer mainEggContainer = null!, myEggContainer = null!, theirEggContainer = null!;
    public Element eggTemplate = EggTemplateController.Build();
    public Transform centerTarget = null!;
    public float movementFirstTime = 1.5f, movementToCenterTime = 1, movementToBasketTime = 2, rotationAmount = 360, scaleAmount = 4;
    public CanvasGroup overlayContainerCanvasGroup = null!;
    public TextLabel obtainedAmountText = null!, recapActionText = null!;
    public Transform rotatingRaysTransform = null!;

    EggTemplateController? eggTemplateInstance;

    public void SetContainers(EggsContainer main, EggsContainer mine, EggsContainer theirs) =>
        (mainEggContainer, myEggContainer, theirEggContainer) = (main, mine, theirs);

    public void AnimateObtainedEgg(int amount) => AnimateOverlay(mainEggContainer, myEggContainer, amount, isSteal: false);

    public void AnimateStealedEgg(int amount) => AnimateOverlay(theirEggContainer, myEggContainer, amount, isSteal: true);

    public void AnimateObtainedEggTest() => AnimateObtainedEgg(5);

    public void AnimateStealedEggTest() => AnimateStealedEgg(2);

    /// <summary>The screen shows something else: an egg in the air is dropped. Its basket knows of it already.</summary>
    protected override void OnDisable()
    {
        Tweens.Kill(this);
        if (eggTemplateInstance.IsPresent())
            Destroy(eggTemplateInstance.SceneObject);
    }

    void AnimateOverlay(EggsContainer from, EggsContainer to, int amount, bool isSteal)
    {
        recapActionText.Text = (isSteal ? stolenKey : obtainedKey).GetLocalization();
        obtainedAmountText.Text = "x {0}".FillIn("", amount);
        overlayContainerCanvasGroup.SceneObject.SetActive(true);
        overlayContainerCanvasGroup.Alpha = 0;
        rotatingRaysTransform.LocalScale = Vector3.Zero;
        Tweens.Kill(this);
        new Sequence()
            .Insert(0.6, overlayContainerCanvasGroup.TweenFade(1, 0.75))
            .Insert(0.5, rotatingRaysTransform.TweenScale(1.5f, 0.8))
            .Insert(3.3, overlayContainerCanvasGroup.TweenFade(0, 0.75))
            .AppendCallback(() =>
            {
                overlayContainerCanvasGroup.SceneObject.SetActive(false);
                Fly(from, to);
            }).SetTarget(this);
    }

    void Fly(EggsContainer from, EggsContainer to)
    {
        if (from.GetOccupiedSpot() is not { Sprite: { } look } source || to.GetFreeEggSpot() is not { } goal)
            return;
        var egg = eggTemplateInstance = eggTemplate(Transform).GetComponent<EggTemplateController>()!;
        egg.Initialize(source);
        to.SaveFutureEggData(goal, look);
        from.RemoveEgg(source);
        var (flown, height) = (egg.Transform, egg.RectTransform.AnchoredPosition.Y + Rise);
        var (toCentre, toBasket) = (movementFirstTime, movementFirstTime + movementToCenterTime + 1);
        new Sequence()
            .Insert(0, egg.RectTransform.TweenAnchorPositionY(height, movementFirstTime).SetEase(Ease.OutQuad))
            .Insert(0, flown.TweenPunchRotation(new Vector3(0, 0, 18), ShakeSeconds))
            .Insert(toCentre, flown.TweenMove(centerTarget.Position, movementToCenterTime).SetEase(Ease.InOutQuad))
            .Insert(toCentre, flown.TweenScale(scaleAmount, movementToCenterTime).SetEase(Ease.OutBack))
            .Insert(toCentre, flown.TweenRotation(rotationAmount, movementToCenterTime).SetEase(Ease.InOutQuad))
            .Insert(toBasket, flown.TweenMove(goal.Transform.Position, movementToBasketTime).SetEase(Ease.InOutQuad))
            .Insert(toBasket, flown.TweenScale(1, movementToBasketTime).SetEase(Ease.InQuad))
            .AppendCallback(() => to.AddEgg(goal, look))
            .Append(egg.EggImage.TweenFade(0, 0.5))
            .AppendCallback(() => Destroy(egg.SceneObject)).SetTarget(this);
    }
}
