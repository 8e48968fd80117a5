using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>A player's trophies, laid over the cups of the cabinet.</summary>
public sealed class TrophiesWon(PlayerTrophies? won = null)
{
    const string NeverWon = "1969-11-14";

    /// <summary>What the levels of a cup are, in stars.</summary>
    const int Gold = 3, Silver = 1;

    public Trophy[] trophies = won?.trophies ?? [];

    /// <summary>One for each cup, with the wins of all trophies that it stands for.</summary>
    public List<Trophy> FullMergedTournaments => Fill(levels: [Gold], static (_, _) => true);

    public List<Trophy> MergedTournaments => FullMergedTournaments.FindAll(static trophy => trophy.times > 0);

    /// <summary>Every cup in gold, and those in silver that were won.</summary>
    public List<Trophy> FullMergedTournamentsWithStars =>
        Fill(levels: [Gold, Silver], static (entry, trophy) => StarsOf(entry) == StarsOf(trophy))
            .FindAll(static entry => StarsOf(entry) == Gold || entry.times > 0);

    public override string ToString() => $" Tournaments: {trophies.Length}";

    static int StarsOf(Trophy trophy) => trophy.stars == 0 ? Gold : trophy.stars;

    List<Trophy> Fill(int[] levels, Func<Trophy, Trophy, bool> isOfLevel)
    {
        var history = ServiceLocator.MainConfig.tournamentHistory;
        List<Trophy> cabinet =
        [
            .. history.SortedList()
                .SelectMany(cup => levels.Select(stars => new Trophy { id = cup.trophyId, date = NeverWon, stars = stars })),
        ];
        Engine.Log.Info($"[AwardsWon] Merged History {cabinet.Count} tournamentsWon: {trophies.Length}");
        foreach (var trophy in trophies)
        {
            if (history.FindGroupedTournament(trophy.id) is not { } cup)
                Engine.Log.Error($"[AwardsWon] {trophy.id} not found in tournamentHistory");
            else if (cabinet.Find(entry => entry.id == cup.trophyId && isOfLevel(entry, trophy)) is { } entry)
                (entry.times, entry.date) = (entry.times + trophy.times, trophy.date);
        }

        return cabinet;
    }
}

/// <summary>A cup of the cabinet, and the trophies that count for it.</summary>
[ConfigType("tournamentHistory")]
public sealed class TournamentHistoryItem : ConfigObject
{
    public string _id = "";
    public int sortOrder;

    /// <summary>The name of the cup.</summary>
    public string locKey = "";

    public string[] trophies = [];
    public string trophyId = "";

    public string Id => _id;
    public int SortOrder { get => sortOrder; set => sortOrder = value; }
    public string LocKey => locKey;

    public bool Contains(string trophyId) => trophies.Contains(trophyId);
}

public static class TournamentHistoryItemArrayExtension
{
    /// <summary>Where the cups of the season begin.</summary>
    const int FirstOfSeason = 100;

    /// <summary>In the order of the cabinet: the cup that can be won now is the last.</summary>
    public static List<TournamentHistoryItem> SortedList(this TournamentHistoryItem[] elements) =>
        [.. ReorderSeasonTrophies([.. elements]).OrderBy(static item => item.sortOrder)];

    /// <summary>Turns the season's cups so that they lead up to the current one.</summary>
    public static List<TournamentHistoryItem> ReorderSeasonTrophies(this List<TournamentHistoryItem> list)
    {
        string[] seasonal = [.. (ServiceLocator.MainConfig.seasonalTrophyConfig?.Trophies ?? []).Reverse()];
        var current = ServiceLocator.MultiTournamentManager.CurrentOrNextTournament?.Config.TrophyId;
        var first = Math.Max(0, Array.IndexOf(seasonal, current));
        foreach (var (place, id) in seasonal[first..].Concat(seasonal[..first]).Reverse().Index())
            if (list.Find(item => item.trophyId == id) is { } cup)
                cup.SortOrder = FirstOfSeason + place;
        return list;
    }

    public static TournamentHistoryItem? FindGroupedTournament(this TournamentHistoryItem[] elements, string trophyId) =>
        Array.Find(elements, item => item.Contains(trophyId));
}
