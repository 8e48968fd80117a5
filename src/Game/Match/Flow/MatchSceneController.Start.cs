using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

// What a match needs before its first card: a room, and the server's word that the entry is paid.
public sealed partial class MatchSceneController
{
    /// <summary>The numbers of a player's matches whose starts the outside services are told of.</summary>
    static readonly long[] Milestones = [1, 4, 12, 20];

    int _cachedHumansCounter = 1;

    static RuzuraDeze Player => ServiceLocator.RuzuraDeze!;

    /// <summary>Ends when the server has answered, or the match was left because something failed.</summary>
    async Task SetupMatchData()
    {
        try
        {
            ServiceLocator.GameTableProvider.Table = Table;
            _matchState = new(_matchConfig.targetScore);
            Log.Info($"[MatchSceneController] Room {(Context.gameSession is null ? "Offline" : "Online")}");
            var players = PlayerIds();
            var team = (Context.gameSession?.ConnectedPlayersHandler.MyPeerId ?? 0) % 2;
            _currentRoom = Context.IsRejoin ? await RejoinRecover(Context.gameSession!) : NewRoom(Context.gameSession);
            _matchCloudOps =
                new RealMatchCloudOps(ServiceLocator.UserManager!, ServiceLocator.GameTableProvider, _matchConfig, Context.specialEventId);
            BeginFireAttempt();
            DescribeToAnalytics(team, Context.multiplier);
            var answered = ReportStart(Context.multiplier, players);
            canShowInterstitials = InterstitialGate.Allows(Context);
            if (canShowInterstitials)
                ServiceLocator.ZivazoAdController.LoadInterstitial();
            await answered;
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("tickets_error_toast", ToastType.Error);
            LeaveGameSignal(MatchDestinations.Home, null, canShowAdv: false, isInactive: false, "unknown");
        }
    }

    ICurrentRoom NewRoom(IGameSession? session, Queue<GameAction>? startingMoveQueue = null)
    {
        if (session is null)
            return new OfflineRoom(Context.gameConfig ?? ServiceLocator.GameConfig, defaultTimer, _matchConfig, ServiceLocator.MultiPlayer);
        var room = new OnlineRoom(ServiceLocator.UserManager!, ServiceLocator.MainConfig, ServiceLocator.MultiPlayer,
            session, _matchConfig.gameMode, Table, startingMoveQueue);
        room.Initialize();
        return room;
    }

    /// <summary>Brings scores, seed and turn up to the running deal, and gives a room that plays this deal's moves first.</summary>
    async Task<ICurrentRoom> RejoinRecover(IGameSession session)
    {
        var config = MatchRejoinDataModel.Config;
        var course = await new RejoinReplay(session, _matchConfig, config.ClientForceRecoverWaitingTime, this).Run(
            moves => loadingScreen.SetLoadingText($"{"recupero_le_mosse".GetLocalization()}... {moves}"));
        loadingScreen.SetLoadingText(null);
        (_currentSeed, _matchConfig.startingPlayer, _matchConfig.movesCounter, var scoredDeals) = course.Start;
        _matchState.scores.AddRange(course.Score.scores.Take(scoredDeals));
        var _startingMoveQueue = new Queue<GameAction>(course.MovesOfDeal);
        if (config.IsOnlineRejoin)
            return NewRoom(session, _startingMoveQueue);

        var seats = ServiceLocator.GameConfig;
        seats.MatchOrder = [.. session.ConnectedPlayersHandler.MatchOrder.Select(player => player.Info())];
        ServiceLocator.MultiPlayer.Leave(session).Done();
        var mySeat = Array.FindIndex(seats.MatchOrder, player => player.id == Player.UserId);
        return new RejoinMatchOfflineRoom(seats, defaultTimer, _matchConfig, ServiceLocator.MultiPlayer, _startingMoveQueue, mySeat);
    }

    string[] PlayerIds() => Context.gameSession is { } session
        ? [.. session.ConnectedPlayersHandler.MatchOrder.Select(player => player.PlayerId)
            .Where(id => id != "" && !id.StartsWith("server", StringComparison.Ordinal))]
        : [Player.UserId];

