using Harbinet.Club;
using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>
/// Decides at each refresh which race the screen shows, and what there is to do: the running one, or one that has ended and still holds
/// something for the player.
/// </summary>
public sealed partial class RacePanelControllerV2 : Component
{
    public const string SceneName = "HorseRacePanel";

    const string FailedKey = "RequestError";

    public UserInClubEvents userInClub = null!;
    public LoadSceneButton infoButton = null!;
    public SceneObject raceSection = null!, clubSection = null!, portraitResultToggle = null!, leaguePill = null!;
    public HeaderFiller header = null!;
    public PersonalGoalsController personalGoals = null!;
    public PersonalGoalsDataGetter goalsData = null!;
    public AuthorityRunner panelEnterAuthorityRunner = null!;
    public TextLabel leagueText = null!;
    public SuggestedClubFiller suggestedClubs = null!;

    /// <summary>The room for the line about hay, which stands above both sections during its event.</summary>
    public int topPadding = 58;

    public SceneObject[] hayInformation = [];
    public HorizontalOrVerticalLayoutGroup[] sectionLayouts = [];

    bool donating, _forceUpdateAfterDonation, isRefreshDue;
    Scene? activeScene;

    /// <summary>What was given has been sent and isn't answered yet.</summary>
    public bool Donating => donating;

    static RaceManager Race => ServiceLocator.RaceManager;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    /// <summary>The id of the own club in the race that is shown.</summary>
    static string ClubId => ServiceLocator.ClubManager.clubData?.id ?? "";

    /// <param name="isRedeeming">Another screen opens over this one at once.</param>
    public async Task UpdateData(bool isRedeeming)
    {
        if (!this.IsPresent() || activeScene != SceneObject.Scene)
            return;
        ShowHayInformation(Race.IsIngredientEventActive);
        await Race.WaitForBundleReady();
        if (!this.IsPresent())
            return;

        userInClub.ReloadStatus();
        var hasClub = ServiceLocator.ClubManager.IsMyClubExistent;
        portraitResultToggle.SetActive(hasClub);
        clubSection.SetActive(!hasClub);
        raceSection.SetActive(hasClub);
        leaguePill.SetActive(hasClub);
        if (!hasClub)
        {
            Show(RaceState.NotInClub);
            await suggestedClubs.GetClubs();
        }
        else if (infoButton.HasNavigatedFirstTime())
            await Race.Reload(() => AfterReload(isRedeeming).Forget(), static error =>
            {
                ToastManager.ShowLocalized(FailedKey, ToastType.Error);
                ExceptionHandler.HandleException(error);
            }, null, 3);
        else
        {
            Show(RaceState.NoRace);
            infoButton.EnqueueLoadScene();
        }
    }

    public void Donate(string ingredientId, int units)
    {
        donating = true;
        Race.Feed(ingredientId, units, () => EndDonation(isRefused: false), _ =>
        {
            // The home counts gifts by it when the race has been left.
            goalsData.AddTemporaryScore(-units);
            EndDonation(isRefused: true);
        });
    }

    /// <summary>Brings the own club into view, with room for those that it may pass.</summary>
    public void CenterScroll() => standings.JumpToDataIndex(
        rows.FindIndex(static row => row is PlayerData), viewOffset: 0, cellOffset: -3, Ease.OutQuad, 0.35, completed: TellTarget);

