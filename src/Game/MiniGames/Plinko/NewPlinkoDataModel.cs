using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using R3;

namespace Harbinet.MiniGames;

/// <summary>The state of the event, for all that show something of it. What a ball wins is in <c>NewPlinkoDataModel.Drop.cs</c>.</summary>
public sealed partial class NewPlinkoDataModel
{
    static readonly string[] _plinkoTag = ["Plinko"];

    /// <summary>Nothing tells the game when the next event is announced, so that it asks now and then.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);

    public NewPlinkoBoardUIConfig boardUiConfig = new();

    readonly Subject<Unit> OnExpUpdated = new();
    readonly ReactiveProperty<bool> _isPlaying = new(false);
    readonly ReactiveProperty<INewPlinkoClientData> _currentPlinkoData = new(new NewPlinkoInactiveData());

    CachingObservable<(INewPlinkoClientData Data, string? UserId)>? _cachedObservableData;
    RewardAmount[] _currentUnlockReward = [];
    int _currentIndex, _currentPrizeSetIndex, _nextPrizeIndex;
    bool _willCompleteBoard;
    (DateTime At, long Points) asked;

    /// <summary>One of the event's times has passed, or there was none and the player may have reached it.</summary>
    public bool IsOutOfDate => CurrentPlinkoData is NewPlinkoInactiveData
        ? asked.Points != Points || ServiceLocator.NowProvider.UtcNow >= asked.At + Pause
        : !IsValid((CurrentPlinkoData, UserId));

    /// <summary>Whoever is the first to subscribe has it fetched.</summary>
    public Observable<INewPlinkoClientData> PlinkoData => GetData().Select(static kept => kept.Data);

    /// <summary>What was known last, without a call.</summary>
    public INewPlinkoClientData CurrentPlinkoData => _currentPlinkoData.Value;

    public Observable<long> ObservePlinkoBallCurrency => Observe(Consts.CurrencyPlinkoPlay);

    public Observable<long> ObservePartialPlinkoBallCurrency => Observe(Consts.CurrencyPartialPlinkoPlay);

    /// <summary>Moves only when the panel says that the experience has arrived.</summary>
    public Observable<long> ObservePlinkoExpCurrency => Observable.Defer(() =>
        OnExpUpdated.Prepend(Unit.Default).Select(static _ => Balances.Of(Consts.CurrencyPlinkoExp)));

    /// <summary>The offers of balls, the smallest first.</summary>
    public Observable<PurchasableInstance[]> ObservePlinkoPurchasables => Observable.FromAsync(static async _ =>
    {
        var containers = await Services.Get<ISorvelPurchasing>().GetActiveContainers(_plinkoTag);
        return containers.First().Purchasables.OrderBy(static balls => balls.Rewards.GetAmount(Consts.CurrencyPlinkoPlay)).ToArray();
    });

    public Observable<bool> ObserveIsPlaying => _isPlaying;

    /// <summary>How much energy makes a ball.</summary>
    public static long EnergyForBall => Services.Get<ISorvelConfig>().GetCachedConfig<CurrencyPartialConfig>("plinkoPlay")!.MaxValue;

    static long Points => ServiceLocator.RuzuraDeze?.TableUnlockPoints ?? 0;

    static string? UserId => ServiceLocator.RuzuraDeze?.UserId;

    public void SetIsPlaying()
    {
        _isPlaying.Value = true;
        // Also tells the listeners when it was true before.
        _isPlaying.OnNext(true);
    }

    public CachingObservable<(INewPlinkoClientData Data, string? UserId)> GetData() => _cachedObservableData ??=
        CachingObservable.FromAsyncCached(GetDataRpc, static kept => IsValid(kept.Value), static _ => Observable.Never<Unit>());

    public async Task<(INewPlinkoClientData Data, string? UserId)> GetDataRpc()
    {
        asked = (ServiceLocator.NowProvider.UtcNow, Points);
        var answer = await Call<NewPlinkoGetDataInput, NewPlinkoBaseDataOutput>();
        var data = MapServerDataToClient(answer);
        Log.Info($"[PLINKO] Obtained data {data}");
        return (data, UserId);
    }

    /// <summary>Takes the credit of a video.</summary>
    public void ChangePrizesRpc() => Apply<NewPlinkoChangePrizesDataInput>().Forget();

