using Harbinet.Events;
using Harbinet.Home;

namespace Zivazo;

/// <summary>The coupon factory among the home's events.</summary>
public sealed class CouponFactorySpecialEvent : BaseSpecialEvent
{
    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;
    public Sprite? timerSprite = Sprites.Get("ui/pill-dark");

    public override ZivazoEventType EventType => ZivazoEventType.CouponFactory;
    public override DateTimeInterval VisibilityInterval => couponFactoryDataGetter.VisibilityRangeInterval;
    public override DateTimeInterval PlayableInterval => couponFactoryDataGetter.PlayabilityInterval;
    public override bool IsAvailable => couponFactoryDataGetter.EventState is CouponFactoryState.Visible or CouponFactoryState.Running;
    public override bool CanBuyCouponDuringEvent => couponFactoryDataGetter.CanBuyCoupon;
    public override bool ConcludedButRedeemable => false;
    public override Sprite? ButtonSprite => CouponFactory.Current?.homeButton;
    public override Sprite? EventSectionSprite => CouponFactory.Current?.eventButton;
    public override string[] Screens => [BastilleEventPanelController.SceneName];
    public override Sprite? TimerSprite => timerSprite;
    public override string EventTitleKey => "coupon_factory_event";
    public override string EventStartInfoPopupDescriptionLocKey => "new_event_popup_coupon_factory";
    public override Sprite? EventStartInfoPopupSprite => CouponFactory.Current?.couponFactoryStartInfoPopupSprite ?? EventSectionSprite;

    /// <summary>The presses that have finished, and those that could begin.</summary>
    public override int Notifications => Finished + couponFactoryDataGetter.ActiveRecipes.Count(slot => slot.State == RecipeState.Waiting
        && couponFactoryDataGetter.ConfigOf(slot.recipeId) is { } recipe && couponFactoryDataGetter.HasItemsFor(recipe, ifUnknown: false));

    public override bool CanCollect => Finished > 0;

    /// <summary>The state is as old as the server's last answer.</summary>
    int Finished => couponFactoryDataGetter.ActiveRecipes.Count(static slot =>
        slot.State != RecipeState.Waiting && slot.TimeForRedeem <= NowProvider.UtcNow);

    public bool IsPreEvent => NowProvider.UtcNow is var now && VisibilityInterval.From <= now && now <= PlayableInterval.From;

    public override void OnClick() =>
        OpenIfBegun(static () => ServiceLocator.NavigationSystem.NavigateImmediate(BastilleEventPanelController.SceneName));

    public override void Reload() => couponFactoryDataGetter.Renewal.FetchIfDue(OnChanged);

    protected override void OnEnable() => couponFactoryDataGetter.DataReceivedEvent += OnChanged;

    protected override void OnDisable() => couponFactoryDataGetter.DataReceivedEvent -= OnChanged;
}

/// <summary>Leads to the coins for the items that are left, once play is over.</summary>
public sealed class CouponFactoryConcludedAuthoriity : Authority, IEntryPointHandler<EnterPanel>
{
    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;

    public override float Priority => AuthorityPriority.CouponFactoryConcluded;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (couponFactoryDataGetter.EventState != CouponFactoryState.Redeemable
            || !couponFactoryDataGetter.ItemInventory.Any(static item => item.Quantity > 0))
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation(BastilleEventConcludedSceneController.SceneName);
        return AuthorityDirective.Break;
    }
}

sealed class CouponFactoryHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddResident<CouponFactorySpecialEvent>();
        home.AddCheck<CouponFactoryConcludedAuthoriity>(CheckPlace.Home);
    }
}
