using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Zivazo.StoreV2;

namespace Harbinet.Store.StoreV3;

public sealed partial class StorePanelControllerV3
{
    /// <summary>How an offer behaves in the store and in its popup.</summary>
    public sealed class PriorityOfferData : DefaultOfferData
    {
        public bool RequiresPurchaseConfirmation => Properties.GetBoolOrDefault("requiresPurchaseConfirmation");

        /// <summary>The feature without which it isn't shown; empty for none.</summary>
        public string BlockableByFeatureBlockId => Properties.GetStringOrDefault("blockableByFeatureBlockId");

        public string StoreSectionType => Properties.GetStringOrDefault("storeSectionType");

        public SectionType Section => SectionTypes.Named(StoreSectionType);

        public bool IsBlocked =>
            BlockableByFeatureBlockId is { Length: > 0 } feature && !ServiceLocator.FeatureBlockModel.IsFeatureEnabled(feature);

        public string ChefTemplateId => Properties.GetStringOrDefault("chefPrefabId");

        public bool IsOneTime => Properties.GetBoolOrDefault("isOneTime");

        public bool RewardsWithChest => Properties.GetBoolOrDefault("rewardsWithChest");

        public bool ExitAfterPurchase => Properties.GetBoolOrDefault("exitAfterPurchase");

        /// <summary>The names of the template's optional objects that are shown.</summary>
        public string[] ActivableObjects => Properties.GetArrayOrDefault("activableObjects");

        public bool DisableTimer => Properties.GetBoolOrDefault("disableTimer");
    }
}
