using Harbinet.Store;
using Harbinet.Store.StoreV3;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static StoreManager StoreManager => Kept<StoreManager>();

    /// <summary>Enabled once the purchasing service is there.</summary>
    internal static RavozaVadiridaVerudider PurchaseAnalytics => Attached<RavozaVadiridaVerudider>(static it => it.Enabled = false);
}
