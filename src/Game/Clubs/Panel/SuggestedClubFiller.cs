using Harbinet.Engine;
using Harbinet.Social;
using Zivazo;
using ClubData = Harbinet.Social.ClubData;

namespace Harbinet.Club;

/// <summary>Clubs to join, for screens other than the clubs' own.</summary>
public sealed class SuggestedClubFiller : BaseTabController
{
    [NotCopied] bool _initialized;

    /// <summary>The screen says when: by <see cref="GetClubs"/>.</summary>
    public override Task Load() => Task.CompletedTask;

    /// <summary>Only the first time.</summary>
    public Task GetClubs()
    {
        if (_initialized)
            return Task.CompletedTask;
        _initialized = true;
        return ServiceLocator.ClubManager.GetSuggestedClubs(clubs =>
        {
            if (!this.IsPresent() || clubs.Count == 0)
                return;
            scrollDataList = [new HeaderData { key = "club_suggestion", fontSize = 34 }, .. clubs.Select(static club => new ClubData(club))];
            SetupScroll();
        }, static () => ExceptionHandler.HandleException(new InvalidOperationException("Cannot get suggested club")));
    }
}
