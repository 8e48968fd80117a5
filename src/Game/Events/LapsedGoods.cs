using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>What the player has lost because its time was over, until the home has said so.</summary>
public sealed class LapsedGoods
{
    /// <summary>Coins and tokens of a safe, which pays only when it is opened.</summary>
    const string SafeCoins = "safe", SafeTokens = "safe.tokens";

    readonly Dictionary<string, long> lost = [];

    public void Add(string id, long amount)
    {
        if (amount > 0)
            lost[id] = lost.GetValueOrDefault(id) + amount;
    }

    /// <summary>
    /// One sentence for all that was the player's, and another for a safe; each is given once. Null when there is nothing to tell.
    /// </summary>
    public string? TakeSentence()
    {
        string[] safe = [.. Take(SafeCoins, "coins"), .. Take(SafeTokens, "tokens")];
        if (safe.Length > 0)
            return "lapsed_safe".GetLocalization(string.Join("  ", safe));
        string[] all = [.. lost.Keys.ToArray().SelectMany(id => Take(id, id.Split('.')[^1]))];
        return all.Length > 0 ? "lapsed_goods".GetLocalization(string.Join("  ", all)) : null;
    }

    IEnumerable<string> Take(string id, string sprite) =>
        lost.Remove(id, out var amount) ? [$"<nobr>{CoreEngineFormatter.FormatNumber(amount)} <sprite name=\"{sprite}\"></nobr>"] : [];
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
