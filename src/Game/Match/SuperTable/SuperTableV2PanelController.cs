using System.Collections;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Zivazo.InsufficientFunds;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace Zivazo;

/// <summary>Shows the ladder with the victories that are new since the last visit, and starts a match or collects a prize.</summary>
public sealed class SuperTableV2PanelController : PanelSceneController
{
    public const string SceneName = "SuperTableV2Panel";

    const int ChestLeague = 3;

    public SuperTableMultipleBar bar = null!;
    public LayoutElement barRoom = null!;
    public ScrollRect scroll = null!;
    public CanvasGroup barRaycastCanvasGroup = null!;
    public TimerController timerController = null!;
    public FilterChecksController modeFilter = null!;
    public SuperTableBaloonFiller prizeBalloon = null!;
    public TextLabel coinWinText = null!, missingVictoriesText = null!, progressText = null!;
    public TextLabel betAmountText = null!, prizeAmountText = null!, buttonText = null!;
    public Transform gemTemplate = null!, gemBarSocket = null!;
    public AuthorityRunner panelEnterAuthorityRunner = null!;

    SuperTableBarFiller gemBar = null!;

    static SuperTableDataGetter Ladder => ServiceLocator.SuperTableDataGetter;

    static SuperTableStep? RedeemableStep => Array.Find(Ladder.Steps, step => step.isRedeamable);

    /// <summary>The points that the player has seen in the ladder.</summary>
    static string SeenKey => $"[SuperTable]{Ladder.CurrentMode}Victories";

    public void OnMainButtonPressed()
    {
        if (PrizeClaim.IsUnderWay(this))
            return;
        if (RedeemableStep is not null)
        {
            RedeemPrize();
            return;
        }

        if (!Ladder.IsActive || Ladder.Table is not { } table || FundsController.ShouldShowNotEnoughCurrenciesPopup(table, SceneName))
            return;
        ServiceLocator.AnalyticsWrapper.SuperTableMatchStart();
        var waitingRoom = new WaitingRoomSceneContext(isChooseTableMatch: false) { GameTable = table, matchType = MatchType.SUPERV2 };
        ServiceLocator.NavigationSystem.NavigateImmediate(WaitingRoomPanelSceneController.SceneName, waitingRoom);
    }

    protected override void OnStart()
    {
        timerController.OnEndTimer.AddListener(() => BeginNextLadder().Forget());
        modeFilter.FiltersChanged += (_, _) => UpdatePanelGraphics();
        if (Ladder.IsDirty)
            Ladder.Reload(UpdatePanelGraphics, failed: UpdatePanelGraphics);
        else
            UpdatePanelGraphics();
    }

    /// <summary>The next ladder follows at once, and is what the player wants to see then.</summary>
    async Task BeginNextLadder()
    {
        var hadPrize = RedeemableStep is not null;
        // The game's clock may run a moment ahead of the server's, which then still answers the former ladder.
        await Frames.Delay(1, this);
        Ladder.ReloadData(_ =>
        {
            UpdatePanelGraphics();
            if (hadPrize && RedeemableStep is null && !IsDestroyed)
                ToastManager.ShowLocalized("prize_not_waiting", ToastType.Info);
        }, showBlackOverlay: false, _ => UpdatePanelGraphics());
    }

