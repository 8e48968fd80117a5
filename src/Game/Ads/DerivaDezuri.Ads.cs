namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public Serialization_VideoRewardsConfig videoRewards = new();
    public AggressiveMonetizationConfig aggressiveMonetizationConfig = new();
}
