using Harbinet.Economy;

namespace Harbinet.Tournament;

/// <summary>The card of a tournament in the list: its cup, its prize, how far the player is, and the way in.</summary>
public sealed class TournamentView : Component
{
    const float MotionTime = 0.45f;

    public CanvasGroup canvasGroup = null!;
    public Image header = null!, chestImage = null!, buttonImage = null!;
    public TextLabel tournamentTitleText = null!, buttonText = null!, teamsText = null!, coinsText = null!,
        noteText = null!, turnText = null!;
    public SceneObject tournamentOn = null!, tournamentOff = null!, trophyGlow = null!, panelGlow = null!, turnBox = null!,
        note = null!, buttonObj = null!;
    public CupStand stand = null!;
    public BarFillerV2 turns = null!;
    public TimerController timerController = null!;
    public SlotNumberMachineController slotNumberMachineController = null!;
    public SpinningPrizeNumberController prizeController = null!;

    TournamentManager _tournamentManager = null!;
    Action? _refresh;
    bool isUnderWay;

    public static Element Build() => Driven<TournamentView>(static card => Area(
            Area(
                Around("ui/glow-key", 0.7f).Do(built => card.panelGlow = built),
                PaperPanel().Fill(0, 0, 0, 26),
                Picture("tournament/header-silver").Top(120).Containing(
                    Text("", 36, weight: FontWeight.ExtraBold).Fill(72, 18, 72, 8).Out<TextLabel>(text => card.tournamentTitleText = text)
                ).Out<Image>(image => card.header = image),
                Well(
                    Picture("ui/glow").Size(330, 330).At(new Vector2(0.27f, 0), 0, 170).Do(built => card.trophyGlow = built),
                    CupStand.Build(176).At(new Vector2(0.27f, 0), 0, 96).Out<CupStand>(stand => card.stand = stand),
                    Icon("chests/silver", 170).At(new Vector2(0.73f, 0), 0, 172)
                        .Out<Image>(image => (card.chestImage, image.PreserveAspect) = (image, true)),
                    Text("", 34, weight: FontWeight.ExtraBold).Size(210, 50).At(new Vector2(0.73f, 0), 0, 42)
                        .Out<TextLabel>(text => card.coinsText = text)
                ).Top(306, 136, 33),
                Text("tournament_prize".GetLocalization(), Theme.BodyText, Theme.Muted).Top(40, 452, 40),
                SlotNumberMachineController.Build().At(new Vector2(0.5f, 1), 0, -554)
                    .Do(built => (card.slotNumberMachineController, card.prizeController) =
                        (built.GetComponent<SlotNumberMachineController>()!,
                            built.GetComponentInChildren<SpinningPrizeNumberController>(includeInactive: true)!)),
                Area(
                    Text("tournament_rounds_won".GetLocalization(), Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalLeft)
                        .Top(40).Fill(0, 56, 170, 0),
                    Text("", Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalRight)
                        .Fill(230, 56, 0, 0).Out<TextLabel>(text => card.teamsText = text),
                    ProgressBar(0).Bottom(42).Out<BarFillerV2>(bar => card.turns = bar),
                    Text("", Theme.BodyText, weight: FontWeight.ExtraBold).Bottom(42).Out<TextLabel>(text => card.turnText = text)
                ).Top(96, 630, 38).Do(built => card.turnBox = built),
                Text("", 34, weight: FontWeight.ExtraBold, wrap: true).Top(96, 630, 38)
                    .Do(built => (card.note, card.noteText) = (built, built.GetComponent<TextLabel>()!)),
                TimerPill(330).At(new Vector2(0.5f, 1), 0, -768).Out<TimerController>(timer => card.timerController = timer),
                SunButton("", card.OnButtonPressed).Named("play").Bottom(112, 46, 34).Do(built =>
                {
                    card.buttonObj = built;
                    card.buttonText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                    card.buttonImage = built.GetComponentInChildren<Image>(includeInactive: true)!;
                })
            ).Do(built => card.tournamentOn = built),
            Area(
                PaperPanel().Fill(0, 0, 0, 26),
                Icon("tournament/cup-unknown", 300).At(new Vector2(0.5f), 0, -40, new Vector2(0.5f))
            ).Do(built => card.tournamentOff = built))
        .With<CanvasGroup>(group => card.canvasGroup = group));

