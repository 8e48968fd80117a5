using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Events;

/// <summary>The player's own goals of the week: a strip with a gift at the end of each stretch, filled by what the player feeds.</summary>
public sealed partial class PersonalGoalsController : Component
{
    const string SeenKey = "PersonalGoalsSeen";

    /// <summary>A stretch is a third of the strip.</summary>
    const float InSight = 3;

    const double ImmediateScroll = 0.01, ScrollTime = 0.1;

    static readonly Vector2 CounterPlace = new(1, 0.5f);

    static readonly Dictionary<string, (string Material, int League)> Gifts = new()
    {
        ["base"] = ("Base_Gift_Blue", 1), ["intermedio"] = ("Base_Gift_Red", 2), ["avanzato"] = ("Superior_GiftPack", 3),
    };

    public PersonalGoalsDataGetter goalsData = null!;
    public Element sliderTemplate = PersonalGoalsSlider.Build().Size(320, 152), counterTemplate = GoalsStrip.Counter();
    public SceneObject strip = null!, activePanel = null!, endedPanel = null!;
    public RectTransform content = null!, viewport = null!;
    public ScrollRect scrollRect = null!;
    public HeaderFiller header = null!;
    public RacePanelControllerV2 racePanel = null!;

    /// <summary>Tells whether the strip takes room on the screen.</summary>
    public Action<bool> ShownChanged = static _ => { };

    readonly List<PersonalGoalsSlider> sliders = [];
    PersonalGoalsSlider? active;
    SceneObject? counter;
    TextLabel? counterText;
    int sliderFakeValue, shownScore;
    float sliderLenght;
    bool resetGoals;

    /// <summary>The strip is flung, which closes the balloons on it.</summary>
    public static event Action<float>? onSliderMoved;

    public IReadOnlyList<PersonalGoalsSlider> Sliders => sliders;

    static string WeekKey => SeenKey + ServiceLocator.RaceManager.GetCurrentWeek();

    public void UpdatePanel(RaceState state)
    {
        Log.Info("UPDATE PANEL");
        ShowCounter();
        // Whoever has changed clubs waits for the next race, but may still have gifts to take.
        var isShown = goalsData.HasPersonalGoals && ServiceLocator.RuzuraDeze is { IsInClub: true }
            && (header.MemberCanDonate || goalsData.HasDoneTutorial || goalsData.AvailablePrizesCount > 0);
        strip.SetActive(isShown);
        ShownChanged(isShown);
        if (!isShown)
            return;

        LayoutRebuilder.ForceRebuildImmediate(strip.RectTransform!);
        sliderLenght = viewport.Width / InSight;
        if (goalsData.PrizeRedeemed == goalsData.PersonalGoalsSteps.Count)
        {
            Conclude();
            return;
        }

        if (state == RaceState.AllOff)
            resetGoals = true;
        else if (resetGoals && state is RaceState.InProgress or RaceState.PersonalGoalsRedeem or RaceState.ConcludedWon)
        {
            resetGoals = false;
            RemoveSliders();
        }

        BuildGoals();
    }

    protected override void OnEnable()
    {
        goalsData.ScoreChanged.RemoveAllListeners();
        goalsData.ScoreChanged.AddListener(OnDonationMade);
    }

    protected override void OnDisable() => goalsData.ScoreChanged.RemoveAllListeners();

    /// <summary>The strip has another width in another window.</summary>
    void FitStretches()
    {
        if (sliderLenght == viewport.Width / InSight)
            return;
        sliderLenght = viewport.Width / InSight;
        foreach (var slider in sliders)
            slider.sliderTransform.SetSize(Axis.Horizontal, sliderLenght);
        LayoutRebuilder.MarkForRebuild(content);
    }

    void Conclude()
    {
        activePanel.SetActive(false);
        endedPanel.SetActive(true);
        if (Preferences.HasKey(WeekKey))
            return;
        Preferences.SetInt(WeekKey, 1);
        ServiceLocator.NavigationSystem.EnqueueNavigation(RacePersonalGoalsScene.SceneName);
    }

    void BuildGoals()
    {
        activePanel.SetActive(true);
        endedPanel.SetActive(false);
        CreateSliders();
        active = sliders.Find(slider => slider.IsCurrent(goalsData.CurrentScore));
        if (active is null)
            return;
        sliderFakeValue = goalsData.CurrentScore;
        LayoutRebuilder.ForceRebuildImmediate(content);
        UpdateScrollPosition(sliders.Find(static slider => slider.Status == PersonalGoalsSliderStatus.Redeemable) ?? active,
            sliderFakeValue, immediate: true);
        UpdateCounter(goalsData.CurrentScore);
        LayoutRebuilder.ForceRebuildImmediate(content);
        OnScrollRectPositionChanged(default);
    }

    void CreateSliders()
    {
        var steps = goalsData.PersonalGoalsSteps;
        // A bar that has filled stays full: a new week needs new ones.
        var isFullerThanReached = sliders.Exists(slider =>
            slider.Completed && slider.PersonalGoalsStep.ScoreThreshold > goalsData.CurrentScore);
        if (!isFullerThanReached && steps.Count == sliders.Count
            && sliders.Index().All(entry => IsSame(entry.Item.PersonalGoalsStep, steps[entry.Index])))
        {
            // What has been collected or reached since shows now.
            foreach (var slider in sliders)
                slider.AssignStatus();
            return;
        }

        RemoveSliders();
        for (var i = 0; i < steps.Count; i++)
        {
            var slider = sliderTemplate(content).GetComponent<PersonalGoalsSlider>()!;
            sliders.Add(slider);
            slider.InitSlider(
                i == 0 ? 0 : steps[i - 1].ScoreThreshold, steps[i].ScoreThreshold, goalsData.CurrentScore, i, steps[i], steps[i].Rewards,
                sliderLenght, i == steps.Count - 1, OnSliderCompleted, UpdateScrollPosition, OnPrizeRedeemed, header, racePanel);
            slider.prizeButton.Name = $"gift-{steps[i].ScoreThreshold}";
            slider.InitDrag(scrollRect.OnBeginDrag, scrollRect.OnDrag, scrollRect.OnEndDrag);
        }
    }

