using System.Collections;
using System.Globalization;
using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Club;

/// <summary>The club's weekly chest: filling, to be opened, or why there is none.</summary>
public sealed class ChestClubController : Component
{
    /// <summary>An even number leads back to where it hangs.</summary>
    const int TagSwings = 6;

    /// <summary>Nobody tells of the mates' victories, so the chest looks after them while it is in front.</summary>
    const float SecondsBetweenLooks = 60;

    const string PointsKey = "last_time_points", WeekKey = "_week";

    public TextLabel levelText = null!, victoriesText = null!;
    public Slider victoriesSlider = null!;
    public RectTransform fill = null!;
    public Transform stepsContainer = null!, newChestSocket = null!;
    public SceneObject onGoingContainer = null!, redeemObj = null!, pauseBetweenChests = null!, chestNextWeek = null!;
    public SceneObject chestTaken = null!, chestParticles = null!, levelContainer = null!, migrationNotice = null!;
    public TimerController timer = null!, pauseTimer = null!, nextChestTimer = null!, afterTakenTimer = null!;
    public List<SceneObject> fireEventGojs = [];
    public CanvasGroup tagCanvasGroup = null!;
    public Image tagImage = null!;

    readonly List<ClubChestLevelStep> stepsList = [];

    /// <summary>Counts, unseen, to the happy hour's beginning or end.</summary>
    TimerController happyHourAlarm = null!;

    Image? newChestImage;
    Tween? tween;

    /// <summary>The end of the week whose levels are shown, and by how many members they are reached.</summary>
    (long End, int Members)? shownWeek;

    static ZivazoClubData? Club => ServiceLocator.ClubManager.clubData;

