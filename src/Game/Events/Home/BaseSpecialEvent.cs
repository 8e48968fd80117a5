using Harbinet.Foundation;
using Harbinet.Home;

namespace Zivazo;

public enum SpecialEventStatus
{
    Playable = 0,

    /// <summary>Announced, but it hasn't begun.</summary>
    PreVisible = 1,

    /// <summary>It is over, and prizes wait for the player.</summary>
    ConcludedButRedeemable = 2,

    NotAvailable = 3,
}

public enum ZivazoEventType
{
    Tournament = 0,
    ClubWar = 1,
    CouponFactory = 2,
    Adventure = 3,
    Duels = 4,
    NewPlinko = 5,
    HorseRaceSpecialIngredient = 6,
}

/// <summary>
/// A timed event of the home. Add a subclass with <see cref="HomeParts.AddResident"/>, and the events tile, the events panel and the
/// popup that tells of a beginning find it by themselves. It keeps no state: every member is asked anew.
/// </summary>
public abstract class BaseSpecialEvent : Component
{
    const float ToastSeconds = 3.5f;

    /// <summary>The home shows something else of the event now: its data have come, or <see cref="Notifications"/> have changed.</summary>
    public event Action? Changed;

    public abstract ZivazoEventType EventType { get; }

    /// <summary>False until it has its data, and for a player to whom it isn't open.</summary>
    public abstract bool IsAvailable { get; }

    /// <summary>When the event is shown at all.</summary>
    public abstract DateTimeInterval VisibilityInterval { get; }

    public abstract DateTimeInterval PlayableInterval { get; }

    /// <summary>It is over, and there is something to collect.</summary>
    public abstract bool ConcludedButRedeemable { get; }

    /// <summary>How much of it waits for the player.</summary>
    public abstract int Notifications { get; }

    /// <summary>Whether any of <see cref="Notifications"/> is a prize.</summary>
    public virtual bool CanCollect => true;

    public abstract string EventTitleKey { get; }

    /// <summary>For the events tile, 400 by 360. An event without one is not among the panel's cards either.</summary>
    public abstract Sprite? ButtonSprite { get; }

    /// <summary>For its card in the events panel, 800 by 400, with room for the title at the left.</summary>
    public abstract Sprite? EventSectionSprite { get; }

    /// <summary>The screens that are the event's own. Whoever has been on one knows that it has begun.</summary>
    public virtual string[] Screens => [];

    /// <summary>What stands behind the tile's count-down.</summary>
    public virtual Sprite? TimerSprite => Sprites.Get("ui/pill-dark");

    /// <summary>The text of the popup that tells once that the event has begun.</summary>
    public abstract string EventStartInfoPopupDescriptionLocKey { get; }

    public virtual Sprite? EventStartInfoPopupSprite => EventSectionSprite;

    public virtual bool CanBuyCouponDuringEvent => false;

    /// <summary>The switch without which it adds nothing to the tables; none for an event that always does.</summary>
    protected virtual string? TableRewardFeatureFlag => nameof(FeatureBlockList.events);

    protected static INowProvider NowProvider => ServiceLocator.NowProvider;

    public bool IsVisible => Holds(VisibilityInterval);

    public bool IsPlayable => Holds(PlayableInterval);

    public SpecialEventStatus SpecialEventStatus
    {
        get
        {
            var isPlayable = IsPlayable;
            if (!IsVisible)
                return isPlayable ? SpecialEventStatus.Playable : SpecialEventStatus.NotAvailable;
            if (ConcludedButRedeemable)
                return SpecialEventStatus.ConcludedButRedeemable;
            if (isPlayable)
                return SpecialEventStatus.Playable;
            return NowProvider.UtcNow <= PlayableInterval.From ? SpecialEventStatus.PreVisible : SpecialEventStatus.NotAvailable;
        }
    }

    /// <summary>What a count-down runs to.</summary>
    public DateTime NextTargetDate =>
        IsPlayable ? PlayableInterval.To : NowProvider.UtcNow < PlayableInterval.From ? PlayableInterval.From : VisibilityInterval.To;

    /// <summary>What a tap on the event does, also before it begins.</summary>
    public abstract void OnClick();

    /// <summary>
    /// The home was entered, or one of the event's times has passed: fetch what is out of date, see <see cref="DataRenewal{T}"/>.
    /// </summary>
    public virtual void Reload() { }

    /// <summary>What the event adds to this table's prize, if anything.</summary>
    public TableSpecialReward? GetSpecialRewardForTable(GameTable table) =>
        string.IsNullOrEmpty(TableRewardFeatureFlag) || ServiceLocator.FeatureBlockModel.IsFeatureEnabled(TableRewardFeatureFlag)
            ? GetSpecialRewardForTableInternal(table)
            : null;

    /// <summary>The sign by which the choice of stake tells that it multiplies this event's reward too.</summary>
    public virtual ChooseTableMultiplyIconData? GetChooseTableMultiplyIconData() => null;

    protected virtual TableSpecialReward? GetSpecialRewardForTableInternal(GameTable table) => null;

    /// <summary>What a tap does: opens the event or, before it begins, says how long that will be.</summary>
    protected void OpenIfBegun(Action open)
    {
        if (!IsVisible && !IsPlayable)
            return;
        var left = PlayableInterval.From - NowProvider.UtcNow;
        if (left <= TimeSpan.Zero)
            open();
        else
            ToastManager.Show(
                $"{"fireevent_prepopup_timer".GetLocalization()} {DateTimeUtils.GetTimeDifference(left)}", ToastType.Key, ToastSeconds);
    }

    protected void OnChanged() => Changed?.Invoke();

    /// <summary>A start belongs to its interval, an end doesn't.</summary>
    static bool Holds(DateTimeInterval interval) => NowProvider.UtcNow is var now && interval.From <= now && now < interval.To;
}
