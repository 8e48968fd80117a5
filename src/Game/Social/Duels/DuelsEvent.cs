using Harbinet.Home;

namespace Harbinet.Social;

/// <summary>The duels among the home's events.</summary>
public sealed class DuelsEvent : BaseSpecialEvent
{
    static readonly DateTimeInterval _invalidInterval = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMinValue);

    public Sprite buttonSprite = Sprites.Get("events/tile-duels"), eventSectionSprite = Sprites.Get("events/card-duels");

    static DuelsDataGetter Duels => ServiceLocator.DuelsDataGetter;

    public override ZivazoEventType EventType => ZivazoEventType.Duels;

    public override DateTimeInterval VisibilityInterval =>
        Array.Find(Duels.Phases, static phase => phase.Id == DuelPhaseType.Visible) is { } phase
            ? new(phase.Start, phase.End)
            : _invalidInterval;

    public override DateTimeInterval PlayableInterval => Duels.EventEndDate is { } end
        ? new(Duels.PlayablePhases.Min(static phase => phase.Start), end)
        : _invalidInterval;

    public override bool IsAvailable => Duels is { Config: not null, Data.Edition.Length: > 0 } && NowProvider.UtcNow is var now
        && (VisibilityInterval.Contains(now) || PlayableInterval.Contains(now));

    public override bool CanBuyCouponDuringEvent => true;
    public override bool ConcludedButRedeemable => false;
    public override Sprite? ButtonSprite => buttonSprite;
    public override Sprite? EventSectionSprite => eventSectionSprite;
    public override string[] Screens => [DuelsSceneController.SceneName, DuelsInviteReceivedSceneController.SceneName];
    public override int Notifications => 0;
    public override string EventTitleKey => "duel_event_title";
    public override string EventStartInfoPopupDescriptionLocKey => "duel_subtitle";

    public override void OnClick() =>
        OpenIfBegun(static () => ServiceLocator.NavigationSystem.NavigateImmediate(DuelsSceneController.SceneName));

    public override void Reload() => Duels.Renewal.FetchIfDue(OnChanged);

    protected override void OnEnable() => Duels.DataReceivedEvent += OnChanged;

    protected override void OnDisable() => Duels.DataReceivedEvent -= OnChanged;
}

sealed class DuelsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<DuelsEvent>();
}
