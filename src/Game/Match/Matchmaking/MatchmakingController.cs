using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.InsufficientFunds;
using static Zivazo.TagMultiplierExtensions;
using EngineLog = Harbinet.Engine.Log;

namespace Zivazo;

/// <summary>
/// Finds the players of the next match, one search at a time, tells its listeners how that goes, and opens the match scene.
/// </summary>
public sealed class MatchmakingController : Component
{
    const int Retries = 2;

    public readonly MatchmakingProgressEvent onMatchmakingProgress = new();
    public readonly MatchmakingCompleteEvent onMatchmakingComplete = new();
    public readonly ChallengeEvent onChallengeReceived = new();
    public readonly SceneEvent onMatchMakingCancelled = new();
    public readonly SceneEvent onMatchMakingFailure = new();
    public readonly SceneEvent onMatchMakingError = new();

    PromiseCancellationToken.Source? cancellation;
    IMultiplayer? multiplayer;

    public IStartPlayingOperation? ActiveOperation { get; private set; }

    /// <summary>The last operation ended without a match. A screen that opens for it may have missed the events.</summary>
    public bool CameToNothing { get; private set; }

    /// <summary>The last operation failed for want of an answer. Otherwise, another try would most likely end alike.</summary>
    public bool WasUnanswered { get; private set; }

    /// <summary>The active operation was cancelled, and hasn't ended yet.</summary>
    public bool IsGivingUp => ActiveOperation is not null && cancellation is { Token.IsCancellationRequested: true };

    /// <summary>What the listeners show of a found match before its scene opens.</summary>
    public List<Routine> WaitAnimations { get; } = [];

    static GameConfig gameConfig => ServiceLocator.GameConfig;

    protected override void OnWakeUp() => ServiceLocator.MultiplayerAsync.WaitForSocket().Forget();

    protected override void OnEnable() => (multiplayer = ServiceLocator.MultiPlayer).ChallengeReceived += Multiplayer_ChallengeReceived;

    protected override void OnDisable() => multiplayer!.ChallengeReceived -= Multiplayer_ChallengeReceived;

    /// <summary>A match with anybody at that table, or with computer players when nobody is found.</summary>
    public Promise ChooseTable(
        GameTable gameTable, string? specialEventID, MatchType matchType, string? tournamentId, float coinsMultiplier,
        TableMultiplier tableMultiplier)
    {
        ArgumentNullException.ThrowIfNull(gameTable);
        var group = GroupOfGrade() ?? gameTable.MatchmakingGroup;
        EngineLog.Info($"[MM][ChooseTable] args.tableRange {group}");
        var search = new RandomMatchOperation(ServiceLocator.MultiplayerAsync, gameConfig,
            new(gameTable.GameMode, gameTable.ShortCode, group, tableMultiplier, coinsMultiplier));
        var args = new JoinOperationArgs(isAccessFlowGame: false, gameTable, specialEventID);
        return DoJoinOperation(
            WrapStartPlayingOperation(search), args, tableMultiplier, matchType, tournamentId, coinsMultiplier, invite: false);
    }

    /// <param name="players">The user ids of the invited by seat.</param>
    public Promise SendChallenge(
        GameTable table, IDictionary<int, string> players, MatchType matchType, string? tournamentId, string? eventId)
    {
        EngineLog.Info($"[MM][SendChallenge] args.tableRange {table.MatchmakingGroup}");
        var timeout = ServiceLocator.MainConfig.multiplayerConfig.ChallengeTimeout.TotalSeconds;
        var challenge = new SendChallengeOperation(ServiceLocator.MultiplayerAsync, gameConfig, new(
            table.ShortCode, table.GameMode, table.MatchmakingGroup, new Dictionary<int, string>(players),
            matchType, tournamentId, eventId, timeout, tableMultiplier: new(), videoMultiplier: 1));
        return DoJoinOperation(
            WrapStartChallengeOperation(challenge), new(false, table, eventId), new(), matchType, tournamentId, 1, invite: true);
    }

