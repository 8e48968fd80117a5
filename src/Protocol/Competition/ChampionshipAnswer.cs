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

    public State State => ChampionshipNames.Read<State>(StateName);
    public LeagueChange LeagueChange => ChampionshipNames.Read<LeagueChange>(LeagueChangeName);
    public DateTime EndDate => DateRange.ParseStringToDate(EndDateIso).ToUniversalTime();
    public DateTime RestartDate => DateRange.ParseStringToDate(RestartDateIso).ToUniversalTime();
}

/// <summary>The same state as the game gets it at its start and at every reload.</summary>
public sealed class UserGradeChampionshipData : RunTimeData, IUserGradeChampionshipData
{
    public string state = "";
    public string restartDateIso = "";
    public string endDateIso = "";
    public MatchmakingParams? matchmakingParams;
    public LeaderboardEntry[] leaderboard = [];
    public string leagueChange = "";
    public RewardAmount[] prize = [];
    public bool tutorialDone;
    public long edition;

    public long Edition => edition;
    public State State => ChampionshipNames.Read<State>(state);
    public LeagueChange LeagueChange => ChampionshipNames.Read<LeagueChange>(leagueChange);
    public DateTime EndDate => DateRange.ParseStringToDate(endDateIso).ToUniversalTime();
    public DateTime RestartDate => DateRange.ParseStringToDate(restartDateIso).ToUniversalTime();
    public MatchmakingParams? MatchmakingParams => matchmakingParams;
    public LeaderboardEntry[] Leaderboard => leaderboard;
    public RewardAmount[] Prize => prize;
    public bool TutorialDone => tutorialDone;
}

static class ChampionshipNames
{
    public static T Read<T>(string name) where T : struct, Enum =>
        Enum.TryParse<T>(name, ignoreCase: true, out var value) ? value : default;
}
