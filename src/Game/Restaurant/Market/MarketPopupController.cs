using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Restaurant;

/// <summary>
/// The market: boxes of ingredients on shelves, the offer of one more box, and new goods for tokens. It closes its shutters to a
/// player whose pantry is too full. Any screen can open it, also before there is a restaurant.
/// </summary>
public sealed class MarketPopupController : PopupSceneController
{
    public const string SceneName = "MarketPopup";

    /// <summary>From this price on, new goods cost as much as they ever do.</summary>
    const int FullReloadPrice = 8;

    /// <summary>Rows of shelves that are in sight.</summary>
    const int ShelvesInSight = 3;

    public TextLabel greeting = null!, nextCheapRefreshText = null!, nextCheapRefreshTimerText = null!, reloadNote = null!,
        marketCloseLimit = null!, marketCloseOwned = null!;
    public TimerController timerController = null!, cheapRefreshTimer = null!;
    public SceneObject chefBaloon = null!, reloadFullprice = null!, reloadButton = null!, shelves = null!, closed = null!, failed = null!;

    /// <summary>Tells when there will be new ones, and sells them at once. It comes with the market's answer.</summary>
    public SceneObject newGoods = null!;

    public RectTransform[] shutters = [];
    public MarketBuyPopup marketPopup = null!;
    public ChefAnimatorController chefAnimator = null!;
    public ScrollRect scrollRect = null!;

    readonly List<MarketRow> rows = [];

    /// <summary>What has happened to the market.</summary>
    public enum Operation { Initial, Reload, Ingredient, Slot }

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    int ElementCount => rows.Sum(static row => row.ElementCount);

    /// <summary>The one way to every change of the view.</summary>
    /// <param name="slotIndex">The place of what was bought.</param>
    public void RefreshMarket(Operation operation, int slotIndex = -1)
    {
        // What was bought can arrive after the market was left.
        if (!this.IsPresent())
            return;
        if (operation != Operation.Initial)
            chefAnimator.SetBuyAnimation();
        var (limit, total) = (Palace.MarketLimit, Palace.TotalIngredients());
        if (total >= limit)
            CloseMarket(limit, total, isFalling: operation != Operation.Initial && !closed.ActiveSelf);
        else if (operation == Operation.Ingredient)
        {
            rows.ForEach(row => row.SetIngredientPurchased(slotIndex));
            Greet(Palace.ServerDataFoodPalace.market);
        }
        else
            Palace.GetMarket(market => OnMarketReceived(operation, slotIndex, market), _ => ShowFailure());
    }

    /// <summary>New goods at once, for tokens.</summary>
    public void ReloadAndRefresh()
    {
        var cost = new Currency(CurrencyType.Tokens, Palace.ReloadTokenCost).ToBaseAmount();
        if (FundsController.ArePricesOutdated()
            || FundsController.ShouldShowNotEnoughCurrenciesPopup("Refresh Ingredients On Market", [cost], false, SceneName))
            return;
        var (isEmpty, isAnswered) = (false, false);
        SetReloadable(false);
        ClearAll(() => RefreshWhen(isEmpty = true, isAnswered));
        Palace.MarketReload(() => RefreshWhen(isEmpty, isAnswered = true),
            _ => OnMarketReceived(Operation.Reload, -1, Palace.ServerDataFoodPalace.market));

        void RefreshWhen(bool empty, bool answered)
        {
            if (empty && answered)
                RefreshMarket(Operation.Reload);
        }
    }

    /// <summary>The goods are too old, or the reloads cheap again.</summary>
    public void ReloadMarketFromTimer()
    {
        marketPopup.FakeNavigateBack();
        ClearAll(null);
        RefreshMarket(Operation.Reload);
    }

    /// <summary>Also when the line is back: what was asked for before it broke may have happened all the same.</summary>
    public void Retry()
    {
        failed.SetActive(false);
        RefreshMarket(Operation.Initial);
    }

    public static bool CanBuySlotWithCurrency(ServerData_Market market) => Palace.GetSlot(market.slots.Count) is { costs: [_, ..] };