    public Promise AcceptChallenge(
        string challengeId, GameTable table, MatchType matchType, string? tournamentId, string? eventId, string invitedUserId,
        ZivazoMatchArgs matchArgs)
    {
        EngineLog.Info($"[MM][AcceptChallenge] matchArgs: {matchArgs.TableRange}");
        var acceptance = new AcceptChallengeOperation(ServiceLocator.MultiplayerAsync, gameConfig, challengeId, matchArgs);
        var known = ServiceLocator.GameTableCollection.Get(table.ShortCode);
        ServiceLocator.Analytics.SendEvent(SocialAccept.GetWith(invitedUserId, known?.GameMode.ToString() ?? "", known?.ShortCode ?? ""),
            Consts.MatchToFeatureMap(matchType));
        return DoJoinOperation(acceptance, new(false, table, eventId), new(), matchType, tournamentId, 1, invite: true);
    }

    public static void RejectChallenge(string id, MatchType matchType, string tableShortcode, string userId)
    {
        var rules = ServiceLocator.GameTableCollection.Get(tableShortcode)?.GameMode.ToString() ?? "";
        ServiceLocator.Analytics.SendEvent(SocialDecline.GetWith(userId, rules, tableShortcode), Consts.MatchToFeatureMap(matchType));
        ServiceLocator.MultiPlayer.RefuseChallenge(id).Done();
    }

    public static void WithdrawChallenge(string partyId) =>
        ServiceLocator.MultiplayerAsync.WithdrawChallenge(partyId, matchmakingVersion: true).Forget();

    public void WithdrawChallenge() => CancelWithChallenge();

    /// <summary>Ends the search. The challenge that it waited for is withdrawn or refused; false when there was none.</summary>
    public bool CancelWithChallenge()
    {
        // The search forgets its challenge when it ends.
        var challenge = ActiveOperation is null ? null : (ServiceLocator.MultiplayerAsync as SorvelMultiplayerAsync)?.CurrentChallenge;
        Cancel();
        if (challenge is not { IsUnderWay: true } || string.IsNullOrWhiteSpace(challenge.ChallengerId))
            return false;
        if (challenge.ChallengerId == ServiceLocator.UserId)
            WithdrawChallenge(challenge.PartyId);
        else
            ServiceLocator.MultiplayerAsync.RefuseChallenge(challenge.PartyId, matchmakingVersion: true).Forget();
        return true;
    }

    public void Cancel() => cancellation?.Cancel();

    public static IStartPlayingOperation WrapStartPlayingOperation(IStartPlayingOperation operation) =>
        new StartPlayingOperationWithFallback<ServerReadyTimeoutException>(
            new StartPlayingOperationWithFallback<MatchNotFoundException>(WrapStartChallengeOperation(operation), Computers()),
            Computers());

    public static IStartPlayingOperation WrapStartChallengeOperation(IStartPlayingOperation operation) =>
        new StartPlayingOperationRetryWhenRTServerFails(operation, Retries);

    /// <summary>Rejected only while another operation runs; every other outcome goes to the events.</summary>
    public Promise DoJoinOperation(
        IStartPlayingOperation operation, JoinOperationArgs args, TableMultiplier tableMultiplier, MatchType matchType,
        string? tournamentId, float multiplier, bool invite)
    {
        if (ActiveOperation is not null)
            return Promise.Rejected(new InvalidOperationException("Already active"));
        EngineLog.Info($"[MM][DoJoinOperation] operation type: {operation.GetType().Name}\n operation table range: {operation.GetOperationTableRange()}");
        if (!FundsController.CheckEnough(args.table, tableMultiplier))
            return TurnAway(args.table, tableMultiplier, multiplier).AsPromise().Catch(error => ExceptionHandler.HandleException(error));
        (ActiveOperation, CameToNothing) = (operation, false);
        ServiceLocator.GameTableProvider.Table = args.table;
        return Join(operation, invite, new(null, isChooseTableMatch: matchType == MatchType.NORMAL)
        {
            isAccessFlowGame = args.isAccessFlowGame,
            table = args.table,
            specialEventId = args.specialEventId,
            matchType = matchType,
            gameConfig = gameConfig,
            tournamentId = tournamentId,
            multiplier = multiplier,
            tableMultiplier = tableMultiplier,
        }).AsPromise();
    }

