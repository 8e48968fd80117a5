using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.MiniGames;

/// <summary>Plays red or black. The game draws the cards itself; the server is told when one begins and how it ended, and pays.</summary>
public sealed class RedOrBlackController : PanelSceneController
{
    public const string SceneName = "RedOrBlackPanel";

    const int MostHints = 3;

    /// <summary>After a right guess the next card lies there at once, and a double click would play it too.</summary>
    const double PauseBetweenClicks = 0.4;

    static readonly string TutorialShown = Preferences.Everywhere("BlackOrRedPersistentDataTutorialShowed"),
        HintShown = Preferences.Everywhere("redOrBlack_getPrizeComic");

    static readonly Color Idle = Color.Hex("8FA0B4");

    public Transform cardSocket = null!, redSocket = null!, blackSocket = null!, dialogs = null!;
    public RedOrBlackTarget[] targets = [];
    public TextLabel redCardsCont = null!, blackCardsCont = null!, buyText = null!, getPrizeComicText = null!;
    public SceneObject buyButton = null!, getPrizeButton = null!, getPrizeComic = null!, dragHint = null!, hand = null!;
    public Image table = null!, neonSign = null!;

    /// <summary>From the lowest prize to the highest.</summary>
    public PrizeWindow[] windows = new PrizeWindow[RedOrBlackGame.maxScore];
    public NeonHeartController[] heartController = new NeonHeartController[RedOrBlackGame.maxLifes];
    public Firework[] fireworks = [];
    public PurchaseButtonV2 purchaseStartMatch = null!, purchaseMatch = null!;

    readonly List<CardEventHandlerRedOrBlack> _cards = [];
    RedOrBlackGame? game;
    Routine? handAnimationRoutine;
    Popup? endMatchPopup;

    /// <summary>Where the hand that shows how to play begins, over the deck.</summary>
    Vector2 handPlace;

    /// <summary>Whether the running game was paid; nothing while that isn't known.</summary>
    bool? isPaid;
    bool inGame, isStarted;
    double chosenAt = double.NegativeInfinity;

    static BlackOrRedHelper Helper => BlackOrRedHelper.Instance;

    static int Grade => ServiceLocator.RuzuraDeze?.Grade ?? 0;

    static BlackOrRedPrizeMap Rules => ServiceLocator.MainConfig.blackOrRedPrizes;

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(Helper.onMatchNumberChange, ButtonActivator);
        EventSystem.PointerPressed += OnPointerPressed;
        if (!isStarted)
            Prepare();
        if (endMatchPopup is not { IsOpen: true } && !inGame)
        {
            ButtonActivator(Helper.OwnedInitialMatches);
            if (Helper.OwnedInitialMatches > 0)
                Tweens.Call(0.5, () => StartRound(reset: true)).SetTarget(this);
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        EventSystem.PointerPressed -= OnPointerPressed;
        Tweens.Kill(this);
    }

    public void BuyMatch()
    {
        if (purchaseMatch.Purchasable is { } match && !FundsController.ShouldShowNotEnoughCurrenciesPopup(
                "Buy BoR Match", match.Costs, showToast: true, SceneName, OfferCtx.GetWith(match.id)))
            purchaseMatch.Purchase();
    }

    public void StartMatch(TransactionResult result)
    {
        Helper.UpdateOwnedMatches(result, start: false);
        StartRound(reset: true);
    }

    public void UpdateOwnedMatches(TransactionResult result) => Helper.UpdateOwnedMatches(result, start: true);

    /// <summary>A click on a colour sends the card there.</summary>
    public void Choose(RedOrBlackTarget target)
    {
        if (Time.RealtimeSinceStartup - chosenAt < PauseBetweenClicks
            || _cards.Find(static card => card.IsPresent() && card.Enabled) is not { } card)
            return;
        chosenAt = Time.RealtimeSinceStartup;
        card.PutOn(target);
    }

    /// <summary>Takes what has been won so far. After the last guess there is nothing left to take.</summary>
    public void OnRetirerPressed()
    {
        if (inGame && game is { IsOver: false, Score: >= 0 })
            EndMatchWithDelay();
    }

