using Harbinet.Club;
using Harbinet.Sorvel.Clubs;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class ClubsLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static ClubsIconsController ClubsIconsController =>
            Downloader<ClubsIconsController>(static it => it.bundleGroup = BundleGroup.ClubsIcons);

        public static ClubManager ClubManager => Attached<ClubManager>();

        public static ClubChatManager ClubChatManager => Attached<ClubChatManager>();

        public static ClubReloadEvent ClubReloadEvent => Kept<ClubReloadEvent>();

        public static ISorvelClubs Clubs => Services.Get<ISorvelClubs>();
    }
}