    static ShortEventData? HappyHour => ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventClubChest);

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    static LeaderboardContributionList Week => Club?.CurrentChestLeaderboard ?? new();

    public void Initialize()
    {
        if (Club is not { } club)
            return;
        // Whoever has just joined the club doesn't know of its chest yet.
        var plate = SceneObject.GetOrAdd<CanvasGroup>();
        (plate.Alpha, plate.BlocksRaycasts) = club.clubChestContribution is null ? (0, false) : (1, true);
        ShowHappyHour();
        ShowChest(club);
        var hasPrevious = club.CanRedeemPreviousChest;
        var config = ServiceLocator.MainConfig.clubChestsConfigs;
        if (club.IsInBetweenChestsPause)
        {
            ShowOnly(pauseBetweenChests);
            CountDown(pauseTimer, club.PauseBetweenChestsDate);
        }
        else if (hasPrevious || club.CanRedeemCurrentChest)
            ShowFull(hasPrevious);
        else if (MigrationBlocker.IsChestBlocked || config is not { IsChestStarted: true })
            ShowOnly(migrationNotice);
        else if (club.clubChestContribution is null
            || (club.ClubChestContribution.IsUserInCurrentChest && !club.ClubChestContribution.CurrentChestAlreadyRedeemed))
            ShowRunning(club);
        else
        {
            var hasTaken = club.ClubChestContribution.CurrentChestAlreadyRedeemed;
            ShowOnly(hasTaken ? chestTaken : chestNextWeek);
            var end = club.ClubChestEndDate.ToUniversalTime();
            CountDown(hasTaken ? afterTakenTimer : nextChestTimer, end > Now ? end : Now.Date.FirstDateOfWeek().AddDays(7));
        }
    }

    public void OnRedeemPressed()
    {
        if (Club is not { } club || !(club.CanRedeemPreviousChest || club.CanRedeemCurrentChest))
            return;
        PrizeClaim.Run(this, static async () =>
        {
            ClubChestRedeemResponse? opened = null;
            await ServiceLocator.ClubManager.Redeem((_, answer) => opened = answer);
            return opened ?? throw new PrizeGoneException("cannot redeem chest: ");
        }, opened =>
        {
            var chest = new ChestDataConfig
            {
                league = club.logo?.league ?? 0, animatorType = ChestBundleData.AnimatorType.Redeem,
                type = ChestBundleData.ChestType.Club, containerType = ContainerType.Chest,
            };
            ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
                new ChestV2Context(chest, new PrizeContainer(opened.rewards)) { AfterRedeemDestSceneName = ClubScene.SceneName });
        }, () => SetVisibility(InfoBarVisibility.CompleteShowWithBackButton));
    }

    /// <summary>Tells of the happy hour while there is one, else of the chest.</summary>
    public void OnChestButtonPress()
    {
        if (HappyHour is { IsPlayable: true })
            ServiceLocator.NavigationSystem.NavigateImmediate(ShortEventPopupController.SceneName,
                ShortEventPopupContext.OfFire(SceneObject.Scene.Name, ServiceLocator.ShortEventDataGetter.RunningFire));
        else
            ToastManager.ShowLocalized("club_info_toast", ToastType.Info);
    }

    /// <summary>Each level takes the same length of the bar, whatever its victories.</summary>
    public float GetSliderValue(int score)
    {
        var before = 0;
        for (var i = 0; i < stepsList.Count; i++)
        {
            if (score < stepsList[i].score)
                return i + (float)(score - before) / (stepsList[i].score - before);
            before = stepsList[i].score;
        }

        return stepsList.Count;
    }

    protected override void OnWakeUp() =>
        (happyHourAlarm = SceneObject.AddComponent<TimerController>()).OnEndTimer.AddListener(ShowHappyHour);

    protected override void OnEnable()
    {
        shownWeek = null;
        Initialize();
        StartRoutine(LookAfterMates());
        // The answer that has let the player in tells nothing of the chest.
        if (Club is { clubChestContribution: null })
            Renew().Forget();
    }

    protected override void OnDisable()
    {
        tween?.Kill();
        Tweens.Kill(newChestSocket);
        Tweens.Kill(tagCanvasGroup.Transform);
    }

    void ShowHappyHour()
    {
        var isOn = HappyHour is { IsPlayable: true };
        if (HappyHour?.PlayInterval is { } hour && hour.To > Now)
            happyHourAlarm.RingAt(isOn ? hour.To : hour.From);
        fireEventGojs.ForEach(part => part.SetActive(isOn));
        if (!isOn)
            return;
        tagImage.Sprite = Sprites.Get((HappyHour?.Multiplier ?? 0) < 1.5f ? "icons/tag-x2" : "icons/tag-x3");
        var tag = tagCanvasGroup.Transform;
        Tweens.Kill(tag);
        (tagCanvasGroup.Alpha, tag.LocalRotation) = (0, 25);
        tagCanvasGroup.TweenFade(1, 0.35).SetDelay(1.5);
        tag.TweenRotation(0, 1).SetDelay(1.5).SetEase(Ease.OutBack)
            .OnComplete(() => tag.TweenRotation(6, 2).SetEase(Ease.InOutSine).SetLoops(TagSwings, LoopType.Yoyo));
    }

    void ShowChest(ZivazoClubData club)
    {
        var chest = ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, club.logo?.league ?? 0, ChestBundleType.Division);
        newChestImage ??=
            Kit.Area()(newChestSocket).AddComponent<Image>(static image => (image.PreserveAspect, image.RaycastTarget) = (true, false));
        newChestImage.Sprite = chest;
    }

    /// <param name="state">The part of the plate that says it all.</param>
    void ShowOnly(SceneObject? state)
    {
        tween?.Kill();
        foreach (var part in (SceneObject[])[pauseBetweenChests, chestNextWeek, chestTaken, migrationNotice])
            part.SetActive(part == state);
        var isRunning = state is null;
        onGoingContainer.SetActive(isRunning);
        levelContainer.SetActive(isRunning);
        victoriesSlider.SceneObject.SetActive(isRunning);
        redeemObj.SetActive(false);
        chestParticles.SetActive(false);
        (newChestImage!.Material, newChestImage.Color) = isRunning ? (null, Color.White) : (Material.Grey, Color.Hex("B8DCFF"));
        Tweens.Kill(newChestSocket);
        (newChestSocket.LocalScale, ((RectTransform)newChestSocket).AnchoredPosition) = (Vector3.One, Vector2.Zero);
    }

    /// <summary>Ready to be opened.</summary>
    void ShowFull(bool isPrevious)
    {
        ShowOnly(null);
        InitializeSlider();
        onGoingContainer.SetActive(false);
        redeemObj.SetActive(true);
        chestParticles.SetActive(true);
        var last = Club!.ClubChestContribution.PreviousWeek;
        var level = isPrevious
            ? Week.GetPreviousSegmentIndex(last?.totalContribution ?? 0, Math.Max(1, last?.startingClubNumMembers ?? 1))
            : Week.GetCurrentSegmentIndex();
        SetLevel(level);
        victoriesText.Text = (isPrevious ? "club_chest_last_week" : "club_chest_full").GetLocalization();
        victoriesText.Color = Theme.Mint;
        (victoriesSlider.MaxValue, victoriesSlider.Value) = (stepsList.Count, level + 1);
        for (var i = 0; i < stepsList.Count; i++)
            stepsList[i].CheckReached(i <= level ? stepsList[i].score : 0, isNext: i == level + 1);
        chestParticles.GetComponent<Sunburst>()!.Swing();
        new Sequence().Append(newChestSocket.TweenPunchPosition(new Vector3(0, 16, 0), 0.4, vibrations: 0, elasticity: 0))
            .AppendInterval(1.6).SetLoops(-1).SetTarget(newChestSocket);
        Preferences.SetInt(Club.id + PointsKey, 0);
    }

    void ShowRunning(ZivazoClubData club)
    {
        ShowOnly(null);
        InitializeSlider();
        victoriesText.Color = Theme.Mist;
        var end = club.ClubChestEndDate.ToUniversalTime();
        timer.SceneObject.SetActive(end > Now);
        if (end > Now)
            CountDown(timer, end);
        var week = Now.Date.FirstDateOfWeek().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        var from = Preferences.GetString(club.id + WeekKey) == week ? Preferences.GetInt(club.id + PointsKey) : 0;
        var to = (int)club.CurrentChestTotalPoints;
        SetLevel(Week.GetCurrentSegmentIndex());
        AnimateSlider(from, to, from != to, () =>
        {
            Preferences.SetInt(club.id + PointsKey, to);
            Preferences.SetString(club.id + WeekKey, week);
        });
    }

    void SetLevel(int reached) => levelText.Text = "club_chest_level".GetLocalization(reached + 1, Week.NumOfSegments);

    /// <summary>Once for each showing and week, and when a newcomer's first victory moves all levels.</summary>
    void InitializeSlider()
    {
        var week = (Club!.clubChestEndDate, Week.ChestMembersCount);
        if (shownWeek == week)
            return;
        shownWeek = week;
        stepsContainer.Clear();
        stepsList.Clear();
        var count = Week.NumOfSegments;
        for (var i = 0; i < count; i++)
        {
            stepsList.Add(ClubChestPlate.Step(stepsContainer, i, count));
            stepsList[i].Fill(Week.GetSegmentByIndex(i)!.points, i);
        }
    }

    void AnimateSlider(int from, int to, bool animate, Action onComplete)
    {
        victoriesSlider.MaxValue = Math.Max(1, stepsList.Count);
        if (!animate || to <= from)
        {
            ShowScore(to);
            onComplete();
            return;
        }

        ShowScore(from);
        var shown = from;
        tween = Tweens.To(() => shown, value => ShowScore(shown = (int)value), to, Math.Max(0.75, (to - from) * 0.02))
            .SetDelay(0.5).SetEase(Ease.OutQuad).OnComplete(() =>
            {
                ShowScore(to);
                onComplete();
            });
    }

    void ShowScore(int score)
    {
        victoriesText.Text = "club_chest_victories".GetLocalization(CoreEngineFormatter.FormatNumber(score));
        victoriesSlider.Value = GetSliderValue(score);
        for (var i = 0; i < stepsList.Count; i++)
            stepsList[i].CheckReached(score, isNext: i == 0 || score >= stepsList[i - 1].score);
    }

    void CountDown(TimerController timer, DateTime end)
    {
        timer.OnEndTimer.RemoveListener(End);
        timer.CountDownTo(end);
        timer.OnEndTimer.AddListener(End);
    }

    void End() => Renew().Forget();

    async Task Renew()
    {
        await ServiceLocator.ClubManager.RenewAndTell();
        // The page that tells the chest of such news may lie behind another.
        if (this.IsPresent())
            Initialize();
    }

    IEnumerator LookAfterMates()
    {
        while (true)
        {
            yield return new WaitForSeconds(SecondsBetweenLooks);
            if (SceneManager.ActiveScene == SceneObject.Scene && Club is not null)
                Look().Forget();
        }

        async Task Look()
        {
            var before = Club?.CurrentChestTotalPoints;
            await ServiceLocator.ClubManager.LoadChest();
            if (this.IsPresent() && Club?.CurrentChestTotalPoints != before)
                Initialize();
        }
    }
}
