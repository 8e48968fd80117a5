using Harbinet.Analytics.Events;
using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>
/// The player's place in the grade championship. The server decides all of it; what only the game can begin is joining a group,
/// acknowledging a week that is over, and marking its tutorial as seen.
/// </summary>
public sealed class UserGradeChampionshipDataHandler() : BaseRunTimeTypedDataGetter<UserGradeChampionshipData>("UserLeaguesModule")
{
    static readonly UserGradeChampionshipData None = new();

    IUserGradeChampionshipData? _championshipData;

    /// <summary>For what shows the state outside the championship's own screens.</summary>
    public event Action? StateChanged;

    public UserGradeConfig? Config
    {
        get
        {
            var name = Services.GetIfRegistered<ISorvelClient>()?.IsLive == false ? "dev" : "default";
            return Array.Find(ServiceLocator.MainConfig.userGrades, config => config.ConfigName == name);
        }
    }

    /// <summary>The grades of the current edition, lowest first; none until the configuration has come.</summary>
    public UserGradeConfig.Grade[]? GradesConfig => Config?.GradesOf(Data?.edition ?? 0);

    /// <summary>A new view of the present state.</summary>
    public StateData StateData => StateData.Of(_championshipData ?? None);

    public void Reload(Action? callback = null, Action<Exception>? errorCallback = null) =>
        ReloadData(_ => callback?.Invoke(), showBlackOverlay: false, errorCallback);

    /// <summary>The player has seen how the past edition ended. The currencies that it won come with the answer.</summary>
    public async Task<StateData> Continue()
    {
        var (before, grade) = (StateData, ServiceLocator.RuzuraDeze?.Grade ?? 0);
        var concluded = before as ConcludedData;
        var answer = await ServerEventHandler.CallEventAsync<UserGrades_ContinueDataInput, UserGrades_ContinueDataOutput>(new());
        if (concluded is { Prize.Length: > 0 })
        {
            var position = Array.FindIndex(concluded.Leaderboard, static row => row.UserId == ServiceLocator.UserId);
            ServiceLocator.Analytics.SendEvent(
                new PrizeRedeem($"end_{grade}_{position}", "grade"), answer.TransactionDelta ?? TransactionCtx.Instance);
        }

        var outcome = concluded?.LeagueChange switch
        {
            LeagueChange.Promoted => LeagueRankupdate_Outcome.promoted,
            LeagueChange.Mainteined => LeagueRankupdate_Outcome.unchanged,
            _ => LeagueRankupdate_Outcome.demoted,
        };
        ServiceLocator.Analytics.SendEvent(new LeagueRankupdate(
            outcome, before is UnplayedData ? LeagueRankupdate_Reason.inactive : LeagueRankupdate_Reason.score, $"{grade}"));
        if (answer.State == State.Matchmaking)
            return await ExecuteMatchmaking(new MatchmakingData(answer));
        Store(answer);
        return StateData;
    }

    public void SetTutorialDone() =>
        ServerEventHandler.GetEvent<UserGrades_SetTutorialDoneDataInput, UserGrades_SetTutorialDoneDataOutput>()
            .ShowBlackOverlay(false).Then(Store).Send(new());

    public void FetchGlobalLeaderboard(
        int grade, Action<UserGrades_FetchGlobalLeaderboardDataOutput> callback, Action<Exception>? exceptionCallback = null,
        Action? finallyCallback = null) =>
        ServerEventHandler.GetEvent<UserGrades_FetchGlobalLeaderboardDataInput, UserGrades_FetchGlobalLeaderboardDataOutput>()
            .ShowBlackOverlay(false).Catch(exceptionCallback).Finally(finallyCallback).Then(callback).Send(new() { League = grade });

    protected override void OnDataReceived(UserGradeChampionshipData data) => Store(data);

    void Store(IUserGradeChampionshipData data)
    {
        _championshipData = data;
        StateChanged?.Invoke();
        if (StateData is MatchmakingData matchmaking)
            ExecuteMatchmaking(matchmaking).Forget();
    }

    /// <summary>An answer that still asks for a group starts no further join.</summary>
    async Task<StateData> ExecuteMatchmaking(MatchmakingData state)
    {
        var asked = state.MatchmakingParams;
        var segment = await ServerEventHandler.CallEventAsync<UserGrades_JoinEventDataInput, HorseRace_JoinEventDataOutput>(new()
        {
            participantId = asked.participantId, participantType = asked.participantType, leaderboardId = asked.leaderboardId,
            metadata = asked.metadata, rules = asked.rules, createSegment = asked.createSegment, maxParticipants = asked.maxParticipants,
        }, showBlackOverlay: false);
        _championshipData =
            await ServerEventHandler.CallEventAsync<UserGrades_SetMatchmakingDataInput, UserGrades_SetMatchmakingDataOutput>(
                new() { Bucket1 = new() { SegmentID = segment.SegmentId, ExpiryTime = segment.ExpiryTime } }, showBlackOverlay: false);
        StateChanged?.Invoke();
        return StateData;
    }
}

/// <summary>Fetches the state anew when the server says that it has changed.</summary>
sealed class ChampionshipListener : BaseNotificationListener<object>
{
    protected override NotificationCodeId NotificationId => NotificationCodeId.Championship;

    protected override void ProcessNotification(object notification) => CatchUp();

    protected override void CatchUp() => ServiceLocator.UserGradeChampionshipDataHandler.Reload();
}
