using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Events;
using Harbinet.Zivazo.Core.Rules;
using Zivazo.Analytics;
using ZivazoV2;

namespace Zivazo;

public sealed partial class UserManager
{
    const int PartsOfPlinkoPlay = 10;
    const float ReasonSeconds = 6;

    public event EventHandler<MatchEventArgs>? MatchStarted;
    public event EventHandler<MatchEventArgs>? MatchEnded;

    public void StartMatch(
        RejoinData? rejoinData, StartMatch<RuzuraDeze> match, Action<StartMatchResponse>? callback, Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        AfterFormerResult(() => SendStart(rejoinData, match, callback, errorCallback, finallyCallback), error =>
        {
            errorCallback?.Invoke(error);
            finallyCallback?.Invoke();
        }).Forget();
    }

    /// <summary>
    /// The server takes a match whose result it hasn't heard for given up, as soon as it is asked for anything that hangs on it.
    /// </summary>
    static async Task AfterFormerResult(Action ask, Action<Exception>? failed = null)
    {
        try
        {
            await ServiceLocator.MatchHandIn.Settle();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            failed?.Invoke(error);
            return;
        }

        ask();
    }

    void SendStart(
        RejoinData? rejoinData, StartMatch<RuzuraDeze> match, Action<StartMatchResponse>? callback, Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        var (before, isAnswered) = (Balances, false);
        // The table as its card has shown it: a time table may have a newer record by now. Developers start matches without choosing one.
        var chosen = ServiceLocator.GameTableProvider.Table;
        var isChosen = chosen?.ShortCode == match.matchConfigKey;
        var table = (isChosen ? chosen : ServiceLocator.GameTableCollection.Get(match.matchConfigKey))?.Config;
        // The stake may be taken though the answer is lost.
        var unplayed = new EndMatchEventDataInput<CloudOpsMatchResult> { matchId = match.matchId ?? "", hasNotBegun = true };
        ServiceLocator.MatchHandIn.Foresee(unplayed);
        ServerEventHandler.GetEvent<StartMatchEventDataInput, StartMatchEventDataOutput>()
            .Then(answer =>
            {
                isAnswered = true;
                ServiceLocator.MatchHandIn.MakeRoom();
                var feature = Consts.MatchToFeatureMap(match.MatchType);
                if (answer.hasTableChanged)
                    ServiceLocator.LastWarning.Show(new()
                    {
                        titleKey = "match_table_changed_title",
                        descriptionKey = "match_table_changed_text",
                        confirmButtonKey = "login_disowned_restart",
                        picture = "news",
                        confirmAction = AppRestart.Now,
                    });
                else if (!answer.confirm)
                    ExceptionHandler.HandleException(new InvalidOperationException("StartMatch (cloudOps): server did not confirm"));
                else if (rejoinData is { IsRejoin: true })
                    ServiceLocator.Analytics.SendEvent(GameplayRecovermatch.GetWith(Convert.ToInt64(rejoinData.SecondsFromLeave)), feature);
                else
                    ReportStart(answer, feature);
                MatchStarted?.Invoke(this, ChangeSince(before));
                callback?.Invoke(new(answer.confirm, answer.outcomeRewards ?? new(), answer.Get<SafeData>("safe")));
            })
            .Catch(error =>
            {
                if (!isAnswered)
                    ServiceLocator.MatchHandIn.HandIn(unplayed, static _ => { }, failed: null);
                errorCallback?.Invoke(error);
            })
            .Always(finallyCallback)
            .Send(new()
            {
                matchConfigKey = match.matchConfigKey ?? "",
                matchId = match.matchId ?? "",
                tournamentId = OrDash(match.tournamentId),
                eventId = match.eventId ?? "",
                tableMultiplier = match.tableMultiplier?.value ?? 1,
                device = ServiceLocator.DeviceDetails.DeviceId,
                shownCosts = table?.Costs,
                shownPrize = table?.CoinJackpot ?? 0,
                targetScore = table?.TargetFor(table.Mode) ?? 0,
            });
    }

