using Harbinet.Economy;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Restaurant;

/// <summary>Asks once more before something of the market is paid, and buys it.</summary>
public sealed class MarketBuyPopup : Component
{
    static readonly PopupShape Shape = new(new Vector2(760, 720));

    GenericMarketElementData? element;
    Action? onComplete;
    /// <summary>Over the whole window, and not only over the paper from which it opens.</summary>
    public Transform layer = null!;

    Popup? popup;
    Button? buyButton;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void Initialize(GenericMarketElementData data, Action onComplete)
    {
        if (popup is { IsOpen: true })
            return;
        (element, this.onComplete) = (data, onComplete);
        var (shown, name) = data is IngredientBoxData box
            ? (IngredientBox.Build(), Palace.GetIngredientLocalizedName(box.ID))
            : (BuyableMarketSlot.Build(), "market_new_box".GetLocalization());
        popup = Popup.Open(layer, "confirmation", () => Shape, PopupPanel(name, FakeNavigateBack, false,
            Stage("teal", Area(shown.Pressable<GenericMarketElement>(static pressed => pressed.OnClick()).At(new Vector2(0.5f))
                    .Out<GenericMarketElement>(view => view.Initialize(data, BoxPosition.Center, Buy)))
                .Size(280, 240).At(new Vector2(0.5f), 0, -4).Scaled(1.4f)).Top(400, 96, 40),
            SunButton($"{"market_buy".GetLocalization()}  {PriceOf(data)}", Buy, size: Theme.MainButtonText).OnlyByClick().Named("buy")
                .Bottom(126, 56, 76).Out<Button>(button => buyButton = button)), FakeNavigateBack);
    }

    public void Buy()
    {
        // The picture of what is bought can be pressed too.
        if (element is not { CurrencyCost: { } cost } || buyButton is not { Interactable: true })
            return;
        var action = $"Buy {element.MarketElementID} From Market";
        if (FundsController.ArePricesOutdated()
            || FundsController.ShouldShowNotEnoughCurrenciesPopup(action, [cost.ToBaseAmount()], false, MarketPopupController.SceneName))
            return;
        buyButton.Interactable = false;
        // By the time it is bought, the question may be about something else.
        var (bought, done) = (element, onComplete);
        if (element is BuyableMarketSlotData slot)
            Palace.BuyMarketSlot(slot, () => Tell("market_food_new_slot_bougth"), Complain, Close).Forget();
        else if (element is IngredientBoxData box)
            Palace.BuyMarketIngredient(box, () =>
            {
                ServiceLocator.InterFloorStateChanged.RaiseEvent(InterFloorStateChanged.Bought);
                Tell("PurchaseSucceded");
            }, Complain, Close);

        void Close()
        {
            if (element == bought)
                FakeNavigateBack();
        }

        void Tell(string key)
        {
            ToastManager.ShowLocalized(key, ToastType.Info);
            done?.Invoke();
        }
    }

    public void FakeNavigateBack() => popup?.Close();

    static string PriceOf(GenericMarketElementData data) => data.CurrencyCost?.GetIconAndValue() ?? "";

    static void Complain(Exception error)
    {
        ExceptionHandler.HandleException(error);
        CallFailures.Tell(error);
    }
}
