using Zivazo;

namespace Harbinet.ClubWarTower;

public sealed record PersonalGoalsEndPopupSceneContext(bool isWarEnded, bool hasPrizeToRedeem) : ISceneContext
{
    public bool MustRedeem => isWarEnded && hasPrizeToRedeem;
}