    public void HideEndMatchPopup()
    {
        endMatchPopup?.Close();
        endMatchPopup = null;
        Reset();
        if (Helper.OwnedInitialMatches < 1)
            ButtonActivator(0);
        else
            StartRound(reset: false);
    }

    void Prepare()
    {
        (isStarted, handPlace) = (true, hand.RectTransform!.AnchoredPosition);
        if (!Preferences.HasKey(TutorialShown))
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation(RedOrBlackInfoScene.SceneName);
            Preferences.SetInt(TutorialShown, 2);
        }

        FillBuildingPrizes(Grade);
        purchaseMatch.OnPurchasableUpdated += _ => WritePrice();
        (purchaseStartMatch.PurchasableId, purchaseMatch.PurchasableId) = (Rules.borStartMatchPurchasableId, Rules.borPurchasableId);
        purchaseMatch.OnPurchaseSuccess += StartMatch;
        purchaseStartMatch.OnPurchaseSuccess += UpdateOwnedMatches;
        purchaseStartMatch.OnPurchaseSuccess += _ =>
        {
            isPaid = true;
            ServiceLocator.RedOrBlackHandIn.MakeRoom();
        };
        purchaseStartMatch.OnPurchaseFail += _ => isPaid = false;
        Reset();
    }

    void FillBuildingPrizes(int division)
    {
        foreach (var (step, window) in windows.Index())
            window.prize.Text = $"<sprite=0> {CoreEngineFormatter.FormatNumber(Helper.DivisionStepCoinsPrize(division, step + 1))}";
    }

    /// <summary>The table of a player who can play, or the grey one with the way to buy a game.</summary>
    void ButtonActivator(long owned)
    {
        var canPlay = owned > 0 || inGame;
        Pop(buyButton, !canPlay);
        table.Color = canPlay ? Color.White : Idle;
        neonSign.Sprite = Sprites.Get(canPlay ? "red-or-black/sign" : "red-or-black/sign-off");
        if (!canPlay)
            WritePrice();
        dragHint.SetActive(canPlay && !getPrizeButton.ActiveSelf);
    }

    /// <summary>The helper asked for the price when the game came up, perhaps in vain; the seller asks again.</summary>
    void WritePrice() =>
        buyText.Text =
            "redorblack_compra".GetLocalization(purchaseMatch.Purchasable is { Costs: [var cost, ..] } ? cost.amount : Helper.TokenCost);

    void StartRound(bool reset)
    {
        if (inGame)
            return;
        inGame = true;
        if (reset || game is null)
            Reset();
        ButtonActivator(Helper.OwnedInitialMatches);
        PlaceCard();
        handAnimationRoutine = StartRoutine(HintDrag());
        ServiceLocator.AnalyticsWrapper.MiniGameStart("bor");
    }

    void Reset()
    {
        (game, isPaid) = (new(Helper.WinProbability), null);
        Array.ForEach(heartController, static heart => heart.TurnOn());
        Array.ForEach(windows, static window => window.IsLit = false);
        redSocket.Clear();
        blackSocket.Clear();
        Pop(getPrizeButton, false);
        Pop(getPrizeComic, false);
        WriteCounts();
    }

    void PlaceCard()
    {
        var card = CardEventHandlerRedOrBlack.Build().At(new Vector2(0.5f))(cardSocket).GetComponent<CardEventHandlerRedOrBlack>()!;
        (card.targets, card.OnReleased) = (targets, CardReleased);
        card.Transform.LocalScale = new Vector3(0.9f, 0.9f, 1);
        card.Transform.TweenScale(1, 0.2).SetEase(Ease.OutBack);
        _cards.Add(card);
    }

    void CardReleased(CardEventHandlerRedOrBlack card, int seed)
    {
        StopHand();
        if (game is not { IsOver: false } running || !inGame)
            return;
        if (running is { Score: 0, Lifes: RedOrBlackGame.maxLifes })
            PayStart().Forget();
        var (step, isRed) = (running.Score, seed == 1);
        var (isRight, drawn) = running.Guess(isRed);
        if (isRight)
        {
            card.Pile = isRed ? redSocket : blackSocket;
            card.Reveal(drawn);
            CardCorrectAnimation(step);
            Next();
            return;
        }

        _cards.Remove(card);
        // The last life is gone with the guess, not with the card.
        if (running.IsLost)
            Pop(getPrizeButton, false);
        card.Reveal(drawn, () => card.Hide(Next));
        heartController[running.Lifes].TurnOff();
        Blink("red-or-black/sign-off", 2);
    }

    /// <summary>The outcome doesn't wait for it; the prize does.</summary>
    async Task PayStart()
    {
        try
        {
            await ServiceLocator.RedOrBlackHandIn.Settle();
        }
        catch (Exception error)
        {
            Log.Info($"[BoR] The former game is still open, so this one isn't paid: {error.Message}");
            isPaid = false;
            return;
        }

        // The panel asked what it costs as it came, perhaps in vain.
        var start = purchaseStartMatch.PurchaseOperation!;
        if (start.PurchasableInstance is null)
            await start.UpdatePurchasableAsync(Rules.borStartMatchPurchasableId);
        start.PurchaseTask().Forget();
        ServiceLocator.AnalyticsWrapper.MetaGamePlay("black_or_red");
    }

    void CardCorrectAnimation(int step)
    {
        windows[step].Light();
        Blink("red-or-black/sign-win", 3);
        if (step == RedOrBlackGame.maxScore - 1)
            return;
        Firework.Celebrate(fireworks, rings: step < 3 ? 2 : step < 5 ? 3 : step < 7 ? 4 : 5);
    }

    void Next()
    {
        if (!inGame || game is not { } running)
            return;
        WriteCounts();
        if (running.IsOver)
        {
            EndMatchWithDelay();
            return;
        }

        PlaceCard();
        if (running.Lifes != 1)
            return;
        Pop(getPrizeButton, true);
        dragHint.SetActive(false);
        getPrizeComicText.Text = $"{"redorblack_keep".GetLocalization()} <sprite=0> {CoreEngineFormatter.FormatNumber(PrizeNow)}";
        var shown = Preferences.GetInt(HintShown);
        if (shown >= MostHints)
            return;
        Pop(getPrizeComic, true);
        Preferences.SetInt(HintShown, shown + 1);
    }

    long PrizeNow => Helper.DivisionStepCoinsPrize(Grade, game is { IsLost: false } running ? running.Score : 0);

    void EndMatchWithDelay()
    {
        inGame = false;
        Pop(getPrizeButton, false);
        Pop(getPrizeComic, false);
        dragHint.SetActive(false);
        foreach (var (place, card) in _cards.Where(static card => card.IsPresent()).Index())
            card.Collect(cardSocket.Position, place * 0.1);
        _cards.Clear();
        EndMatch(game!, PrizeNow).Forget();
    }

    /// <summary>
    /// The result goes off at once, so that leaving the celebration costs nothing; the coins fly when the prize is shown.
    /// </summary>
    async Task EndMatch(RedOrBlackGame ended, long prize)
    {
        var (hold, isAnswered, isPrizePaid) = (ServiceLocator.CgaController.Hold(this), false, false);
        var reason = "redorblack_not_counted";
        Send().Forget();
        await Frames.Delay(0.5, this);
        if (ended.IsLost)
            FXController.Instance?.PlaySound(SoundId.matchLost);
        else
            await Celebrate();
        await Frames.Until(() => isAnswered, this);
        if (isPrizePaid)
            EndMatchPopup(ended, prize);
        else
        {
            ToastManager.ShowLocalized(reason, ToastType.Error);
            HideEndMatchPopup();
        }

        await Frames.Delay(0.35, this);
        hold.Release();

        async Task Send()
        {
            await Frames.Until(() => isPaid is not null);
            if (isPaid == false)
            {
                isAnswered = true;
                return;
            }

            Helper.EndMatch(ended.IsLost ? -ended.Score : ended.Score, grade =>
            {
                (isAnswered, isPrizePaid) = (true, true);
                if (this.IsPresent())
                    FillBuildingPrizes(grade);
            }, error =>
            {
                isAnswered = true;
                if (CallFailures.MayPass(error))
                    reason = "match_prize_late";
            });
        }
    }

    async Task Celebrate()
    {
        Blink("red-or-black/sign-win", 8);
        await Frames.Delay(0.8, this);
        FXController.Instance?.PlayMelody(SoundId.winningSound);
        Firework.Celebrate(fireworks, fireworks.Length);
        await Frames.Delay(3.3, this);
    }

    void EndMatchPopup(RedOrBlackGame ended, long prize)
    {
        table.Color = Idle;
        var key = ended.IsWon ? "win" : ended.IsLost ? "perso" : "ritira";
        endMatchPopup = Popup.Open(dialogs, "end", new Vector2(860, 900), PopupPanel(
            $"redorblack_title_{key}".GetLocalization(), null, ended.IsLost,
            ended.IsLost
                ? Area()
                : Picture("ui/rays", Color.Hex("FFD966").WithAlpha(0.5f)).Size(560, 560).At(new Vector2(0.5f, 1), 0, -330),
            Picture("store/coins-3").Size(400, 325).At(new Vector2(0.5f, 1), 0, -330),
            Text($"redorblack_subtitle_{key}".GetLocalization(), 36, Theme.Muted, wrap: true).Top(80, 540, 60),
            Text($"<sprite=0> +{CoreEngineFormatter.FormatNumber(prize)}", 64, Theme.Gain, FontWeight.ExtraBold)
                .Top(90, 624, 60).Named("prize").With<CurrencySource>(static source => source.type = Harbinet.Economy.CurrencyType.Coins),
            SunButton("continue".GetLocalization(), HideEndMatchPopup, size: Theme.MainButtonText)
                .Named("go on").Bottom(126, 50, 130)), HideEndMatchPopup);
    }

    void WriteCounts()
    {
        redCardsCont.Text = "redorblack_left".GetLocalization(game!.RedCards);
        blackCardsCont.Text = "redorblack_left".GetLocalization(game.BlackCards);
    }

    void Blink(string picture, int times)
    {
        Tweens.Kill(neonSign);
        var blink = new Sequence();
        for (var i = 0; i < times; i++)
            blink.AppendCallback(() => neonSign.Sprite = Sprites.Get(picture)).AppendInterval(0.14)
                .AppendCallback(() => neonSign.Sprite = Sprites.Get("red-or-black/sign")).AppendInterval(0.12);
        blink.SetTarget(neonSign);
    }

    static void Pop(SceneObject button, bool isShown)
    {
        if (button.ActiveSelf == isShown)
            return;
        Tweens.Kill(button.Transform);
        button.SetActive(isShown);
        button.Transform.LocalScale = Vector3.One;
        if (isShown)
            button.Transform.TweenPunchScale(new Vector3(0.12f, 0.12f, 0), 0.3, vibrations: 0, elasticity: 0);
    }

    /// <summary>From the deck to one of the colours.</summary>
    IEnumerator HintDrag()
    {
        yield return new WaitForSeconds(3);
        while (true)
        {
            var way = Chance.Shared.Next(2) == 0 ? -1 : 1;
            var rect = hand.RectTransform!;
            rect.AnchoredPosition = handPlace;
            hand.SetActive(true);
            rect.TweenAnchorPosition(handPlace + new Vector2(way * 290, 10), 1.1).SetEase(Ease.InOutSine)
                .OnComplete(() => hand.SetActive(false));
            yield return new WaitForSeconds(5);
        }
    }

    /// <summary>Whoever touches the table needs no hint. The rules over it are closed by a press, too.</summary>
    void OnPointerPressed(PointerEvent press)
    {
        if (SceneManager.ActiveScene == SceneObject.Scene)
            StopHand();
    }

    void StopHand()
    {
        handAnimationRoutine?.Stop();
        handAnimationRoutine = null;
        Tweens.Kill(hand.Transform);
        hand.SetActive(false);
    }
}
