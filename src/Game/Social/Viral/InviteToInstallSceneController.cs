namespace Harbinet.Social;

/// <summary>Shows what a player gets for each friend who comes through their link.</summary>
public class InviteToInstallSceneController : PopupSceneController
{
    const string Amount = "<size=120%><voffset=-3><sprite={0}></voffset></size> {1}";

    public TextLabel? coins, tokens;

    /// <summary>The last reward of the type; the configuration writes the types in either case.</summary>
    public static long RewardOf(string type) =>
        Array.FindLast(ServiceLocator.MainConfig.referralRewards.referrer.rewards,
            reward => reward.type.Equals(type, StringComparison.OrdinalIgnoreCase))?.value ?? 0;

    protected override void OnStart()
    {
        coins?.Text = string.Format(null, Amount, 0, RewardOf("Coins"));
        tokens?.Text = string.Format(null, Amount, 1, RewardOf("Tokens"));
    }
}
