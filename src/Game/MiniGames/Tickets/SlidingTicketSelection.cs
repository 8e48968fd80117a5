using System.Collections;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>The first tap on a ticket lights it, the second brings it forward.</summary>
public sealed class SlidingTicketSelection : Component
{
    public TicketView[] tickets = [];
    public TicketAnimationEnhancer stage = null!;

    /// <summary>Says what the next click does.</summary>
    public TextLabel title = null!;

    /// <summary>Sells one high ticket for money; none where that can't be bought.</summary>
    public Button? premiumSmallIApp;

    TicketPosition? lastSelected;
    Routine? hint;

    static bool HasTicket =>
        ScratchTicketHelper.Instance.GetOwnedVG(TicketConfigs.ConvertEnum(ServiceLocator.TicketSectionClicked.Current)) > 0;

    public static TicketPosition Int2TicketPosition(int place) =>
        place < 1 ? TicketPosition.Left : place == 1 ? TicketPosition.Center : TicketPosition.Right;

    public void OnPointerClick(int place)
    {
        if (stage.IsBusy)
            return;
        StopHint();
        if (!HasTicket)
        {
            Highlight(null);
            if (ServiceLocator.TicketSectionClicked.Current == TicketSection.Super)
                premiumSmallIApp?.OnClick.Invoke();
            return;
        }

        var position = Int2TicketPosition(place);
        if (lastSelected == position)
            SelectTicket(position);
        else
            Highlight(position);
    }

    public void SelectTicket(TicketPosition position)
    {
        ServiceLocator.TicketSelected.RaiseEvent();
        Highlight(null);
        StopHint();
        stage.EnhanceTicket(position);
    }

    protected override void OnEnable() => ListenWhileEnabled(ServiceLocator.TicketSectionClicked, Begin);

    void Begin(TicketSection section, SectionChangeType change, SameSelectionMode mode)
    {
        Highlight(null);
        StopHint();
        if (HasTicket)
            hint = StartRoutine(Hint());
    }

    IEnumerator Hint()
    {
        yield return new WaitForSeconds(TicketConfigs.TimeBeforeShowingHelpingHand);
        if (!HasTicket || stage.IsBusy)
            yield break;
        foreach (var (place, ticket) in tickets.Index())
            Tweens.Call(place * 0.15, () => ticket.Transform.TweenPunchScale(new Vector3(0.1f, 0.1f, 0), 0.4, vibrations: 0, elasticity: 0))
                .SetTarget(ticket);
    }

    void Highlight(TicketPosition? position)
    {
        lastSelected = position;
        title.Text = (position is null ? "scratch_choose" : "scratch_choose_again").GetLocalization();
        foreach (var (place, ticket) in tickets.Index())
            ticket.IsHighlighted = place == (int?)position;
    }

    void StopHint()
    {
        hint?.Stop();
        hint = null;
    }
}

/// <summary>A hand that scratches in the air until the player does.</summary>
public sealed class TicketHelpingHandController : Component
{
    public SceneObject handAnimator = null!;

    public void AnimatorActivator(bool isShown) => handAnimator.SetActive(isShown);

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSelected, Show);
        ListenWhileEnabled(ServiceLocator.TicketScratchStart, Hide);
    }

    void Show() => AnimatorActivator(true);

    void Hide(TicketPosition position) => AnimatorActivator(false);
}

/// <summary>Goes to and fro over the foil, a little lower each time.</summary>
sealed class ZigzaggingHand : Component
{
    protected override void OnEnable()
    {
        RectTransform.AnchoredPosition = new Vector2(-150, 60);
        var way = new Sequence().AppendInterval(0.3);
        for (var turn = 1; turn <= 5; turn++)
            way.Append(
                RectTransform.TweenAnchorPosition(new Vector2(turn % 2 == 0 ? -150 : 150, 60 - turn * 50), 0.35).SetEase(Ease.InOutSine));
        way.SetLoops(-1).SetTarget(this);
    }

    protected override void OnDisable() => Tweens.Kill(this);
}
