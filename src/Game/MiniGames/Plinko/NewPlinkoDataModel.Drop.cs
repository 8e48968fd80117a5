using System.Globalization;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Store.Backend;
using R3;

namespace Harbinet.MiniGames;

public sealed partial class NewPlinkoDataModel
{
    readonly Subject<BaseAmount> OnPlinkoRewardWon = new();
    readonly Subject<Unit> OnCurrencyWon = new();
    NewPlinkoPlayDataOutput? _newDataAfterPlay;

    public Observable<Unit> ObservableCurrencyWon => OnCurrencyWon;

    /// <summary>Experience, championship points and pass stars, which the panel shows itself.</summary>
    public Observable<BaseAmount> ObservablePlinkoRewardWon => OnPlinkoRewardWon.DistinctUntilChanged(ReferenceEqualityComparer.Instance);

    /// <summary>Whether the last drop was paid. The ball falls meanwhile, and lies in its slot until this is known.</summary>
    public Task<bool> Answer { get; private set; } = Task.FromResult(false);

    public void Play() => Answer = Drop();

    /// <summary>Tells what the last ball has won, each kind once. The balances have it already.</summary>
    public void RedeemPrizes()
    {
        foreach (var amount in (_newDataAfterPlay?.rewards ?? []).AggregateAmounts())
            if (amount.id is Consts.CurrencyPlinkoExp or "league.coinPoint" or "currency.monthlyCoins")
            {
                Log.Info($"[PLINKO] WON PLINKO REWARD {amount}");
                OnPlinkoRewardWon.OnNext(amount);
            }
            else
            {
                Log.Info($"[PLINKO] WON CURRENCY {amount.id}");
                OnCurrencyWon.OnNext(Unit.Default);
            }
    }

    public void UpdateExpWon()
    {
        if (_newDataAfterPlay?.rewards.Any(static reward => reward.id == Consts.CurrencyPlinkoExp) == true)
            OnExpUpdated.OnNext(Unit.Default);
    }

    /// <summary>Goes on with the state after the last drop: at once, or when the chest of a completed board has been opened.</summary>
    public void UpdateDataAfterPlay()
    {
        if (_newDataAfterPlay is not { } answer)
            return;
        if (!_willCompleteBoard)
        {
            SetData(MapServerDataToClient(answer));
            return;
        }

        var next = answer.currentBoard.id;
        var chest = new ChestDataConfig
        {
            league = boardUiConfig.GetChestRedeemIndex(_currentIndex),
            animatorType = ChestBundleData.AnimatorType.Redeem, containerType = ContainerType.Chest,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ChestV2Context.SceneName, new ChestV2Context(chest, new PrizeContainer(_currentUnlockReward))
            {
                AfterRedeemDestSceneName = NewPlinkoPanelViewController.SceneName,
                AfterRedeemDestSceneContext = new NewPlinkoPanelSceneContext
                {
                    NewLevelIndex = next, IsNewLevel = next != _currentIndex, IsRestarting = next < _currentIndex,
                },
                RedeemAction = () => SetData(MapServerDataToClient(answer)),
            });
    }

    /// <summary>Nothing was paid, or nobody knows: the server is asked how things stand.</summary>
    public void GiveUpDrop()
    {
        _isPlaying.Value = false;
        OnExpUpdated.OnNext(Unit.Default);
        GetData().Invalidate();
    }

    async Task<bool> Drop()
    {
        // The last answer must never be shown for this drop.
        _newDataAfterPlay = null;
        var before = Balances.Of(Consts.CurrencyPlinkoExp);
        var board = _currentIndex;
        var slot = _nextPrizeIndex;
        var context = GetPlinkoCtx();
        try
        {
            _newDataAfterPlay = await Call<NewPlinkoPlayDataInput, NewPlinkoPlayDataOutput>();
        }
        catch (Exception error)
        {
            Log.Warning($"[PLINKO] The drop wasn't paid: {error.Message}");
            return false;
        }

        Report(_newDataAfterPlay, before, board, slot, context);
        return true;
    }

    static void Report(NewPlinkoPlayDataOutput answer, long before, int board, int slot, PlinkoCtx context)
    {
        Send(PlinkoPlay.Instance, context);
        var isSpent = Balances.Of(Consts.CurrencyPlinkoExp) < before;
        Send(PrizeRedeem.GetWith(slot.ToString(CultureInfo.InvariantCulture), "plinko"), context, isSpent ? null : answer.TransactionDelta);
        if (!isSpent)
            return;
        Send(PrizeRedeem.GetWith("board_complete", "plinko"), context, answer.TransactionDelta);
        Send(PlinkoCompleteboard.Instance, context);
        if (answer.currentBoard.id != board)
            Send(PlinkoUnlockboard.Instance, PlinkoCtx.GetWith(answer.currentBoard.id, answer.currentBoard.currentPrizeSet));

        static void Send<T>(T happened, params AnalyticsContext?[] contexts) where T : AnalyticsEvent =>
            ServiceLocator.Analytics.SendEvent(happened, Feature.Plinko, contexts);
    }
}
