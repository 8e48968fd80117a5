namespace Harbinet.Tournament;

/// <summary>The one card of a weekend with the time machine.</summary>
public sealed class TimeTournamentView : Component
{
    const float MotionTime = 0.45f;

    public TextLabel matchesPlayedText = null!, prizeText = null!, buttonText = null!, tournamentStartInText = null!;
    public BarFillerV2 matchesPlayed = null!;
    public TimerController timerController = null!;
    public SceneObject prizePanel = null!, buttonObj = null!;
    public CanvasGroup group = null!;

    TournamentManager tournamentManager = null!;
    Action? _refresh;
    bool isUnderWay;

    public static Element Build() => Driven<TimeTournamentView>(static card => Area(PaperPanel(
            Picture("ui/plate-dark").Top(430, 18, 18).With<Mask>().Containing(
                Picture("events/card-time-machine").Size(980, 490).At(new Vector2(0.5f)),
                WhiteText("tournament_time_machine".GetLocalization(), 50, align: TextAlignment.CapitalLeft).Size(400, 150)
                    .At(new Vector2(0, 0.5f), 250, 40).Do(static built => built.GetComponent<TextLabel>()!.Wrapping = true)),
            Text("tournament_time_machine_hint".GetLocalization(), 34, Theme.Muted, wrap: true).Top(110, 466, 60),
            Picture("ui/well-chosen").Size(440, 84).At(new Vector2(0.5f, 1), 0, -630).Containing(
                    Text("", 38, weight: FontWeight.ExtraBold).Fill(30, 0, 30, 0).Out<TextLabel>(text => card.prizeText = text))
                .Do(built => card.prizePanel = built),
            Text("tournament_starts_in".GetLocalization(), 38, weight: FontWeight.ExtraBold).Size(440, 84).At(new Vector2(0.5f, 1), 0, -630)
                .Out<TextLabel>(text => card.tournamentStartInText = text),
            ProgressBar(0).Top(44, 692, 160).Out<BarFillerV2>(bar => card.matchesPlayed = bar),
            Text("", Theme.BodyText, weight: FontWeight.ExtraBold).Top(44, 692, 160).Out<TextLabel>(text => card.matchesPlayedText = text),
            TimerPill(330).At(new Vector2(0.5f, 1), 0, -778).Out<TimerController>(timer => card.timerController = timer),
            SunButton("", card.OnButtonPressed).Named("play").Bottom(120, 38, 160)
                .Do(built => (card.buttonObj, card.buttonText) = (built, built.GetComponentInChildren<TextLabel>(includeInactive: true)!))))
        .With<CanvasGroup>(group => card.group = group)).Named("time machine");

    public void Init(TournamentManager tournamentManager, Action refresh)
    {
        (this.tournamentManager, _refresh) = (tournamentManager, refresh);
        var status = tournamentManager.Status;
        tournamentManager.CalcPrizes(SetVirtualGoodText, status == TournamentStatus.REDEEMED ? -tournamentManager.CumulativeMultiplier : 0);
        SetTimer();
        SetJoinButtonText();
        ActivateTournament();
        var played = status is TournamentStatus.REDEEMED or TournamentStatus.LOST ? 0 : tournamentManager.CurrentTurn;
        matchesPlayed.UpdateGraphic(played, tournamentManager.MaxNumofTurns - 1);
        matchesPlayedText.Text = $"{played} / {tournamentManager.MaxNumofTurns - 1}";
        EnterAnimation();
    }

    public void OnButtonPressed() => tournamentManager.Enter(isUnderWay);

    public void OnTournamentTimerEnd() => _refresh?.Invoke();

    public void SetTimer()
    {
        var (config, now) = (tournamentManager.Config, ServiceLocator.NowProvider.UtcNow);
        var play = config.CanPlay;
        timerController.OnEndTimer.RemoveAllListeners();
        if (!config.IsActive() && !config.IsVisible())
            return;
        timerController.preTimerSentence = now < play.From ? "tournament_starts_in" : "tournament_ends_in";
        timerController.CountDownTo(config.IsActive() ? play.To : now < play.To ? play.From : config.Visibility.To);
        timerController.OnEndTimer.AddListener(OnTournamentTimerEnd);
        var isOver = now >= play.To && tournamentManager.Status != TournamentStatus.WON;
        timerController.Transform.LocalScale = isOver ? Vector3.Zero : Vector3.One;
    }

    public void SetJoinButtonText()
    {
        isUnderWay = tournamentManager.IsUnderWay;
        buttonText.Text =
            (tournamentManager.IsWon ? "get_prize" : isUnderWay ? "tournament_continue" : "tournament_join").GetLocalization();
    }

    public void ActivateTournament()
    {
        var isActive = tournamentManager.Config.IsActive();
        Log.Info($"[Tournament] the time machine is active: {isActive}");
        var isComing = ServiceLocator.NowProvider.UtcNow < tournamentManager.Config.CanPlay.From;
        tournamentStartInText.SceneObject.SetActive(!isActive);
        tournamentStartInText.Text = (isComing ? "tournament_starts_in" : "tournament_concluded").GetLocalization();
        prizePanel.SetActive(isActive);
        buttonObj.SetActive(isActive || tournamentManager.Status == TournamentStatus.WON);
    }

    public void EnterAnimation()
    {
        Tweens.Kill(Transform);
        Tweens.Kill(group);
        (Transform.LocalScale, group.Alpha) = (new Vector3(0.3f, 0.3f, 1), 0.3f);
        Transform.TweenScale(1, MotionTime).SetEase(Ease.OutBack);
        group.TweenFade(1, MotionTime);
    }

    public void SetVirtualGoodText()
    {
        if (this.IsPresent())
            prizeText.Text = $"{"prize_colon".GetLocalization()}  "
                + $"<size=120%><sprite name=\"tokens\"></size> {CoreEngineFormatter.FormatNumber(tournamentManager.PrizeTokens)}  <size=120%><sprite name=\"chest\"></size>";
    }
}
