using Zivazo;

namespace Harbinet.ClubWarTower.V2;

/// <summary>The settings of the war whose swords are won at the ordinary tables.</summary>
[ConfigType("towerClubWarV2")]
public sealed class TowerClubWarConfigV2 : ConfigObject
{
    public int minScoreForPrize;
    public bool canBuyCoupon;

    /// <summary>Swords for each token of a table's entry.</summary>
    public MatchOutcomesInfos swordMatchRewardInfo = new();

    public int MinScoreForPrize => minScoreForPrize;
    public bool CanBuyCoupon => canBuyCoupon;
    public MatchOutcomesInfos SwordMatchRewardInfo => swordMatchRewardInfo;
}
