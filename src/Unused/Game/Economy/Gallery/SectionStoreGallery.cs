using Harbinet.Billing;
using Harbinet.CloudOps;
using Harbinet.IAP;
using Harbinet.MVVM;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Zivazo.StoreV2;

namespace Harbinet.Economy;

/// <summary>The older store of sections, against the real server: its list, its view models, its three calls and its two files.</summary>
[Scene("GallerySectionStorePanel")]
sealed class SectionStoreGallery : PanelScene<SectionStoreController>
{
    const string Store = "store";
    const string Section = "section";
    const float SectionHeight = 380;

    protected override Element Content(SectionStoreController gallery) => Area()
        .With<StoreViewModel>(model => (gallery.model, model._id) = (model, Store)).Containing(
        ScrollView(Axis.Vertical, 16,
            Area(
                Area().Fill(90, 40, 90)
                    .With<ViewModelCollectionReceiver>(it =>
                    (it._viewModelId, it._fieldId, it.childTemplate) = (Store, "_offerCollection", SectionView()))
                    .With<StoreOfferSwitcherReceiver>(it => (it._viewModelId, it._fieldId, gallery.switcher) = (Store, "_shownOffer", it)),
                Row(0).Bottom(36)
                    .With<StoreOfferCirclesHandler>(it =>
                    (it._viewModelId, it._fieldId, it.pointTemplate) = (Store, "_offerCount", Icon("ui/confetti-dot", 36)))
                    .With<StoreOfferCirclesHighlighter>(it => (it._viewModelId, it._fieldId) = (Store, "_shownOffer")),
                Arrow(gallery, -1).At(new Vector2(0, 0.5f), 44),
                Arrow(gallery, 1).Mirrored().At(new Vector2(1, 0.5f), -44)
            ).Layout(height: SectionHeight + 40),
            Column(16)
                .With<ViewModelCollectionReceiver>(it =>
                (it._viewModelId, it._fieldId, it.childTemplate) = (Store, "_storeSectionCollection", SectionView()))
        ).Fill(Theme.Margin, 0, Theme.Margin, 184));

    static Element Arrow(SectionStoreController gallery, int by) =>
        RoundButton("cream", "glyphs/back", () => gallery.model.TurnOffer(by), 76)
            .Named(by < 0 ? "previous offer" : "next offer")
            .Out<Button>(arrow => gallery.switcher.arrows = [.. gallery.switcher.arrows, arrow]);

    static Element SectionView() => Area().Layout(height: SectionHeight).With<CanvasGroup>().With<StoreSectionViewModel>(model =>
        (model._id, model.defaultSectionColor, model.sectionColors) = (Section, Color.White, [new(SectionType.OFFER, Theme.Sun)]))
        .Containing(DarkPlate(
            WhiteText("", 40, align: TextAlignment.CapitalLeft).Top(56, 16, 32)
                .With<RichTextTextFromStringAdapter>(static it => (it._viewModelId, it._fieldId) = (Section, "sectionTitle")),
            WideRow(12).Fill(20, 20, 20, 84)
                .With<ViewModelCollectionReceiver>(static it =>
                    (it._viewModelId, it._fieldId, it.childTemplate) = (Section, "storeCellCollection", CellView()))));

    static Element CellView() => Area().Layout(0, flexibleWidth: 1).Do(root =>
    {
        var (cell, socket) = (root.AddComponent<SectionStoreCell>(), root.AddComponent<StoreOfferSocket>());
        root.Transform.Build(
            Picture("ui/well-dark").Fill(),
            Area().Fill(4, 84, 4, 50).Do(built => cell.anchor = built.Transform),
            WhiteText("", 30).Top(44, 8, 6)
                .Out<TextLabel>(label => (socket.quantityText, socket.quantityContentObj) = (label, label.SceneObject)),
            CreamButton("", cell.Press, size: 28).Bottom(80, 6, 4).Out<TextLabel>(label => cell.price = label)
                .Out<Button>(button => cell.button = button));
    });
}

sealed class SectionStoreController : SuperFunSceneController
{
    public StoreViewModel model = null!;
    public StoreOfferSwitcherReceiver switcher = null!;

    static StoreDirector Director => ServiceLocator.StoreDirector;

    protected override void OnStart() => Reload(ReloadType.FromGSData);

    void Reload(ReloadType from)
    {
        if (from == ReloadType.FromGSData || Director.NeedToReload)
            Director.LoadData(Director.SetLists, Show);
        else
            Show();
    }

