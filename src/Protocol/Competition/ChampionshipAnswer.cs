using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Competition;

public enum State
{
    Disabled = 0,
    Unplayed = 1,
    Inactive = 2,
    Waiting = 3,
    Matchmaking = 4,
    Running = 5,
    Concluded = 6,
}

/// <summary>The names travel, the last in this spelling.</summary>
public enum LeagueChange
{
    Relegated = 0,
    Promoted = 1,
    Mainteined = 2,
}

public interface IUserGradeChampionshipData
{
    State State { get; }
    DateTime EndDate { get; }
    DateTime RestartDate { get; }
    MatchmakingParams? MatchmakingParams { get; }
    LeaderboardEntry[] Leaderboard { get; }
    LeagueChange LeagueChange { get; }
    RewardAmount[] Prize { get; }
    bool TutorialDone { get; }
}

/// <summary>The whole state of the player's championship. A name that can't be read counts as the first of its list.</summary>
public abstract class ChampionshipAnswer : BaseDataOutput, IUserGradeChampionshipData
{
    [Stored("state")] public string StateName { get; set; } = "";
    [Stored("restartDateIso")] public string RestartDateIso { get; set; } = "";
    [Stored("endDateIso")] public string EndDateIso { get; set; } = "";
    [Stored("matchmakingParams")] public MatchmakingParams? MatchmakingParams { get; set; }
    [Stored("leaderboard")] public LeaderboardEntry[] Leaderboard { get; set; } = [];
    [Stored("leagueChange")] public string LeagueChangeName { get; set; } = "";
    [Stored("prize")] public RewardAmount[] Prize { get; set; } = [];
    [Stored("tutorialDone")] public bool TutorialDone { get; set; }

    public State State => Named<State>(StateName);
    public LeagueChange LeagueChange => Named<LeagueChange>(LeagueChangeName);
    public DateTime EndDate => DateRange.ParseStringToDate(EndDateIso).ToUniversalTime();
    public DateTime RestartDate => DateRange.ParseStringToDate(RestartDateIso).ToUniversalTime();

    static T Named<T>(string name) where T : struct, Enum => Enum.TryParse<T>(name, ignoreCase: true, out var value) ? value : default;
}
