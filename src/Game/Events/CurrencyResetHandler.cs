using Harbinet.Analytics.Events;
using Harbinet.Economy;
using R3;

namespace Harbinet.Events;

/// <summary>
/// Knows when each currency is next set back, and asks the server to do so when that moment has come. It changes no balance itself.
/// </summary>
public sealed class CurrencyResetHandler : Component
{
    const string Hay = "hay", HayItems = "items.horseRaceIngredient";
    const int secondsDelayOnError = 20;

    // The trusted clock may run a moment ahead of the server's, which then answers the same date again.
    const double SecondsBetweenCycles = 1;

    /// <summary>Writes down every date that comes.</summary>
    public bool enableLogs;

    readonly Dictionary<string, DateTime> _currencyResetMap = [];
    readonly Subject<(string Id, DateTime Next)> changes = new();
    bool _isInitialized;

    /// <summary>The date of the currency's next reset: at once if it is known, and whenever it is told again.</summary>
    public Observable<DateTime> ObserveCurrencyReset(string currencyId) => Observable.Defer(() =>
    {
        var later = changes.Where(change => change.Id == currencyId).Select(static change => change.Next);
        return _currencyResetMap.TryGetValue(currencyId, out var next) ? later.Prepend(next) : later;
    });

    /// <summary>Runs one cycle after the other from then on.</summary>
    public async Task Initialize(Currency_EnsureResetResponse? data, TransactionCtx? transactionCtx)
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        for (var next = CycleReset(data ?? new(), await ResetExpiredHayIngredient()); next != DateTime.MinValue; next = await EnsureReset())
        {
            // A season ends with a day.
            ServiceLocator.CouponsDataGetter.ResetIfOver();
            await Frames.Delay(SecondsBetweenCycles, this);
            await Frames.Until(() => ServiceLocator.NowProvider.UtcNow >= next, this);
        }
    }

    /// <summary>Each expired bale is counted once: the server marks it.</summary>
    static async Task<CurrencyResetRewardAmount> ResetExpiredHayIngredient()
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        var hay = Services.Get<ISorvelInventory>().GetItemsOfType(HayItems, new ItemOptions { includeExpired = true, now = now });
        var unreported = hay.Where(item => item.IsExpired(now) && !item.Properties<ItemQuantityProperty>().isResetAnalyticSent).ToArray();
        await Task.WhenAll(unreported.Select(static item => Services.Get<ISorvelClient>()
            .RpcAsync<object, object>("Items_UpdateItem", new { item.type, item.id, properties = new { isResetAnalyticSent = true } })));
        var lost = unreported.Sum(static item => item.Properties<ItemQuantityProperty>().amount);
        ServiceLocator.LapsedGoods.Add(Hay, lost);
        var next = hay.Where(item => item.expiration > 0 && !item.IsExpired(now)).Select(static item => item.ExpirationDate)
            .DefaultIfEmpty(DateTime.MaxValue).Min();
        return new()
        {
            id = Hay,
            amount = -lost,
            nextResetDate = DateTime.SpecifyKind(next, DateTimeKind.Utc).ToString("O"),
        };
    }

    async Task<DateTime> EnsureReset()
    {
        while (true)
        {
            try
            {
                return CycleReset(await Services.Get<ISorvelClient>().RpcAsync<Currency_EnsureResetResponse>("Currency_EnsureReset", "{}"),
                    await ResetExpiredHayIngredient());
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                ExceptionHandler.HandleException(error);
                await Frames.Delay(secondsDelayOnError, this);
            }
        }
    }

    /// <returns>The earliest of the next resets.</returns>
    DateTime CycleReset(Currency_EnsureResetResponse response, CurrencyResetRewardAmount hay)
    {
        CurrencyResetRewardAmount[] resettables = [.. response.resettables, hay];
        foreach (var resettable in resettables)
        {
            var next = _currencyResetMap[resettable.id] = DateTimeUtils.ParseStringToDate(resettable.nextResetDate, "O");
            if (enableLogs)
                Log.Info($"[CurrencyResetHandler] {resettable.id}: {next:O}");
            changes.OnNext((resettable.id, next));
        }

        if (resettables.Any(static resettable => resettable.amount != 0))
        {
            var context = response.TransactionDelta ?? TransactionCtx.Instance;
            ServiceLocator.Analytics.SendEvent(new MetagameTransaction("automatic_reset", 0, "reset", "reset"),
                hay.amount == 0 ? context : context.With(Hay, hay.amount));
        }

        return resettables.Min(resettable => _currencyResetMap[resettable.id]);
    }
}
