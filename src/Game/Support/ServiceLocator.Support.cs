using Harbinet.Support;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static BanSystemDataModel BanSystemDataModel => Attached<BanSystemDataModel>();

    /// <summary>The cards of the developers' test match.</summary>
    public static ZivazoV2.MatchPreset DebugMatchPreset => Kept<ZivazoV2.MatchPreset>();

    public static DeveloperDataGetter DeveloperDataGetter => Kept<DeveloperDataGetter>();
}
