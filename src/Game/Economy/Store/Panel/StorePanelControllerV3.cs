using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Zivazo.StoreV2;

namespace Harbinet.Store.StoreV3;

/// <summary>
/// The store. At each showing it is built from the containers that the purchasing service holds: a carousel of the offers,
/// and a section for each other container, in the server's order. A <see cref="StoreTargetSection"/> scrolls to one.
/// </summary>
public sealed partial class StorePanelControllerV3 : PanelSceneController, IOfferScreen
{
    public const string SceneName = "StoreV3Panel";

    public RectTransform scrollViewContent = null!;
    public Element homeOfferSectionTemplate = null!;
    public SceneObject infoObj = null!;

    /// <summary>Never shown: nothing that the store sells can be restored.</summary>
    public SceneObject restoreButton = null!;

    public StoreConfirmPopupController confirmPopupController = null!;
    public StoreSectionReceiverV3 sectionReceiver = null!;
    public StoreColumns columns = null!;
    public ScrollRect scroll = null!;
    public TagBasedOfferFilter tagBasedOfferFilter = new() { allowedTags = ["Store"] };

    int builds;
    Task? renewal;

    static ISorvelPurchasing PurchaseService => Services.Get<ISorvelPurchasing>();

    static IAssetLoader AssetLoader => Services.Get<IAssetLoader>();

    public void RestorePurchases() => RestorePurchasesInternal().Forget();

