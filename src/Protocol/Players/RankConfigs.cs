using System.Globalization;
using Zivazo;

namespace Harbinet.Players;

/// <summary>A division, and the coins at which a player rises to it and falls from it.</summary>
[ConfigType("division")]
public sealed class SerializationDivisionConfig : ConfigObject
{
    public int division;
    public long demotionThreshold;
    public long promotionThreshold;
}

public static class DivisionRule
{
    /// <summary>A player rises as far as the coins reach, but falls by one division at a time, and never below the first.</summary>
    public static int DivisionByCoins(this IReadOnlyList<SerializationDivisionConfig> divisions, int currentDivision, long coins)
    {
        var current = Math.Clamp(currentDivision, 0, divisions.Count);
        var reached = divisions.Where(config => coins >= config.promotionThreshold)
            .Select(static config => config.division).Append(current).Max();
        if (reached > current)
            return reached;
        return divisions.Any(config => config.division == current && config.demotionThreshold > coins) ? Math.Max(1, current - 1) : current;
    }
}

/// <summary>The grades of the championship.</summary>
[ConfigType("league")]
public sealed class UserGradeConfig : ConfigObject
{
    public bool enabled;
    public GradePerEdition[] leaguesPerEdition = [];
    public string maxJoinDateForTutorial = "";

    public bool IsEnabled => enabled;
    public GradePerEdition[] LeaguesPerEdition => leaguesPerEdition;

    public DateTime MaxJoinDateForTutorial =>
        DateTime.TryParse(maxJoinDateForTutorial, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date)
            ? date
            : DateTime.MinValue;

    /// <summary>The grades of the first block that holds the edition, else those of the last block.</summary>
    public Grade[]? GradesOf(long edition) =>
        Array.Find(leaguesPerEdition, block => block.Holds(edition))?.leagues ?? leaguesPerEdition.LastOrDefault()?.leagues;

    /// <summary>From one edition up to, but without, another; -1 leaves that end open.</summary>
    public sealed class GradePerEdition
    {
        public int fromEdition = -1;
        public int toEdition = -1;
        public Grade[]? leagues;

        public int FromEdition => fromEdition;
        public int ToEdition => toEdition;
        public Grade[]? Leagues => leagues;

        public bool Holds(long edition) => (fromEdition < 0 || edition >= fromEdition) && (toEdition < 0 || edition < toEdition);
    }

    public sealed class Grade : IRankConfig
    {
        public int id;
        public int numPromotions;
        public int numRelegations;
        public PositionReward[] positionRewards = [];

        public int ID => id;
        public string LocalizationKey => KeyOf(id);
        public int NumPromotions => numPromotions;
        public int NumRelegations => numRelegations;

        /// <summary>The key of a grade's name.</summary>
        public static string KeyOf(int grade) => $"grade_{grade + 1}";

        public RewardAmount[] GetRewardsForPosition(int position) =>
            Array.Find(positionRewards, reward => reward.position == position)?.prizes ?? [];
    }

    public sealed class PositionReward
    {
        public int position;
        public RewardAmount[] prizes = [];

        public int Position => position;
        public RewardAmount[] Prizes => prizes;
    }
}

/// <summary>The grade with which a player of each division entered the championship.</summary>
[ConfigType("divisionToLeagueMap")]
public sealed class UserGradeMapConfig : ConfigObject
{
    public Map[] maps = [];

    public sealed class Map
    {
        public int from;
        public int to;

        public int FromDivision => from;
        public int ToGrade => to;
    }
}
