namespace Harbinet.Economy;

/// <summary>How each currency flies: one sleeping layer for each kind, copied for every gain.</summary>
public sealed class CurrencyFlights
{
    /// <summary>Over the top bar and every popup, under the loading overlay.</summary>
    const int Order = 8000;

    const float IconSize = 96;

    readonly Transform shelf;

    internal CurrencyFlights(Transform owner)
    {
        shelf = new SceneObject("Currency flights", owner, active: false).Transform;
        CoinsCurrencyGainedAnimation = Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(20, SoundId.coinSound, SoundId.singleCoin);
        TokensCurrencyGainedAnimation = Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(16, SoundId.tokenSound, SoundId.singleCoin);
        SeasonCouponsCurrencyGainedAnimation = Layer<DeltaCurrencyGainedAnimation, DeltaCurrencyGained>(10, SoundId.otherCurrencySound);
        ExpressTicketDeltaCurrencyGainedAnimation = Layer<ExpressTicketDeltaCurrencyGainedAnimation, DeltaCurrencyGained>(8, SoundId.ticketGained);
        IngredientsCurrencyGainedAnimation = Layer<IngredientsCurrencyGainedAnimation, IngredientsCurrencyGained>(10, null, SoundId.singleCoin);
        CollectiblesCurrencyGainedAnimation = Layer<CollectiblesCurrencyGainedAnimation, CollectiblesCurrencyGained>(15, null, SoundId.singleCoin);
        CouponIngredientsCurrencyGainedAnimation =
            Layer<CouponIngredientsCurrencyGainedAnimation, CouponIngredientsCurrencyGained>(10, null, SoundId.singleCoin);
    }

    public DeltaCurrencyGainedAnimation CoinsCurrencyGainedAnimation { get; }
    public DeltaCurrencyGainedAnimation TokensCurrencyGainedAnimation { get; }
    public DeltaCurrencyGainedAnimation SeasonCouponsCurrencyGainedAnimation { get; }
    public ExpressTicketDeltaCurrencyGainedAnimation ExpressTicketDeltaCurrencyGainedAnimation { get; }
    public IngredientsCurrencyGainedAnimation IngredientsCurrencyGainedAnimation { get; }
    public CollectiblesCurrencyGainedAnimation CollectiblesCurrencyGainedAnimation { get; }
    public CouponIngredientsCurrencyGainedAnimation CouponIngredientsCurrencyGainedAnimation { get; }

    /// <summary>None for a currency that doesn't fly.</summary>
    public BaseCurrencyGainedAnimation? For(CurrencyType currency) => currency switch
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

    TKind Layer<TKind, TIcon>(int mostIcons, SoundId? start, SoundId? landing = null)
        where TKind : BaseCurrencyGainedAnimation, new()
        where TIcon : BaseCurrencyGained, new()
    {
        var icon = Area(Picture("icons/coin").Fill()).Size(IconSize, IconSize).With<CanvasGroup>().With<TIcon>()(shelf);
        RectTransform from = null!, to = null!, content = null!;
        var layer = ScreenScene.BuildCanvas(typeof(TKind).Name, Order, Area(
            Area().Size(0, 0).Named("start").Out<RectTransform>(it => from = it),
            // Without a counter on the screen the icons leave it at the top, where the counters usually are.
            Area().Size(0, 0).At(new Vector2(0.6f, 1), 0, IconSize).Named("end").Out<RectTransform>(it => to = it)
        ).Out<RectTransform>(it => content = it));
        layer.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
        layer.Transform.SetParent(shelf, worldPositionStays: false);
        return layer.AddComponent<TKind>(kind =>
        {
            (kind.content, kind.startingTransform, kind.endingTransform) = (content, from, to);
            (kind.iconTemplate, kind.maxSpawnableCurrency) = (icon, mostIcons);
            (kind.soundId, kind.currencySound) = (start, landing);
        });
    }
}
