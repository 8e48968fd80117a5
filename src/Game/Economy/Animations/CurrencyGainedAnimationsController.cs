using Harbinet.Economy;

namespace Zivazo;

/// <summary>
/// Decides when gains fly to their counters. Every change of a balance is queued by itself. Whoever asks the server for a reward
/// holds the counters (<see cref="PrizeClaim"/> does it); a screen that shows the reward sets <see cref="Wait"/>, and clears it
/// when it is done.
/// </summary>
public sealed partial class CurrencyGainedAnimationsController : Component
{
    const float IngredientScale = 1.1f;

    readonly List<CounterHold> holds = [];
    readonly Dictionary<CurrencyType, List<RectTransform>> sources = [];
    readonly Dictionary<CurrencyType, List<CurrencyGainedAnimationTarget>> targets = [];

    /// <summary>
    /// While true no flight starts, and the counters keep their amounts; it is made up for afterwards. Whoever sets it takes
    /// over from all holds.
    /// </summary>
    public bool Wait
    {
        get => field || holds.Count > 0;
        set
        {
            if (value)
                holds.Clear();
            field = value;
            CheckNextAnimation();
        }
    }

    public Queue<BaseCurrencyAnimationParams> Queue { get; private set; } = new();

    /// <summary>What the counters listen to.</summary>
    public DeltaCurrencyChangedGameEvent CounterEvent { get; } = new();

    /// <summary>For those who start a flight themselves.</summary>
    public CurrencyFlights Flights { get; } = new();

    /// <summary>Keeps the counters still until the hold is released or taken over, at the latest until its owner is gone.</summary>
    public CounterHold Hold(Component owner)
    {
        var hold = new CounterHold(this, owner);
        holds.Add(hold);
        ReleaseWhenOver(hold).Forget();
        return hold;
    }

    public bool IsHeldBy(Component owner) => holds.Exists(hold => hold.Owner == owner);

    public void Enqueue(BaseCurrencyAnimationParams parameters)
    {
        Queue.Enqueue(parameters);
        CheckNextAnimation();
    }

    /// <summary>Starts the oldest request that can be shown. Its flight calls again a little later, while it is still in the air.</summary>
    public void CheckNextAnimation()
    {
        while (!Wait && Queue.TryDequeue(out var request))
            if (TryStart(request))
                return;
    }

    public void ClearQueue() => Keep(_ => false);

    public void RemoveAnimationsOfType(params CurrencyType[] currencyTypes) => Keep(request => !currencyTypes.Contains(request.Currency));

    public void RemoveAnimationsNotOfType(params CurrencyType[] currencyTypes) => Keep(request => currencyTypes.Contains(request.Currency));

    /// <summary>Takes a currency's requests out of the queue, for a screen that sends them off in its own time.</summary>
    public BaseCurrencyAnimationParams[] Take(CurrencyType currency)
    {
        BaseCurrencyAnimationParams[] taken = [.. Queue.Where(request => request.Currency == currency)];
        Queue = new Queue<BaseCurrencyAnimationParams>(Queue.Except(taken));
        return taken;
    }

    public void AddCoins(long oldValue, long newValue) => AddDelta(CurrencyType.Coins, oldValue, newValue);

    public void AddTokens(long oldValue, long newValue) => AddDelta(CurrencyType.Tokens, oldValue, newValue);

    public void AddSeasonCoupons(long oldValue, long newValue) => AddDelta(CurrencyType.SeasonalCoupons, oldValue, newValue);

    public void AddExpressTicket(long oldValue, long newValue) => AddDelta(CurrencyType.ExpressTicket, oldValue, newValue);

    public void AddGenericAnimation(string spriteId, long quantity, CurrencyType currencyType) => AddDelta(currencyType, 0, quantity);

    public void AddIngredients(ReceivedIngredients[] ingredients) =>
        Enqueue(new IngredientsAnimationParams(CurrencyType.Ingredients, ingredients, null).OverrideIconScale(IngredientScale));

