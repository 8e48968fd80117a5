using LeaderboardsPanel;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public LeaderboardSection[] leaderboardDataConfig = [];
}