    public void SetTutorialDoneRpc() => Apply<NewPlinkoSetTutorialDataInput>().Forget();

    public INewPlinkoClientData MapServerDataToClient(NewPlinkoBaseDataOutput answer)
    {
        _currentPlinkoData.Value = answer.State switch
        {
            PlinkoState.Visible => new NewPlinkoVisibleData
            {
                VisibleInterval = Phase(answer, NewPlinkoBaseDataOutput.Visible),
                PlayableInterval = Phase(answer, NewPlinkoBaseDataOutput.Playable),
            },
            PlinkoState.Playable => MapBoard(answer),
            _ => MapInactive(answer),
        };
        return CurrentPlinkoData;
    }

    public void SetData(INewPlinkoClientData data)
    {
        Log.Info($"[PLINKO] Invalidating data {data}");
        _cachedObservableData?.Invalidate((data, UserId));
        (_currentPlinkoData.Value, _isPlaying.Value) = (data, false);
    }

    public static bool IsValid((INewPlinkoClientData? Data, string? UserId) kept) => kept.UserId == UserId && kept.Data switch
    {
        NewPlinkoVisibleData visible => visible.VisibleInterval.Contains(ServiceLocator.NowProvider.UtcNow),
        NewPlinkoPlayableData playable => playable.PlayableInterval.Contains(ServiceLocator.NowProvider.UtcNow),
        NewPlinkoInactiveData => true,
        _ => false,
    };

    public PlinkoCtx GetPlinkoCtx() => PlinkoCtx.GetWith(_currentIndex, _currentPrizeSetIndex);

    /// <summary>A ball that is still falling may land.</summary>
    public void OnPlinkoEventFinished() =>
        _isPlaying.Where(static isPlaying => !isPlaying).Take(1)
            .Subscribe(static _ => ServiceLocator.NavigationSystem.EnqueueNavigation(HomePanelController.SceneName));

    static Observable<long> Observe(string currency) => ServicesUtility.ObserveGet<ISorvelInventory>()
        .SelectMany(inventory => inventory.ObserveCurrencyUpdate(currency, emitCurrentValue: true));

    static Task<TOutput> Call<TInput, TOutput>() where TInput : BaseDataInput, new() where TOutput : NewPlinkoBaseDataOutput =>
        ServerEventHandler.CallEventAsync<TInput, TOutput>(new TInput(), showBlackOverlay: false);

    async Task Apply<TInput>() where TInput : BaseDataInput, new() =>
        SetData(MapServerDataToClient(await Call<TInput, NewPlinkoBaseDataOutput>()));

    NewPlinkoPlayableData MapBoard(NewPlinkoBaseDataOutput answer)
    {
        var board = answer.currentBoard;
        var won =
            board.prizes[board.nextPrizeIndex].rewards.FirstOrDefault(static reward => reward.id == Consts.CurrencyPlinkoExp)?.amount ?? 0;
        var held = Balances.Of(Consts.CurrencyPlinkoExp);
        var cost = board.nextUnlockTransaction.costs.First(static cost => cost.id == Consts.CurrencyPlinkoExp).amount;
        (_currentIndex, _currentPrizeSetIndex, _nextPrizeIndex) = (board.id, board.currentPrizeSet, board.nextPrizeIndex);
        (_currentUnlockReward, _willCompleteBoard) = (board.nextUnlockTransaction.rewards, won + held >= cost);
        return new()
        {
            TutorialDone = answer.tutorialDone,
            PlayableInterval = Phase(answer, NewPlinkoBaseDataOutput.Playable),
            TableRewards = answer.tableRewards,
            CurrentBoard = board,
            MaxBoardAmount = answer.maxBoardAmount,
            MaxPartialPlinkoPlay = EnergyForBall,
            WillCompleteBoard = _willCompleteBoard,
        };
    }

    static NewPlinkoInactiveData MapInactive(NewPlinkoBaseDataOutput answer)
    {
        if (answer.isEventReset)
            ServiceLocator.Analytics.SendEvent(
                MetagameTransaction.GetWith("currencies", 0, "reset", "plinko"), Feature.Plinko, answer.TransactionDelta);
        return new();
    }

    static DateTimeInterval Phase(NewPlinkoBaseDataOutput answer, string id) =>
        answer.schedulePhases.First(phase => phase.id == id).ToDateTimeInterval();
}
