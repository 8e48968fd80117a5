using Harbinet.Club;

namespace Harbinet.Rankings;

/// <summary>Fetches the ranking of clubs once, and keeps it.</summary>
public sealed class MainRankingLoader : Component
{
    /// <summary>Whether it waits until somebody asks.</summary>
    public bool lazyLoad;

    List<ClubLBDishesItem> clubList = [];
    bool clubDataLoaded, cludDataLoading;

    public List<ClubLBDishesItem>? ClubRankingList => clubDataLoaded ? clubList : null;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    /// <summary>Asking begins the load.</summary>
    public bool ClubDataLoaded()
    {
        if (clubDataLoaded || cludDataLoading)
            return clubDataLoaded;
        cludDataLoading = true;
        LoadClubRankings();
        return clubDataLoaded;
    }

    public void LoadClubRankings() => Clubs.ClubRankingByDishes(Take, static error =>
    {
        ExceptionHandler.HandleException(error);
        ToastManager.ShowLocalized("video_reward_button_internet_not_reachable", ToastType.Error);
    }, () => (clubDataLoaded, cludDataLoading) = (true, false));

    protected override void OnEnable()
    {
        if (!lazyLoad)
            ClubDataLoaded();
    }

    /// <summary>The player's club follows at the end when it has no place.</summary>
    void Take(List<ClubLBDishesItem> clubs)
    {
        clubList = clubs;
        if (Clubs.clubData is { id.Length: > 0 } own && !clubs.Exists(club => club.id == own.id))
            clubList.AddRange(
            [
                new(),
                new()
                {
                    rank = -1,
                    id = own.id,
                    name = own.name,
                    dishes = -1,
                    members = own.members.Length,
                    logo = own.logo,
                    xrStars = own.xr_stars
                },
            ]);
    }
}