    /// <summary>The plus of a counter asks for a section while the store shows.</summary>
    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (!sectionReceiver.IsEmpty)
            ScrollToTarget();
    }

    /// <summary>
    /// What is sold out leaves the store, and the player stays. Whatever follows an offer whose time is up must be fetched.
    /// </summary>
    void IOfferScreen.Leave(ContainerInstance offer)
    {
        _baseContext = null;
        Rebuild();
        if (!offer.IsActive() && renewal is not { IsCompleted: false })
            (renewal = Renew()).Forget();
    }

    /// <summary>A chest opens in the store's place. Afterwards the player is back where it was sold.</summary>
    void IOfferScreen.Sold(ContainerInstance? offer, bool opensChest)
    {
        if (opensChest && offer?.GetProperties<PriorityOfferData>() is { } sold)
            ScenesOmnibus.SetSceneContext(SceneName, new StoreTargetSection(sold.Section));
    }

    protected override void OnEnable()
    {
        sectionReceiver.Clear();
        base.OnEnable();
        Rebuild();
    }

    async Task Renew()
    {
        await PurchaseService.GetActiveContainers();
        // The player may have pressed another offer's button meanwhile.
        await Frames.Until(static () => !OfferContainer.IsAnyButtonBusy, this);
        if (this.IsPresent())
            Rebuild();
    }

    void Rebuild() => GenerateGraphicsTryCatch(new(tagBasedOfferFilter.FilterOffers(new(PurchaseService.GetContainersCached())))).Forget();

    async Task GenerateGraphicsTryCatch(OffersData offers)
    {
        try
        {
            await GenerateGraphics(offers);
        }
        catch (Exception error)
        {
            throw new InvalidOperationException($"[StoreLoadBug] Ext: {error.GetType().Name}: {error.Message}", error);
        }
    }

    async Task GenerateGraphics(OffersData offers)
    {
        var build = ++builds;
        sectionReceiver.Clear();
        columns.Clear();
        var candidates = Candidates(offers.offerInstances, await ServiceLocator.ExpressTicketDataModel.IsFeatureEnabled());
        await Task.WhenAll(candidates.SelectMany(candidate => new[] { candidate.Template.Settled(), candidate.Background }));
        // A newer build has begun meanwhile.
        if (build != builds || IsDestroyed)
            return;

        AddCarousel(offers.offerInstances);
        foreach (var (place, candidate) in candidates.OrderByDescending(candidate => candidate.Offer.Priority).Index())
            AddSection(candidate, place + 2);
        restoreButton.SetActive(false);
        infoObj.SetActive(PurchaseService.TakesMoney());
        columns.FindPlace();
        LayoutRebuilder.ForceRebuildImmediate(scrollViewContent);
        ScrollToTarget();
    }

    static Candidate[] Candidates(ContainerInstance[] picked, bool hasTickets)
    {
        var freeChests = PurchaseService.GetContainersCached(OfferContainer.FreeChestTag);
        try
        {
            return [.. picked.Concat(freeChests).Distinct()
                .Where(container => container.Tags.Contains(OfferContainer.FreeChestTag) || container.IsOnSale())
                .Select(container => (Container: container, Offer: OfferOf(container)))
                .Where(entry => !entry.Offer.IsBlocked && entry.Offer.Section != SectionType.OFFER)
                .Where(entry => hasTickets || entry.Offer.Section != SectionType.EXPRESSTICKET)
                .Select(entry => Load(entry.Container, entry.Offer))];
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(
                new InvalidOperationException($"[StoreLoadBug] {error.GetType().Name}: {error.Message}", error));
            return [.. freeChests.Take(1).Select(chest => Load(chest, OfferOf(chest)))];
        }

        static PriorityOfferData OfferOf(ContainerInstance container) =>
            container.GetProperties<PriorityOfferData>() ?? throw new ArgumentException($"'{container.id}' has no offer properties.");

        static Candidate Load(ContainerInstance container, PriorityOfferData offer) => new(
            AssetLoader.LoadAssetAsync<SceneTemplate>(offer.PopupAssetId),
            offer,
            container,
            offer.PopupBackgroundUrl == "" ? Task.CompletedTask : AssetLoader.LoadAssetAsync<Texture>(offer.PopupBackgroundUrl).InTime());
    }

    void AddCarousel(ContainerInstance[] picked)
    {
        var offers = Array.FindAll(picked, container =>
            container.IsOnSale() && container.GetProperties<PriorityOfferData>() is { Section: SectionType.OFFER, IsBlocked: false });
        if (offers is [] || !ServiceLocator.FeatureBlockModel.IsFeatureEnabled("offers"))
            return;
        var carousel = homeOfferSectionTemplate(scrollViewContent);
        columns.Add(SectionType.OFFER, carousel);
        carousel.GetComponent<HomeOfferSection>()!.SetOfferContainers(
            offers, () => carousel.AddComponent<StoreSectionOfferDisplayAnalyticSender>().SetData(scroll, offers)).Forget();
    }

    void AddSection(Candidate candidate, int place)
    {
        var (container, section) = (candidate.Container, candidate.Template.Asset?.Build(scrollViewContent));
        if (section is null)
            return;
        try
        {
            var buttons = OfferButton.Paired(section, container).ToArray();
            if (buttons is [] || section.GetComponent<OfferContainer>() is not { } offer)
                throw new InvalidOperationException($"The template of '{container.id}' needs an offer container with at least one button.");
            offer.Fill(container).Forget();
            foreach (var (button, purchasable) in buttons)
            {
                button.SetContainerData(container, purchasable, FromPositionType.Store);
                if (candidate.Offer.RequiresPurchaseConfirmation)
                    StoreCustomConfirmHandler.Of(button).Initialize(confirmPopupController.AskConfirmation);
            }
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            Destroy(section);
            return;
        }

        section.Name = container.id;
        columns.Add(candidate.Offer.Section, section);
        sectionReceiver.AddSection(candidate.Offer.Section, section, place,
            () => section.AddComponent<StoreSectionDisplayAnalyticSender>().SetData(scroll, container));
    }

    void ScrollToTarget()
    {
        if (_baseContext is StoreTargetSection target)
            sectionReceiver.ScrollToSection(target.Section);
    }

    async Task RestorePurchasesInternal()
    {
        using (BlackOverlayLoadingComponent.Show())
            await Frames.Delay(1);
        ToastManager.ShowLocalized("generic_operation_success", ToastType.Info);
    }

    sealed record Candidate(IAssetHandle<SceneTemplate> Template, PriorityOfferData Offer, ContainerInstance Container, Task Background);
}