    public static bool CanBuySlotWithIap(ServerData_Market market) =>
        !string.IsNullOrWhiteSpace(Palace.GetSlot(market.slots.Count)?.purchasable);

    protected override void OnStart()
    {
        // There are always shelves to see, with or without boxes.
        for (var i = 0; i < ShelvesInSight; i++)
            AddRow();
        chefBaloon.Transform.LocalScale = Vector3.Zero;
        RefreshMarket(Operation.Initial);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(timerController.OnEndTimer, ReloadMarketFromTimer);
        ListenWhileEnabled(cheapRefreshTimer.OnEndTimer, ReloadMarketFromTimer);
        Services.GetIfExists<ISorvelPurchasing>()?.Reconnected += Retry;
    }

    protected override void OnDisable()
    {
        Services.GetIfExists<ISorvelPurchasing>()?.Reconnected -= Retry;
        base.OnDisable();
    }

    void OnMarketReceived(Operation operation, int slotIndex, ServerData_Market market)
    {
        // It may have been left by now.
        if (!this.IsPresent())
            return;
        // The answer can come after the new box, which a line that broke has brought already.
        if (operation == Operation.Slot && ElementCount == slotIndex + 1)
            rows.ForEach(row => row.ClearOne(slotIndex, () =>
            {
                if (ElementCount != slotIndex)
                    return;
                AddBox(market, slotIndex);
                AddSlotPurchase(market);
                ShowNewest();
            }));
        else
            UpdateUI(market);
    }

    void UpdateUI(ServerData_Market market)
    {
        // What came meanwhile makes room, and a box of the old goods can't be bought any more.
        marketPopup.FakeNavigateBack();
        ClearAll(null);
        Greet(market);
        ShowReload();
        for (var i = 0; i < market.slots.Count; i++)
            AddBox(market, i);
        AddSlotPurchase(market);
        ShowNewest();
        Log.Info($"[MarketPopupController] slots: {market.slots.Count}");
    }

    /// <summary>The grocer knows what the kitchens wait for.</summary>
    void Greet(ServerData_Market market)
    {
        var isWaiting = Palace.GetFloors()
            .Exists(static floor => floor is { floorState: FloorState.Active, recepyState: RecepyState.WaitingIngredients });
        var missing = isWaiting ? Palace.GetMissinIngredient() : "";
        greeting.Text = market.slots.Exists(box => box.id == missing && !box.purchased)
            ? "market_greeting_needed".GetLocalization(Palace.GetIngredientLocalizedName(missing).ToLowerInvariant())
            : "market_greeting".GetLocalization();
        Tweens.Kill(chefBaloon.Transform);
        chefBaloon.Transform.TweenScale(Vector3.One, 0.25).SetDelay(chefBaloon.Transform.LocalScale.X > 0 ? 0 : 1).SetEase(Ease.OutBack);
    }

    void ShowReload(bool isOpen = true)
    {
        var (cost, cheapest, next) = (Palace.ReloadTokenCost, Palace.MinMarketRefreshCost, Palace.NextMarketRefreshCost);
        newGoods.SetActive(true);
        var delivery = Palace.NextMarketRefresh();
        if (delivery > ServiceLocator.NowProvider.UtcNow)
            timerController.CountDownTo(delivery);
        SetReloadable(isOpen);
        reloadButton.GetComponentInChildren<TextLabel>()!.Text =
            $"{"market_reload".GetLocalization()}  {Consts.tokenSpriteRichText} {cost}";
        reloadFullprice.SetActive(cost < FullReloadPrice);
        cheapRefreshTimer.SceneObject.SetActive(cost != cheapest);
        reloadNote.SceneObject.SetActive(cost == cheapest && cost < next);
        reloadNote.Text = "market_reload_warning".GetLocalization($"{Consts.tokenSpriteRichText} {next}");
        if (cost == cheapest)
            return;
        nextCheapRefreshText.Text = "fp_market_cheap_reload".GetLocalization($"{Consts.tokenSpriteRichText} {cheapest}");
        cheapRefreshTimer.Initialize(ServiceLocator.NowProvider.UtcNow.Date.AddDays(1).AddSeconds(1), reset: true);
        cheapRefreshTimer.StartTimer(nextCheapRefreshTimerText);
    }

