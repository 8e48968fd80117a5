using Harbinet.NewHome;

namespace Harbinet.Economy;

/// <summary>Coins, tokens and coupons. The counter starts when the first icon lands; a loss flies nothing and counts at once.</summary>
public class DeltaCurrencyGainedAnimation : BaseCurrencyGainedAnimation
{
    /// <summary>The larger the gain, the larger the share of the most icons that flies, in percent.</summary>
    static readonly Dictionary<CurrencyType, (long Below, int Percent)[]> Shares = new()
    {
        [CurrencyType.Coins] = [(5_000, 60), (24_000, 70), (90_000, 80), (450_000, 85), (1_700_000, 90)],
        [CurrencyType.Tokens] = [(16, 40), (25, 50), (35, 60), (45, 70), (60, 85)],
    };

    protected override int Prepare(BaseCurrencyAnimationParams parameters)
    {
        var change = Expect<DeltaBaseCurrencyAnimationParams>(parameters);
        var delay = change.Delta > 0 ? currencyGainedConfig.CurrencyPathDuration : 0;
        CgaController.CounterEvent.RaiseEvent(
            new DeltaCurrencyChangedGameEventArgs(change.Currency, change.OldValue, change.NewValue, 1, delay));
        if (change.Delta <= maxSpawnableCurrency)
            return (int)Math.Max(0, change.Delta);
        var share = Shares.GetValueOrDefault(change.Currency, [])
            .FirstOrDefault(step => change.Delta < step.Below, (Below: 0, Percent: 100));
        return maxSpawnableCurrency * share.Percent / 100;
    }
}

/// <summary>The top bar has room for this counter only while it changes.</summary>
public sealed class ExpressTicketDeltaCurrencyGainedAnimation : DeltaCurrencyGainedAnimation
{
    protected override int Prepare(BaseCurrencyAnimationParams parameters)
    {
        Expect<DeltaBaseCurrencyAnimationParams>(parameters);
        UserInfoBarComponent.Instance?.ShowExpressTicket();
        return base.Prepare(parameters);
    }
}

/// <summary>Ingredients and donations to the race: one icon for each piece, as far as there are icons.</summary>
public sealed class IngredientsCurrencyGainedAnimation : BaseCurrencyGainedAnimation
{
    protected override int Prepare(BaseCurrencyAnimationParams parameters)
    {
        var gain = Expect<IngredientsAnimationParams>(parameters);
        var total = gain.Ingredients.Sum(ingredient => ingredient.Amount);
        var ratio = total < maxSpawnableCurrency ? 1 : (float)maxSpawnableCurrency / total;
        gain.Ingredients =
        [
            .. gain.Ingredients
                .SelectMany(ingredient => Enumerable.Repeat(ingredient with { Amount = 1 }, (int)MathF.Ceiling(ratio * ingredient.Amount)))
                .Take(maxSpawnableCurrency),
        ];
        UserInfoBarComponent.Instance?.ShowOtherCurrencies(gain.Currency, gain.TableMultiplier);
        return gain.Ingredients.Length;
    }
}

public sealed class CollectiblesCurrencyGainedAnimation : BaseCurrencyGainedAnimation
{
    protected override int Prepare(BaseCurrencyAnimationParams parameters)
    {
        var gain = Expect<CollectiblesAnimationParams>(parameters);
        UserInfoBarComponent.Instance?.ShowStickers();
        return Math.Min(maxSpawnableCurrency, gain.Collectibles.Length);
    }
}

public sealed class CouponIngredientsCurrencyGainedAnimation : BaseCurrencyGainedAnimation
{
    protected override int Prepare(BaseCurrencyAnimationParams parameters)
    {
        var gain = Expect<CouponIngredientsAnimationParams>(parameters);
        UserInfoBarComponent.Instance?.ShowOtherCurrencies(CurrencyType.CouponIngredients, null);
        return Math.Min(maxSpawnableCurrency, gain.CouponIngredients.Length);
    }
}