    public void EndMatch(
        ZivazoEndMatch match, GameTable? table, Action<CurrentMatchPrize?>? callback, Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        var before = Balances;
        var request = new EndMatchEventDataInput<CloudOpsMatchResult>
        {
            matchConfigKey = match.matchConfigKey ?? "",
            matchId = match.matchId ?? "",
            eventId = OrDash(match.eventId),
            tournamentId = OrDash(match.tournamentId),
            matchResult = match.matchResult,
            tableMultiplier = match.tableMultiplier?.value ?? 1,
        };
        AnaLog.Log("end_match_2", "end_match", "sending EndMatch RPC");
        ServiceLocator.MatchHandIn.HandIn(request, Take, Fail, finallyCallback);

        void Fail(Exception error)
        {
            if (!CallFailures.MayPass(error))
                TellAtTheResult("match_not_counted").Forget();
            errorCallback?.Invoke(error);
        }

        void Take(EndMatchEventDataOutput answer)
        {
            MatchEnded?.Invoke(this, ChangeSince(before));
            ReportEnd(match, table, answer);
            if (answer.error is { showToast: false, toastLocalizationErrorKey: { Length: > 0 } reason })
                TellAtTheResult(reason).Forget();
            callback?.Invoke(answer.outcomeRewards);
        }
    }

    /// <summary>The answer comes while the last trick still lies on the table, seconds before the result shows.</summary>
    static async Task TellAtTheResult(string reason)
    {
        await Frames.Until(static () =>
            SceneManager.FindComponent<NewEndMatchPanelManager>(includeInactive: true) is not { IsOpen: false });
        ToastManager.ShowLocalized(reason, ToastType.Info, ReasonSeconds);
    }

    (long Coins, long Tokens) Balances => (CurrentUser.Coins, CurrentUser.Tokens);

    MatchEventArgs ChangeSince((long Coins, long Tokens) before) =>
        new(CurrentUser.Coins - before.Coins, CurrentUser.Tokens - before.Tokens);

    static string OrDash(string? id) => string.IsNullOrEmpty(id) ? "-" : id;

    /// <summary>Whole plinko plays are reported as their parts, followed by the conversion of the parts.</summary>
    static void ReportStart(StartMatchEventDataOutput answer, Feature feature)
    {
        var (parts, plays) = (Granted("currency.partial.plinkoPlay"), Granted("currency.plinkoPlay"));
        var delta = answer.TransactionDelta;
        if (plays > 0)
            delta = (delta ?? new()).WithPlinkoPartialPlay(parts + PartsOfPlinkoPlay * plays).WithPlinkoPlay(0);
        ServiceLocator.Analytics.SendEvent(GameplayStartmatch.Instance, feature, delta);
        if (plays > 0)
            ServiceLocator.Analytics.SendEvent(
                EconomyConvert.GetWith("partial_plinko_play"), feature,
                new TransactionCtx().WithPlinkoPartialPlay(-PartsOfPlinkoPlay * plays).WithPlinkoPlay(plays));

        long Granted(string id) => answer.transaction?.rewards.FirstOrDefault(reward => reward.id == id)?.amount ?? 0;
    }

    static void ReportEnd(ZivazoEndMatch match, GameTable? table, EndMatchEventDataOutput answer)
    {
        var outcome = (match.matchResult?.result ?? MatchResult.Unfinished).ToAnalyticsResult();
        var race = ServiceLocator.RaceManager;
        var end = !race.IsIngredientEventActive
            ? GameplayEndmatch.GetWith(outcome)
            : GameplayEndmatch.GetWith(
                outcome, Math.Max(0, Convert.ToInt64((race.GetHayBoosterEndDate() - ServiceLocator.NowProvider.UtcNow).TotalMinutes)),
                race.HayBoosterMultiplier);
        var screen = ScreenCtx.GetWith(
            OrientationManager.IsCurrentOrientationPortrait ? ScreenCtx_Orientation.portrait : ScreenCtx_Orientation.landscape);
        AnalyticsContext?[] contexts = [answer.TransactionDelta, screen];
        var fever = ServiceLocator.CoinsFeverDataModel;
        if (fever.IsEventRunning.CurrentValue && table is not null)
            contexts = [.. contexts, CoinsFeverCtx.GetWith(fever.CalculateCoinsFeverIncrease(table), $"{fever.CoinsSpentSegment}")];
        ServiceLocator.Analytics.SendEvent(end, Consts.MatchToFeatureMap(match.MatchType), contexts);
    }
}
