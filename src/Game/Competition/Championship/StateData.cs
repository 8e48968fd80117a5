namespace Harbinet.Competition;

/// <summary>One state of the championship, with only what it carries.</summary>
public abstract class StateData(IUserGradeChampionshipData data)
{
    public State State => Data.State;

    protected IUserGradeChampionshipData Data => data;

    internal static StateData Of(IUserGradeChampionshipData data) => data.State switch
    {
        State.Unplayed => new UnplayedData(data),
        State.Inactive => new InactiveData(data),
        State.Waiting => new WaitingData(data),
        State.Matchmaking => new MatchmakingData(data),
        State.Running => new RunningData(data),
        State.Concluded => new ConcludedData(data),
        _ => new DisabledData(data),
    };
}

public sealed class DisabledData(IUserGradeChampionshipData data) : StateData(data);

/// <summary>The past edition ended without a victory of the player's.</summary>
public sealed class UnplayedData(IUserGradeChampionshipData data) : StateData(data)
{
    public bool TutorialDone => Data.TutorialDone;
}

public sealed class InactiveData(IUserGradeChampionshipData data) : StateData(data)
{
    public DateTime RestartDate => Data.RestartDate;
}

/// <summary>The first victory opens the edition to the player.</summary>
public sealed class WaitingData(IUserGradeChampionshipData data) : StateData(data)
{
    public bool TutorialDone => Data.TutorialDone;
    public DateTime EndDate => Data.EndDate;
}

/// <summary>The server wants the player to join a group.</summary>
public sealed class MatchmakingData(IUserGradeChampionshipData data) : StateData(data)
{
    public bool TutorialDone => Data.TutorialDone;
    public DateTime EndDate => Data.EndDate;
    public MatchmakingParams MatchmakingParams => Data.MatchmakingParams ?? new();
}

public sealed class RunningData(IUserGradeChampionshipData data) : StateData(data)
{
    public bool TutorialDone => Data.TutorialDone;
    public DateTime EndDate => Data.EndDate;
    public LeaderboardEntry[] Leaderboard => Data.Leaderboard;
}

public sealed class ConcludedData(IUserGradeChampionshipData data) : StateData(data)
{
    public LeaderboardEntry[] Leaderboard => Data.Leaderboard;
    public LeagueChange LeagueChange => Data.LeagueChange;
    public RewardAmount[] Prize => Data.Prize;
    public bool TutorialDone => Data.TutorialDone;
    public DateTime EndDate => Data.EndDate;
}
