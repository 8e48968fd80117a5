using Harbinet.ClubWarTower.V2;
using Harbinet.TowerClubWar.Server;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public TowerClubWarConfig towerClubWar = new();
    public TowerClubWarConfigV2 towerClubWarV2 = new();
}
