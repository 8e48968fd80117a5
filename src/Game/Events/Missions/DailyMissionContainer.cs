using System.Collections;
using System.Globalization;
using Harbinet.Economy;

namespace Harbinet.DailyMissionsV2;

/// <summary>One mission on the screen. It follows its mission's values, and is filled anew when another has taken the place.</summary>
public class DailyMissionContainer : Component
{
    const double SliderSeconds = 1.5;
    const float StepSeconds = 0.5f;

    public TextLabel missionTypeText = null!, descriptionText = null!, percentageText = null!, pointsText = null!;
    public Image picture = null!;
    public Transform prizes = null!;
    public Slider slider = null!;
    public SceneObject rerollButton = null!, inProgressPanel = null!, toRedeemPanel = null!;

    /// <summary>What goes away and comes back when the mission is replaced.</summary>
    public CanvasGroup popEffects = null!;

    public MissionsManager manager = null!;

    protected MissionData? CurrentMission { get; private set; }

    /// <summary>Another mission has taken this one's place, and is to be shown next.</summary>
    public bool ToRefill { get; private set; }

    Action? getNewMissions;
    Action<DailyMissionContainer>? reroll;

    public MissionData Mission => CurrentMission!;

    /// <summary>Callbacks that aren't given stay as they were.</summary>
    public virtual void Fill(MissionData mission, Action? getNewMissions = null, Action<DailyMissionContainer>? reroll = null)
    {
        UnlinkFields();
        (CurrentMission, this.getNewMissions, this.reroll) = (mission, getNewMissions ?? this.getNewMissions, reroll ?? this.reroll);
        picture.Sprite = Sprites.Get(mission.IsSpecial ? "icons/star" : $"missions/{mission.MissionType.Value}");
        mission.LocMissionType.Link(FillMissionTitle);
        mission.TargetScore.Link(FillDescription);
        mission.DescriptionTextKey.Link(FillDescription);
        mission.MissionPoints.Link(FillPoints);
        mission.Prize.Link(FillPrize);
        mission.Score.Link(FillScore);
        mission.ToRedeem.Link(CheckMissionStatus);
        if (!(mission.Score >= mission.TargetScore && mission.Redeemed))
            mission.ToRedeem.Value = mission.Score >= mission.TargetScore;
    }

    /// <summary>For the button that collects the prize.</summary>
    public virtual void RedeemPrize()
    {
        if (CurrentMission is not { ToRedeem.Value: true } mission || PrizeClaim.IsUnderWay(this))
            return;
        SetSources(true);
        // The card keeps still while its mission changes under it.
        UnlinkFields();
        manager.RedeemMissionPrize(this, mission, callback: () =>
        {
            // It stays on its card for a moment, where it can be clicked.
            mission.ToRedeem.Value = false;
            Tweens.Call(StepSeconds * 4, () => SetSources(false)).SetTarget(this);
            SetToRefill();
            AskForNewMissions();
        }, failed: () =>
        {
            if (IsDestroyed)
                return;
            SetSources(false);
            // The prize may have been taken on another device, or by a call whose answer was lost.
            SetToRefill();
            AskForNewMissions();
        });
    }

    public void OpenReroll() => reroll?.Invoke(this);

    public virtual void SetToRefill() => ToRefill = true;

    public void ClearToRefill() => ToRefill = false;

    public void UnlinkFields()
    {
        if (CurrentMission is not { } mission)
            return;
        mission.LocMissionType.UnLink(FillMissionTitle);
        mission.TargetScore.UnLink(FillDescription);
        mission.DescriptionTextKey.UnLink(FillDescription);
        mission.MissionPoints.UnLink(FillPoints);
        mission.Prize.UnLink(FillPrize);
        mission.Score.UnLink(FillScore);
        mission.ToRedeem.UnLink(CheckMissionStatus);
    }

    /// <summary>Does nothing unless the container waits for another mission.</summary>
    public void Refill(MissionData mission)
    {
        if (!ToRefill)
            return;
        ToRefill = false;
        StartRoutine(RefillMissionRoutine(mission));
    }

    protected virtual IEnumerator RefillMissionRoutine(MissionData mission)
    {
        rerollButton.SetActive(false);
        Pop(down: true);
        yield return new WaitForSeconds(StepSeconds);
        Fill(mission);
        Pop(down: false);
        yield return new WaitForSeconds(StepSeconds);
        rerollButton.SetActive(!mission.ToRedeem);
    }

    protected virtual void FillMissionTitle(string? key) => missionTypeText.Text = (key ?? "").GetLocalization();

    protected virtual void CheckMissionStatus(bool toRedeem)
    {
        inProgressPanel.SetActive(!toRedeem);
        toRedeemPanel.SetActive(toRedeem);
        rerollButton.SetActive(!toRedeem);
    }

    protected override void OnDisable() => UnlinkFields();

    protected void AskForNewMissions() => getNewMissions?.Invoke();

    protected void Pop(bool down)
    {
        Tweens.Kill(popEffects);
        popEffects.Transform.TweenScale(down ? 0.9f : 1, 0.25).SetEase(down ? Ease.InBack : Ease.OutBack).SetTarget(popEffects);
        popEffects.TweenFade(down ? 0 : 1, 0.2).SetTarget(popEffects);
    }

    void FillDescription(int _) => FillDescription(CurrentMission!.DescriptionTextKey.Value);

    void FillDescription(string? key) =>
        descriptionText.Text =
            (key ?? "").GetLocalization().Replace("{target}", Number(CurrentMission!.TargetScore), StringComparison.Ordinal);

    void FillPoints(int points) => pointsText.Text = "mission_mission_points".GetLocalization(points);

    void FillPrize(RewardAmount[]? prize)
    {
        prizes.Clear();
        prizes.Build([.. new PrizeContainer(prize).Prizes.Select(MissionsScene.Gain)]);
    }

    void FillScore(int score)
    {
        var part = Math.Min(1, (float)score / Math.Max(1, CurrentMission!.TargetScore));
        percentageText.Text = "percent".GetLocalization((int)(part * 100));
        SliderFiller.Fill(slider, slider.MaxValue * part, SliderSeconds, filled: null);
    }

    void SetSources(bool areOn)
    {
        foreach (var source in prizes.GetComponentsInChildren<CurrencySource>(includeInactive: true))
            source.Enabled = areOn;
    }

    static string Number(int number) => number.ToString("N0", CultureInfo.CurrentCulture);
}
