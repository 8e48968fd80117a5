using Harbinet.Store.StoreV3;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    /// <summary>Enabled once the purchasing service is there.</summary>
    internal static RavozaVadiridaVerudider PurchaseAnalytics => Attached<RavozaVadiridaVerudider>(static it => it.Enabled = false);
}
