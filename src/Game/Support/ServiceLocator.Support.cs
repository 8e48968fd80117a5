using Harbinet.Support;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static BanSystemDataModel BanSystemDataModel => Attached<BanSystemDataModel>();

    /// <summary>The cards of the developers' test match.</summary>
    public static ZivazoV2.MatchPreset DebugMatchPreset => Kept<ZivazoV2.MatchPreset>();

    /// <summary>Made when a developer first opens it, and then at hand on every screen.</summary>
    public static DebugGUIManager DebugWindow => Attached<DebugGUIManager>();

    public static DeveloperDataGetter DeveloperDataGetter => Kept<DeveloperDataGetter>();
}