    void AddBox(ServerData_Market market, int index)
    {
        var box = new IngredientBoxData(market.slots[index], index);
        AddElement(box, SlotType.Ingredient, () => marketPopup.Initialize(box, () => RefreshMarket(Operation.Ingredient, index)));
    }

    /// <summary>The offer of one more box, if there can be one.</summary>
    void AddSlotPurchase(ServerData_Market market)
    {
        var index = market.slots.Count;
        if (CanBuySlotWithCurrency(market))
        {
            var tokens = Palace.GetSlot(index)!.costs.FirstOrDefault(static cost => cost.id == Consts.CurrencyTokens)?.amount ?? 0;
            var offer = new BuyableMarketSlotData(index, tokens);
            AddElement(offer, SlotType.Slot, () => marketPopup.Initialize(offer, () => RefreshMarket(Operation.Slot, index)));
        }
        else if (CanBuySlotWithIap(market))
            AddElement(new BuyableMarketSlotData(index, Palace.GetSlot(index)!.purchasable, () => RefreshMarket(Operation.Slot, index)),
                SlotType.Slot, null);
    }

    void AddElement(GenericMarketElementData data, SlotType slotType, Action? onClick) =>
        (rows.Find(static row => row.HasFreeSpace) ?? AddRow()).CreateElement(data, slotType, onClick);

    MarketRow AddRow()
    {
        var row = MarketRow.Build().Named($"Row {rows.Count}")(scrollRect.Content!).GetComponent<MarketRow>()!;
        rows.Add(row);
        return row;
    }

    void ClearAll(Action? gone)
    {
        // The first row that holds anything tells for all.
        foreach (var row in rows.Where(static row => row.ElementCount > 0))
        {
            row.ClearAll(gone);
            gone = null;
        }

        gone?.Invoke();
    }

    /// <summary>More rows than fit are scrolled to the end, where the newest box is.</summary>
    void ShowNewest()
    {
        scrollRect.Vertical = ElementCount > ShelvesInSight * 3;
        Tweens.Kill(scrollRect);
        if (scrollRect.Vertical)
            scrollRect.TweenVerticalNormalizedPosition(0, 0.25).SetDelay(1).SetEase(Ease.OutQuad);
    }

    void SetReloadable(bool isOn) => reloadButton.GetComponent<Button>()!.Interactable = isOn;

    void ShowFailure()
    {
        if (!this.IsPresent() || ElementCount > 0)
            return;
        if (Palace.ServerDataFoodPalace.market is { slots.Count: > 0 } held)
            UpdateUI(held);
        else
            failed.SetActive(true);
    }

    void CloseMarket(int limit, long ownedIngredients, bool isFalling)
    {
        marketPopup.FakeNavigateBack();
        SetReloadable(false);
        closed.SetActive(true);
        marketCloseLimit.Text = "market_closed_description".GetLocalization(limit);
        marketCloseOwned.Text = "market_closed_owned".GetLocalization(ownedIngredients);
        greeting.Text = "market_greeting_closed".GetLocalization();
        chefBaloon.Transform.LocalScale = Vector3.One;
        chefAnimator.SetBuyAnimation();
        if (!isFalling)
        {
            // For the counter, which still tells when there will be new goods.
            Palace.GetMarket(_ =>
            {
                if (this.IsPresent())
                    ShowReload(isOpen: false);
            });
            return;
        }

        foreach (var shutter in shutters)
        {
            var height = shutter.Height;
            shutter.AnchoredPosition = shutter.AnchoredPosition with { Y = height };
            shutter.TweenAnchorPositionY(0, 0.4).SetDelay(0.35).SetEase(Ease.OutBounce);
        }
    }
}
