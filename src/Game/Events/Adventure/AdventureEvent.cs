namespace Harbinet.Events.Adventure;

/// <summary>The adventure among the home's events.</summary>
public sealed class AdventureEvent : BaseSpecialEvent
{
    public AdventureDataGetter adventureDataGetter = ServiceLocator.AdventureDataGetter;

    public override ZivazoEventType EventType => ZivazoEventType.Adventure;
    public override DateTimeInterval VisibilityInterval => adventureDataGetter.VisibleInterval;
    public override DateTimeInterval PlayableInterval => adventureDataGetter.PlayableInterval;
    public DateTimeInterval RedeemInterval => adventureDataGetter.RedeemableInterval;

    public override bool IsAvailable => adventureDataGetter.IsReady && NowProvider.UtcNow is var now
        && (VisibilityInterval.Contains(now) || PlayableInterval.Contains(now) || RedeemInterval.Contains(now));

    public override bool CanBuyCouponDuringEvent => adventureDataGetter.CanBuyCoupon;
    public override bool ConcludedButRedeemable => RedeemInterval.Contains(NowProvider.UtcNow);
    public override Sprite? ButtonSprite => ServiceLocator.AdventureBundleConfig?.EventButtonSprite;
    public override Sprite? EventSectionSprite => ServiceLocator.AdventureBundleConfig?.EventCenterSprite;
    public override string[] Screens => [AdventurePanelController.SceneName];
    public override int Notifications => adventureDataGetter.CurrentStep is { IsRedeemable: true } ? 1 : 0;
    public override string EventTitleKey => "adventure_event_title";
    public override string EventStartInfoPopupDescriptionLocKey => "new_event_popup_adventure";
    public override Sprite? EventStartInfoPopupSprite => ServiceLocator.AdventureBundleConfig?.StartInfoPopupSprite ?? EventSectionSprite;

    public override void OnClick() =>
        OpenIfBegun(static () => ServiceLocator.NavigationSystem.NavigateImmediate(AdventurePanelController.SceneName));

    public override void Reload() => adventureDataGetter.Renewal.FetchIfDue(OnChanged);

    protected override void OnEnable() => adventureDataGetter.DataReceivedEvent += OnChanged;

    protected override void OnDisable() => adventureDataGetter.DataReceivedEvent -= OnChanged;
}
