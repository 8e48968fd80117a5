using Harbinet.Social;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public DuelConfig[] duelConfigs = [];
}
