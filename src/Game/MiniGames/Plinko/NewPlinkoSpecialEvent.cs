using BalloonSystem;
using Harbinet.Home;
using R3;

namespace Harbinet.MiniGames;

/// <summary>Plinko among the home's events, and its energy on the tables' cards.</summary>
public sealed class NewPlinkoSpecialEvent : BaseSpecialEvent
{
    static readonly DateTimeInterval None = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMinValue);

    public NewPlinkoDataModel newPlinkoDataModel = ServiceLocator.PlinkoDataModel;
    public Sprite? eventSectionSprite = Sprites.Get("events/card-plinko"), buttonSprite = Sprites.Get("plinko/event");
    public Sprite? tableIcon = Sprites.Get("icons/plinko-energy"), multiplyIcon = Sprites.Get("icons/plinko-energy");

    IDisposable? _disposables;
    DateTimeInterval _visibilityInterval = None, _playableInterval = None;

    public override ZivazoEventType EventType => ZivazoEventType.NewPlinko;
    public override DateTimeInterval VisibilityInterval => _visibilityInterval;
    public override DateTimeInterval PlayableInterval => _playableInterval;
    public override bool IsAvailable => VisibilityInterval.To != None.To || PlayableInterval.To != None.To;
    public override bool CanBuyCouponDuringEvent => true;
    public override bool ConcludedButRedeemable => false;
    public override Sprite? ButtonSprite => buttonSprite;
    public override Sprite? EventSectionSprite => eventSectionSprite;
    public override string[] Screens => [NewPlinkoPanelViewController.SceneName];
    public override int Notifications => 0;
    public override string EventTitleKey => "plinko_event_title";
    public override string EventStartInfoPopupDescriptionLocKey => "new_event_popup_plinko";

    public void SetTimeIntervals(INewPlinkoClientData? plinkoData) => (_visibilityInterval, _playableInterval) = plinkoData switch
    {
        NewPlinkoVisibleData visible => (visible.VisibleInterval, visible.PlayableInterval),
        NewPlinkoPlayableData playable => (_visibilityInterval, playable.PlayableInterval),
        _ => (None, None),
    };

    public override void OnClick() =>
        OpenIfBegun(static () => ServiceLocator.NavigationSystem.NavigateImmediate(NewPlinkoPanelViewController.SceneName));

    public override void Reload()
    {
        if (newPlinkoDataModel.IsOutOfDate)
            newPlinkoDataModel.GetData().Invalidate();
    }

    public override ChooseTableMultiplyIconData GetChooseTableMultiplyIconData() =>
        new(multiplyIcon, new(-1, 0), Orientation.Down, "plinko_balls");

    protected override TableSpecialReward? GetSpecialRewardForTableInternal(GameTable table) =>
        IsPlayable && newPlinkoDataModel.CurrentPlinkoData is NewPlinkoPlayableData playable
        && playable.TableRewards.Find(reward => reward.shortCode == table.ShortCode)?.reward.amount is > 0 and var amount
            ? new(tableIcon, $"{amount}", static tapped =>
                ServiceLocator.NavigationSystem.EnqueueNavigation(
                    NewPlinkoEnergyPopupViewController.SceneName, new GameTableCombinationDataContext { Table = tapped }))
            : null;

    protected override void OnEnable() =>
        _disposables = newPlinkoDataModel.PlinkoData.Where(static data => data is not NewPlinkoInactiveData).Subscribe(data =>
        {
            SetTimeIntervals(data);
            OnChanged();
        }, static error => Log.Warning($"[PLINKO] Its state isn't known: {error.Message}"), static _ => { });

    protected override void OnDisable() => _disposables?.Dispose();
}

sealed class PlinkoHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<NewPlinkoSpecialEvent>();
}
