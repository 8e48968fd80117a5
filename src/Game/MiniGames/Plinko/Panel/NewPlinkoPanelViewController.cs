using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using R3;

namespace Harbinet.MiniGames;

/// <summary>
/// The panel of the peg board. What a ball does, from the tap to its prize, is in <c>NewPlinkoPanelViewController.Drop.cs</c>.
/// </summary>
public sealed partial class NewPlinkoPanelViewController : PanelSceneController
{
    public const string SceneName = "NewPlinkoPanel";

    const string _plinkoTitleFormat = "plinko_board_title_{0}";
    const string _plinkoBoardProgressionKey = "plinko_board_progression";
    const string _newLevelKey = "plinko_new_level";
    const string _plinkoBallPurchasedFormat = "+{0}";

    public NewPlinkoDataModel newPlinkoDataModel = ServiceLocator.PlinkoDataModel;
    public TextLabel plinkoBallAmount = null!, plinkoBoardTitle = null!, plinkoBoardProgression = null!, plinkoBallPurchasedText = null!;
    public TextLabel newLevelText = null!, levelUnlockedText = null!;
    public Image plinkoBackground = null!;
    public PlaceBackdrop backdrop = null!;
    public NewPlinkoExpProgressBarController plinkoExpProgressScript = null!;
    public Button changePrizeButton = null!;

    /// <summary>A new board, and the first one again after the last.</summary>
    public StepSequencePlayer newLevelSequencer = null!, restartLevelSequencer = null!;

    /// <summary>In the order of the offers.</summary>
    public Element[] plinkoBallControllers =
        [.. Enumerable.Range(1, 4).Select(static heap => HeapPurchasableController.Build($"plinko/balls-{heap}", "shop_balls"))];

    /// <summary>Above the shop when the player has no ball.</summary>
    public Element noCurrencyContainer = Icon("plinko/event", 330).At(new Vector2(0.5f));

    CompositeDisposable _disposable = [];
    IDisposable? _buyCurrencySubscription;
    readonly Subject<long> _purchasedPlinkoPlay = new();
    bool _willCompleteBoard;
    int _nextPrizeIndex;

    public NewPlinkoBoardUIConfig plinkoBoardUIConfig => newPlinkoDataModel.boardUiConfig;

    static INavigationSystem NavigationSystem => ServiceLocator.NavigationSystem;

    static CurrencyGainedAnimationsController CgaController => ServiceLocator.CgaController;

