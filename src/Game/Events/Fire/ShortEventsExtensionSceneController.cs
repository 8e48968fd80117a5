using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Events;

/// <summary>Sells more time for the running fire, once for each event.</summary>
public sealed class ShortEventsExtensionSceneController : PopupSceneController
{
    public const string SceneName = "ShortEventsExtensionPopup";

    const string Popup = ShortEventPopupController.SceneName;

    public TimerController eventTimer = null!;
    public TextLabel eventTimerText = null!;
    public List<FireEventExtensionSlot> fireEventExtensionSlots = [];

    /// <summary>The buttons that close the popup.</summary>
    public Button[] backButtons = [];

    ShortEventExtensionPopupContext? context;

    static ShortEventPopupContext? PopupContext => ScenesOmnibus.GetSceneContext(Popup) as ShortEventPopupContext;

    static ShortEventData? Fire => ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventCoins);

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        this.context = context as ShortEventExtensionPopupContext;
        var offers = Services.Get<ISorvelPurchasing>().GetPurchasablesCached(["ShortEventExtension"]).ToArray();
        foreach (var (slot, offer) in fireEventExtensionSlots.Zip(offers))
            if (offer.Rewards is [{ id: var reward }, ..] && reward.Split('.') is [_, _, var time, ..])
                slot.Init(offer, Duration.Parse(time) / 3600, () => OnBoughtCompleted(slot.Extension));
        if (offers is [] || Fire is not { isExtended: false })
            GoBack();
        eventTimer.Initialize(Fire?.PlayInterval.To ?? DateTime.MinValue, reset: true);
        eventTimer.StartTimer(eventTimerText);
    }

    public void OnNavigateBack()
    {
        if (context is { fromAuthority: true } || PopupContext is null)
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        if (PopupContext is { } shown)
            ServiceLocator.NavigationSystem.EnqueueNavigation(Popup, shown);
        DisableButtons();
    }

    /// <summary>Leads to the fire's popup, which shows the new time.</summary>
    public void OnBoughtCompleted(long hours)
    {
        var shown = PopupContext is { popupType: ShortEventPopupType.Home or ShortEventPopupType.ChooseTable } known
            ? known
            : ShortEventPopupContext.OfFire(HomePanelController.SceneName, Fire);
        (shown.justBoughtExtension, shown.hoursExtension, shown.eventEndTime) = (true, hours, GetEventTime());
        DisableButtons();
        ServiceLocator.NavigationSystem.EnqueueNavigation(Popup, shown);
    }

    /// <summary>The next beginning or end among the events that aren't over.</summary>
    public static DateTime GetEventTime()
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        return ServiceLocator.ShortEventDataGetter.GetEvents().Where(static it => !it.IsRedeemable)
            .Select(it => !it.IsPlayable && it.PlayInterval.From > now ? it.PlayInterval.From : it.PlayInterval.To)
            .DefaultIfEmpty(now).Min();
    }

    protected override void OnStart() => eventTimer.OnEndTimer.AddListener(GoBack);

    void GoBack()
    {
        DisableButtons();
        LeaveOnceOnTop();
    }

    void DisableButtons() => Array.ForEach(backButtons, static button => button.Interactable = false);
}
