using System.Globalization;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using static Harbinet.FTUE.ProgressionElement;

namespace Harbinet.FTUE;

/// <summary>
/// The first steps of the signed-in player. The server keeps them; they move here when it sends new progress. A step that the
/// player doesn't have counts as completed, so it locks nothing.
/// </summary>
public sealed class FTUEManager
{
    public delegate void TutorialElementChanged();

    readonly RuzuraDeze user;
    readonly ProgressionElementConfig elements;
    readonly Serialization_FTUEConfig config;
    ProgressionElement? current;

    public FTUEManager(RuzuraDeze user, ProgressionElementConfig elements, Serialization_FTUEConfig? config)
    {
        (this.user, this.elements, this.config) = (user, elements, config ?? new Serialization_FTUEConfig());
        Populate();
        user.OnUserDeserialized += OnUserDeserialized;
    }

    public event TutorialElementChanged? tutorialElementChanged;

    public bool completed { get; set; }

    public string currentType => current?.Id ?? "";
    public ElementState currentState => current?.State ?? ElementState.Completed;
    public string currentPrize => current?.VirtualGood ?? "";
    public string currentSceneName => current?.SceneName ?? "";
    public string currentProjectSceneName => current?.ProjectSceneName ?? "";

    /// <summary>The configuration's roadmap, less the steps that this player doesn't have.</summary>
    public FTUERoadmapItemConfig[] Roadmap => Array.FindAll(config.roadmap, item => this[item.id] is not null);

    public ProgressionElement? this[string id] => elements.dataList.Find(element => element.Id == id);

    public void OnDisable() => user.OnUserDeserialized -= OnUserDeserialized;

    public ElementState GetProgressElementState(string id) => this[id]?.State ?? ElementState.Completed;

    /// <summary>From 0 to 1; below 0 when nothing is left to do.</summary>
    public float GetCompletionPercentage() =>
        (float)elements.IndexOf(static element => element.State != ElementState.Completed) / Math.Max(1, elements.dataList.Count);

    /// <summary>What a screen calls when it is seen: reports the step if it is the player's turn for it.</summary>
    public void ReportIfInProgress(string id)
    {
        if (GetProgressElementState(id) == ElementState.InProgress)
            SetProgress(id, null);
    }

    /// <summary>Tells the server that a "view" step was seen or a "consume" step is taken. The server counts all others itself.</summary>
    public void SetProgress(string id, Action? callback)
    {
        if (config.FindProgressionItem(id) is not null)
            Report().Forget();

        async Task Report()
        {
            await Complete(id);
            callback?.Invoke();
        }
    }

    /// <inheritdoc cref="SetProgress"/>
    /// <returns>What a "consume" step has paid.</returns>
    public async Task<RewardAmount[]> Complete(string id)
    {
        var step = new GlobalAccessflow(
            user.OpenCount.ToString(CultureInfo.InvariantCulture), id, config.FindPreviousProgressionItem(id)?.id ?? "-");
        ServiceLocator.Analytics.SendEvent(step, Feature.FTUE);
        switch (config.FindProgressionItem(id)?.type)
        {
            case FTUEProgression.View:
                await ServerEventHandler.CallEventAsync<FTUE_ViewEventDataInput, FTUE_ViewEventDataOutput>(new() { id = id });
                return [];
            case FTUEProgression.Consume:
                var answer =
                    await ServerEventHandler.CallEventAsync<FTUE_ConsumeEventDataInput, FTUE_ConsumeEventDataOutput>(new() { id = id });
                ServiceLocator.Analytics.SendEvent(new PrizeRedeem("ftue_chest", id), Feature.FTUE, answer.TransactionDelta);
                return answer.rewards;
            default:
                throw new InvalidOperationException($"The step '{id}' is not the player's to complete.");
        }
    }

    void OnUserDeserialized(object? sender, EventArgs change)
    {
        Populate();
        tutorialElementChanged?.Invoke();
    }

    void Populate()
    {
        current = null;
        elements.Clear();
        var state = ElementState.Completed;
        foreach (var entry in user.Progression ?? [])
        {
            if (entry.Completed)
                state = ElementState.Completed;
            else
                state = state == ElementState.Completed ? ElementState.InProgress : ElementState.Waiting;
            var item = config.FindProgressionItem(entry.Id) ?? new FTUEProgressionItemConfig();
            var element = new ProgressionElement(
                entry.Id, state, entry.Progress, entry.Target, item.bundleScene, item.projectScene, item.vgPrize);
            elements.Insert(element);
            if (state == ElementState.InProgress)
                current = element;
        }

        completed = current is null;
    }
}
