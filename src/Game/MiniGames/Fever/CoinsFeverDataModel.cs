using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Home;
using R3;

namespace Harbinet.MiniGames;

/// <summary>Deruv Ezodu: how it stands for the player, and what it adds to the jackpot of each table.</summary>
public sealed class CoinsFeverDataModel : BaseNotificationListener<CoinsFeverDataOutput>
{
    /// <summary>The game's clock may run a moment ahead of the server's, which then still answers the former state.</summary>
    static readonly TimeSpan ShortestPause = TimeSpan.FromSeconds(5);

    /// <summary>The event is asked for again only here. The second chooser stands in for the first.</summary>
    static readonly string[] TargetScenes =
        [HomePanelController.SceneName, ChooseTablePanelScene.SceneName, ChooseTableBundlePanelScene.SceneName];

    CachingObservable<(ICoinsFeverClientData Data, string? UserId)>? cache;
    ReadOnlyReactiveProperty<ICoinsFeverClientData?>? present;
    ReadOnlyReactiveProperty<bool>? isEventRunning;

    public Observable<ICoinsFeverClientData> CoinsFeverData => Cache.Select(static pair => pair.Data).DistinctUntilChanged();

    /// <summary>None until the first answer.</summary>
    public ICoinsFeverClientData? Present => Latest.CurrentValue;

    /// <summary>False until the first answer.</summary>
    public ReadOnlyReactiveProperty<bool> IsEventRunning =>
        isEventRunning ??= Latest.Select(static data => data.IsRunning).ToReadOnlyReactiveProperty();

    /// <summary>Whether the event runs, with each card that comes to the middle of the chooser.</summary>
    public Observable<(bool IsRunning, ChooseTableButtonController Table)> ObserveTableCentered => IsEventRunning
        .CombineLatest(
            ServiceLocator.ChooserEvents.ChooseTableCenteredEvent.ToObservable()
                .Select(static card => card.GetComponent<ChooseTableButtonController>()),
            static (isRunning, table) => (isRunning, table))
        .Where(static pair => pair.table.IsPresent()).Select(static pair => (pair.isRunning, pair.table!));

    /// <summary>The player's bracket, by the tables that are open.</summary>
    public int CoinsSpentSegment => Present?.CoinsSpentSegment ?? 0;

    protected override NotificationCodeId NotificationId => NotificationCodeId.CoinsFever;

    CachingObservable<(ICoinsFeverClientData Data, string? UserId)> Cache => cache ??= CachingObservable.FromAsyncCached(
        Fetch, static pair => pair.Value.UserId == ServiceLocator.UserId && pair.Value.Data.IsValidAt(Now),
        static pair => GetRefresh(pair.Data));

    ReadOnlyReactiveProperty<ICoinsFeverClientData?> Latest =>
        present ??= CoinsFeverData.Select(static ICoinsFeverClientData? (data) => data).ToReadOnlyReactiveProperty();

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <summary>The coins of a victory at that table.</summary>
    public long CalculateCoinsFeverAmount(GameTable table) => table.CoinJackpot + CalculateCoinsFeverIncrease(table);

    /// <summary>
    /// What the event adds to that table's jackpot. It may have ended in a match that the player follows up with another.
    /// </summary>
    public long CalculateCoinsFeverIncrease(GameTable table) =>
        IsEventRunning.CurrentValue && Present.End > Now && table.HasGameFeature(TableGameFeature.CoinFever)
            && ServiceLocator.MainConfig.coinsFeverConfig is { } config
            ? config.IncreaseOf(table.Config)
            : 0;

    protected override void ProcessNotification(CoinsFeverDataOutput notification)
    {
        Log.Info($"[COINS_FEVER] Received Notification data {notification}");
        var data = Map(notification);
        cache?.Invalidate((data, ServiceLocator.UserId));
    }

    protected override void CatchUp() => cache?.Invalidate();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        isEventRunning?.Dispose();
        present?.Dispose();
        cache?.Dispose();
    }

    async Task<(ICoinsFeverClientData Data, string? UserId)> Fetch()
    {
        try
        {
            // A screen that is shown on its own has no server.
            if (Services.GetIfExists<ISorvelClient>() is not null)
            {
                var answer =
                    await ServerEventHandler.CallEventAsync<CoinsFeverDataInput, CoinsFeverDataOutput>(new(), showBlackOverlay: false);
                Log.Info($"[COINS_FEVER] Obtained data {answer}");
                return (Map(answer), ServiceLocator.UserId);
            }
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }

        // Asked for again in vain, after a loss of the line, what was known still holds.
        return (present?.CurrentValue is { } known && known.IsValidAt(Now) ? known : new CoinsFeverInactiveData(), ServiceLocator.UserId);
    }

    /// <summary>Signals when the state is over, but in a match only afterwards.</summary>
    static Observable<Unit> GetRefresh(ICoinsFeverClientData data)
    {
        if (data.End is not { } end)
            return Observable.Never<Unit>();
        var soonest = Now + ShortestPause;
        return ObservableExt.At(end > soonest ? end : soonest)
            .SelectMany(static _ => Observable.FromEvent<Action<Scene?, Scene>, Scene>(
                static tell => (_, now) => tell(now),
                static hear => SceneManager.ActiveSceneChanged += hear,
                static hear => SceneManager.ActiveSceneChanged -= hear).Prepend(SceneManager.ActiveScene))
            .Where(static scene => TargetScenes.Contains(scene.Name)).AsUnitObservable().Take(1);
    }

    static ICoinsFeverClientData Map(CoinsFeverDataOutput answer)
    {
        var data = answer.ToClientData();
        if (data.IsRunning)
            ReportJoining(data, answer.state);
        return data;
    }

    /// <summary>Once for each event and state.</summary>
    static void ReportJoining(ICoinsFeverClientData data, string state)
    {
        var isReported = new PersistentBool($"[{ServiceLocator.UserId}] Deruv Ezodu {data.EventId} {state} Analytic", false);
        if (isReported.Value)
            return;
        ServiceLocator.Analytics.SendEvent(
            SpecialeventJoin.GetWith($"{data.CoinsSpentSegment}", data is CoinsFeverExtendedData ? "coins_fever_paid" : "coins_fever_free"),
            Feature.CoinsFever);
        isReported.Value = true;
        Log.Info($"[COINS_FEVER] Sent join analytics: EventId={data.EventId}");
    }
}

/// <summary>The start-up step that waits until it is known whether the event runs.</summary>
public sealed class CoinsFeverAppLoadingOperation : AppLoadingOperation
{
    public override void Run() => ServiceLocator.CoinsFeverDataModel.CoinsFeverData.Take(1).Subscribe(_ => Completed = true);
}
