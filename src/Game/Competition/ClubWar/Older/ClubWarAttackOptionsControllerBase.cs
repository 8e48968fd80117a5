using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>Lets the player of the older war choose how strong an attack is.</summary>
public abstract class ClubWarAttackOptionsControllerBase : Component
{
    public SceneObject container = null!;

    protected static ClubWarDataGetter Getter => ServiceLocator.TowerClubWarDataGetter;

    public abstract void Open(Action<TowerClubWarAttackOption> onClickAction);

    public abstract void Close();
}
