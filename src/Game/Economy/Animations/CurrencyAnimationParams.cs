namespace Harbinet.Economy;

/// <summary>A request for one flight of icons. The builders change the request and give it back.</summary>
public class BaseCurrencyAnimationParams(CurrencyType currency)
{
    public CurrencyType Currency { get; } = currency;

    /// <summary>Where the icons start, in place of the currency's registered source.</summary>
    public RectTransform? CustomSource { get; private set; }

    public float AnimationSpeed { get; private set; } = 1;

    public float IconScale { get; private set; } = 1;

    public BaseCurrencyAnimationParams AddCustomSource(RectTransform? source)
    {
        CustomSource = source;
        return this;
    }

    public BaseCurrencyAnimationParams OverrideAnimationSpeed(float speed)
    {
        AnimationSpeed = speed;
        return this;
    }

    public BaseCurrencyAnimationParams OverrideIconScale(float scale)
    {
        IconScale = scale;
        return this;
    }
}

/// <summary>A balance has changed.</summary>
public sealed class DeltaBaseCurrencyAnimationParams(CurrencyType currency, long oldValue, long newValue)
    : BaseCurrencyAnimationParams(currency)
{
    public long OldValue { get; set; } = oldValue;

    public long NewValue { get; set; } = newValue;

    public long Delta => NewValue - OldValue;
}

public sealed class IngredientsAnimationParams(
    CurrencyType currency, ReceivedIngredients[] ingredients, TagMultiplierExtensions.TableMultiplier? tableMultiplier)
    : BaseCurrencyAnimationParams(currency)
{
    public ReceivedIngredients[] Ingredients { get; set; } = ingredients;

    public TagMultiplierExtensions.TableMultiplier? TableMultiplier { get; set; } = tableMultiplier;
}

public sealed class CouponIngredientsAnimationParams(CurrencyType currency, ReceivedIngredients[] couponIngredients)
    : BaseCurrencyAnimationParams(currency)
{
    public ReceivedIngredients[] CouponIngredients { get; } = couponIngredients;
}

public sealed class CollectiblesAnimationParams(CurrencyType currency, ReceivedCollectible[] collectibles)
    : BaseCurrencyAnimationParams(currency)
{
    public ReceivedCollectible[] Collectibles { get; } = collectibles;
}

/// <param name="ID">Without "ingredient.".</param>
public sealed record ReceivedIngredients(string ID, long Amount);

/// <summary>Where icons land. Two targets around the same element are equal.</summary>
public sealed record CurrencyGainedAnimationTarget(RectTransform animationTarget);
