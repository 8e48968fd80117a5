using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The player's own goals in the war, as the war's panel sees them.</summary>
public interface IClubWarPersonalGoalsController
{
    void Init(IClubWarDataModel dataModel);

    void ActivateGoalsButton();

    void ShowButton();

    void DisableButton();

    Task AfterGameWonAnimation(int obtainedSword);
}