    public void Init(TournamentManager tournamentManager, Action refresh)
    {
        (_tournamentManager, _refresh) = (tournamentManager, refresh);
        tournamentOn.SetActive(true);
        tournamentOff.SetActive(false);
        var (config, status, isGold) = (tournamentManager.Config, tournamentManager.Status, tournamentManager.Config.IsGold());
        buttonObj.Name = isGold ? "play gold" : "play silver";
        tournamentTitleText.Text = config.Title;
        header.Sprite = Sprites.Get(isGold ? "tournament/header-gold" : "tournament/header-silver");
        chestImage.Sprite = ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, isGold ? 3 : 2, ChestBundleType.Division);
        teamsText.Text = "tournament_teams".GetLocalization(config.Players);
        slotNumberMachineController.Init(isGold, 0, 0, 1, 1);
        tournamentManager.CalcPrizes(ShowPrize, status == TournamentStatus.REDEEMED ? -tournamentManager.CumulativeMultiplier : 0);

        var (now, play) = (ServiceLocator.NowProvider.UtcNow, config.CanPlay);
        var (hasStarted, isActive, isWon) = (play.From <= now, config.IsActive(), tournamentManager.IsWon);
        stand.Show(config.TrophyId, config.Stars, isWon: hasStarted);
        trophyGlow.SetActive(isGold || !hasStarted);
        panelGlow.SetActive(isGold);
        ShowProgress(isActive && !isWon, isWon, hasStarted);
        buttonObj.SetActive(isActive || (status == TournamentStatus.WON && config.IsVisible()));
        isUnderWay = tournamentManager.IsUnderWay;
        buttonText.Text = (isWon ? "get_prize" : isUnderWay ? "tournament_continue" : "tournament_join").GetLocalization();
        timerController.preTimerSentence = hasStarted ? "tournament_ends_in" : "tournament_starts_in";
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.CountDownTo(!hasStarted ? play.From : isActive ? play.To : config.Visibility.To);
        timerController.OnEndTimer.AddListener(OnEndTimer);
        // Once play is over, only a prize that waits has an end worth telling.
        timerController.Transform.LocalScale = hasStarted && !isActive && !isWon ? Vector3.Zero : Vector3.One;
        Enter();
    }

    /// <summary>An empty place.</summary>
    public void Off()
    {
        tournamentOn.SetActive(false);
        tournamentOff.SetActive(true);
    }

    public void OnButtonPressed() => _tournamentManager.Enter(isUnderWay);

    public void OnEndTimer() => _refresh?.Invoke();

    void ShowProgress(bool isPlayable, bool isWon, bool hasStarted)
    {
        turnBox.SetActive(isPlayable || !hasStarted);
        note.SetActive(isWon || (hasStarted && !isPlayable));
        noteText.Text = (isWon ? "tournament_concluded_won" : "tournament_concluded").GetLocalization();
        noteText.Color = isWon ? Theme.Gain : Theme.Muted;
        var (won, rounds) = (_tournamentManager.IsUnderWay ? _tournamentManager.CurrentTurn : 0, _tournamentManager.MaxNumOfMatches);
        turns.UpdateGraphic(won, rounds);
        turnText.Text = $"{won} / {rounds}";
    }

    void ShowPrize()
    {
        if (IsDestroyed)
            return;
        prizeController.SpinAnimationToNumber(_tournamentManager.PrizeTokens, 3, 0.5f);
        coinsText.Text = $"<sprite name=\"coins\"> {FoundationEngine.CoreEngineFormatter.FormatNumber(_tournamentManager.PrizeCoins)}";
    }

    void Enter()
    {
        Tweens.Kill(Transform);
        Tweens.Kill(canvasGroup);
        (Transform.LocalScale, canvasGroup.Alpha) = (new Vector3(0.3f, 0.3f, 1), 0.3f);
        Transform.TweenScale(1, MotionTime).SetEase(Ease.OutBack);
        canvasGroup.TweenFade(1, MotionTime);
        stand.PopIn(delay: 0.3);
    }
}

static class TournamentEntrance
{
    /// <summary>Opens the bracket, after a new subscription if the player isn't in it or has lost.</summary>
    /// <param name="isUnderWay">The player was told so. A defeat that has come to light since is told in the bracket.</param>
    public static void Enter(this TournamentManager tournament, bool isUnderWay)
    {
        if (tournament.NeedsSubscription && !isUnderWay)
            tournament.Subscribe(Open);
        else
            Open();

        void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(tournament.GetTournamentGraphScene(), tournament.SceneContext);
    }
}
