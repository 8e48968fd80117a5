using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>Its children belong to one kind of ticket, and show while that is open.</summary>
public class TicketSectionActivator : Component
{
    public TicketSection mySection;

    /// <summary>Sells other symbols for this kind.</summary>
    public PurchaseButtonV2? purchaseButton;

    /// <summary>Setting it shows the children that belong to a section, or hides them.</summary>
    public virtual TicketSection MySection
    {
        get => mySection;
        set
        {
            foreach (var child in Transform.Children)
                child.SceneObject.SetActive(value == mySection);
        }
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, Turn);
        MySection = ServiceLocator.TicketSectionClicked.Current;
        purchaseButton?.PurchasableId = ServiceLocator.MainConfig.ticketsFakePrizeConfig[
            ScratchTicketHelper.Instance.GetShortCode(TicketConfigs.ConvertEnum(mySection))!].changeSymbolPurchasableId;
    }

    void Turn(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        Tweens.Kill(this);
        if (change == SectionChangeType.Immediate)
            MySection = section;
        else
            Tweens.Call(TicketConfigs.SwapAnimationTime / 2, () => MySection = section).SetTarget(this);
    }
}

/// <summary>The section of the low tickets, which also come free: for matches, and for a video.</summary>
public sealed class LowTicketSectionActivator : TicketSectionActivator
{
    public static readonly Color disabledColor = Color.Hex("9AA3AE");

    public TextLabel lowTicketsMessage = null!;
    public Button freeTicketButton = null!, advButton = null!;

    /// <summary>Whoever holds this many gets none for free.</summary>
    public static long MaxLowTicket => ServiceLocator.MainConfig.freeTickets.blockPartialTicketLowAtTicketLowAmount;

    public static bool ButtonsEnabled => Owned < MaxLowTicket;

    static long Owned => ScratchTicketHelper.Instance.GetOwnedVG(ScratchTicketHelper.ScratchTicketType.LOW);

    public override TicketSection MySection
    {
        set
        {
            SetupLowStickers(value == mySection);
            base.MySection = value;
        }
    }

    public void SetupLowStickers(bool active)
    {
        Log.Info($"[TICKETS] Setup {active}");
        if (!active)
            return;
        lowTicketsMessage.Text = (ButtonsEnabled ? "ticket_max_quantity_not_reached" : "ticket_max_quantity_reached")
            .GetLocalization(Math.Max(Owned, MaxLowTicket));
        Tint(freeTicketButton, ButtonsEnabled);
        Tint(advButton, ButtonsEnabled && !TicketVideoRewardButtonDisabler.IsVideoUsed);
    }

    public void OnGetFreeTicketClicked()
    {
        if (ButtonsEnabled)
            ServiceLocator.NavigationSystem.EnqueueNavigation(ChooseTablePanelScene.SceneName);
        else
            ToastManager.ShowLocalized("ticket_max_quantity_reached_toast", ToastType.Info, 3.5f);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ScratchTicketHelper.Instance.onTicketCountChanged += Refresh;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ScratchTicketHelper.Instance.onTicketCountChanged -= Refresh;
    }

    void Refresh() => SetupLowStickers(ServiceLocator.TicketSectionClicked.Current == mySection);

    static void Tint(Button button, bool isAvailable) => button.TargetGraphic?.Color = isAvailable ? Color.White : disabledColor;
}

/// <summary>Plays a video for one piece of a low ticket: once for each that is scratched.</summary>
public sealed class TicketVideoRewardButtonDisabler : Component
{
    /// <summary>
    /// Noted where the server has said that it is used. An earlier one never does, and there the device's own note holds.
    /// </summary>
    const int ToldByServer = 2;

    public PurchaseButtonV2 videoRewardButton = null!;

    public static bool IsVideoUsed => Preferences.GetInt(Used) != 0;

    static string Used => "canWatchTicketsVideo_" + ServiceLocator.UserId;

    public void Press()
    {
        OnVideoButtonPressedPrePurchase();
        if (LowTicketSectionActivator.ButtonsEnabled && !IsVideoUsed)
            videoRewardButton.Purchase();
    }

    public void OnVideoButtonPressedPrePurchase()
    {
        if (!LowTicketSectionActivator.ButtonsEnabled)
            ToastManager.ShowLocalized("ticket_max_quantity_reached_toast", ToastType.Info, 3.5f);
        else if (IsVideoUsed)
            ToastManager.ShowLocalized("video_not_available", ToastType.Error, 3.5f);
    }

    /// <summary>Only a video that has paid uses it up: one that was closed can be watched again.</summary>
    public void OnButtonPressed()
    {
        if (IsVideoUsed)
            return;
        Preferences.SetInt(Used, 1);
        ScratchTicketHelper.Instance.MissionTicketUpdate();
    }

    public void UnlockVideo() => Preferences.SetInt(Used, 0);

    protected override void OnEnable()
    {
        videoRewardButton.OnPurchaseSuccessWithResponse += Paid;
        videoRewardButton.OnPurchasableUpdated += TakeOver;
    }

    protected override void OnDisable()
    {
        videoRewardButton.OnPurchaseSuccessWithResponse -= Paid;
        videoRewardButton.OnPurchasableUpdated -= TakeOver;
    }

    void Paid(CompletePurchaseResponse answer)
    {
        OnButtonPressed();
        if (answer.purchasable is { } piece)
            TakeOver(piece);
    }

    /// <summary>The video may have been watched on another device, or a ticket scratched there.</summary>
    void TakeOver(PurchasableInstance piece)
    {
        if (!piece.IsLocked && Preferences.GetInt(Used) != ToldByServer)
            return;
        Preferences.SetInt(Used, piece.IsLocked ? ToldByServer : 0);
        ScratchTicketHelper.Instance.MissionTicketUpdate();
    }
}

/// <summary>Gives the buttons of one kind their packs.</summary>
public sealed class TicketPurchaseButtonOffersController : Component
{
    public TicketSection section;
    public List<PurchaseButtonV2> purchaseButtons = [];

    protected override void OnStart()
    {
        foreach (var (button, pack) in purchaseButtons.Zip(
            ScratchTicketHelper.Instance.GetPurchasablePacks(TicketConfigs.ConvertEnum(section)) ?? []))
            button.PurchasableId = pack;
    }
}
