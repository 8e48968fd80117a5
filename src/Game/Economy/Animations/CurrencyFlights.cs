namespace Harbinet.Economy;

/// <summary>How each currency flies. Every gain gets a layer of its own, which goes once its icons have landed.</summary>
public sealed class CurrencyFlights
{
    /// <summary>Over the top bar and every popup, under the loading overlay.</summary>
    const int Order = 8000;

    const float IconSize = 96;

    public Func<BaseCurrencyGainedAnimation> CoinsCurrencyGainedAnimation { get; } =
        Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(20, SoundId.coinSound, SoundId.singleCoin);

    public Func<BaseCurrencyGainedAnimation> TokensCurrencyGainedAnimation { get; } =
        Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(16, SoundId.tokenSound, SoundId.singleCoin);

    public Func<BaseCurrencyGainedAnimation> SeasonCouponsCurrencyGainedAnimation { get; } =
        Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(10, SoundId.otherCurrencySound);

    public Func<BaseCurrencyGainedAnimation> ExpressTicketDeltaCurrencyGainedAnimation { get; } =
        Layer<ExpressTicketDeltaCurrencyGainedAnimation, DeltaCurrencyGained>(8, SoundId.ticketGained);

    public Func<BaseCurrencyGainedAnimation> IngredientsCurrencyGainedAnimation { get; } =
        Layer<IngredientsCurrencyGainedAnimation, IngredientsCurrencyGained>(10, null, SoundId.singleCoin);

    public Func<BaseCurrencyGainedAnimation> CollectiblesCurrencyGainedAnimation { get; } =
        Layer<CollectiblesCurrencyGainedAnimation, CollectiblesCurrencyGained>(15, null, SoundId.singleCoin);

    public Func<BaseCurrencyGainedAnimation> CouponIngredientsCurrencyGainedAnimation { get; } =
        Layer<CouponIngredientsCurrencyGainedAnimation, CouponIngredientsCurrencyGained>(10, null, SoundId.singleCoin);

    /// <summary>None for a currency that doesn't fly.</summary>
    public Func<BaseCurrencyGainedAnimation>? For(CurrencyType currency) => currency switch
    {
        CurrencyType.Coins => CoinsCurrencyGainedAnimation,
        CurrencyType.Tokens => TokensCurrencyGainedAnimation,
        CurrencyType.SeasonalCoupons => SeasonCouponsCurrencyGainedAnimation,
        CurrencyType.ExpressTicket => ExpressTicketDeltaCurrencyGainedAnimation,
        CurrencyType.Ingredients or CurrencyType.RaceDonation => IngredientsCurrencyGainedAnimation,
        CurrencyType.Collectible => CollectiblesCurrencyGainedAnimation,
        CurrencyType.CouponIngredients => CouponIngredientsCurrencyGainedAnimation,
        _ => null,
    };

    static Func<BaseCurrencyGainedAnimation> Layer<TKind, TIcon>(int mostIcons, SoundId? start, SoundId? landing = null)
        where TKind : BaseCurrencyGainedAnimation, new()
        where TIcon : BaseCurrencyGained, new() => () =>
    {
        RectTransform from = null!, to = null!, content = null!;
        var layer = SharedParts.Layer(typeof(TKind).Name, Order, Area(
            Point().Named("start").Out<RectTransform>(it => from = it),
            // Without a counter on the screen the icons leave it at the top, where the counters usually are.
            Point().At(new Vector2(0.6f, 1), 0, IconSize).Named("end").Out<RectTransform>(it => to = it)
        ).Out<RectTransform>(it => content = it));
        return layer.AddComponent<TKind>(kind =>
        {
            (kind.content, kind.startingTransform, kind.endingTransform) = (content, from, to);
            (kind.iconTemplate, kind.maxSpawnableCurrency) = (Icon<TIcon>(), mostIcons);
            (kind.soundId, kind.currencySound) = (start, landing);
        });
    };

    static Element Icon<T>() where T : BaseCurrencyGained, new() =>
        Area(Picture("icons/coin").Fill()).Size(IconSize, IconSize).With<CanvasGroup>().With<T>();
}
