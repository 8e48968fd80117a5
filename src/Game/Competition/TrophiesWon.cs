using Harbinet.Players;
using Zivazo;

namespace Harbinet.Competition;

/// <summary>A player's trophies, laid over the cups of the cabinet.</summary>
public sealed class TrophiesWon(PlayerTrophies? won = null)
{
    public Trophy[] trophies = won?.trophies ?? [];

    /// <summary>One for each cup, with the wins of all trophies that it stands for.</summary>
    public List<Trophy> FullMergedTournaments =>
    [
        .. ServiceLocator.MainConfig.tournamentHistory.OrderBy(static cup => cup.sortOrder).Select(cup => new Trophy
        {
            id = cup.trophyId, stars = 3, times = trophies.Where(trophy => cup.trophies.Contains(trophy.id)).Sum(static trophy => trophy.times),
        }),
    ];

    /// <summary>Until tournaments have stars, there is one kind of each cup.</summary>
    public List<Trophy> FullMergedTournamentsWithStars => FullMergedTournaments;

    public List<Trophy> MergedTournaments => FullMergedTournaments.FindAll(static trophy => trophy.times > 0);
}

/// <summary>A cup of the cabinet, and the trophies that count for it.</summary>
[ConfigType("tournamentHistory")]
public sealed class TournamentHistoryItem : ConfigObject
{
    public int sortOrder;
    public string[] trophies = [];
    public string trophyId = "";
}
