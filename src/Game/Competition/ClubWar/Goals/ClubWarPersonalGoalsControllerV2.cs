using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The goals as a strip that scrolls, beside the chest that waits at the war's end.</summary>
public sealed class ClubWarPersonalGoalsControllerV2 : ClubWarPersonalGoalsController
{
    /// <summary>Between two goals.</summary>
    const float Share = 300;

    /// <summary>What the strip keeps free before the track and after the last goal.</summary>
    const float BesideTrack = 226;

    const double FirstLookDelay = 1, FirstLookSeconds = 2;

    /// <summary>The gifts' sizes, spread over a row of any length.</summary>
    static readonly string[] Gifts = ["small", "small", "medium", "medium", "big", "grand"];

    public ScrollRect scroll = null!;
    public ClubWarChestController chestController = null!;

    bool hasLookedAhead;
    (string? War, int Score)? shown;

    TowerClubWarPersonalGoals? Goals => DataModel.PersonalGoalsRuntime;

    int MaxThreshold => Math.Max(1, Goals!.goals.Max(static goal => goal.thresholdScore));

    int ChestScore => Math.Min(DataModel.MinScoreForPrize, DataModel.CurrentScore);

    public override void Init(IClubWarDataModel dataModel)
    {
        // Most news are about the towers; the strip stays where the player has scrolled it.
        var now = (dataModel.WarId, dataModel.CurrentScore);
        if (shown == now && prizesList.Count > 0)
            return;
        shown = now;
        base.Init(dataModel);
        chestController.Initialize(ChestScore, dataModel.MinScoreForPrize);
        if (dataModel.CurrentScore >= 1 || hasLookedAhead)
            return;
        // Once, the player sees all that can be won.
        hasLookedAhead = true;
        var here = scroll.HorizontalNormalizedPosition;
        scroll.HorizontalNormalizedPosition = 1;
        scroll.TweenHorizontalNormalizedPosition(here, FirstLookSeconds).SetDelay(FirstLookDelay).SetEase(Ease.InOutQuad);
    }

    public override void SetGoalsStatus(bool newStatus, int obtainedSword)
    {
        base.SetGoalsStatus(newStatus, obtainedSword);
        ScrollTo(DataModel.CurrentScore - obtainedSword);
    }

    public override async Task AnimateSlider(int obtainedSwords)
    {
        if (Goals is { goals.Length: > 0 })
            scroll.TweenHorizontalNormalizedPosition(ShareOf(DataModel.CurrentScore), sliderUpdateDuration).SetEase(Ease.OutQuad);
        await base.AnimateSlider(obtainedSwords);
        if (!this.IsPresent())
            return;
        // The server has paid what was reached.
        FillPrizes(DataModel.CurrentScore);
        chestController.Initialize(ChestScore, DataModel.MinScoreForPrize);
    }

    public override void ShowContainer()
    {
        mainContainerRect.SceneObject.SetActive(true);
        ShowPersonalChestButton();
        (IsDisabled, IsPanelShown) = (false, true);
    }

    public override void OpenWarPrizeBalloon()
    {
        // Before the war is known there is nothing to tell.
        if (shown is not null)
            ServiceLocator.NavigationSystem.NavigateImmediate(ClubWarChestPopupSceneController.SceneName,
                new ClubWarChestPopupSceneContext { CurrentAmount = ChestScore, MaxAmount = DataModel.MinScoreForPrize });
    }

    // The strip has no tab, and nothing hides it but the meeting of the clubs.

    public override void ActivateGoalsButton() { }

    public override void ShowButton() { }

    public override void HideGoalsPanel() { }

    public override void HideWarPrizeBalloon(float delay) { }

    public override void DisableButton() => mainContainerRect.SceneObject.SetActive(false);

    /// <summary>A wide window shows all goals, spread over the strip up to the chest.</summary>
    internal void FitTrack()
    {
        if (shown is null || Goals is not { goals.Length: > 0 and var count })
            return;
        var track = slider.GetComponent<LayoutElement>()!;
        track.MinWidth = track.PreferredWidth = MathF.Max(count * Share, scroll.RectTransform.Width - BesideTrack);
    }

    protected override void InstantiatePrizes()
    {
        if (Goals is not { goals.Length: > 0 })
            return;
        FitTrack();
        LayoutRebuilder.ForceRebuildImmediate(scroll.Content!);
        base.InstantiatePrizes();
    }

    protected override void InitializePrize(
        ClubWarPersonalPrizeController prize, PrizeState state, TowerClubWarPersonalGoalStep step, RewardAmount[] rewards)
    {
        base.InitializePrize(prize, state, step, rewards);
        prize.ShowGift(Gifts[prizesList.IndexOf(prize) * Gifts.Length / prizesList.Count]);
    }

    float ShareOf(int score) => Math.Clamp((float)score / MaxThreshold, 0, 1);

    void ScrollTo(int score)
    {
        if (Goals is not { goals.Length: > 0 })
            return;
        Tweens.Kill(scroll);
        scroll.HorizontalNormalizedPosition = ShareOf(score);
    }
}