    async Task Join(IStartPlayingOperation operation, bool invite, MatchSceneContext match)
    {
        var table = match.table!;
        var report = new MatchmakingReport(table, operation.GetOperationTableRange(), match.TableMultiplier, match.multiplier);
        var context = report.Context(invite ? 2 : 1, matchId: "", jackpot: 0, isRejoin: operation is RejoinMatchOperation);
        ServiceLocator.Analytics.SendEvent(GameplayStartmatchmaking.GetWith(operation.GetOperationTableRange()), context);
        try
        {
            cancellation = new();
            await ShowFound(await operation.Start(cancellation.Token, onMatchmakingProgress.Invoke).AsTask());
            // The match may have been found in the very moment in which the player gave up.
            if (IsGivingUp || (ServiceLocator.GameTableProvider.Table ?? table).ShortCode != table.ShortCode)
            {
                await LeaveSession().AsTask();
                cancellation.Token.ThrowIfCancellationRequested();
                throw new InvalidOperationException("table has changed during join operation");
            }

            (match.gameSession, match.MatchId) = (gameConfig.GameSession, gameConfig.GameSession?.SessionId);
            report.Succeeded(match.MatchId ?? "", context);
            ServiceLocator.NavigationSystem.EnqueueNavigation(MatchSceneController.SceneName, match);
        }
        catch (OperationCanceledException cancelled)
        {
            report.Cancelled(cancelled.Message, context);
            CameToNothing = true;
            onMatchMakingCancelled.Invoke();
        }
        catch (Exception error)
        {
            report.Failed(error, context);
            EngineLog.Exception(error);
            (CameToNothing, WasUnanswered) = (true, CallFailures.MayPass(error));
            (error is MatchmakingException ? onMatchMakingFailure : onMatchMakingError).Invoke();
        }
        finally
        {
            ActiveOperation = null;
        }
    }

    Task ShowFound(JoinOperationResult result)
    {
        WaitAnimations.Clear();
        onMatchmakingComplete.Invoke(new(result, WaitAnimations));
        return Frames.Until(() => !WaitAnimations.Exists(routine => routine.IsRunning), this);
    }

    async Task TurnAway(GameTable table, TableMultiplier tableMultiplier, float multiplier)
    {
        await LeaveSession().AsTask();
        var navigation = ServiceLocator.NavigationSystem;
        navigation.NavigateBackImmediate();
        // A popup that is asked for while the screens change never opens.
        await Frames.Until(() => navigation.IsUserNavigationOpen, this);
        FundsController.ShouldShowNotEnoughCurrenciesPopup(table, MatchDestinations.Home, tableMultiplier, multiplier);
    }

    static Promise LeaveSession() =>
        gameConfig.GameSession is { } session ? ServiceLocator.MultiPlayer.Leave(session) : Promise.Fulfilled();

    static OfflineOperation Computers() => new(ServiceLocator.RuzuraDeze!, gameConfig);

    /// <summary>While a time table asks for it, players meet those of their own grade.</summary>
    static string? GroupOfGrade()
    {
        var maps = ServiceLocator.TimeTableDataModel.GetMatchMakingGradeMaps(ServiceLocator.NowProvider.UtcNow);
        return Array.Find(maps, map => map.leagueId == ServiceLocator.RuzuraDeze?.Grade)?.matchCode is { Length: > 0 } code ? code : null;
    }

    void Multiplayer_ChallengeReceived(object? sender, SingleEventArgs<ChallengeData> args)
    {
        EngineLog.Info("[MM][Challenge] Multiplayer_ChallengeReceived");
        if (args.Value is not { } challenge)
            EngineLog.Error("Received Challenge Data is NULL");
        else if (challenge.Accepted.Count == 0)
            EngineLog.Error("Can't gather challenging friend id from accepted participants");
        else
            onChallengeReceived.Invoke(challenge);
    }
}
