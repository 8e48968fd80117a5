using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.NewHome;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>The tickets panel: opens with the kind of which the player has most, and can't be left while a ticket is out.</summary>
public sealed class SwitchCanvasController : PanelSceneController
{
    public const string SceneName = "TicketsPanel";

    public List<TicketButtonAnimatorController> sectionButtons = [];
    public TicketAnimationEnhancer stage = null!;

    public SwitchCanvasController() => backBehaviour = BackBehaviour.Custom;

    static ScratchTicketHelper Tickets => ScratchTicketHelper.Instance;

    public override BackButtonData GetBackCustomData() =>
        new(stage.IsLifted ? BackBehaviour.Blocked : BackBehaviour.Default, redirectedScene);

    /// <summary>The free video has brought its piece.</summary>
    public void OnVideoRewardAddMatch() =>
        ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", "IncrementMatches", 0), Feature.Tickets);

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, FreezeButtons);
        ListenWhileEnabled(ServiceLocator.TicketScratchStart, Lock);
        ListenWhileEnabled(ServiceLocator.TicketScratchEnd, Unlock);
        ListenWhileEnabled(ServiceLocator.TicketsBuyText, UpdateCounters);
        Tickets.onTicketCountChanged += UpdateCounters;
        stage.LiftChanged += ShowBar;
        UpdateCounters();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Tickets.onTicketCountChanged -= UpdateCounters;
        stage.LiftChanged -= ShowBar;
    }

    protected override void OnStart()
    {
        if (!Tickets.isReady)
            return;
        var most = Enum.GetValues<TicketSection>().MaxBy(static section => CountOf(section));
        ServiceLocator.TicketSectionClicked.RaiseEvent(most, SectionChangeType.Immediate, SameSelectionMode.Allowed);
    }

    static long CountOf(TicketSection section) => Tickets.GetOwnedVG(TicketConfigs.ConvertEnum(section));

    void UpdateCounters() => sectionButtons.ForEach(static button => button.Count = CountOf(button.mySection));

    void FreezeButtons(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        if (change == SectionChangeType.Immediate)
            return;
        SetButtons(false);
        Tweens.Call(TicketConfigs.SwapAnimationTime, () => SetButtons(true)).SetTarget(this);
    }

    void Lock(TicketPosition position) => SetButtons(false);

    void Unlock(TicketPosition position) => SetButtons(true);

    void SetButtons(bool canBePressed) =>
        sectionButtons.ForEach(button => button.GetComponent<Button>()!.Interactable = canBePressed);

    /// <summary>The bar above the screen would lie over the ticket, and lead away from it.</summary>
    void ShowBar()
    {
        visibilityP = visibilityL = stage.IsLifted
            ? UserInfoBarComponent.InfoBarVisibility.CompleteHide
            : UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        SetVisibility();
    }
}
