using System.Collections;

namespace Harbinet.DailyMissionsV2;

/// <summary>The star mission of the day. Once collected it makes room for the time until the next one.</summary>
public sealed class SuperDailyMissionContainer : DailyMissionContainer
{
    public SceneObject waitingPanel = null!, allContentPanel = null!, timerPanel = null!;

    /// <summary>The one in <see cref="timerPanel"/>, and the one in <see cref="waitingPanel"/>.</summary>
    public TimerController shownTimer = null!, hiddenTimer = null!;

    public override void Fill(MissionData mission, Action? getNewMissions = null, Action<DailyMissionContainer>? reroll = null)
    {
        CurrentMission?.Redeemed.UnLink(OnRedeemedChanged);
        base.Fill(mission, getNewMissions, reroll);
        mission.Redeemed.Link(OnRedeemedChanged);
        if (!mission.Redeemed)
            CountDown(shownTimer);
    }

    public override void SetToRefill()
    {
        // The next one may be a day away; only its own coming makes this container change.
        if (CurrentMission is not { Redeemed.Value: true })
            base.SetToRefill();
    }

    /// <summary>The day is over: the server is asked for the new star mission.</summary>
    public void SuperMissionTimerEnded() => ChangeMission().Forget();

    protected override void FillMissionTitle(string? key) => base.FillMissionTitle("mission_super_star_mission");

    protected override void CheckMissionStatus(bool toRedeem)
    {
        base.CheckMissionStatus(toRedeem);
        var isRedeemed = Mission.Redeemed.Value;
        allContentPanel.SetActive(!isRedeemed);
        timerPanel.SetActive(!toRedeem && !isRedeemed);
        waitingPanel.SetActive(!toRedeem && isRedeemed);
    }

    protected override IEnumerator RefillMissionRoutine(MissionData mission)
    {
        if (mission.Redeemed)
            yield break;
        Pop(down: true);
        yield return new WaitForSeconds(0.5f);
        Fill(mission);
        Pop(down: false);
    }

    protected override void OnDisable()
    {
        CurrentMission?.Redeemed.UnLink(OnRedeemedChanged);
        base.OnDisable();
    }

    void OnRedeemedChanged(bool isRedeemed)
    {
        ClearToRefill();
        allContentPanel.SetActive(!isRedeemed);
        waitingPanel.SetActive(isRedeemed);
        timerPanel.SetActive(!isRedeemed && !Mission.ToRedeem);
        if (isRedeemed)
            CountDown(hiddenTimer);
    }

    void CountDown(TimerController timer)
    {
        timer.OnEndTimer.RemoveListener(SuperMissionTimerEnded);
        // A finished mission may wait for days; its date is past then. An unfinished one is yesterday's, in a game that stayed open.
        if (Mission.StartDateTime.Value <= ServiceLocator.NowProvider.UtcNow)
        {
            timer.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = "";
            SuperMissionTimerEnded();
            return;
        }

        timer.CountDownTo(Mission.StartDateTime);
        timer.OnEndTimer.AddListener(SuperMissionTimerEnded);
    }

    async Task ChangeMission()
    {
        if (Mission.ToRedeem)
            return;
        // The trusted clock may run a moment ahead of the server's.
        await Frames.Delay(1, this);
        try
        {
            await manager.ChangeStarMission();
        }
        catch (Exception error)
        {
            Log.Error($"[SUPER MISSION:] super mission changed exception {error}");
            return;
        }

        if (IsDestroyed)
            return;
        base.SetToRefill();
        AskForNewMissions();
    }
}
