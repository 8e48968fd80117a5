using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>A battle was won, and hasn't been shown.</summary>
public sealed class ClubWarAttackSuccessAuthority : ClubWarAuthority
{
    protected override bool IsDue(IClubWarDataModel war) => war is
    {
        CampaignState: ClubWarCampaignState.Running, WarState: ClubWarState.Ready or ClubWarState.WaitingForConclusion,
        LastBattleResult: TowerClubBattleResult.Won,
    };
}
