using Harbinet.Social;
using ClubData = Harbinet.Social.ClubData;

namespace Harbinet.Club;

/// <summary>Clubs to join, for screens other than the clubs' own.</summary>
public sealed class SuggestedClubFiller : BaseTabController
{
    bool _initialized;

    /// <summary>The screen says when: by <see cref="GetClubs"/>.</summary>
    public override Task Load() => Task.CompletedTask;

    /// <summary>Says so when there is no club to join.</summary>
    public bool TellsOfNone { get; set; }

    /// <summary>Only the first time, unless that fails.</summary>
    public Task GetClubs()
    {
        if (_initialized)
            return Task.CompletedTask;
        _initialized = true;
        return ServiceLocator.ClubManager.GetSuggestedClubs(clubs =>
        {
            if (!this.IsPresent() || clubs.Count == 0 && !TellsOfNone)
                return;
            scrollDataList = clubs.Count > 0
                ? [new HeaderData { key = "club_suggestion", fontSize = 34 }, .. clubs.Select(static club => new ClubData(club))]
                : [new EmptyListData
                {
                    key = "club_search_no_club_available",
                    fontSize = 44,
                    picture = "no-clubs",
                    descriptionKey = "club_none_available_hint"
                }];
            SetupScroll();
        }, () => _initialized = false);
    }
}
