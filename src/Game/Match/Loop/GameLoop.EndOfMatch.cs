using System.Collections;
using Harbinet.Analytics;
using Harbinet.Events;
using Harbinet.NewHome;
using Harbinet.Tournament;
using Harbinet.Zivazo.Core.Rules;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The end of the match: the result for the server, the prize and the last panel, and a rematch.</summary>
public partial class GameLoop
{
    /// <summary>A server that is well has answered before the panel has unfolded.</summary>
    const double SecondsUntilPrizeIsLate = 7;

    /// <summary>What the panel shows; the server's answer replaces the prize in it.</summary>
    EndMatchPanelArgs? _endMatchArgs;

    /// <summary>The server has answered the end of the match.</summary>
    bool _finished;

    /// <summary>A result that the debug tools force.</summary>
    MatchResult? _debugResult;

    TournamentManager? tournamentManager;

    TableMultiplier TableMultiplier => setup.tableMultiplier ??= new();

    CurrentMatchPrize PromisedPrizes => setup.currentMatchPrize ??= new();

    /// <summary>Whether the match is a live one, whose moves and result are the server's.</summary>
    public bool IsLive => room is OnlineRoom;

    /// <summary>For a match that a developer ends: the score says nothing then.</summary>
    public void SetDebugResult(MatchResult result) => _debugResult = result;

    public virtual void Visit(EndMatch change, object? state)
    {
        matchEnded = true;
        ServiceLocator.MatchRejoinDataModel.Forget(matchConfig.matchId);
        AnaLog.Log("end_match_6", "end_match", "visiting EndMatchState");
        ShareScores(change.scores);
        LogChange(change);
        UserInfoBarComponent.FillCurrency();
        // A draw counts as won for everything that goes by victories.
        var won = change.teamWinnerId == -1 || change.teamWinnerId == GetMyTeamIndex();
        if (setup.cgaController.OrNull() is { } animations)
            animations.Wait = true;
        ExceptionHandler.Guard(room.OnMatchEnded);
        StartRoutine(CountDownToRematch());

        var result = ResultFor(change, won);
        DebugLog($"[GAME LOOP] Match Result {result}");
        var events = new MatchEndEvents(matchConfig, CurrentUser, Analytics, tournamentManager, won);
        if (won)
            events.ReportVictory(PromisedPrizes[result.result]);
        ExceptionHandler.Guard(() => Marshall_EndMatch(result.totalPoints, result.oppositeTeamTotalPoints));
        ExceptionHandler.Guard(() => SendEndOfMatch(result, events));
        if (IsTutorial)
            AccessFlowV2Authority.tutorialSkipped.Value = false;
        AnaLog.Log("end_match_7", "end_match", "visiting EndGameState");
    }

    CloudOpsMatchResult ResultFor(EndMatch change, bool won)
    {
        var result = new CloudOpsMatchResult
        {
            result = change.teamWinnerId == -1 ? MatchResult.Draw : won ? MatchResult.Won : MatchResult.Lost,
            totalPoints = change.scores.Sum(score => score.TotalScores[GetMyTeamIndex()]),
            oppositeTeamTotalPoints = change.scores.Sum(score => score.TotalScores[GetOtherTeamIndex()]),
        };
        result.SetStatistics(matchConfig.matchStatistics);
        return result;
    }

    void SendEndOfMatch(CloudOpsMatchResult result, MatchEndEvents events)
    {
        if (setup.matchCloudOps is not { } cloudOps)
        {
            ExceptionHandler.HandleException(new InvalidOperationException("matchCloudOps is null when calling EndMatch"));
            return;
        }

        _finished = false;
        StartRoutine(WatchEndOfMatch());
        StartRoutine(TellOfLatePrize());
        AnaLog.Log("end_match_1", "end_match", "calling matchCloudOps.EndMatch");
        cloudOps.EndMatch(TableMultiplier, result, OnAnswer, OnError, finallyCallback: null);

        void OnAnswer(CurrentMatchPrize? granted)
        {
            _finished = true;
            var prize = granted?[result.result] ?? new();
            _endMatchArgs?.isUnpaid = false;
            _endMatchArgs?.SetMatchPrize(prize);
            events.ReportPrize(prize);
            if (granted is null || !this.IsPresent())
                return;
            // The panel shows what was paid, which may be more than was promised.
            _endMatchArgs?.wonCoins = prize.Coins;
            _endMatchArgs?.wonTokens = prize.Tokens;
            ShowWhetherPrizeIsLate(false);
        }

        void OnError(Exception error)
        {
            ExceptionHandler.HandleException(error);
            events.RecordTournamentResult();
            _finished = !CallFailures.MayPass(error);
            // What was refused isn't late.
            if (_finished && this.IsPresent())
                ShowWhetherPrizeIsLate(false);
        }
    }

    IEnumerator TellOfLatePrize()
    {
        yield return new WaitForSeconds(SecondsUntilPrizeIsLate);
        if (!_finished)
            ShowWhetherPrizeIsLate(true);
    }

    void ShowWhetherPrizeIsLate(bool isLate)
    {
        _endMatchArgs?.isPrizeLate = isLate;
        marshall?.SetEndMatchParamsUpdate(new() { raceIngredient = _endMatchArgs?.raceIngredient ?? 0 });
    }

