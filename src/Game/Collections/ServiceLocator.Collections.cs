using Harbinet.Store.Backend;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class CollectionsLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static CollectablesManager CollectablesManager =>
            Downloader<CollectablesManager>(static it => it.bundleGroup = BundleGroup.Collectables);

        public static CollectiblesDataGetter CollectiblesDataGetter => Kept<CollectiblesDataGetter>();

        /// <summary>The features that show what a reward has brought to them.</summary>
        public static IRewardDisplayer[] RewardDisplayers => [ServiceLocator.CollectiblesDataGetter];
    }
}
