namespace Harbinet.Social;

/// <summary>The duels' own screen: the stake, the happy hour, and whom to ask.</summary>
public sealed class DuelsSceneController : PanelSceneController
{
    public const string SceneName = "DuelsPanel";

    const string HAPPY_HOUR_DESC = "duel_happy_hour_desc";
    const string TIMER_ENDS = "ends_in_column";
    const string TIMER_STARTS = "available_in";
    const float MoveTime = 0.5f;

    /// <summary>The heights of the happy hour's section, with the gap below it.</summary>
    const float OnHeight = 172, NextHeight = 108;

    public SceneObject mainContent = null!;
    public TimerController eventTimerController = null!;
    public RectTransform listContainer = null!;
    public DuelsTableInfoController duelsTableInfoController = null!;
    public DuelsFriendScroll friendListScroll = null!;
    public SceneObject noFriendsBox = null!;
    public RectTransform happyHourContainer = null!;
    public TimerController happyHourTimerController = null!;
    public TextLabel happyHourDescriptionText = null!;
    public SceneObject happyHourProgress = null!;
    public BarFillerV2 winMatcheSlider = null!;

    /// <summary>How far down the section lies while there is a happy hour, while one is to come, and when there is none.</summary>
    public float onPosition, nextPosition, offPosition = OnHeight;

    public Ease showAnimationCurve = Ease.OutCubic;
    public AuthorityRunner panelEnterAuthority = null!;

    float sectionHeight;

    static DuelsDataGetter duelsDataGetter => ServiceLocator.DuelsDataGetter;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        var isKnown = duelsDataGetter.Data is { TutorialDone: true };
        Reload();
        if (isKnown)
        {
            panelEnterAuthority.Run(new EnterPanel());
            return;
        }

        duelsDataGetter.SetTutorialDone();
        ServiceLocator.NavigationSystem.EnqueueNavigation(DuelsInfoPopupSceneController.SceneName);
    }

    public void OnDuelsLoaded()
    {
        if (!this.IsPresent())
            return;
        if (duelsDataGetter.EventEndDate is not { } end || end <= ServiceLocator.NowProvider.UtcNow)
        {
            LeaveOnceOnTop();
            return;
        }

        InitMidSection().Forget();
        InitHappyHourSection();
        eventTimerController.CountDownTo(end);
        mainContent.SetActive(true);
    }

    /// <summary>Friends first, then club mates who aren't among them.</summary>
    public async Task InitMidSection()
    {
        var clubs = ServiceLocator.ClubManager;
        // Nobody tells of a club mate's new name.
        var renewal = clubs.IsMyClubExistent ? clubs.RenewAndTell() : Task.CompletedTask;
        var friends = ServiceLocator.UserManager is { } users ? await users.GetFriends(forceReload: true) ?? [] : [];
        await renewal;
        var everybody = friends.Concat(ClubMates()).DistinctBy(static player => player.UserId).ToList();
        if (!this.IsPresent())
            return;
        if (everybody.Count == 0)
            HideList();
        else
            PopulateList(everybody);
    }

    public void InitHappyHourSection()
    {
        if (duelsDataGetter.CurrentPhase is not { } phase)
            return;
        if (phase.Id != DuelPhaseType.Contributable)
        {
            if (duelsDataGetter.NextContributablePhase is not { } next)
            {
                Move(offPosition, height: 0);
                return;
            }

            happyHourProgress.SetActive(false);
            CountTo(next.Start, TIMER_STARTS);
            Move(nextPosition, NextHeight);
            return;
        }

        var most = duelsDataGetter.Config?.maxContributingMatches ?? 0;
        happyHourDescriptionText.Text = HAPPY_HOUR_DESC.GetLocalization(most);
        happyHourProgress.SetActive(true);
        winMatcheSlider.UpdateGraphic(Math.Min(duelsDataGetter.VictoriesCounted, most), most);
        CountTo(phase.End, TIMER_ENDS);
        Move(onPosition, OnHeight);
    }

    /// <summary>The next duels may follow at once.</summary>
    public void OnTimerFinished()
    {
        ToastManager.ShowLocalized("duels_event_concluded", ToastType.Info);
        duelsDataGetter.Renewal.FetchIfDue(OnDuelsLoaded);
    }

    public void OnHappyHourTimerConcluded()
    {
        // What counted in the one that is over counts no more.
        InitHappyHourSection();
        duelsDataGetter.ReloadData(_ => InitHappyHourWhenHere(), showBlackOverlay: false);

        void InitHappyHourWhenHere()
        {
            if (this.IsPresent())
                InitHappyHourSection();
        }
    }

    public void OnInfoPopupClicked()
    {
        if (duelsDataGetter.Config is { } config)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                config.isDuelOnChooseTables ? DuelsInfoPopupSceneController.V2SceneName : DuelsInfoPopupSceneController.SceneName);
    }

    protected override void OnStart()
    {
        eventTimerController.OnEndTimer.AddListener(OnTimerFinished);
        happyHourTimerController.OnEndTimer.AddListener(OnHappyHourTimerConcluded);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && IsActiveAndEnabled)
            Reload();
    }

    void Reload() => duelsDataGetter.ReloadData(_ => OnDuelsLoaded());

    void PopulateList(List<RuzuraDeze> friends)
    {
        noFriendsBox.SetActive(false);
        listContainer.SceneObject.SetActive(true);
        friendListScroll.InitScroll(friends);
    }

    void HideList()
    {
        listContainer.SceneObject.SetActive(false);
        noFriendsBox.SetActive(true);
    }

    static List<RuzuraDeze> ClubMates()
    {
        if (ServiceLocator.ClubManager.clubData is not { } club)
            return [];
        var mates = club.members.Where(static member => member.id != ServiceLocator.UserId)
            .Select(static member => member.GetUser()).ToList();
        mates.ForEach(mate => mate.ClubUpdate(club.id, club.name));
        return mates;
    }

    void CountTo(DateTime date, string sentenceKey)
    {
        happyHourTimerController.preTimerSentence = sentenceKey;
        happyHourTimerController.CountDownTo(date);
    }

    /// <summary>The list below takes what room the section leaves.</summary>
    void Move(float position, float height)
    {
        Tweens.Kill(happyHourContainer);
        if (height > 0)
            happyHourContainer.SceneObject.SetActive(true);
        happyHourContainer.TweenAnchorPositionY(position, MoveTime).SetEase(showAnimationCurve)
            .OnComplete(() => happyHourContainer.SceneObject.SetActive(height > 0));
        if (height > 0)
            happyHourContainer.SizeDelta = happyHourContainer.SizeDelta with { Y = height - 26 };
        Tweens.To(() => sectionHeight, value =>
        {
            sectionHeight = value;
            var below = listContainer.Parent!;
            ((RectTransform)below).OffsetMax = new Vector2(0, -value);
        }, height, MoveTime).SetEase(showAnimationCurve).SetTarget(happyHourContainer);
    }
}