    void UpdatePanelGraphics()
    {
        if (IsDestroyed)
            return;
        if (!Ladder.IsActive || Ladder.Table is not { } table)
        {
            LeaveOnceOnTop();
            return;
        }

        StopAllRoutines();
        Tweens.Kill(this);
        gemTemplate.SceneObject.SetActive(false);
        var (steps, points, seen) = (Ladder.Steps, Ladder.Points, Preferences.GetInt(SeenKey));
        var hasNewVictories = seen < points;
        var hasNewStep = steps.Any(step => seen < step.unlockPoints && step.isUnlocked);
        Preferences.SetInt(SeenKey, points);
        timerController.CountDownTo(Ladder.EndDate);
        progressText.Text = "super_table_progress".GetLocalization(Ladder.CurrentMode, points, steps[^1].unlockPoints);
        buttonText.Text = (RedeemableStep is null ? "choose_table" : "get_prize").GetLocalization();
        ShowGrandPrize(steps[^1], points);
        ShowGemBar(steps.Length, steps.Count(step => step.isUnlocked) - (hasNewStep ? 1 : 0));
        (betAmountText.Text, prizeAmountText.Text) = (WaitingRoomUI.FormatBet(table), table.GetJackpotText(false, false, 0));
        var current = RedeemableStep ?? Array.Find(steps, step => !step.isUnlocked) ?? steps[^1];
        ShowSteps(steps, points, hasNewVictories);
        StartRoutine(ShowProgress(bar.Templates[current.index], hasNewStep));
    }

    void ShowGrandPrize(SuperTableStep last, int points)
    {
        var prize = new CleanMatchPrize(last.rewards);
        coinWinText.Text = FormatNumber(prize.Coins) + (prize.Tokens > 0 ? $"  {Consts.tokenSpriteRichText} {prize.Tokens}" : "");
        prizeBalloon.Initialize(last.rewards);
        missingVictoriesText.Text = (last.unlockPoints - points) switch
        {
            < 1 => "super_table_ready".GetLocalization(),
            1 => "super_table_victory".GetLocalization(1),
            var missing => "super_table_victories".GetLocalization(missing),
        };
    }

    void ShowGemBar(int steps, int reached)
    {
        gemBarSocket.Clear();
        gemBarSocket.Build(SuperTableBarFiller.Build(steps).Out<SuperTableBarFiller>(built => gemBar = built));
        gemBar.Initialize(reached);
        gemBar.ChestFiller.ChestButton.OnClick.AddListener(prizeBalloon.InfoPrizeClick);
    }

    void ShowSteps(SuperTableStep[] steps, int points, bool hasNewVictories)
    {
        var filling = Array.Find(steps, step => !step.isUnlocked) ?? steps[^1];
        bar.DivisionsAmount = [.. steps.Select(step => (float)(step.unlockPoints - Before(step)))];
        bar.GenerateBar();
        Tweens.Kill(scroll);
        scroll.HorizontalNormalizedPosition = 0;
        (bar.CurrentBar, bar.Value) = (filling.index, (points - Before(filling)) / bar.DivisionsAmount[filling.index]);
        barRoom.MinWidth = barRoom.PreferredWidth = bar.RectTransform.Width + SuperTableCheckPoint.Width + 30;
        foreach (var (step, checkPoint) in steps.Zip(bar.Templates))
        {
            var (gems, owned) = (step.unlockPoints - Before(step), Math.Max(0, points - Before(step)));
            // The newest gem is still on its way to the step that holds it.
            var awaitsGem = hasNewVictories && owned > 0 && owned <= gems;
            var (missing, isGift) = (step.unlockPoints - points, step != steps[^1]);
            checkPoint.Initialize(
                step.index + 1, (int)gems, (int)owned, (int)missing, isGift, step.isRedeamable ? RedeemPrize : null, awaitsGem);
        }

        long Before(SuperTableStep step) => step.index == 0 ? 0 : steps[step.index - 1].unlockPoints;
    }

    IEnumerator ShowProgress(SuperTableCheckPoint current, bool hasNewStep)
    {
        barRaycastCanvasGroup.Interactable = barRaycastCanvasGroup.BlocksRaycasts = false;
        // The layout needs its frames.
        yield return null;
        yield return null;
        var awaiting = bar.Templates.Find(checkPoint => checkPoint.AwaitsGem);
        if (ScrollTo(awaiting ?? current) is { } move)
            yield return move;
        if (awaiting is not null)
        {
            yield return FlyGem(awaiting.NextGemTransform!);
            awaiting.FillNextGem();
            FXController.Instance?.PlaySound(SoundId.unlockSound);
        }

        barRaycastCanvasGroup.Interactable = barRaycastCanvasGroup.BlocksRaycasts = true;
        current.ShowMissingVictories();
        if (hasNewStep)
            gemBar.FillNextGem(OnStepShown);
        else
            panelEnterAuthorityRunner.Run(new EnterPanel());
    }

