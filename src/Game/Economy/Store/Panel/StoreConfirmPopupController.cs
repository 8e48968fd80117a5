using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Store;

/// <summary>Asks over a screen before a currency is spent, and leads on to the shortfall help when it isn't there.</summary>
public sealed class StoreConfirmPopupController : Component
{
    static readonly Vector2 Size = new(880, 740);

    Popup? popup;
    PurchaseButtonV2? _purchaseButton;
    PaymentAmount[] shownCosts = [];
    string? words;

    /// <summary>Asks before a purchase on a screen other than the store.</summary>
    public static void Ask(PurchaseButtonV2 seller, (Sprite? Picture, string Words) bought)
    {
        var screen = seller.GetComponentInParent<BaseSceneController>()!.SceneObject;
        var question = screen.GetComponentInChildren<StoreConfirmPopupController>()
            ?? (screen.Scene.IsPopup() ? Area() : DialogLayer())(screen.Transform).AddComponent<StoreConfirmPopupController>();
        question.words = bought.Words;
        question.AskConfirmation(bought.Picture, seller);
    }

    public void AskConfirmation(Sprite? sprite, PurchaseButtonV2 purchaseButton)
    {
        if (popup is not null || purchaseButton.Purchasable is not { } purchasable)
            return;
        (_purchaseButton, shownCosts) = (purchaseButton, purchasable.Costs);
        _purchaseButton.OnPurchaseStart += FakeNavigateBack;
        popup = Popup.Open(Transform, "Confirmation", Size, Question(sprite, purchasable), FakeNavigateBack, isCalm: false);
    }

    public void CheckPurchaseToken()
    {
        if (_purchaseButton is not { Purchasable: { } purchasable } button)
            return;
        var offer = new OfferCtx(purchasable.id);
        // Another price has come meanwhile, and stands on the pack.
        if (!purchasable.Costs.ArrayEquals(shownCosts)
            || FundsController.ShouldShowNotEnoughCurrenciesPopup(
                "Buy Store Offer", purchasable.Costs, showToast: true, SceneObject.Scene.Name, offer))
            FakeNavigateBack();
        else
            button.Purchase(ignoreWaitTime: true, amount: 1);
    }

    public void FakeNavigateBack()
    {
        _purchaseButton?.OnPurchaseStart -= FakeNavigateBack;
        popup.OrNull()?.Close();
        (popup, _purchaseButton) = (null, null);
    }

    protected override void OnDisable() => FakeNavigateBack();

    Element Question(Sprite? sprite, PurchasableInstance purchasable) => PopupPanel(
        "store_confirm_title".GetLocalization(), FakeNavigateBack, false,
        Stage("teal",
            Picture("ui/glow").Size(520, 420).At(new Vector2(0.5f), 0, -30),
            Area().With<Image>(image => (image.Sprite, image.PreserveAspect, image.RaycastTarget) = (sprite, true, false))
                .Fill(60, 24, 60, 96),
            AmountOf(purchasable).Top(70, 22, 24)
        ).Fill(Theme.PanelPadding, 196, Theme.PanelPadding, 100),
        WideRow(Theme.ButtonGap,
            CreamButton("billing_cancel".GetLocalization(), FakeNavigateBack).Named("cancel").Layout(flexibleWidth: 2),
            SunButton("", CheckPurchaseToken, size: Theme.MainButtonText).OnlyByClick().Named("confirm").Layout(flexibleWidth: 3)
                .Do(button => StoreKit.PriceOn(button).Visualize(purchasable, purchasable.Costs[0]))
        ).Bottom(120, 50, Theme.PanelPadding));

    /// <summary>
    /// A pack that shows no amount is a chest, of which one hears what can be in it. Express tickets and stars say what they are for.
    /// </summary>
    Element AmountOf(PurchasableInstance purchasable) => words is not null || _purchaseButton!.RewardVisualizers is []
        ? WhiteText(words ?? ContentsOf(purchasable), 40)
        : purchasable.Rewards is [{ id: Consts.CurrencySkipTicket or Consts.CurrencyMonthlyCoins } pack]
        ? WhiteText(
            (pack.id == Consts.CurrencySkipTicket ? "store_confirm_tickets" : "store_confirm_stars").GetLocalization(pack.amount), 40)
        : WhiteText("", 56)
            .Do(label => StoreKit.AmountOn(label, withIcon: true).Visualize(purchasable, purchasable.Rewards.FirstOrDefault()));

    static string ContentsOf(PurchasableInstance chest) => string.Join("    ", chest.Rewards
        .SelectMany(static prize => ServiceLocator.StoreManager.GetPrizeConfig(PrizeConfig.NameOf(prize.id))?.parts ?? [])
        .Select(static part => part.GetValueAndIcon(TextIcons.Currencies, (icon, least) =>
            $"<nobr>{icon} {CoreEngineFormatter.FormatNumber(least)}{(part.most > least ? $"–{CoreEngineFormatter.FormatNumber(part.most)}" : "")}</nobr>")));
}
