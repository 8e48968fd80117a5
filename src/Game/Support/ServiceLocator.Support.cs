using Harbinet.Support;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class SupportLocator
{
    extension(ServiceLocator)
    {
        public static IHelpDesk HelpDesk => ServiceLocator.HelpDeskConfig;

        public static HelpDeskConfig HelpDeskConfig => Kept<HelpDeskConfig>();

        public static BanSystemDataModel BanSystemDataModel => Attached<BanSystemDataModel>();

        /// <summary>After the rating's popup has closed, opens the store's page or a mail beside the game.</summary>
        public static GoToExternalResource RatingHandOver => Attached<GoToExternalResource>();

        public static Harbinet.Support.BugReport.MurvikToolEnabler MurvikToolEnabler =>
            Attached<Harbinet.Support.BugReport.MurvikToolEnabler>();

        /// <summary>The cards of the developers' test match.</summary>
        public static ZivazoV2.MatchPreset DebugMatchPreset => Kept<ZivazoV2.MatchPreset>();

        /// <summary>Made when a developer first opens it, and then at hand on every screen.</summary>
        public static DebugGUIManager DebugWindow => Attached<DebugGUIManager>();

        public static DeveloperDataGetter DeveloperDataGetter => Kept<DeveloperDataGetter>();
    }
}
