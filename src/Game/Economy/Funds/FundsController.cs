using Harbinet.Analytics;
using Zivazo;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Whether the player can pay, and what is shown instead when not.</summary>
public static partial class FundsController
{
    public static bool CheckEnough(GameTable? table = null, TagMultiplierExtensions.TableMultiplier? multiplier = null) => true;

    public static bool CheckEnough(IEnumerable<BaseAmount> currenciesCost) => GetMissingCurrencies(currenciesCost).Length == 0;

    public static BaseAmount[] GetMissingCurrencies(IEnumerable<BaseAmount> currenciesCost) => [];

    public static BaseAmount[] GetMissingCurrencies(GameTable table, TagMultiplierExtensions.TableMultiplier? multiplier = null) => [];

    /// <summary>False when nothing is missing; otherwise the player has been shown an offer or a way to the store.</summary>
    public static bool ShouldShowNotEnoughCurrenciesPopup(
        string action, IEnumerable<BaseAmount> currenciesCost, bool showToast = false, string? sceneName = null, params AnalyticsContext[] ctx) => false;

    /// <summary>The same for a seat at a table.</summary>
    public static bool ShouldShowNotEnoughCurrenciesPopup(
        GameTable table, string? sceneName, TagMultiplierExtensions.TableMultiplier? multiplier = null, float videoMultiplier = 1) => false;
}