    static ICrossAnalytics? Analytics => ServiceLocator.Analytics as ICrossAnalytics;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not NewPlinkoPanelSceneContext { IsTold: false } context)
            return;
        context.IsTold = true;
        if (context.IsNewLevel)
        {
            newLevelText.Text = _newLevelKey.GetLocalization(context.NewLevelIndex + 1);
            levelUnlockedText.Text = TitleOf(context.NewLevelIndex);
            (context.IsRestarting ? restartLevelSequencer : newLevelSequencer).Play();
        }
        else if (context.PurchasedBall >= 1)
        {
            plinkoBallPurchasedText.Text = string.Format(_plinkoBallPurchasedFormat, context.PurchasedBall);
            flights.Fly("icons/plinko-ball", Transform.Position,
                plinkoBallAmount.Transform.Position, context.PurchasedBall, SoundId.plinkoExtraCurrency);
            Pop(plinkoBallPurchasedText.SceneObject);
            _purchasedPlinkoPlay.OnNext(context.PurchasedBall);
        }
    }

    /// <summary>What lies over the board is the player's to close first.</summary>
    public async Task FinishOnceOnTop()
    {
        await Frames.Until(() => SceneManager.ActiveScene == SceneObject.Scene, this);
        newPlinkoDataModel.OnPlinkoEventFinished();
    }

    /// <summary>Bought balls are counted up a little later.</summary>
    public void SetupPlinkoBallAmount(long amount, long purchasedAmount)
    {
        if (purchasedAmount < 1)
        {
            if (!Tweens.IsTweening(plinkoBallAmount))
                plinkoBallAmount.Text = CoreEngineFormatter.FormatNumber(amount);
            return;
        }

        Tweens.Kill(plinkoBallAmount);
        plinkoBallAmount.Text = CoreEngineFormatter.FormatNumber(amount - purchasedAmount);
        plinkoBallAmount.TweenNumber(amount - purchasedAmount, amount, 0.5, CoreEngineFormatter.FormatNumber)
            .SetDelay(2).SetTarget(plinkoBallAmount);
    }

    public void NavigateToCurrencyPopup() => NavigateToPlinkoBallPurchasePopup(null);

    public void NavigateToInfoPopup() => NavigationSystem.EnqueueNavigation(NewPlinkoInfoScene.SceneName);

    public void StartTutorial()
    {
        NavigateToInfoPopup();
        newPlinkoDataModel.SetTutorialDoneRpc();
    }

    public void OnVideoStart() => Analytics?.RegisterContext(newPlinkoDataModel.GetPlinkoCtx);

    public void OnVideoCompleted()
    {
        newPlinkoDataModel.ChangePrizesRpc();
        Analytics?.UnregisterContext<PlinkoCtx>();
    }

    public void OnVideoError() => Analytics?.UnregisterContext<PlinkoCtx>();

    protected override void OnEnable()
    {
        base.OnEnable();
        SetBallOffPosition();
        SetStartsInteractable(true);
        var model = newPlinkoDataModel;
        var playable = model.PlinkoData.OfType<INewPlinkoClientData, NewPlinkoPlayableData>();
        _disposable =
        [
            model.ObservePlinkoBallCurrency.DistinctUntilChanged().Subscribe(amount => SetupPlinkoBallAmount(amount, 0)),
            _purchasedPlinkoPlay.Subscribe(purchased => SetupPlinkoBallAmount(Balances.Of(Consts.CurrencyPlinkoPlay), purchased)),
            model.ObserveIsPlaying.DistinctUntilChanged().Subscribe(isPlaying =>
            {
                hand.SetActive(!isPlaying);
                changePrizeButton.Interactable = !isPlaying;
            }),
            playable.Select(static data => (data.CurrentBoard, data.MaxBoardAmount, data.TutorialDone, data.WillCompleteBoard))
                .DistinctUntilChanged().Subscribe(now =>
                {
                    FillBoardGraphic(now.CurrentBoard.ID, now.MaxBoardAmount).Forget();
                    _willCompleteBoard = now.WillCompleteBoard;
                    if (!now.TutorialDone)
                        StartTutorial();
                }),
            playable.Subscribe(data => _nextPrizeIndex = data.CurrentBoard.nextPrizeIndex),
            // Whoever comes back from a chest or the store may find the event over.
            model.PlinkoData.Where(static data => data is not NewPlinkoPlayableData).Subscribe(_ => LeaveOnceOnTop()),
            model.ObservableCurrencyWon.Subscribe(_ => CgaController.Wait = _willCompleteBoard),
            model.ObservablePlinkoRewardWon.Subscribe(reward => OnPlinkoRewardWon(reward, _nextPrizeIndex)),
        ];
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (World.IsQuitting)
            return;
        AbandonDrop();
        _disposable.Dispose();
        _buyCurrencySubscription?.Dispose();
    }

    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        if (IsDestroyed || newScene != SceneObject.Scene)
            return;
        Analytics?.UnregisterContext<PlinkoCtx>();
        _buyCurrencySubscription?.Dispose();
    }

    static string TitleOf(int board) => string.Format(_plinkoTitleFormat, board).GetLocalization();

    static void Pop(SceneObject shown)
    {
        shown.SetActive(true);
        Tweens.Kill(shown.Transform);
        shown.Transform.LocalScale = new Vector3(0, 0, 1);
        new Sequence().Append(shown.Transform.TweenScale(1, 0.3).SetEase(Ease.OutBack)).AppendInterval(2)
            .Append(shown.Transform.TweenScale(0, 0.2)).AppendCallback(() => shown.SetActive(false)).SetTarget(shown.Transform);
    }

    void NavigateToPlinkoBallPurchasePopup(Element? customTemplate)
    {
        Analytics?.RegisterContext(newPlinkoDataModel.GetPlinkoCtx);
        _buyCurrencySubscription?.Dispose();
        _buyCurrencySubscription = newPlinkoDataModel.PlinkoData
            .CombineLatest(newPlinkoDataModel.ObservePlinkoPurchasables, static (data, offers) => (data, offers)).Take(1)
            .Subscribe(now =>
            {
                if (now.data is not NewPlinkoPlayableData playable)
                    return;
                NavigationSystem.EnqueueNavigation(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
                {
                    PurchasableAndSpriteArray = [.. now.offers.Zip(plinkoBallControllers)],
                    EventExpirationDate = playable.PlayableInterval.To,
                    LocalizedTitle = "plinko_buy_currency_title".GetLocalization(),
                    LocalizedBody = customTemplate is null ? null : "shop_no_balls".GetLocalization(),
                    LocalizedFooter = "plinko_reset_info".GetLocalization(),
                    AfterPurchaseNavigationSceneName = SceneName,
                    Feature = Feature.Plinko,
                    CustomTemplate = customTemplate,
                });
            }, static error => Log.Warning($"[PLINKO] No balls are on sale: {error.Message}"), static _ => { });
    }

    async Task FillBoardGraphic(int currentBoardID, int maxBoardAmount)
    {
        // A panel that opens with the banner has no other board to show meanwhile.
        if (plinkoBoardTitle.Text.Length > 0 && newLevelSequencer.Current is { IsPlaying: true } banner)
            await banner.ToTask();
        if (!this.IsPresent())
            return;
        plinkoBoardTitle.Text = TitleOf(currentBoardID);
        plinkoBoardProgression.Text = _plinkoBoardProgressionKey.GetLocalization(currentBoardID + 1, maxBoardAmount);
        if (plinkoBoardUIConfig.GetBoardBackground(currentBoardID) is not { } place || place == plinkoBackground.Sprite)
            return;
        plinkoBackground.Sprite = place;
        backdrop.Show(place);
        plinkoBoardTitle.Transform.TweenPunchScale(new Vector3(0.08f), 0.3, vibrations: 0, elasticity: 0);
    }
}
