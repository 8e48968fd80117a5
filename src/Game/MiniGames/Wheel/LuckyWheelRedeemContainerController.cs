using Harbinet.Economy;
using Harbinet.NewHome;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.LuckyWheel;

/// <summary>Shows what a spin has won, and lets it fly to the counters.</summary>
public sealed class LuckyWheelRedeemContainerController : Component
{
    public SceneObject redeemContainer = null!;
    public Transform prizes = null!;
    public Element prizeRedeemedTemplate = LuckyWheelSlicePrizeController.Build<LuckyWheelSlicePrizeRedeemedController>(230, -170, 96);

    readonly List<LuckyWheelSlicePrizeRedeemedController> _prizes = [];
    Sequence? _redeemSequence;

    /// <summary>
    /// What the running spins have won and not shown yet. The balances hold all of it already, and the counters follow prize by prize.
    /// </summary>
    public IReadOnlyList<RewardAmount[]> Unclaimed { get; set; } = [];

    public static Element Build() => Driven<LuckyWheelRedeemContainerController>(static it => Area(
        Picture("ui/dot", Theme.Scrim).Size(788, 788).At(new Vector2(0.5f), pivot: new Vector2(0.5f)),
        Picture("ui/rays", Color.Hex("FFD966").WithAlpha(0.6f)).Size(700, 700).At(new Vector2(0.5f)),
        Area().Do(built => it.prizes = built.Transform)
    ).Hidden().Do(built => it.redeemContainer = built));

    public Task RedeemWheelSliceRewards(RewardAmount[] rewards)
    {
        foreach (var (place, reward) in rewards.Index())
        {
            var prize = prizeRedeemedTemplate(prizes).GetComponent<LuckyWheelSlicePrizeRedeemedController>()!;
            prize.RectTransform.AnchoredPosition = new Vector2((place - (rewards.Length - 1) / 2f) * 300, 50);
            prize.StillToCome = Unclaimed.SelectMany(static spin => spin)
                .Where(other => other.id == reward.id).Sum(static other => other.amount);
            prize.SetupGraphics(reward);
            _prizes.Add(prize);
        }

        _redeemSequence?.Kill();
        _redeemSequence = new Sequence().AppendCallback(() => redeemContainer.SetActive(true));
        foreach (var (place, prize) in _prizes.Index())
            _redeemSequence.Insert(place * 0.15, prize.ShowPrize());
        _redeemSequence.AppendInterval(0.5).AppendCallback(() =>
        {
            UserInfoBarComponent.SetVisibilityWithDuration(
                UserInfoBarComponent.InfoBarVisibility.OnlyCurrency, 4, UserInfoBarComponent.InfoBarVisibility.OnlyCurrency);
            _prizes.ForEach(static prize => prize.StartCurrencyAnimation());
        }).AppendInterval(1);
        var hiding = _redeemSequence.Duration;
        foreach (var prize in _prizes)
            _redeemSequence.Insert(hiding, prize.HidePrize());
        _redeemSequence.SetTarget(this).OnComplete(() =>
        {
            redeemContainer.SetActive(false);
            ClearRedeemedPrizesContainer();
        });
        return _redeemSequence.ToTask();
    }

    public void ClearRedeemedPrizesContainer()
    {
        prizes.Clear();
        _prizes.Clear();
    }
}

public sealed class LuckyWheelSlicePrizeRedeemedController : LuckyWheelSlicePrizeController
{
    Func<BaseCurrencyGainedAnimation>? _currentAnimation;
    BaseCurrencyAnimationParams? _currentParams;

    /// <summary>How much of it the balance holds that the counter doesn't show yet, this prize included.</summary>
    public long StillToCome { get; set; }

    CanvasGroup CanvasGroup => field ??= SceneObject.GetOrAdd<CanvasGroup>();

    public override void SetupGraphics(RewardAmount reward)
    {
        base.SetupGraphics(reward);
        Tweens.Kill(this);
        prizeImage.Transform.LocalScale = prizeAmount.Transform.LocalScale = Vector3.One;
        (CanvasGroup.Alpha, Transform.LocalScale) = (0, new Vector3(0, 0, 1));
        if (_currentPrize is { } prize)
            SetupCurrencyAnimationParams(prize);
    }

    public void SetupCurrencyAnimationParams(Prize currentPrize)
    {
        if (WheelFlights.CurrencyOf(currentPrize) is not { } currency)
            return;
        var shown = Balances.Of(currency) - StillToCome;
        _currentAnimation = ServiceLocator.CgaController.Flights.For(currency);
        _currentParams = currency == CurrencyType.Ingredients
            ? new IngredientsAnimationParams(currency, [WheelFlights.IngredientOf(currentPrize)], null).OverrideIconScale(1.1f)
            : new DeltaBaseCurrencyAnimationParams(currency, shown, shown + currentPrize.Amount);
        prizeImage.SceneObject.AddComponent<CurrencySource>(source => source.type = currency);
    }

    public Tween ShowPrize() =>
        Transform.TweenScale(1, 0.45).SetEase(Ease.OutBack).OnStart(() => CanvasGroup.TweenFade(1, 0.45).SetEase(Ease.InOutQuad));

    public Tween HidePrize() =>
        Transform.TweenScale(0, 0.45).SetEase(Ease.InBack).OnStart(() => CanvasGroup.TweenFade(0, 0.45).SetEase(Ease.InOutQuad));

    /// <summary>Lets the prize fly past the queue, which waits while the wheel turns.</summary>
    public void StartCurrencyAnimation()
    {
        if (_currentAnimation is not null && _currentParams is not null)
            _currentAnimation().StartAnimation(_currentParams, null);
    }
}

/// <summary>Which prizes fly, and as what.</summary>
static class WheelFlights
{
    const string IngredientPrefix = "ingredient.";

    public static CurrencyType? CurrencyOf(Prize prize) => prize.RedeemableType switch
    {
        RedeemableType.Coins => CurrencyType.Coins,
        RedeemableType.Tokens => CurrencyType.Tokens,
        RedeemableType.SeasonCoupons => CurrencyType.SeasonalCoupons,
        RedeemableType.ExpressTicket => CurrencyType.ExpressTicket,
        RedeemableType.Ingredient or RedeemableType.RaceIngredient => CurrencyType.Ingredients,
        _ => null,
    };

    public static ReceivedIngredients IngredientOf(Prize prize) => new(prize.Id.Replace(IngredientPrefix, ""), prize.Amount);

    /// <summary>For what the wheel couldn't show itself. The balances hold it already.</summary>
    public static void Hand(IEnumerable<RewardAmount> rewards)
    {
        var flights = ServiceLocator.CgaController;
        foreach (var prize in new PrizeContainer(rewards).Prizes)
            if (CurrencyOf(prize) is { } currency)
            {
                if (currency == CurrencyType.Ingredients)
                    flights.AddIngredients([IngredientOf(prize)]);
                else
                    flights.Enqueue(
                        new DeltaBaseCurrencyAnimationParams(currency, Balances.Of(currency) - prize.Amount, Balances.Of(currency)));
            }
    }
}
