using Harbinet.Economy;
using R3;

namespace Zivazo;

/// <summary>Turns the changes of the inventory into requests.</summary>
public sealed partial class CurrencyGainedAnimationsController
{
    const string IngredientPrefix = "ingredient.";

    /// <summary>A ticket that is won and used at once should not be shown twice.</summary>
    static readonly TimeSpan TicketCalm = TimeSpan.FromSeconds(0.75);

    static readonly CurrencyType[] Counted = [CurrencyType.Coins, CurrencyType.Tokens, CurrencyType.SeasonalCoupons];

    readonly Dictionary<CurrencyType, long> userCurrencyValues = [];
    readonly CompositeDisposable _disposables = [];
    string? lastUserId;

    protected override void OnStart() =>
        ServicesUtility.ObserveGet<ISorvelInventory>().Subscribe(inventory => Watch(inventory).Forget()).AddTo(_disposables);

    protected override void OnDestroy() => _disposables.Dispose();

    async Task Watch(ISorvelInventory inventory)
    {
        await Frames.Until(() => ServiceLocator.RuzuraDeze is not null && inventory.Initialized.IsCompleted, this);
        CatchUp();
        inventory.ObserveInventoryUpdated().Subscribe(OnInventoryUpdated).AddTo(_disposables);
        inventory.ObserveInventoryReplaced().Subscribe(_ => OnInventoryReplaced()).AddTo(_disposables);
        inventory.ObserveInventoryUpdated().Where(static update => Change(update, Consts.SkipTicket) != 0).Debounce(TicketCalm)
            .Subscribe(update =>
                AddExpressTicket(update.oldCurrencies.GetValueOrDefault(Consts.SkipTicket), update.currencies[Consts.SkipTicket]))
            .AddTo(_disposables);
    }

    static long Change(InventoryService.InventoryUpdate update, string name) =>
        update.currencies.TryGetValue(name, out var balance) ? balance - update.oldCurrencies.GetValueOrDefault(name) : 0;

    void OnInventoryUpdated(InventoryService.InventoryUpdate update)
    {
        CatchUp();
        ReceivedIngredients[] ingredients =
        [
            .. update.currencies.Keys.Where(name => name.StartsWith(IngredientPrefix, StringComparison.Ordinal) && Change(update, name) > 0)
                .Select(name => new ReceivedIngredients(name[IngredientPrefix.Length..], Change(update, name))),
        ];
        if (ingredients.Length > 0)
            AddIngredients(ingredients);
    }

    /// <summary>Tickets fly only for an update, so their counter is set at once.</summary>
    void OnInventoryReplaced()
    {
        CatchUp();
        var tickets = Balances.Of(CurrencyType.ExpressTicket);
        CounterEvent.RaiseEvent(new(CurrencyType.ExpressTicket, tickets, tickets, 0, 0));
    }

    /// <summary>Queues each balance that differs from the one seen last. Another player's balances are no gain.</summary>
    void CatchUp()
    {
        var isSameUser = lastUserId == ServiceLocator.RuzuraDeze?.UserId;
        lastUserId = ServiceLocator.RuzuraDeze?.UserId;
        foreach (var currency in Counted)
        {
            var (before, now) = (userCurrencyValues.GetValueOrDefault(currency), Balances.Of(currency));
            userCurrencyValues[currency] = now;
            if (isSameUser && now != before)
                AddDelta(currency, before, now);
        }
    }
}
