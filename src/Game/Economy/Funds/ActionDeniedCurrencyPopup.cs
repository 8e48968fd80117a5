using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using Zivazo.StoreV2;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>Which currency the player is short of.</summary>
public sealed record ActionDeniedCurrency(CurrencyType currencyType) : ISceneContext
{
    public const string SceneName = "ActionDeniedCurrencyPopup";
}

/// <summary>Says what is missing, and leads to where it is sold. Short of coins, it also leads to the help that is left.</summary>
public class ActionDeniedCurrencyUI : PopupSceneController
{
    static readonly CurrencyDeniedData[] currencyDeniedDataArray =
    [
        new(CurrencyType.Coins, "notices/empty-purse", "currency_name_coins", SectionType.COINS),
        new(CurrencyType.Tokens, "store/tokens-1", "currency_name_tokens", SectionType.TOKENS),
        new(CurrencyType.MonthlyCoins, "icons/monthly-coin", "currency_name_stars", SectionType.MONTHLY_STARS),
        new(CurrencyType.ExpressTicket, "icons/express-ticket", "currency_name_express_tickets", SectionType.EXPRESSTICKET),
    ];

    public TextLabel titleText = null!;
    public TextLabel descriptionText = null!;
    public Image currencyImage = null!;
    public SceneObject giftButton = null!;

    /// <summary>The store's button takes the second place beside a gift.</summary>
    public SceneObject storeButton = null!, quietStoreButton = null!;

    CurrencyDeniedData? denied;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not ActionDeniedCurrency { currencyType: var currency })
        {
            Close();
            return;
        }

        denied = Array.Find(currencyDeniedDataArray, entry => entry.currencyType == currency);
        if (denied is null)
        {
            ExceptionHandler.HandleException(
                new ArgumentException($"Can't show action denied popup because currency {currency} can't be found"));
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
            ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName);
            return;
        }

        var name = denied.localizationKey.GetLocalization();
        titleText.Text = "currency_popup_title_currency".GetLocalization(name);
        descriptionText.Text = "not_enought_currency_2proceed".GetLocalization(name)
            // Without test purchases the store has none for sale.
            + (currency == CurrencyType.Tokens && !Services.Get<ISorvelPurchasing>().TakesMoney()
                ? " " + "shortfall_tokens".GetLocalization()
                : "");
        currencyImage.Sprite = Sprites.Get(denied.picture);
        currencyImage.PreserveAspect = true;
        var hasGift = currency == CurrencyType.Coins && FundsController.HelpScene is not null;
        giftButton.SetActive(hasGift);
        quietStoreButton.SetActive(hasGift);
        storeButton.SetActive(!hasGift);
    }

    public void NavigateToStoreSection() =>
        ServiceLocator.NavigationSystem.NavigateImmediate(
            StorePanelControllerV3.SceneName, new StoreTargetSection(denied?.storeSection ?? SectionType.COINS));

    public void NavigateToGift()
    {
        if (FundsController.HelpScene is { } scene)
            ServiceLocator.NavigationSystem.NavigateImmediate(scene);
    }

    sealed record CurrencyDeniedData(CurrencyType currencyType, string picture, string localizationKey, SectionType storeSection);
}

/// <summary>Opened without a context.</summary>
public sealed class NotEnoughStarsUI : ActionDeniedCurrencyUI
{
    public override void SetContext(ISceneContext? context) => base.SetContext(new ActionDeniedCurrency(CurrencyType.MonthlyCoins));
}

abstract class ShortfallScene<T> : PopupScene<T> where T : ActionDeniedCurrencyUI, new()
{
    protected override PopupShape? Shape => NoticeShape;

    /// <summary>The gift's popup takes this one's place, and going back from it must not bring this one again.</summary>
    protected override void SetUp(T popup) => popup.registerToNavigationHistory = false;

    protected override Element Content(T popup) => PrizeNotice.Of("", popup.Close,
        PrizeNotice.Lit("notices/empty-purse", 300).Do(built => popup.currencyImage = built.Find("Picture")!.GetComponent<Image>()!),
        NoticeText("").Out<TextLabel>(it => popup.descriptionText = it),
        TealButton(ToStore, popup.NavigateToStoreSection, "glyphs/store").Named("store").Do(it => popup.quietStoreButton = it),
        SunButton(ToStore, popup.NavigateToStoreSection, "glyphs/store").Named("store").Do(it => popup.storeButton = it),
        SunButton("shortfall_gift".GetLocalization(), popup.NavigateToGift, "icons/gift").Named("free gift").Do(it => popup.giftButton = it)
    ).Do(built => popup.titleText = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static string ToStore => "shortfall_to_store".GetLocalization();
}

[Scene(ActionDeniedCurrency.SceneName)]
sealed class ActionDeniedCurrencyScene : ShortfallScene<ActionDeniedCurrencyUI>;

[Scene(SceneName)]
sealed class NotEnoughStarsScene : ShortfallScene<NotEnoughStarsUI>
{
    public const string SceneName = "NotEnoughStarsPopup";
}
