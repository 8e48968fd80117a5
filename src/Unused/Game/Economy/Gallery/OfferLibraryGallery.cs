using Harbinet.Foundation;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Economy;

/// <summary>
/// The offers library's own popup, on the real server's welcome offer. It is built of displayers, and greys out when it is sold.
/// </summary>
[Scene("GalleryOfferLibraryPanel")]
sealed class OfferLibraryGallery : PanelScene<SuperFunSceneController>
{
    const string Template = "offer_library";
    const string OfferId = "welcomeOffer";

    protected override Element Content(SuperFunSceneController screen) => Area().Do(root =>
    {
        // No content pack names it, since the game has no use for it.
        if (ServiceLocator.StoreDirector.BundleConfig is { } pack && pack.GetOfferTemplate(Template) is null)
            pack.offerTemplates = [.. pack.offerTemplates, new(Template, Offer())];
        var filter =
            new ScriptableCombinedFilter { filters = [new TagBasedOfferFilter { allowedTags = ["Home"] }, new InLibraryTemplate()] };
        var popup = root.AddComponent<OfferPopupController>(it => it.model = new(ServiceLocator.PurchasingOffers, filter));
        root.Transform.Build(
            BusySign(120, Color.White).At(new Vector2(0.5f)).Do(built => popup.loadingSpinner = built),
            Area().Size(900, 700).Do(built => popup.templateContainer = built.Transform),
            CreamButton("billing_cancel".GetLocalization(), popup.OnClickBack)
                .Size(420, 110).At(new Vector2(0.5f), 0, -440).Named("leave"));
        if (filter.ApplyFilter(Services.Get<ISorvelPurchasing>().GetContainersCached()).FirstOrDefault() is { } offer)
            popup.Fill(offer, didPurchase =>
            {
                Log.Info($"The offer was left {(didPurchase ? "after" : "without")} a purchase.");
                screen.Close();
                return Task.CompletedTask;
            });
    });

    static Element Offer() => Area().Do(root =>
    {
        var (offer, background) = (root.AddComponent<DefaultOfferContainerDisplayer>(), root.AddComponent<LoadedBackground>());
        var grey = PaperPanel(
            Window(Area().Size(10, 10).With<RawImage>(image => background.dynamicBackground = image)).Fill(38, 200, 38, 38),
            Picture("store/offer-starter").At(new Vector2(0.5f), 0, 80),
            SunButton("").OnlyByClick().Bottom(124, 50, 200).Named("buy")
                .Do(built => built.AddComponent<Buyer>(it => it.purchaseButton = built.GetComponent<Button>()!))
        )(root.Transform).AddComponent<OfferGraphicGrayscaleSetter>();
        var buyer = root.GetComponentInChildren<Buyer>(includeInactive: true)!;
        offer.purchasableDisplayers = [root.AddComponent<DefaultPurchasableDisplayer>(it => it.purchasableDisplayers = [buyer, grey])];
        offer.offerContainerDisplayers = [background];
    });

    /// <summary>Takes the one offer, and shows it in this gallery's template.</summary>
    sealed class InLibraryTemplate : ScriptableOffersFilter
    {
        public override IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) =>
            containers.Where(container => container.id == OfferId).Select(container =>
            {
                var (copy, look) = (RecordJson.Convert<ContainerInstance>(container), container.GetProperties<DefaultOfferData>()!);
                look.elementId = Template;
                (copy.properties, copy.tags) = (RecordJson.Write(look), [.. copy.Tags, "NoButtonAsset"]);
                return copy;
            });
    }

    sealed class LoadedBackground : BaseDynamicBackgroundDisplayer
    {
        protected override Task<bool> CheckBackgroundImageExists(string url, CancellationToken token) =>
            Store.OfferTool.AssetLoaders.WebResourceUtility.DoesFileExist(url);

        protected override Task<Texture?> DownloadBackgroundImage(string url, CancellationToken token) =>
            Services.Get<IAssetLoader>().LoadAssetAsync<Texture>(url).Settled();
    }

    sealed class Buyer : BasePurchaseButtonDisplayer
    {
        public override Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default)
        {
            GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = PurchasingService.FormatProductPrice(instance);
            return base.Fill(container, instance, cancel);
        }

        protected override Task OnPurchaseNotEnoughCurrencies(ContainerInstance container, PurchasableInstance purchasable) => Tell(false);

        protected override Task OnPurchaseCompleted(
            ContainerInstance container, PurchasableInstance purchasable, CompletePurchaseResponse result) =>
            Tell(result.transactionResult.success);

        static Task Tell(bool success)
        {
            ToastManager.ShowLocalized(success ? PurchaseButtonV2.PurchaseSuccessKey : PurchaseButtonV2.PurchaseFailKey, ToastType.Info);
            return Task.CompletedTask;
        }
    }
}
