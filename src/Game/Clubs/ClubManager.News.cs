using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

// What others do to the club while the game runs.
public sealed partial class ClubManager
{
    ISorvelClubs? heard;
    Task? renewal;

    /// <summary>
    /// Loads the club after news of it. One change brings several, to the chat as well: whatever is heard before the answer is in it, so
    /// all of them share one load.
    /// </summary>
    public Task Renew() => renewal is { IsCompleted: false } underWay ? underWay : renewal = ReloadClub(userDetails: true);

    /// <summary>Loads the club, and tells the screens that show it.</summary>
    public Task RenewAndTell() => Fetch(async () =>
    {
        await Renew();
        reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
    });

    protected override void OnDestroy()
    {
        gifts?.TearDown();
        if (heard is null)
            return;
        heard.OnClubKick -= FollowRemoval;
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
        heard.OnClubKick += FollowRemoval;
        heard.OnClubAccepted += Follow;
        heard.OnClubPromote += Follow;
        heard.OnClubDemote += Follow;
        heard.OnClubChangeRole += Follow;
        heard.OnClubChangeOwner += Follow;
        heard.OnClubUpdateData += Follow;
        heard.OnClubJoin += Follow;
        heard.OnClubLeave += Follow;
    }

    /// <summary>Learns what has happened while the line was down. A club that the player had asked may have said yes.</summary>
    void CatchUp()
    {
        if (IsMyClubExistent || ServiceLocator.FeatureBlockModel.IsFeatureEnabled("clubs"))
            RenewAndTell().Forget();
        if (IsMyClubExistent)
            Fetch(ServiceLocator.ClubChatManager.CatchUp).Forget();
    }

    void FollowRemoval(ClubNotificationMessage news)
    {
        TellOfRemoval(clubData).Forget();

        async Task TellOfRemoval(ZivazoClubData? former)
        {
            await RenewAndTell();
            if (former is not null && clubData is null)
                ToastManager.Show("club_removed_you".GetLocalization(former.name.EscapeMarkup()), ToastType.Info);
        }
    }

    void Follow(ClubNotificationMessage news) => RenewAndTell().Forget();
}
