using Harbinet.TowerClubWar.Server;
using Zivazo;

namespace Harbinet.ClubWarTower;

// An attack that is fought out at a table. Only the older panel has it.
public partial class ClubWarPanelController
{
    public virtual void OnBottomAttackButtonClicked() { }

    protected virtual void OpenAttackOptionsPanel(GameTable table) { }

    protected virtual void StartMatchmaking(GameTable table, TowerClubWarAttackOption? attackOption) { }

    void CloseAttackOptions() { }
}