    /// <summary>The last gem brings the chest to the player by itself.</summary>
    void OnStepShown()
    {
        if (RedeemableStep == Ladder.Steps[^1])
            Redeem(ShowWonChest);
        else
            panelEnterAuthorityRunner.Run(new EnterPanel());
    }

    /// <summary>It takes time only when the step isn't in view.</summary>
    Tween? ScrollTo(SuperTableCheckPoint checkPoint)
    {
        return scroll.BringTo(Place, Place() > 0 ? 0.35 : 0)?.SetEase(Ease.OutQuad).SetDelay(0.5);

        float Place()
        {
            var (view, content) = (scroll.Viewport!.Width, scroll.Content!.Width);
            var reach = bar.RectTransform.Width / 2 + checkPoint.RectTransform.AnchoredPosition.X + SuperTableCheckPoint.Width + 30;
            return content <= view ? 0 : Math.Clamp((reach - view) / (content - view), 0, 1);
        }
    }

    Tween FlyGem(Transform socket)
    {
        const double flight = 1.2;
        gemTemplate.SceneObject.SetActive(true);
        gemTemplate.LocalScale = Vector3.Zero;
        return new Sequence().AppendInterval(0.5)
            .Append(gemTemplate.TweenScale(5, 0.5).SetEase(Ease.OutBack))
            .Append(gemTemplate.TweenMove(socket.Position, flight).SetEase(Ease.InBack))
            .Join(gemTemplate.TweenRotation(720, flight))
            .Join(gemTemplate.TweenScale(1, flight))
            .SetTarget(this).OnComplete(() => gemTemplate.SceneObject.SetActive(false));
    }

    void RedeemPrize() => Redeem(OpenInChestPanel);

    void Redeem(Action<SuperTableStep, RewardAmount[]> show)
    {
        if (RedeemableStep is not { } step)
        {
            ExceptionHandler.HandleException(new InvalidOperationException("No steps to redeem!"));
            return;
        }

        var (isLast, seenKey) = (step == Ladder.Steps[^1], SeenKey);
        PrizeClaim.Run(this, Collect, rewards => show(step, rewards), OnFailed);

        async Task<RewardAmount[]> Collect()
        {
            var rewards = await Ladder.Redeem(step.index);
            if (isLast)
                Preferences.Delete(seenKey);
            return rewards;
        }

        // The server may have paid without being heard, or begun a new ladder.
        void OnFailed()
        {
            Ladder.SetDataDirty();
            Ladder.ReloadData(_ => UpdatePanelGraphics(), showBlackOverlay: false);
        }
    }

    static void OpenInChestPanel(SuperTableStep step, RewardAmount[] rewards)
    {
        var isLast = step.index == Ladder.Steps.Length - 1;
        var chest = new ChestDataConfig
        {
            league = isLast ? ChestLeague : step.index,
            chestBundleType = ChestBundleType.SuperTable,
            containerType = isLast ? ContainerType.Chest : ContainerType.Gift,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ChestV2Context.SceneName, new ChestV2Context(chest, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = SceneName });
    }

    void ShowWonChest(SuperTableStep step, RewardAmount[] rewards) => StartRoutine(LendChest(gemBar.ChestFiller, rewards));

    /// <summary>The chest goes with the won screen; then the next ladder is shown.</summary>
    IEnumerator LendChest(SuperTableGemSocketFiller chest, RewardAmount[] rewards)
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            SuperTableWonSceneController.SceneName, new SuperTableWonSceneController.SuperTableWonContext(chest, rewards));
        yield return new WaitUntil(() => chest.IsDestroyed);
        UpdatePanelGraphics();
    }
}
