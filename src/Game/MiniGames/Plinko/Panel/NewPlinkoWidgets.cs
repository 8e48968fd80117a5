using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Store.Backend;
using R3;

namespace Harbinet.MiniGames;

/// <summary>A part of the plinko panel that follows the running event.</summary>
public abstract class NewPlinkoWidget : Component
{
    public NewPlinkoDataModel newPlinkoDataModel = ServiceLocator.PlinkoDataModel;

    IDisposable? _disposable;

    protected Observable<NewPlinkoPlayableData> Playable =>
        newPlinkoDataModel.PlinkoData.OfType<INewPlinkoClientData, NewPlinkoPlayableData>();

    protected abstract IDisposable Follow();

    protected override void OnEnable() => _disposable = Follow();

    protected override void OnDisable() => _disposable?.Dispose();
}

/// <summary>The experience of the board, and the chest that it opens.</summary>
public sealed class NewPlinkoExpProgressBarController : NewPlinkoWidget
{
    const string _plinkoExpTextPattern = "{0}/{1}";
    const string _plinkoPrizeKey = "plinko_chest_prize";
    const double Seconds = 0.25;

    public BarFillerV2 plinkoExpProgressBar = null!;
    public TextLabel plinkoPrizeText = null!;
    public Image plinkoChest = null!;
    PrizeContainer? _currentPrizes;

    public NewPlinkoBoardUIConfig newPlinkoBoardUIConfig => newPlinkoDataModel.boardUiConfig;

    public void FillGraphic(long currentExpAmount, PlinkoBoard currentBoard)
    {
        plinkoExpProgressBar.TextFormat = _plinkoExpTextPattern;
        plinkoExpProgressBar.MaxValue = currentBoard.nextUnlockTransaction.costs.GetAmount(Consts.CurrencyPlinkoExp);
        plinkoChest.Sprite = newPlinkoBoardUIConfig.GetBoardChest(currentBoard.ID);
        Move(currentExpAmount, 0);
        _currentPrizes = new(currentBoard.nextUnlockTransaction.rewards);
        plinkoPrizeText.SceneObject.SetActive(currentBoard.nextUnlockTransaction.ID != -1);
        plinkoPrizeText.Text = _plinkoPrizeKey.GetLocalization(currentBoard.nextUnlockTransaction.ID + 1);
    }

    /// <summary>The last ball has filled it.</summary>
    public void CompleteProgress(float delay) => Move(plinkoExpProgressBar.MaxValue, delay);

    public void OnChestClick() => BalloonManager.Show(new(plinkoChest.Transform, _currentPrizes)
    {
        Orientation = Orientation.Down, Offset = new(0, -75), ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
    });

    protected override IDisposable Follow() => Playable.Select(static data => data.CurrentBoard)
        .CombineLatest(newPlinkoDataModel.ObservePlinkoExpCurrency, static (board, exp) => (board, exp))
        .DistinctUntilChanged()
        .Subscribe(now => FillGraphic(now.exp, now.board));

    void Move(float value, double delay)
    {
        Tweens.Kill(plinkoExpProgressBar);
        Tweens.To(() => plinkoExpProgressBar.CurrentValue, now => plinkoExpProgressBar.CurrentValue = now, value, Seconds)
            .SetEase(Ease.InOutQuad).SetDelay(delay).SetTarget(plinkoExpProgressBar);
    }
}

/// <summary>The energy: pieces of the next ball.</summary>
public sealed class NewPlinkoEnergyProgressBarController : NewPlinkoWidget
{
    const string _plinkoPartialTextFormat = "{0}/{1}";

    public BarFillerV2 plinkoPartialProgressBar = null!;

    public void SetProgressBar(long currentPartialAmount, long maxPartialAmount)
    {
        plinkoPartialProgressBar.TextFormat = _plinkoPartialTextFormat;
        plinkoPartialProgressBar.MaxValue = maxPartialAmount;
        plinkoPartialProgressBar.UnitPerSecondSpeed = maxPartialAmount * 2;
        plinkoPartialProgressBar.Target = currentPartialAmount;
        plinkoPartialProgressBar.UpdateGraphic();
    }

    protected override IDisposable Follow() => Playable.Select(static data => data.MaxPartialPlinkoPlay)
        .CombineLatest(newPlinkoDataModel.ObservePartialPlinkoBallCurrency, static (most, held) => (most, held))
        .Subscribe(now => SetProgressBar(now.held, now.most));
}

/// <summary>The slots under the board.</summary>
public sealed class NewPlinkoPrizesContainer : NewPlinkoWidget
{
    public Element plinkoPrizeTemplate = NewPlinkoPrizeController.Build();
    public float prizeSpace = 176;
    public Button changePrizeButton = null!;

    readonly List<NewPlinkoPrizeController> _prizesController = [];

    /// <summary>By slot. They are there before the first prizes come.</summary>
    public IReadOnlyList<NewPlinkoPrizeController> Slots => _prizesController;

    public void SetupGraphics(PlinkoPrize[] prizes, int nextPrizeIndex)
    {
        if (_prizesController.Count == 0)
            SetupPlinkoPrizes(prizes, nextPrizeIndex);
        else
            UpdatePlinkoPrizes(prizes, nextPrizeIndex);
    }

    public void SetupPlinkoPrizes(PlinkoPrize[] prizes, int nextPrizeIndex)
    {
        for (var slot = 0; slot < prizes.Length; slot++)
        {
            var built = plinkoPrizeTemplate(Transform);
            built.RectTransform!.AnchoredPosition += new Vector2(prizeSpace * slot - 2 * prizeSpace, 0);
            _prizesController.Add(built.GetComponent<NewPlinkoPrizeController>()!);
        }

        UpdatePlinkoPrizes(prizes, nextPrizeIndex);
    }

    public void UpdatePlinkoPrizes(PlinkoPrize[] prizes, int nextPrizeIndex)
    {
        foreach (var (slot, (view, prize)) in _prizesController.Zip(prizes).Index())
            view.SetupGraphics(prize, slot == nextPrizeIndex);
    }

    public void InvalidatePreviousPrize() => _prizesController.ForEach(static prize => prize.InvalidatePreviousPrize());

    protected override IDisposable Follow() => Playable.Select(static data => (data.CurrentBoard.prizes, data.CurrentBoard.nextPrizeIndex))
        .DistinctUntilChanged()
        .Subscribe(now => SetupGraphics(now.prizes, now.nextPrizeIndex));

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(changePrizeButton.OnClick, InvalidatePreviousPrize);
    }
}

public sealed class NewPlinkoTimerController : NewPlinkoWidget
{
    public TimerController timerController = null!;
    public TextLabel timerText = null!;

    public void SetupTimer(DateTime endDate)
    {
        timerController.Initialize(endDate, reset: true);
        timerController.StartTimer(timerText);
    }

    protected override IDisposable Follow() =>
        Playable.Select(static data => data.PlayableInterval.To).DistinctUntilChanged().Subscribe(SetupTimer);
}
