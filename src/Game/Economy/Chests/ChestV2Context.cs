using Harbinet.Economy;
using Harbinet.Home;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>What the chest panel shows, and where it goes afterwards. The prizes are the player's already.</summary>
public sealed class ChestV2Context : ISceneContext
{
    public const string SceneName = "ChestV3Panel";

    public ChestV2Context(ChestDataConfig? chestData, PrizeContainer? prizeContainer) : this(prizeContainer) => ChestData = chestData;

    public ChestV2Context(ChestAnimatedTemplate chestTemplate, PrizeContainer? prizeContainer) : this(prizeContainer) =>
        ChestTemplate = chestTemplate;

    ChestV2Context(PrizeContainer? prizeContainer) =>
        (Prize, Revealed) = (prizeContainer, AggregatedChestPrize.Of(prizeContainer?.Prizes ?? []));

    public PrizeContainer? Prize { get; }

    /// <summary>
    /// Worked out at once: by the time that the panel has come, a new emoji may count as one that the player has already.
    /// </summary>
    public List<AggregatedChestPrize> Revealed { get; }

    public ChestDataConfig? ChestData { get; }

    /// <summary>Shown in place of the look that <see cref="ChestData"/> names.</summary>
    public ChestAnimatedTemplate? ChestTemplate { get; }

    /// <summary>Runs once, when the panel closes.</summary>
    public Action? RedeemAction { get; set; }

    /// <summary>Without one the panel goes back.</summary>
    public string? AfterRedeemDestSceneName { get; set; }

    public ISceneContext? AfterRedeemDestSceneContext { get; set; }

    /// <summary>The panel under the destination, when that is a popup; home otherwise.</summary>
    public string? AfterRedeemPanelDestSceneName { get; set; }

    /// <summary>Leaves the chest panel for the destination. The back key may have begun to leave it already.</summary>
    internal void NavigateOn(BaseSceneController panel)
    {
        var navigation = ServiceLocator.NavigationSystem;
        if (string.IsNullOrEmpty(AfterRedeemDestSceneName))
        {
            panel.Close();
            return;
        }

        if (AfterRedeemDestSceneName.Contains("popup", StringComparison.OrdinalIgnoreCase))
            navigation.EnqueueNavigation(
                string.IsNullOrEmpty(AfterRedeemPanelDestSceneName) ? HomePanelController.SceneName : AfterRedeemPanelDestSceneName);
        navigation.EnqueueNavigation(AfterRedeemDestSceneName, AfterRedeemDestSceneContext);
    }
}
