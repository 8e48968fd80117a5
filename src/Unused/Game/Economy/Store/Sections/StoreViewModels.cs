using Harbinet.IAP;
using Harbinet.MVVM;

namespace Zivazo.StoreV2;

public enum ReloadType { FromGSData, FromClientData }

public sealed record SectionColorPair(SectionType Section, Color Color);

/// <summary>Asks before an element is bought: its id, its cost and its prize.</summary>
public delegate void OpenConfirmPopup(string elementId, string cost, string prize);

public sealed class StoreSectionData(GSData_StoreSection section, Action<ReloadType>? reload, OpenConfirmPopup? confirm) : SubViewModelData
{
    public readonly GSData_StoreSection sectionData = section;
    public readonly Action<ReloadType>? reloadStoreAction = reload;
    public readonly OpenConfirmPopup? openConfirmPopupAction = confirm;
}

public sealed class StoreCellData(
    GSData_StoreElement element, SectionType type, Action<PurchasedGameItems> bought, OpenConfirmPopup? confirm)
    : SubViewModelData
{
    public readonly GSData_StoreElement storeElement = element;
    public readonly SectionType sectionType = type;
    public readonly Action<PurchasedGameItems> afterPurchaseAction = bought;
    public readonly OpenConfirmPopup? openConfirmPopupAction = confirm;
}

public sealed class StoreViewModel : SceneViewModelBehaviour
{
    readonly BoolData isDeviceIOS = new();
    readonly ViewModelCollectionData _storeSectionCollection = new();
    readonly ViewModelCollectionData _offerCollection = new();
    readonly IntData _offerCount = new();
    readonly IntData _shownOffer = new();

    public BoolData IsDeviceIOS => isDeviceIOS;

    public ViewModelCollectionData storeSectionCollection => _storeSectionCollection;

    /// <summary>The sections that the switcher shows one at a time.</summary>
    public void SetOffers(List<SubViewModelData> offers) =>
        (_offerCollection.Value, _offerCount.Value, _shownOffer.Value) = (offers, offers.Count, 1);

    public void TurnOffer(int by) =>
        _shownOffer.Value = (_shownOffer.Value - 1 + by + _offerCount.Value) % Math.Max(1, _offerCount.Value) + 1;
}

public sealed class StoreSectionViewModel : SceneViewModelBehaviour
{
    public SectionColorPair[] sectionColors = [];
    public Color defaultSectionColor = new(1, 0, 0);
    public RectTransform[] toRebuild = [];

    readonly StringData sectionTitle = new();
    readonly StringData endSectionDate = new();
    readonly BoolData timerActive = new();
    readonly EngineActionData onTimerEnded = new();
    readonly ViewModelCollectionData storeCellCollection = new();
    readonly ColorData headerColor = new() { Value = new(1, 0, 0) };

    StoreSectionData? data;

    public override void SetData(SubViewModelData genericData)
    {
        data = genericData as StoreSectionData;
        if (data?.sectionData is not { } section)
            return;
        var type = SectionTypes.Named(section.type);
        (sectionTitle.Value, endSectionDate.Value) = ((section.locTitleKey ?? "").GetLocalization(), section.to);
        headerColor.Value = Array.Find(sectionColors, pair => pair.Section == type)?.Color ?? defaultSectionColor;
        (onTimerEnded.Value, timerActive.Value) = (() => Reload(ReloadType.FromGSData), section.showTimer);
        storeCellCollection.Value =
        [
            .. section.elements.Select(ServiceLocator.StoreDirector.GetStoreElement)
                .OfType<GSData_StoreElement>().Select(element => new StoreCellData(
                    element, type, _ => Reload(section.reloadAfterPurchase ? ReloadType.FromGSData : ReloadType.FromClientData),
                    data.openConfirmPopupAction)),
        ];
        Array.ForEach(toRebuild, LayoutRebuilder.ForceRebuildImmediate);
    }

    void Reload(ReloadType type) => data?.reloadStoreAction?.Invoke(type);
}
