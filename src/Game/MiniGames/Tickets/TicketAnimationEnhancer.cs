using System.Collections;
using static Harbinet.MiniGames.SwitchAstrologicalSignsEvent;
using static Harbinet.MiniGames.TicketConfigs;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>
/// Brings the chosen ticket forward to be scratched. Afterwards it goes back, the other two open, and three new ones come. Turning to
/// another kind of ticket ends all that at once.
/// </summary>
public sealed class TicketAnimationEnhancer : WindowFollower
{
    const double LiftTime = 0.28, BackTime = 0.4;

    /// <summary>How many times its own size a ticket has while it is scratched.</summary>
    const float UprightScale = 2.2f, WideScale = 1.7f;

    public TicketView[] tickets = [];
    public ObjectEnhancer enhancer = null!;
    public TicketGraphicSwitch graphics = null!;
    public TicketInternalPrizeController prizes = null!;

    Routine? cycle;
    TicketView? lifted;
    Vector3 home;
    bool isGoingBack, isTurned;

    /// <summary>The ticket that is out, and must be scratched.</summary>
    public TicketView? Lifted => lifted;

    public bool IsLifted => lifted is not null;

    /// <summary>Nothing can be chosen until the next tickets are there.</summary>
    public bool IsBusy => IsLifted || cycle is not null || ScratchTicketHelper.Instance.IsScratching;

    public event Action? LiftChanged;

    public void EnhanceTicket(TicketPosition position)
    {
        ResetEnhancedTickets();
        lifted = tickets[(int)position];
        lifted.IsHighlighted = false;
        Tweens.Kill(lifted.Transform);
        home = lifted.Transform.LocalPosition;
        enhancer.Enhance(lifted.SceneObject);
        var (place, scale) = InFront();
        lifted.Transform.TweenMove(place, LiftTime).SetEase(Ease.OutCubic);
        lifted.Transform.TweenScale(scale, LiftTime).SetEase(Ease.OutBack).OnComplete(() => TicketAnimationEnded(position));
        LiftChanged?.Invoke();
    }

    public void ResetEnhancedTickets()
    {
        if (lifted is not { } ticket)
            return;
        Tweens.Kill(ticket.Transform);
        (ticket.Transform.LocalPosition, ticket.Transform.LocalScale) = (home, Vector3.One);
        PutDown();
    }

    /// <summary>From now on the ticket can be scratched.</summary>
    public void TicketAnimationEnded(TicketPosition position)
    {
        var ticket = tickets[(int)position];
        ticket.Cover();
        ticket.CanBeScratched = true;
    }

    public void TicketScratchEnded(TicketPosition position) => cycle = StartRoutine(Cycle(position));

    /// <summary>The window's shape has changed under a ticket that is out; the row around it takes its own size first.</summary>
    public override void FindPlace() => isTurned = true;

    protected override void OnLateUpdate()
    {
        if (!isTurned)
            return;
        isTurned = false;
        if (lifted is null || isGoingBack)
            return;
        Tweens.Kill(lifted.Transform, complete: true);
        (lifted.Transform.Position, var scale) = InFront();
        lifted.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(ServiceLocator.TicketScratchEnd, TicketScratchEnded);
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, Reset);
    }

    IEnumerator Cycle(TicketPosition scratched)
    {
        var ticket = tickets[(int)scratched];
        ticket.CanBeScratched = false;
        yield return new WaitForSeconds(WaitBeforeGoingBack);
        isGoingBack = true;
        ticket.Transform.TweenLocalMove(home, BackTime).SetEase(Ease.InOutCubic);
        ticket.Transform.TweenScale(1, BackTime).SetEase(Ease.InOutCubic).OnComplete(PutDown);
        yield return new WaitForSeconds(ShowOtherPrizesTime);

        // They only show what lay under them: to scratch there would take another ticket.
        foreach (var other in tickets.Where(other => other != ticket))
            other.surface.Show(instant: false);

        yield return new WaitForSeconds(ShowOtherPrizesTime);
        graphics.FromTicketCosumedGraphicSwap();
        ServiceLocator.SwitchAstrologicalSigns.RaiseEvent(LoadType.New, TransitionMode.WithAnimation);
        yield return new WaitForSeconds(SwapAnimationTime / 2);
        CoverAll();
        cycle = null;
    }

    void Reset(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        cycle?.Stop();
        cycle = null;
        ResetEnhancedTickets();
        CoverAll();
    }

    void CoverAll()
    {
        Array.ForEach(tickets, static ticket => ticket.Cover());
        prizes.SetAllOff();
    }

    void PutDown()
    {
        if (lifted is null)
            return;
        enhancer.Unenhance(lifted.SceneObject);
        (lifted, isGoingBack) = (null, false);
        LiftChanged?.Invoke();
    }

    /// <summary>The middle of the screen, and the scale among the other tickets.</summary>
    (Vector3 Place, float Scale) InFront() => (
        enhancer.Transform.Position,
        (ScreenShape.IsLandscape ? WideScale : UprightScale) / lifted!.Transform.Parent!.LocalScale.X);
}

/// <summary>Gives the three tickets the look of the open kind.</summary>
public sealed class TicketGraphicSwitch : Component
{
    static readonly string[] ticketGraphics = ["tickets/low", "tickets/medium", "tickets/high"];

    public TicketView[] tickets = [];
    public CanvasGroup group = null!;
    Routine? swap;

    public void OnTicketGraphicSwap(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        if (change == SectionChangeType.Immediate)
            SwapGraphic(section);
        else
            Animate(section);
    }

    public void SwapGraphic(TicketSection section) =>
        Array.ForEach(tickets, ticket => ticket.back.Sprite = Sprites.Get(ticketGraphics[(int)section]));

    public void FromTicketCosumedGraphicSwap() => Animate(ServiceLocator.TicketSectionClicked.Current);

    protected override void OnEnable() => ListenWhileEnabled(ServiceLocator.TicketSectionClicked, OnTicketGraphicSwap);

    void Animate(TicketSection section)
    {
        swap?.Stop();
        swap = StartRoutine(AnimatedSwap(section));
    }

    IEnumerator AnimatedSwap(TicketSection section)
    {
        Tweens.Kill(group);
        group.TweenFade(0, SwapAnimationTime / 2);
        yield return new WaitForSeconds(SwapAnimationTime / 2);
        SwapGraphic(section);
        Tweens.Kill(group);
        group.Alpha = 1;
        foreach (var (place, ticket) in tickets.Index())
            ticket.Transform.TweenPunchScale(new Vector3(0.08f, 0.08f, 0), 0.3 + place * 0.06, vibrations: 0, elasticity: 0);
    }
}
