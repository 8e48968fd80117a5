using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.ClubWarTower;

/// <summary>The gifts of the older war's goals.</summary>
static class GoalGifts
{
    /// <summary>Shows what was in them; the panel comes afterwards.</summary>
    public static void Open(RewardAmount[] rewards, string? material)
    {
        var panel = OlderWarScenes.PanelNow;
        var gift = new ChestDataConfig
        {
            materialName = material, league = 1, animatorType = ChestBundleData.AnimatorType.Redeem,
            type = ChestBundleData.ChestType.Club, containerType = ContainerType.Gift,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(gift, new PrizeContainer(rewards))
            {
                AfterRedeemDestSceneName = panel, AfterRedeemPanelDestSceneName = panel,
            });
    }

    /// <summary>The getter tells of a failure by answering nothing, and has logged it.</summary>
    public static void End<T>(TaskCompletionSource<T> answer, T? response) where T : class
    {
        if (response is null)
            answer.TrySetException(new InvalidOperationException("The goals' prizes were not redeemed."));
        else
            answer.TrySetResult(response);
    }
}

/// <summary>What the older war's panel tells the popup at the end of the goals.</summary>
public sealed record PersonalGoalsEndPopupSceneContext(bool isWarEnded, bool hasPrizeToRedeem) : ISceneContext
{
    public bool MustRedeem => isWarEnded && hasPrizeToRedeem;
}
