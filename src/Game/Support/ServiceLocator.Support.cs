using Harbinet.Support;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static BanSystemDataModel BanSystemDataModel => Attached<BanSystemDataModel>();
    public static DeveloperDataGetter DeveloperDataGetter => Kept<DeveloperDataGetter>();
}