    void Show()
    {
        if (IsDestroyed)
            return;
        var sections = Director.GetStoreSections().ToLookup(
            section => SectionTypes.Named(section.type) == SectionType.OFFER, section => new StoreSectionData(section, Reload, null));
        model.storeSectionCollection.Value = [.. sections[false]];
        model.SetOffers([.. sections[true]]);
        switcher.HideOthers();
    }
}

/// <summary>One element. It shows what that gives through a socket, and buys it by the call for its kind.</summary>
sealed class SectionStoreCell : SceneViewModelBehaviour
{
    public Transform anchor = null!;
    public TextLabel price = null!;
    public Button button = null!;

    StoreCellData? cell;

    static StoreDirector Director => ServiceLocator.StoreDirector;

    ProductMetadata? Product => Services.Get<ISorvelPurchasing>().GetProductInfo(cell!.storeElement.VgCost!)?.Metadata;

    public override void SetData(SubViewModelData genericData)
    {
        cell = (StoreCellData)genericData;
        var element = cell.storeElement;
        var config = ServiceLocator.StoreManager.GetPurchasableConfigs(element.Id)[0];
        button.Name = "buy " + element.Id;
        button.Interactable = !config.Costs.Any(cost => cost.IsVideo());
        price.Text = Product?.FormatProductPrice()
            ?? (config.Costs is [var first, ..] && first.IsCurrency() ? first.GetValueAndIcon() : "free".GetLocalization());
        ShowRewards([.. config.Rewards.Where(reward => reward.IsCurrency())
            .Select(reward => new CurrencyGraphic(reward.id.Split('.')[1], reward.amount))]);
    }

    public void Press()
    {
        var (bought, id) = (cell!.afterPurchaseAction, cell.storeElement.Id);
        var callbacks = new StoreCallbacks(outcome =>
        {
            Director.IncrementNumPurchase(id);
            bought(outcome.PurchasedGameItems!);
        });
        if (Product is { } product)
            PayMoney(product, callbacks);
        else if (cell.sectionType == SectionType.FREECHEST)
            Director.ConsumeChest(id, null, callbacks);
        else
            Director.PurchaseWithCurrency(id, null, callbacks);
    }

    void PayMoney(ProductMetadata product, StoreCallbacks callbacks)
    {
        var pending = Director.AddPendingPurchase(cell!.storeElement.Id)!;
        var receipt = TestBilling.NewReceipt(pending.element.VgCost!, transactionId: "");
        PurchaseSheet.Open(product, cancelled: Forget, confirmed: () => Director.PurchaseIAP(
            pending.element.Id, "Unknown", receipt, product.IsoCurrencyCode, null, (float)product.LocalizedPrice,
            callbacks with { Callback = Done }));

        void Forget() => Director.RemovePendingPurchase(pending);

        void Done(PurchaseOutcome outcome)
        {
            Forget();
            callbacks.Callback!(outcome);
        }
    }

    void ShowRewards(List<CurrencyGraphic> currencies)
    {
        anchor.Clear();
        var socket = GetComponent<StoreOfferSocket>()!;
        socket.templates =
        [
            new(GraphicType.CHEST, Icon("chests/bronze", 150).With<StoreGraphicChestFiller>()),
            new(GraphicType.CURRENCY_SINGLE,
                Icon("icons/coin", 100).Do(built => built.AddComponent<StoreGraphicSingleCurrencyFiller>(filler =>
                    (filler.currencyImg, filler.currencySprites) = (built.GetComponent<Image>(), TextIcons.Currencies.GetSprite)))),
            new(GraphicType.CURRENCY_MULTIPLE, Column(8, WhiteText("", 36), WhiteText("", 36), WhiteText("", 36)).Size(400, 150).Do(built =>
                built.AddComponent<StoreGraphicMultipleCurrencyFiller>(filler =>
                    filler.curreciesText = built.GetComponentsInChildren<TextLabel>()))),
        ];
        socket.dynamicSockets = [.. socket.templates.Select(kind =>
            new StoreGraphicElementDynamicSocket(kind.type, anchor, kind.type == GraphicType.CURRENCY_SINGLE))];
        if (currencies is [])
            socket.CreateGraphic(GraphicType.CHEST, new StoreGraphicChestData(ChestType.BRONZE));
        else if (currencies is [var only])
            socket.CreateGraphic(GraphicType.CURRENCY_SINGLE, new StoreGraphicSingleCurrencyData(only.shortcode, only.quantity));
        else
            socket.CreateGraphic(GraphicType.CURRENCY_MULTIPLE, new StoreGraphicMultipleCurrencyData(currencies));
    }
}