    public void AddDonationAnimation(string ingredientId, long quantity, TagMultiplierExtensions.TableMultiplier? tableMultiplier) =>
        Enqueue(new IngredientsAnimationParams(
            CurrencyType.RaceDonation, [new ReceivedIngredients(ingredientId, quantity)], tableMultiplier));

    public void AddCouponIngredients(ReceivedIngredients[] ingredients) =>
        Enqueue(new CouponIngredientsAnimationParams(CurrencyType.CouponIngredients, ingredients));

    public void AddCollectibles(ReceivedCollectible[] collectibles) =>
        Enqueue(new CollectiblesAnimationParams(CurrencyType.Collectible, collectibles));

    /// <summary>The balance before the changes that still wait to be shown; none when nothing waits.</summary>
    public long? HeldBalance(CurrencyType currency) =>
        Queue.OfType<DeltaBaseCurrencyAnimationParams>().FirstOrDefault(request => request.Currency == currency)?.OldValue;

    public void AddSource(CurrencyType type, RectTransform source) => sources.GetValueOrCreate(type).Add(source);

    public void RemoveSource(CurrencyType type, RectTransform source) => sources.GetValueOrCreate(type).Remove(source);

    public void AddTarget(CurrencyType type, CurrencyGainedAnimationTarget target) => GetActiveTargets(type).Add(target);

    public void RemoveTarget(CurrencyType type, CurrencyGainedAnimationTarget target) => GetActiveTargets(type).RemoveAll(target.Equals);

    /// <summary>The latest one, where the screen has several.</summary>
    public RectTransform? GetCurrentSource(CurrencyType currency) =>
        sources.GetValueOrCreate(currency).FindLast(static source => source.IsPresent());

    /// <inheritdoc cref="GetCurrentSource"/>
    public CurrencyGainedAnimationTarget? GetCurrentTarget(CurrencyType currency) =>
        GetActiveTargets(currency).FindLast(static target => target.animationTarget.IsPresent());

    public List<CurrencyGainedAnimationTarget> GetActiveTargets(CurrencyType currency) => targets.GetValueOrCreate(currency);

    internal void Release(CounterHold hold)
    {
        if (holds.Remove(hold))
            CheckNextAnimation();
    }

    async Task ReleaseWhenOver(CounterHold hold)
    {
        await Frames.Until(() => hold.IsOver || !holds.Contains(hold), this);
        Release(hold);
    }

    void AddDelta(CurrencyType currency, long oldValue, long newValue)
    {
        var (price, shown) = (oldValue - newValue, HeldBalance(currency) ?? oldValue);
        if (!Wait || price < 0 || shown < price)
        {
            Enqueue(new DeltaBaseCurrencyAnimationParams(currency, oldValue, newValue));
            return;
        }

        // Only gains wait. What is paid meanwhile leaves the counter at once.
        foreach (var gain in Queue.OfType<DeltaBaseCurrencyAnimationParams>().Where(gain => gain.Currency == currency))
            (gain.OldValue, gain.NewValue) = (gain.OldValue - price, gain.NewValue - price);
        CounterEvent.RaiseEvent(new(currency, shown, shown - price, 1, 0));
    }

    bool TryStart(BaseCurrencyAnimationParams request)
    {
        if (Flights.For(request.Currency) is not { } layer)
            return false;
        var flight = layer();
        try
        {
            flight.StartAnimation(request, CheckNextAnimation);
            return true;
        }
        catch (WrongAnimationParametersException)
        {
            // The refusal has logged itself.
            Destroy(flight.SceneObject);
            return false;
        }
    }

    void Keep(Func<BaseCurrencyAnimationParams, bool> stays)
    {
        var dropped = Queue.Where(request => !stays(request)).OfType<DeltaBaseCurrencyAnimationParams>().ToList();
        Queue = new Queue<BaseCurrencyAnimationParams>(Queue.Where(stays));
        // Nothing flies for these, but their counters must not stay behind.
        foreach (var change in dropped)
            CounterEvent.RaiseEvent(new DeltaCurrencyChangedGameEventArgs(change.Currency, change.OldValue, change.NewValue, 0, 0));
    }
}
