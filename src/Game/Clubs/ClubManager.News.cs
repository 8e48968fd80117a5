using Harbinet.Engine;
using Harbinet.Sorvel.Clubs;
using Zivazo;

namespace Harbinet.Club;

// What others do to the club while the game runs.
public sealed partial class ClubManager
{
    [NotCopied] ISorvelClubs? heard;

    protected override void OnDestroy()
    {
        gifts?.TearDown();
        if (heard is null)
            return;
        heard.OnClubKick -= Follow;
        heard.OnClubAccepted -= Follow;
        heard.OnClubPromote -= Follow;
        heard.OnClubDemote -= Follow;
        heard.OnClubChangeRole -= Follow;
        heard.OnClubChangeOwner -= Follow;
        heard.OnClubUpdateData -= Follow;
        heard.OnClubJoin -= Follow;
        heard.OnClubLeave -= Follow;
    }

    void Listen()
    {
        if (heard is not null)
            return;
        heard = Clubs;
        heard.OnClubKick += Follow;
        heard.OnClubAccepted += Follow;
        heard.OnClubPromote += Follow;
        heard.OnClubDemote += Follow;
        heard.OnClubChangeRole += Follow;
        heard.OnClubChangeOwner += Follow;
        heard.OnClubUpdateData += Follow;
        heard.OnClubJoin += Follow;
        heard.OnClubLeave += Follow;
    }

    void Follow(ClubNotificationMessage news) => Fetch(async () =>
    {
        await ReloadClub(userDetails: true);
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
    }).Forget();
}
