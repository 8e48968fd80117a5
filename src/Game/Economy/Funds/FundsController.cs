using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Zivazo.StoreV2;
using static Zivazo.TagMultiplierExtensions;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Whether the player can pay, and what is shown instead when not. Nothing is taken or reserved here.</summary>
public static partial class FundsController
{
    /// <summary>The dearest table at which the player may sit down for coins alone.</summary>
    public static GameTable? DearestOpenTable =>
        ServiceLocator.GameTableCollection.GetVisible()
            .Where(static table => table.HasStateFeature(TableStateFeature.Unlocked) && !table.HasTypeFeature(TableTypeFeature.Monthly))
            .MaxBy(static table => table.CoinCost);

    /// <summary>What that table costs in coins. Whoever lacks them is helped; a missing token is won at any table below.</summary>
    public static IEnumerable<PaymentAmount> DearestStake =>
        DearestOpenTable?.AllCosts.Where(static cost => cost.id == Consts.CurrencyCoins) ?? [];

    /// <summary>Whether the player can pay for the table, videos aside; without one, the <see cref="DearestStake"/>.</summary>
    public static bool CheckEnough(GameTable? table = null, TableMultiplier? multiplier = null) =>
        CheckEnough(table is null ? DearestStake : CostsOf(table, multiplier).Where(static cost => !cost.IsVideo()));

    public static bool CheckEnough(IEnumerable<BaseAmount> currenciesCost) => GetMissingCurrencies(currenciesCost).Length == 0;

    public static BaseAmount[] GetMissingCurrencies(IEnumerable<BaseAmount> currenciesCost) =>
        [.. currenciesCost.Where(cost => Balances.Of(cost.id) < cost.amount)];

    /// <summary>What the player lacks for the table. A video is always among it.</summary>
    public static BaseAmount[] GetMissingCurrencies(GameTable table, TableMultiplier? multiplier = null) =>
        GetMissingCurrencies(CostsOf(table, multiplier));

    /// <summary>False when nothing is missing; otherwise the player is being shown an offer, or a way to the store.</summary>
    /// <param name="sceneName">Where it happens; without one no offer is made.</param>
    public static bool ShouldShowNotEnoughCurrenciesPopup(
        string action, IEnumerable<BaseAmount> currenciesCost, bool showToast = false, string? sceneName = null,
        params AnalyticsContext[] ctx)
    {
        string[] missing = [.. GetMissingCurrencies(currenciesCost).Select(cost => cost.id)];
        if (missing.Length == 0)
            return false;
        if (!string.IsNullOrEmpty(sceneName) && ShowOffer(missing, sceneName))
            return true;
        ShowShortfall(missing[0]);
        if (showToast)
            ToastManager.ShowLocalized("NotEnoughCurrencyPurchase", ToastType.Error);
        ServiceLocator.Analytics.SendEvent(EconomyFailedattempt.GetWith(action, missing), ctx);
        return true;
    }

    /// <summary>The same for a seat at a table.</summary>
    public static bool ShouldShowNotEnoughCurrenciesPopup(
        GameTable table, string? sceneName, TableMultiplier? multiplier = null, float videoMultiplier = 1)
    {
        multiplier ??= new TableMultiplier();
        var match = GameCtx.GetWith(
            humans: 1, is_online: true, is_rejoin: false, jackpot: 0, multiplier.championshipPointsMultiplier, match_id: "", multiplier.value,
            players: 4, table.ShortCode, team_id: -1, videoMultiplier, rules: $"{table.GameMode}", target_score: table.TargetScore);
        return ShouldShowNotEnoughCurrenciesPopup("Start Match on Table", CostsOf(table, multiplier), showToast: false, sceneName, match);
    }

    /// <summary>
    /// True when the server was started with other prices than this run shows: the player is told, and the game starts again. The server
    /// itself looks whether a table or a pack costs what was shown; most other prices it takes unseen.
    /// </summary>
    public static bool ArePricesOutdated()
    {
        if (!Services.Get<ISorvelConfig>().IsOutdated)
            return false;
        ServiceLocator.LastWarning.Show(new()
        {
            titleKey = "prices_changed_title",
            descriptionKey = "prices_changed_text",
            confirmButtonKey = "login_disowned_restart",
            picture = "news",
            confirmAction = AppRestart.Now,
        });
        return true;
    }

    static IEnumerable<PaymentAmount> CostsOf(GameTable table, TableMultiplier? multiplier) =>
        table.AllCosts.Select(cost => new PaymentAmount { id = cost.id, amount = cost.amount * (long)(multiplier?.value ?? 1) });

    static bool ShowOffer(string[] missing, string sceneName)
    {
        if (Services.GetIfExists<IBankruptOffersProvider>()?.TakeOffer(missing, sceneName) is not { } offer)
            return false;
        ServiceLocator.NavigationSystem.EnqueueNavigation(CloseOfferPopup.SceneName, new HomeOfferSceneContext(offer));
        return true;
    }

    static void ShowShortfall(string currencyId)
    {
        var navigation = ServiceLocator.NavigationSystem;
        if (currencyId == Consts.CurrencyMonthlyCoins)
            navigation.NavigateImmediate(NotEnoughStarsScene.SceneName);
        else if (currencyId == Consts.CurrencySeasonCoupons)
            navigation.EnqueueNavigation(SeasonalCouponsBuySceneController.SceneName);
        else
            navigation.NavigateImmediate(ActionDeniedCurrency.SceneName, new ActionDeniedCurrency(
                InventoryExtension.FilterInputType(currencyId).ToEnum<CurrencyType>(ignoreCase: true)
                ?? Consts.CurrencyIdToCurrencyType.GetValueOrDefault(currencyId, CurrencyType.Coins)));
    }
}
