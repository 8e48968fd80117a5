using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.Store.OfferTool.Display;

/// <summary>A small view in an offer's template that is drawn when the template gets its container.</summary>
public abstract class BaseOfferContainerDisplayer : Component
{
    /// <summary>The offer that is shown; where none is set, the one around this object.</summary>
    public OfferContainer? containerEmitter;

    IDisposable? _subscriptions;

    protected abstract void OnContainerUpdated(ContainerInstance container);

    // An offer that repeats comes again under its id, with another window.
    protected override void OnEnable() => _subscriptions = (containerEmitter ?? GetComponentInParent<OfferContainer>())?.ObserveContainer()
        .DistinctUntilChangedBy(static container => (container.id, container.Window?.end)).Subscribe(OnContainerUpdated);

    protected override void OnDisable() => _subscriptions?.Dispose();
}

/// <summary>The image keeps its own picture until the offer's has arrived.</summary>
public sealed class OfferBackgroundHandler : BaseOfferContainerDisplayer
{
    public Image image = null!;

    protected override void OnContainerUpdated(ContainerInstance container)
    {
        if (container.GetProperties<DefaultOfferData>()?.PopupBackgroundUrl is { Length: > 0 } url)
            Show(url).Forget();
    }

    async Task Show(string url)
    {
        if (await Services.Get<IAssetLoader>().LoadAssetAsync<Texture>(url).Settled() is { } texture && image.IsPresent())
            image.Sprite = new Sprite(texture);
    }
}

/// <summary>The title that the server has written for the player's language, else the one that it names among the game's texts.</summary>
public sealed class OfferTitleHandler : BaseOfferContainerDisplayer
{
    public TextLabel? titleText;
    public string localizationId = ContainerInstance.TitleText;

    protected override void OnContainerUpdated(ContainerInstance container)
    {
        var offer = container.GetProperties<TitleLocalizationData>() ?? new();
        // The game may speak another language than the system.
        var spoken = ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName;
        var written = Array.Find(offer.Localizations, language => language.Lang.StartsWith(spoken, StringComparison.Ordinal))
            ?.Texts.FirstOrDefault(text => text.Type == localizationId)?.Text;
        titleText?.Text =
            string.IsNullOrEmpty(written) ? (offer.TitleLocalizationId is { Length: > 0 } key ? key : "offer").GetLocalization() : written;
    }

    public sealed class TitleLocalizationData : DefaultOfferData
    {
        public string TitleLocalizationId => Properties.GetStringOrDefault("titleLocalizationId");
    }
}

public sealed class OfferTimerDisplayer : BaseOfferContainerDisplayer
{
    public TimerController timerController = null!;
    public TextLabel timerText = null!;
    public SceneObject timerContainer = null!;

    /// <summary>Counts down to the end of the offer's window, unless it has none or says not to.</summary>
    public static void Show(ContainerInstance container, SceneObject frame, TimerController timer, TextLabel label)
    {
        var end = container.GetProperties<StorePanelControllerV3.PriorityOfferData>() is { DisableTimer: true }
            ? null
            : container.Window?.EndUtc();
        frame.SetActive(end > timer.GetNow());
        if (!frame.ActiveSelf)
            return;
        timer.Initialize(end!.Value, reset: true);
        timer.StartTimer(label);
    }

    protected override void OnContainerUpdated(ContainerInstance container) => Show(container, timerContainer, timerController, timerText);
}

/// <summary>What all the smaller packages would cost together, to hold against the price of the largest.</summary>
public sealed class AdvancedUpsellTotalCostDisplayer : BaseOfferContainerDisplayer
{
    public SceneObject discountObj = null!;
    public PurchasableCostVisualizer discountVisualizer = null!;

    protected override void OnContainerUpdated(ContainerInstance container)
    {
        discountObj.SetActive(container.Purchasables.Length >= 2);
        var service = Services.GetIfExists<ISorvelPurchasing>();
        var total = container.Purchasables.SkipLast(1).Sum(purchasable => service?.GetProductPrice(purchasable) ?? 0);
        var sign = OfferButton.ToZivazoPrice(service?.GetProductInfo(container.Purchasables.FirstOrDefault())?.Metadata?.IsoCurrencyCode);
        discountVisualizer.SetText("", $"{StoreUtility.ToStorePrice(total, 0)} {sign}");
    }
}

/// <summary>A button that only explains itself.</summary>
public sealed class ToastMessageVisualizer : Component
{
    public Button button = null!;
    public string messageLocalizationId = "";

    protected override void OnEnable() => ListenWhileEnabled(button.OnClick, Tell);

    void Tell() => ToastManager.ShowLocalized(messageLocalizationId, ToastType.Info);
}