    public void OnRaceTimerEnded() => Refresh();

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, FollowClub);
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        isRefreshDue = false;
    }

    protected override void OnStart()
    {
        // A scene that is loaded alone is active from the beginning, and no change tells of it.
        activeScene ??= SceneManager.ActiveScene;
        if (activeScene == SceneObject.Scene && !isRefreshDue)
            UpdateData(isRedeeming: false).Forget();
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        activeScene = now;
        if (now == SceneObject.Scene)
            Refresh();
    }

    /// <summary>The player may have been removed from the club, or let in by one.</summary>
    void FollowClub(ClubReloadEvent.Type type)
    {
        if (raceSection.ActiveSelf != ServiceLocator.ClubManager.IsMyClubExistent)
            UpdateData(isRedeeming: false).Forget();
    }

    /// <summary>Loads the race anew when the server has counted what was given.</summary>
    void Refresh()
    {
        if (isRefreshDue)
            return;
        isRefreshDue = true;
        header.SendWaiting();
        BlackOverlayLoadingComponent.ShowUntil(() => !donating, () =>
        {
            isRefreshDue = false;
            UpdateData(isRedeeming: false).Forget();
        });
    }

    void EndDonation(bool isRefused)
    {
        donating = false;
        if (!this.IsPresent() || !_forceUpdateAfterDonation && !isRefused)
            return;
        _forceUpdateAfterDonation = false;
        UpdateData(isRedeeming: false).Forget();
    }

    void ShowHayInformation(bool isShown)
    {
        foreach (var part in hayInformation)
            part.SetActive(isShown);
        foreach (var layout in sectionLayouts)
            layout.Padding = new(0, 0, isShown ? topPadding : 0, 0);
    }

    async Task AfterReload(bool isRedeeming)
    {
        // The answer may have changed the race's look, as when hay time has begun.
        await Race.WaitForBundleReady();
        if (!this.IsPresent())
            return;
        var (current, previous) = (Race.GetCurrentRace(), Race.GetPreviousRace());
        if (goalsData.HasUnredeemedPreviousGoals)
        {
            FillWithRace(previous!);
            Show(RaceState.PersonalGoalsRedeem, previous);
            EnterPanel();
        }
        else if (previous is { CanRedeem: true })
            ShowResult(previous);
        else if (current is not null)
            ShowRunning(current, isRedeeming);
        else
        {
            Show(RaceState.NoRace);
            EnterPanel();
        }
    }

    void ShowResult(Race race)
    {
        FillWithRace(race);
        var place = race.CurrentPosition(ClubId);
        if (race.GetVGShortCodeForPosition(place).Length == 0)
        {
            var isRelegated = race.LeagueConfig is { } league && place > race.GetLeaderboard().Count - league.numRelegations;
            Navigation.EnqueueNavigation(
                RaceLostPopup.SceneName, new RaceLostPopupContext(race, isRelegated ? RaceResut.Lost : RaceResut.Tie));
            Show(RaceState.AllOff, race);
        }
        else if (MigrationBlocker.IsFeatureBlocked(BlockType.General))
        {
            Show(RaceState.NoRace, race);
            if (goalsData.PrizeRedeemed >= goalsData.AvailablePrizesCount)
                LoadMigrationPanel().Forget();
        }
        else
        {
            Show(RaceState.ConcludedWon, race);
            EnterPanel();
        }
    }

    void ShowRunning(Race race, bool isRedeeming)
    {
        FillWithRace(race);
        ServiceLocator.FoodPalaceManager.PrepareData(null);
        EnterPanel();
        // The answer comes twice when the day's ingredient has changed.
        Race.GetAllowedIngredients(allowed =>
        {
            if (!this.IsPresent())
                return;
            // The answer has come without what was given meanwhile.
            goalsData.AddTemporaryScore(header.CompulsiveDonation);
            personalGoals.UpdatePanel(RaceState.InProgress);
            header.SetData(new()
            {
                RaceState = RaceState.InProgress,
                RaceConfig = Race.BundleConfig,
                DonatedAmount = GivenIn(Race.GetCurrentPlayerLeaderboard()),
                MinDonationAmount = race.LeagueConfig?.minDonationForPrize ?? 0,
                CanRedeemForTime = JoinedInTime(race),
                AllowedIngredients = allowed ?? [],
                EventFinishDate = race.GetEndDate(),
                Prizes = PrizesOf(race),
                DonateAction = Donate,
                CenterScrollAction = CenterScroll,
                OwnClub = () => rows.OfType<PlayerData>().FirstOrDefault(),
                ShowAnyIngredientsTutorial = race.PersonalGoals is { HasDoneAnyIngredientsTutorial: false } && !isRedeeming,
            });
        });
    }

    /// <param name="race">A finished one.</param>
    void Show(RaceState state, Race? race = null)
    {
        var isInTime = race is null || Race.hrConfig.MinDurationForPrize == TimeSpan.Zero || JoinedInTime(race);
        personalGoals.UpdatePanel(state);
        header.SetData(new()
        {
            RaceState = state,
            RaceConfig = Race.BundleConfig,
            DonatedAmount = race is null ? 0 : GivenIn(Race.GetPreviousPlayerLeaderboard()),
            MinDonationAmount = race?.LeagueConfig?.minDonationForPrize ?? 0,
            CanRedeemForTime = isInTime,
            Prizes = PrizesOf(race),
            NavigateToWonPopup = race is null ? null : hasGivenEnough => RaceWon(race, isInTime && hasGivenEnough),
        });
    }

    void EnterPanel() => panelEnterAuthorityRunner.Run(new EnterPanel());

    static int GivenIn(GSData_PlayerLeaderboardEntry[]? players) =>
        Array.Find(players ?? [], static player => player.id == ServiceLocator.UserId)?.clubScore ?? 0;

    static RewardAmount[][] PrizesOf(Race? race) =>
        race?.LeagueConfig is { } league ? [.. Enumerable.Range(1, league.vgPrizes.Length).Select(league.GetRewards)] : [];

    static bool JoinedInTime(Race race) =>
        Services.Get<ISorvelUserdata>().GetDataValue("club.lastJoinDate").ToDateTime()
            < race.GetEndDate() - Race.hrConfig.MinDurationForPrize;

    static async Task LoadMigrationPanel()
    {
        await Frames.Next();
        await Frames.Next();
        MigrationBlocker.BlockFeatureThenToHome();
    }
}