    static bool IsSame(IGoalsStep former, IGoalsStep step) => former.ScoreThreshold == step.ScoreThreshold
        && former.Rewards.All(reward => step.Rewards.Any(other => other.id == reward.id && other.amount == reward.amount));

    void RemoveSliders()
    {
        counter?.Transform.SetParent(activePanel.Transform, worldPositionStays: false);
        foreach (var slider in sliders)
        {
            slider.SceneObject.SetActive(false);
            Destroy(slider.SceneObject);
        }

        sliders.Clear();
        active = null;
    }

    void UpdateScrollPosition(PersonalGoalsSlider slider, float value, bool immediate)
    {
        sliderFakeValue = (int)value;
        Tweens.Kill(scrollRect);
        scrollRect.BringTo(() =>
        {
            if (!slider.IsPresent())
                return scrollRect.HorizontalNormalizedPosition;
            var hidden = MathF.Max(1, content.Width - viewport.Width);
            // At the very beginning, the flag that points at later gifts would lie on the third.
            var least = sliders.Exists(static it => IsReady(it) && it.Index >= InSight) ? sliderLenght / 4 : 0;
            return Math.Clamp(slider.SliderGlobalAnchorPosition - 1.5f * sliderLenght, Math.Min(least, hidden), hidden) / hidden;
        }, immediate ? ImmediateScroll : ScrollTime);
    }

    void ShowCounter()
    {
        if (!counter.IsPresent())
        {
            counter = counterTemplate(activePanel.Transform);
            counterText = counter.GetComponentInChildren<TextLabel>(includeInactive: true);
            counterText?.Text = "0";
        }

        counter.SetActive(true);
    }

    void UpdateCounter(int score)
    {
        ShowCounter();
        shownScore = score;
        counterText?.Text = CoreEngineFormatter.FormatNumber(score);
        if (active is null)
            return;
        counter!.Transform.SetParent(active.FillTransform, worldPositionStays: false);
        // It follows the end of the fill, and stays between the two signs.
        var (place, from) = (counter.RectTransform!, active.Index == 0 ? 0 : sliders[active.Index - 1].PersonalGoalsStep.ScoreThreshold);
        var share = Math.Clamp((score - from) / MathF.Max(1, active.PersonalGoalsStep.ScoreThreshold - from), 0, 1);
        place.AnchorMin = place.AnchorMax = CounterPlace;
        place.Pivot = new Vector2(share, 0.47f);
        place.AnchoredPosition = Vector2.Zero;
    }

    void OnDonationMade(int score) => UpdateMissions(score);

    void UpdateMissions(int score)
    {
        if (active is null)
            return;
        // A reload tells the same score again, and mustn't scroll away from a gift.
        if (score != shownScore)
            active.FillSliderSpecific(score);
        UpdateCounter(score);
    }

    void OnSliderCompleted(PersonalGoalsSlider slider, float value)
    {
        sliderFakeValue = (int)value;
        active = sliders.Find(next => next.IsCurrent(sliderFakeValue)) ?? active;
        // One handful may reach into the next bar. Otherwise the strip stays with the gift.
        if (goalsData.CurrentScore > sliderFakeValue)
            active?.FillSliderSpecific(goalsData.CurrentScore);
        UpdateCounter(goalsData.CurrentScore);
        FXController.Instance?.PlaySoundSparingly(SoundId.unlockSound, 2);
    }

    void OnPrizeRedeemed(PersonalGoalsSlider slider)
    {
        slider.DeactivateButton();
        ServiceLocator.CgaController.Wait = true;
        goalsData.RedeemPrize(slider.PersonalGoalsStep, (answer, _) =>
        {
            if (!answer.Successful)
            {
                // It was taken on another device, which the next look shows.
                ToastManager.ShowLocalized("prize_not_waiting", ToastType.Info);
                GiveBack();
                racePanel.UpdateData(isRedeeming: false).Forget();
                return;
            }

            var (material, league) = Gifts.GetValueOrDefault(slider.PersonalGoalsStep.SpriteId, ("", 0));
            ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName, new ChestV2Context(new ChestDataConfig
            {
                league = league, materialName = material, animatorType = ChestBundleData.AnimatorType.Redeem,
                type = 0, containerType = ContainerType.Gift,
            }, new PrizeContainer(answer.Rewards))
            {
                AfterRedeemDestSceneName = RacePanelControllerV2.SceneName, AfterRedeemPanelDestSceneName = RacePanelControllerV2.SceneName,
            });
        }, error =>
        {
            if (error is not TimeoutException)
                CallFailures.Tell(error, "prize_not_collected");
            GiveBack();
        });

        void GiveBack()
        {
            ServiceLocator.CgaController.Wait = false;
            if (slider.IsPresent())
                slider.prizeButton.Interactable = true;
        }
    }
}
