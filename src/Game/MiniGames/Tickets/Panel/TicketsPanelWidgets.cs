using Harbinet.Economy;
using R3;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;
using static Zivazo.ScratchTicketHelper;

namespace Harbinet.MiniGames;

/// <summary>A section's tab, raised while that is open.</summary>
public sealed class TicketButtonAnimatorController : Component
{
    public TicketSection mySection;
    public SceneObject on = null!, off = null!, counter = null!;
    public TextLabel counterText = null!;
    bool oldState;

    public long Count
    {
        set
        {
            counter.SetActive(value > 0);
            counterText.Text = $"{value}";
        }
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, ChangeState);
        ChangeState(ServiceLocator.TicketSectionClicked.Current, SectionChangeType.Immediate, SameSelectionMode.Allowed);
    }

    void ChangeState(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        var isSelected = section == mySection;
        on.SetActive(isSelected);
        off.SetActive(!isSelected);
        if (isSelected && !oldState && change == SectionChangeType.WithAnimation)
            on.Transform.TweenPunchScale(new Vector3(0.06f, 0.06f, 0), 0.28, vibrations: 0, elasticity: 0);
        oldState = isSelected;
    }
}

/// <summary>The most that a ticket of the open kind can hold.</summary>
public sealed class TicketPrizeController : Component
{
    public TextLabel coinsText = null!, tokensText = null!, chooseText = null!;
    public long currentCoins, currentTokens;

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, Turn);
        Show(ServiceLocator.TicketSectionClicked.Current);
        Tweens.Call(1, () => chooseText.Transform.TweenPunchScale(new Vector3(0.1f, 0.1f, 0), 1, 2, 0.2f)).SetTarget(chooseText);
    }

    protected override void OnDisable() => Tweens.Kill(chooseText);

    void Turn(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        Tweens.Kill(this);
        if (change == SectionChangeType.Immediate)
            Show(section);
        else
            Tweens.Call(TicketConfigs.SwapAnimationTime / 2, () => Show(section)).SetTarget(this);
    }

    void Show(TicketSection section)
    {
        var most = ServiceLocator.FakePrizeGenerator.GetMaxExtractions(TicketConfigs.ConvertEnum(section));
        (currentCoins, currentTokens) = (most.Coins, most.Tokens);
        coinsText.Text = $"<sprite=0> {CoreEngineFormatter.FormatNumber(currentCoins)}";
        tokensText.Text = $"<sprite=1> {CoreEngineFormatter.FormatNumber(currentTokens)}";
    }
}

/// <summary>Stands in place of the call to choose while the player has no ticket of the open kind, and says how to get one.</summary>
public sealed class CurrentSectionBuyTicketsActivator : Component
{
    public SceneObject buyMoreText = null!, chooseText = null!;
    public TextLabel text = null!;

    static TicketSection Section => ServiceLocator.TicketSectionClicked.Current;

    /// <summary>The last ticket is known to be gone before the other two have been shown.</summary>
    public void OnScratchEnd(TicketPosition position) =>
        Tweens.Call(TicketConfigs.WaitBeforeGoingBack + TicketConfigs.ShowOtherPrizesTime, Check).SetTarget(this);

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, Turn);
        ListenWhileEnabled(ServiceLocator.TicketsBuyText, Hide);
        ListenWhileEnabled(ServiceLocator.TicketScratchEnd, OnScratchEnd);
        Instance.onTicketCountChanged += Recount;
        Check();
    }

    protected override void OnDisable() => Instance.onTicketCountChanged -= Recount;

    void Turn(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        Tweens.Kill(this);
        Check();
    }

    void Recount() => Tweens.Call(TicketConfigs.CycleTime, Check).SetTarget(this);

    void Check()
    {
        text.Text = Section == TicketSection.Normal
            ? "play_games_to_scratch".GetLocalization(ServiceLocator.MainConfig.ticketsFakePrizeConfig.MatchesForLowTicket)
            : "buy_to_scratch".GetLocalization();
        Show(Instance.GetOwnedVG(TicketConfigs.ConvertEnum(Section)) < 1);
    }

    void Hide() => Show(false);

    void Show(bool isMissing)
    {
        buyMoreText.SetActive(isMissing);
        chooseText.SetActive(!isMissing);
    }
}

/// <summary>How many pieces of a free ticket the player has.</summary>
public sealed class ButtonPlayFreeTicketBar : Component
{
    public BarFillerV2 barFiller = null!;
    IDisposable? watch;

    protected override void OnEnable()
    {
        watch = Balances.Inventory?.ObserveInventoryUpdated().Subscribe(_ => Show());
        Show();
    }

    protected override void OnDisable() => watch?.Dispose();

    void Show()
    {
        var (pieces, whole) =
            (Balances.Of(Consts.CurrencyPartialScratchTicketLow), ServiceLocator.MainConfig.ticketsFakePrizeConfig.MatchesForLowTicket);
        barFiller.UpdateGraphic(pieces, whole);
    }
}

/// <summary>Covers the screen while a ticket is out: that one must be scratched first.</summary>
public sealed class MenuNavigationBlocker : Component
{
    public TicketAnimationEnhancer stage = null!;

    /// <summary>One that has been scratched goes back by itself.</summary>
    public void OnOverlayClicked()
    {
        if (stage.Lifted is { surface.Enabled: true })
            ToastManager.ShowLocalized("cant_leave_finish_scratching", ToastType.Info, 3.5f);
    }
}
