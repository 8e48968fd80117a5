using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>What the player has lost because its time was over, until the home has said so.</summary>
public sealed class LapsedGoods
{
    /// <summary>Of the safe, which pays only when it is opened.</summary>
    const string Safe = "safe";

    readonly Dictionary<string, long> lost = [];

    public void Add(string id, long amount)
    {
        if (amount > 0)
            lost[id] = lost.GetValueOrDefault(id) + amount;
    }

    /// <summary>One sentence for all that was the player's, and another for a safe; each is given once. Null when there is nothing to tell.</summary>
    public string? TakeSentence()
    {
        if (lost.Remove(Safe, out var coins))
            return "lapsed_safe".GetLocalization($"<nobr>{CoreEngineFormatter.FormatNumber(coins)} {Consts.coinSpriteRichText}</nobr>");
        if (lost.Count == 0)
            return null;
        var all = string.Join("  ", lost.Select(static entry =>
            $"<nobr>{CoreEngineFormatter.FormatNumber(entry.Value)} <sprite name=\"{entry.Key.Split('.')[^1]}\"></nobr>"));
        lost.Clear();
        return "lapsed_goods".GetLocalization(all);
    }
}

sealed class LapsedGoodsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<LapsedGoodsTeller>();
}

/// <summary>Speaks once the player has the home in front, and nobody else is speaking.</summary>
sealed class LapsedGoodsTeller : Component
{
    const float ReadingTime = 7;

    bool isTelling;

    protected override void OnEnable()
    {
        if (!isTelling)
            Tell().Forget();
    }

    async Task Tell()
    {
        isTelling = true;
        var toast = SceneManager.FindComponent<ToastV2>();
        do
            await Frames.Until(() => SceneManager.ActiveScene == SceneObject.Scene && ServiceLocator.NavigationSystem.IsUserNavigationOpen
                && toast.OrNull()?.Reach is null or 0, this);
        while (Say());
        isTelling = false;
    }

    static bool Say()
    {
        if (ServiceLocator.LapsedGoods.TakeSentence() is not { } sentence)
            return false;
        ToastManager.Show(sentence, ToastType.Wait, ReadingTime);
        return true;
    }
}