    /// <summary>
    /// While the fire event runs, every first start is an attempt at it. A match that the server admits spends the streak.
    /// </summary>
    void BeginFireAttempt()
    {
        if (Context.IsRejoin)
            return;
        var events = ServiceLocator.ShortEventDataGetter;
        events.BeginMatch(counts: Context.matchType == MatchType.NORMAL);
        if (Context.matchType != MatchType.NORMAL || events.RunningFire is null)
            return;
        var eventId = DateTimeUtils.DateToSpecialEventAnalytic("coins_event", ServiceLocator.NowProvider.UtcNow);
        ServiceLocator.Analytics.SendEvent(SpecialeventAttempt.GetWith(eventId, Player.CoinsEventWinStreak + 1, "fire_event"));
    }

    void DescribeToAnalytics(int team, float multiplier)
    {
        var game = ServiceLocator.GameContext;
        game.Reset();
        game.MatchId = _matchConfig.matchId!;
        game.HumansRetriever = () =>
            Context.gameSession is { Alive: true } session
                ? _cachedHumansCounter = session.ConnectedPlayersHandler.ConnectedHumans
                : _cachedHumansCounter;
        game.Table = Table.ShortCode;
        game.Rules = Table.GameMode.ToString();
        game.TargetScore = Table.TargetScore;
        game.Jackpot = Table.CoinJackpot;
        game.TeamId = team;
        game.TableMultiplier = Context.TableMultiplier;
        game.VideoMultiplier = (long)multiplier;
        game.IsOnline = _currentRoom is OnlineRoom;
        game.IsRejoin = Context.IsRejoin;
    }

    Task ReportStart(float multiplier, string[] playerIds)
    {
        var number = Services.Get<ISorvelUserdata>().GetDataValue<long>("stat.total.matchesPlayed") + 1;
        var away = Context.MatchRejoinData is { } notice ? ServiceLocator.NowProvider.UtcNow - notice.LeaveDateString : TimeSpan.Zero;
        var answered = new TaskCompletionSource();
        var isConfirmed = false;
        Exception? failure = null;
        var rejoin = new RejoinData(Context.IsRejoin, away.TotalSeconds);
        _matchCloudOps.StartMatch(
            multiplier, Context.TableMultiplier, playerIds, Context.tournamentId, rejoin, OnResult, error => failure = error, Finish);
        return answered.Task;

        void OnResult(StartMatchResponse response)
        {
            isConfirmed = response.Result;
            if (!isConfirmed)
            {
                ServiceLocator.Analytics.SendEvent(GameplayStartmatch.Instance, Consts.MatchToFeatureMap(Context.matchType));
                return;
            }

            (_currentMatchPrize.win, _currentMatchPrize.tie, _currentMatchPrize.lose, _currentMatchPrize.tablePoints) =
                (response.OutcomeRewards?.win, response.OutcomeRewards?.tie,
                    response.OutcomeRewards?.lose, response.OutcomeRewards?.tablePoints);
            // A match that is entered again was counted at its first start.
            if (Context.IsRejoin)
                return;
            if (Context is { matchType: MatchType.TOURNAMENT, tournamentId: { } tournament })
                ServiceLocator.MultiTournamentManager.GetTournamentById(tournament)?.StartMatch();
            if (Milestones.Contains(number))
                ServiceLocator.AnalyticsWrapper.StartMatchNumber(number);
        }

        void Finish()
        {
            if (Context.matchType is MatchType.ADVENTURE or MatchType.DEBUG)
                ServiceLocator.AdventureDataGetter.IsDirty = true;
            if (!isConfirmed)
                LeaveUnstarted(failure);
            answered.TrySetResult();
        }
    }

    /// <param name="failure">Of the call; null when the server has answered that the match doesn't begin.</param>
    void LeaveUnstarted(Exception? failure)
    {
        // A round that couldn't be begun is over, or its bracket would offer it again and again. The seat of a live one may be paid for.
        var tournament = Context.matchType == MatchType.TOURNAMENT && (failure is null || Context.gameSession is null)
            ? ServiceLocator.MultiTournamentManager.GetTournamentById(Context.tournamentId ?? "") : null;
        tournament?.GetTournament();
        // A seat that was refused would be refused again; one whose answer got lost may be paid for, and is still offered.
        if (failure is null)
        {
            PersistentMatchSceneContext.GiveUp(Context.MatchId);
            ToastManager.ShowLocalized("match_start_refused", ToastType.Error);
        }
        else
            CallFailures.Tell(failure, "match_start_refused");
        var destination = failure is not null ? MatchDestinations.AfterFailedStart(Context) : MatchDestinations.Home;
        LeaveGameSignal(
            destination, failure is not null ? tournament?.SceneContext : null, canShowAdv: false, isInactive: false, "error_start");
    }
}
