using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>An ingredient that floats about until the player takes it.</summary>
public sealed class CollectableObject : Component
{
    const float Rise = 50;

    public RectTransform rectTransform = null!, plusOneSprite = null!;
    public CanvasGroup canvasGroup = null!;
    public Vector3 finalScale = new(0.6f, 0.6f, 1);
    public float animationDuration = 0.8f;
    public AnimationCurve floatCurve = AnimationCurve.Of(Ease.OutCubic), scaleCurve = AnimationCurve.Of(Ease.InQuad);
    public AnimationCurve fadeCurve = AnimationCurve.Of(Ease.InCubic), plusOneCurve = AnimationCurve.Of(Ease.OutBack);
    public CurrencySource _currencySource = null!;
    public Animator? raysAnimator;
    public Image? raysImage;
    public Action<CollectableObject>? onObjectCollected;

    /// <summary>The ingredient's id.</summary>
    public string IngredientAssigned { get; set; } = "";

    /// <summary>Bobs for as long as nobody takes it.</summary>
    public void Oscillate()
    {
        var y = rectTransform.AnchoredPosition.Y;
        new Sequence().Append(rectTransform.TweenAnchorPositionY(y - 8, 1).SetEase(Ease.OutQuad))
            .Append(rectTransform.TweenAnchorPositionY(y, 1).SetEase(Ease.InQuad)).SetLoops(-1).SetTarget(rectTransform);
    }

    public void CollectObject()
    {
        _currencySource.type = CurrencyType.Ingredients;
        _currencySource.Enabled = true;
        onObjectCollected?.Invoke(this);
        Tweens.Kill(rectTransform);
        Tweens.Kill(canvasGroup);
        raysImage?.TweenFade(0.8f, 0.2);
        raysAnimator?.Enabled = true;
        plusOneSprite.TweenScale(new Vector3(1.1f, 1.1f, 1), 0.2).SetDelay(0.08).SetEase(plusOneCurve);
        rectTransform.TweenAnchorPositionY(rectTransform.AnchoredPosition.Y + Rise, animationDuration).SetEase(floatCurve)
            .OnComplete(() => Destroy(SceneObject));
        rectTransform.TweenScale(finalScale, animationDuration).SetEase(scaleCurve);
        canvasGroup.TweenFade(0, animationDuration).SetEase(fadeCurve);
    }
}

/// <summary>Marks a section of a building.</summary>
public sealed class SectionHook : Component
{
    public string sectionID = "";
    public int orderInBuilding = int.MaxValue;

    LayoutElement? Layout => field ??= GetComponent<LayoutElement>();

    public int OrderInBuilding => orderInBuilding;

    public float Heigth => SceneObject.ActiveInHierarchy ? Layout?.PreferredHeight ?? 0 : 0;
}
