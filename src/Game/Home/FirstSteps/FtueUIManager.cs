using System.Collections;
using Harbinet.Home;
using static Harbinet.FTUE.ProgressionElement;

namespace Harbinet.FTUE;

/// <summary>
/// Builds the roadmap from the steps that the player has, fills it up to where the player stands, and takes the last prize.
/// </summary>
public sealed class FtueUIManager : Component
{
    /// <summary>Seconds in which the player may press the button before the prize comes by itself.</summary>
    const double TimeToCollect = 8;

    /// <summary>Other screens name a mission by these, not by its step.</summary>
    static readonly Dictionary<string, string> missionIdAssociation = new() { ["ftue_roadmap_metagame"] = FirstStepIds.ShowMetagame };

    public ScrollRect scrollView = null!;
    public ScoreBar missionsDone = null!;
    public Button getPrizeButton = null!;
    public float missionSpawnTime = 0.08f;

    readonly List<FTUEMissionTemplate> allMissions = [];
    FTUERoadmapItemConfig[] allMissionItems = [];

    public bool Initialized { get; private set; }

    /// <summary>Up to the last completed one.</summary>
    public int CountCompletedMission() => allMissions.FindLastIndex(static card => card.missionState == ElementState.Completed) + 1;

    /// <param name="missionId">Without a known one, the list goes to the last completed mission.</param>
    public void MoveScrollToCurrentMission(string? missionId) => ScrollTo(missionId).Forget();

    /// <summary>Sends once, whether the player or the clock is first.</summary>
    public void LastPrizeRedeem()
    {
        if (ServiceLocator.ftueManager is { completed: false } steps)
            PrizeClaim.Run(this, () => steps.Complete(steps.currentType), TutorialRedeemPrizeSceneController.Present);
    }

    protected override void OnStart() => StartRoutine(BuildRoadmap());

    IEnumerator BuildRoadmap()
    {
        if (ServiceLocator.ftueManager is not { } steps)
            yield break;
        allMissionItems = steps.Roadmap;
        foreach (var item in allMissionItems.SkipLast(1))
        {
            // Each goes above the earlier ones, under the last prize.
            var card = FTUEMissionTemplate.Build()(scrollView.Content!).GetComponent<FTUEMissionTemplate>()!;
            card.Transform.SiblingIndex = 1;
            card.Fill(allMissions.Count, item, steps.GetProgressElementState(item.id), steps[item.id]!.VirtualGood);
            allMissions.Add(card);
        }

        var done = CountCompletedMission();
        missionsDone.CountUp(done, allMissions.Count, seconds: 0.6f, delay: 0.3f);
        Initialized = true;
        foreach (var card in allMissions)
        {
            card.Pop();
            yield return new WaitForSeconds(missionSpawnTime);
        }

        foreach (var card in allMissions.TakeWhile(static card => card.missionState == ElementState.Completed))
        {
            if (card == allMissions[done - 1])
                card.PopParticles();
            yield return card.ActivateSlider();
        }

        if (done == allMissions.Count && !steps.completed)
            yield return OfferLastPrize();
    }

    IEnumerator OfferLastPrize()
    {
        missionsDone.RectTransform.OffsetMax -= new Vector2(256, 0);
        getPrizeButton.SceneObject.SetActive(true);
        getPrizeButton.Transform.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), 0.4, vibrations: 0, elasticity: 0);
        yield return new WaitForSeconds(TimeToCollect);
        if (ServiceLocator.NavigationSystem.IsNavigationQueueEmpty)
            LastPrizeRedeem();
    }

    async Task ScrollTo(string? missionId)
    {
        await Frames.Until(() => Initialized, this);
        var named = Array.FindIndex(allMissionItems, item => item.id == missionIdAssociation.GetValueOrDefault(missionId ?? ""));
        var index = named >= 0 ? named : CountCompletedMission() - 1;
        Log.Info($"MISSION INDEX: {index}");
        scrollView.TweenVerticalNormalizedPosition(index <= 0 ? 0 : (float)index / Math.Max(1, allMissions.Count - 1), 1);
        if (allMissions.ElementAtOrDefault(named) is { } card)
            Tweens.Call(1, card.CLickedMissionPop).SetTarget(card);
    }
}
