using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Restaurant;

namespace Zivazo;

public enum RecipeSize
{
    Small = 0,
    Medium = 1,
    Large = 2,
}

/// <summary>
/// A press and its card: what it takes and makes, how long it still works, and the one button whose meaning follows from that.
/// </summary>
public partial class BastilleRecipeContainer : Component
{
    public const string watchVideoKey = "coupon_factory_reduce_time";
    public const string redeemRecipeKey = "coupon_factory_get";
    public const string prepareKey = "coupon_factory_prepare";

    const string Coupons = "currency.seasonCoupons";

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;
    public float popUpDuration = 0.28f, popDownDuration = 0.16f, baseAnimationDelay = 0.2f;
    public Ease popUpCurve = Ease.OutBack, popDownCurve = Ease.InCubic;
    public RecipeSize recipeSize;
    public RectTransform itemsContainer = null!, templateSocket = null!, recipeButtonTransform = null!;
    public CanvasGroup itemsCanvasGroup = null!;

    /// <summary>The time that the recipe takes, and what is left of it.</summary>
    public TextLabel couponPrize = null!, recipeTimerText = null!, runningTimerText = null!, buttonText = null!;

    public TimerController recipeTimerController = null!;
    public Button recipeButton = null!;
    public SceneObject videoIcon = null!, recipeTimer = null!, redeemable = null!;
    public BarFillerV2 timerSlider = null!;
    public CurrencySource? currencySource;

    readonly List<BastilleIngredientTemplate> items = [];
    SceneObject? body;
    Animator? animator;
    bool isButtonHidden;
    Action<BastilleRecipeContainer>? startProduction, videoWatched, productionEnded, redeemed;

    public CouponFactoryRecipe? Recipe { get; private set; }

    public ConversionSystemRecipe? RunningRecipe { get; protected set; }

    public string RecipeId => Recipe?.id ?? "";

    /// <summary>The press has handed its coupons out.</summary>
    public bool CanRedeem { get; private set; }

    public RecipeState RecipePreviousStatus { get; private set; }

    protected virtual ConversionRecipeConfig? Config => couponFactoryDataGetter.ConfigOf(RecipeId);

    /// <param name="template">A press, built at the first call and kept.</param>
    public void Fill(
        CouponFactoryRecipe recipe, ConversionSystemRecipe? running, Action<BastilleRecipeContainer>? startProduction,
        Action<BastilleRecipeContainer>? videoWatched, Action<BastilleRecipeContainer>? productionEnded,
        Action<BastilleRecipeContainer>? redeemed, SceneTemplate? template, bool firstInitialization, bool animate)
    {
        (Recipe, RunningRecipe) = (recipe, running);
        (this.startProduction, this.videoWatched, this.productionEnded, this.redeemed) =
            (startProduction, videoWatched, productionEnded, redeemed);
        if (body is null && template is not null)
        {
            body = template.Build(templateSocket);
            (body.RectTransform!.AnchorMin, body.RectTransform.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 0));
            body.RectTransform.AnchoredPosition = Vector2.Zero;
            animator = body.GetComponentInChildren<Animator>(includeInactive: true);
        }

        if (firstInitialization)
            InstantiateItems();
        else
            RefillItems();
        SetRecipeStatus(animate);
    }

    public virtual void InstantiateItems()
    {
        ClearItems();
        foreach (var (index, cost) in (Config?.Cost ?? []).Index())
            AddItem<BastilleIngredientTemplate>(index, cost, baseAnimationDelay);
    }

    public void RefillItems()
    {
        foreach (var (item, cost) in items.Zip(Config?.Cost ?? []))
            item.Fill(cost, 0, item.Index, animate: false);
    }

    /// <summary>Whether the player has all that it takes. What the factory doesn't know is taken for granted.</summary>
    public virtual bool CanStartRecipe() => Config is { } config && couponFactoryDataGetter.HasItemsFor(config, ifUnknown: true);

    public void StartRecipeProduction() => startProduction?.Invoke(this);

    public void WatchVideo() => videoWatched?.Invoke(this);

    /// <summary>Its owner waits until <see cref="CanRedeem"/> before it asks the server.</summary>
    public void RedeemRecipe()
    {
        recipeButton.SceneObject.SetActive(false);
        CanRedeem = false;
        SetAnimatorTrigger(AnimatorParams.Redeem);
        redeemed?.Invoke(this);
    }

    /// <summary>What the server says now is fetched first.</summary>
    public virtual void OnProductionEnded() => couponFactoryDataGetter.Reload(EndProduction);

    /// <summary>Only after the server has paid: the items come back.</summary>
    public void DoRedeemAnimation()
    {
        itemsCanvasGroup.Alpha = 0;
        itemsContainer.SceneObject.SetActive(true);
        itemsCanvasGroup.TweenFade(1, 0.5).SetDelay(2).SetTarget(this);
    }

    public void EnableCurrencySource(bool enable)
    {
        if (currencySource is null)
            return;
        // Switched on anew, it registers the place where it is now.
        if (enable)
            currencySource.Enabled = false;
        currencySource.Enabled = enable;
    }

    public void HideAllParticles()
    {
        foreach (var particles in SceneObject.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
            particles.SceneObject.SetActive(false);
    }

    public static void ShowRecipe() { }

    protected void EndProduction()
    {
        if (!IsDestroyed)
            productionEnded?.Invoke(this);
    }

    protected T AddItem<T>(int index, PaymentAmount cost, float baseDelay) where T : BastilleIngredientTemplate, new()
    {
        var count = Config?.Cost.Length ?? 4;
        var item = BastilleIngredientTemplate.Build<T>()
            .Cell(index, 2, (Math.Max(count, 3) + 1) / 2, 12)(itemsContainer).GetComponent<T>()!;
        items.Add(item);
        item.Fill(cost, baseDelay, index, animate: true);
        return item;
    }

    protected void ClearItems()
    {
        itemsContainer.Clear();
        items.Clear();
    }
}