    IEnumerator WatchEndOfMatch()
    {
        var seconds = mainConfig.analyticsLoggerConfig.SecondsToWaitEndMatch;
        yield return new WaitForSeconds(seconds);
        if (!_finished)
            ServiceLocator.RpcLogger.LogEvent("{0} secs passed", seconds);
    }

    /// <summary>Shows the last panel; the local team's points come first.</summary>
    public void Marshall_EndMatch(int ourTotal, int theirTotal)
    {
        if (marshall is null)
            return;
        var result = _debugResult ?? matchState.GetMatchResult(GetMyTeamIndex());
        var prize = PromisedPrizes[result];
        var (coins, tokens) = IsTutorial && !IsTutorialPrizeDue() ? (0, 0) : (prize.Coins, prize.Tokens);
        var coinsEvent = ShortEvents.GetEvent(ShortEventType.ShortEventCoins);
        var hasFireEvent = ShortEvents.RunningFire is not null && matchConfig.matchType == MatchType.NORMAL;
        var material = setup.table?.DivisionMaterial ?? DivisionMaterial.Default;
        var me = room.MyIndex;
        _endMatchArgs = new()
        {
            team0score = ourTotal,
            team1score = theirTotal,
            wonCoins = coins,
            wonTokens = tokens,
            userPic = playerPics[(int)PlayerID.Bottom],
            playerLeftPic = playerPics[(int)PlayerID.Left],
            playerTopPic = playerPics[(int)PlayerID.Top],
            playerRightPic = playerPics[(int)PlayerID.Right],
            playerLeftRankInfo = room.GetUserByIndex((me + 1) % 4),
            playerTopRankInfo = room.GetUserByIndex((me + 2) % 4),
            playerRightRankInfo = room.GetUserByIndex((me + 3) % 4),
            win = result == MatchResult.Won,
            tie = result == MatchResult.Draw,
            newGameAction = stake => Marshall_Rematch(stake),
            backAction = () => LeaveGameCallback("user_action_back"),
            continueAction = () => LeaveGameCallback("user_action_continue"),
            hideNewGame = !IsRematchOffered(result, material),
            matchType = matchConfig.matchType,
            table = setup.table,
            tableMaterial = material.ToString(),
            hasFireBonus = ShortEvents.HasFireState,
            fireBonusPercentage = coinsEvent?.MultiplierPercentage ?? 1,
            tableHasFireEvent = hasFireEvent,
            fireStateChange = hasFireEvent && (result == MatchResult.Won && ShortEvents.WillWinFireStateOnNextVictory
                || result == MatchResult.Lost && ShortEvents.HasFireState),
            coinMultiplier = setup.multiplier,
            tableMultiplier = TableMultiplier,
            canAffordRematch = result == MatchResult.Won || CanPayRematch,
            isChampionshipTable = true,
            tablePoints = PromisedPrizes.tablePoints,
            isUnpaid = true,
        };
        _endMatchArgs.SetMatchPrize(prize);
        marshall.EndMatch(_endMatchArgs);
    }

    static ShortEventDataGetter ShortEvents => ServiceLocator.ShortEventDataGetter;

    bool CanPayRematch => setup.matchCloudOps?.CanPayRematch(TableMultiplier) ?? true;

    bool IsRematchOffered(MatchResult result, DivisionMaterial material) =>
        result != MatchResult.Unfinished
        && gameTimeouts.ContinueEnabled
        && setup.gameAccessFlowMode == GameAccessFlowMode.Game
        && material != DivisionMaterial.Default
        && (result == MatchResult.Won || CanPayRematch);

    /// <summary>The tutorial pays once for each player.</summary>
    bool IsTutorialPrizeDue()
    {
        var key = $"{CurrentUser?.UserId}_tutorial";
        if (ServiceLocator.ftueManager is not { completed: false })
        {
            Preferences.Delete(key);
            return false;
        }

        if (Preferences.GetInt(key) == 1)
            return false;
        Preferences.SetInt(key, 1);
        return true;
    }

    IEnumerator CountDownToRematch()
    {
        if (!gameTimeouts.AutoRematchEnabled || IsTutorial)
            yield break;
        var isShown = matchConfig.matchType is not (MatchType.TOURNAMENT or MatchType.CLUB_WAR or MatchType.SUPERV2);
        for (var secondsLeft = gameTimeouts.Rematch; secondsLeft >= 1;)
        {
            yield return new WaitForSeconds(1);
            secondsLeft--;
            if (isShown)
                ShowTime(secondsLeft);
            if (secondsLeft == 0 && !LeadsElsewhere)
                Marshall_Rematch(TableMultiplier.type);
        }
    }

    /// <summary>
    /// The match leads elsewhere than to the next one, as to a full chest, or to the word about the fire, which counts
    /// down itself. The panel shows no count-down then: nobody expects to pay.
    /// </summary>
    bool LeadsElsewhere => _endMatchArgs is { matchType: MatchType.NORMAL } args && !new RematchOffer(args).HasCountdown;

    void Marshall_Rematch(MultiplierType? stake)
    {
        if (!hasLeft)
            setup.rematchSignal?.Invoke(room is OfflineRoom, false, stake);
    }

    /// <summary>The table shows the balances without being told.</summary>
    public static void Marshall_FillFee(long oldTokens, long newTokens, int wonExperience) { }
}
