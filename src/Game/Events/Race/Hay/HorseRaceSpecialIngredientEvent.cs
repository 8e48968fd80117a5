using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>
/// The days on which the horses take hay as well. Tables say through it how much they bring; it has no tile or card of its own.
/// </summary>
public sealed class HorseRaceSpecialIngredientEvent : BaseSpecialEvent
{
    public static readonly DateTimeInterval DefaultInterval = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMinValue);

    public Sprite haySprite = Sprites.Get("icons/hay"), multiplyHayIconSprite = Sprites.Get("icons/hay");

    public override ZivazoEventType EventType => ZivazoEventType.HorseRaceSpecialIngredient;

    public override bool IsAvailable => Race.GetCurrentRace() is { IsInProgress: true };

    public override DateTimeInterval VisibilityInterval => Race.IngredientEventData is { } told ? new(told.From, told.To) : DefaultInterval;

    public override DateTimeInterval PlayableInterval => VisibilityInterval;

    public override bool ConcludedButRedeemable => Race.GetCurrentRace() is { CanRedeem: true };

    public override int Notifications => 0;

    public override string EventTitleKey => "";

    public override Sprite? ButtonSprite => null;

    public override Sprite? EventSectionSprite => null;

    public override Sprite? TimerSprite => null;

    public override string EventStartInfoPopupDescriptionLocKey => "";

    public override bool CanBuyCouponDuringEvent => true;

    protected override string TableRewardFeatureFlag => nameof(FeatureBlockList.horseRace);

    static RaceManager Race => ServiceLocator.RaceManager;

    public override void OnClick() { }

    public override ChooseTableMultiplyIconData GetChooseTableMultiplyIconData() =>
        new(multiplyHayIconSprite, Vector2.Zero, BalloonSystem.Orientation.Down, "horse_race_special_ingredient");

    protected override TableSpecialReward? GetSpecialRewardForTableInternal(GameTable table)
    {
        var tokens = Array.Find(table.Config.Costs, static cost => cost.id == Consts.CurrencyTokens)?.amount ?? 0;
        if (!IsPlayable || tokens < 1 || !table.HasGameFeature(TableGameFeature.HorseRaceSpecialIngredient)
            || Race.hrConfig.haySpecialIngredientProperties is not { } hay)
            return null;
        var (least, most) = (hay.AmountFor(hay.matchRewardInfo.lose, tokens), hay.AmountFor(hay.matchRewardInfo.win, tokens));
        return (least, most) == (0, 0) ? null : new(haySprite, least == most ? $"{least}" : $"{least} - {most}", Explain);
    }

    void Explain(GameTable table)
    {
        if (IsPlayable)
            ServiceLocator.NavigationSystem.EnqueueNavigation(
                HorseRaceInfoHayPopupController.SceneName, new GameTableCombinationDataContext { Table = table });
    }
}
