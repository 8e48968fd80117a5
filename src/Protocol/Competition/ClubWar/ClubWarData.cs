using Harbinet.TowerClubWar.Server;
using Zivazo;

namespace Harbinet.ClubWarTower.V2;

/// <summary>The record as every "ClubWar_" call answers it, and as it is pushed.</summary>
public class ClubWarData : TowerClubWarResponse
{
    public const string GetDataCall = "ClubWar_GetData";
    public const string AttackTowerCall = "ClubWar_AttackTower";
    public const string PurchaseShieldsCall = "ClubWar_PurchaseShields";
    public const string RedeemWarPrizeCall = "ClubWar_RedeemWarPrize";
    public const string SetMatchmakingSeenCall = "ClubWar_SetMatchmakingSeen";
    public const string SetTutorialDoneCall = "ClubWar_SetTutorialDone";

    public TowerClubWarMatchmakingState matchmakingState;

    /// <summary>What this player would get if the war ended now. Nothing for a player who has done too little.</summary>
    public RewardAmount[] finalChest = [];

    /// <summary>What a winner gets.</summary>
    public RewardAmount[] finalChestPreview = [];

    /// <summary>The shields that the call has added at each tower.</summary>
    public int[] shieldsAdded = [];

    public TowerClubWarMatchmakingState MatchmakingState { get => matchmakingState; set => matchmakingState = value; }

    public RewardAmount[] FinalChest => finalChest;
    public RewardAmount[] FinalChestPreview => finalChestPreview;
    public int[] ShieldsAdded => shieldsAdded;
}

public sealed class ClubWarDataWithRewards : ClubWarData
{
    /// <summary>What the call has paid.</summary>
    public RewardAmount[] rewards = [];

    /// <summary>The changes of the balances, for analytics. The server adds them to any answer.</summary>
    public Dictionary<string, object?>? transactionDelta;

    public RewardAmount[] Rewards => rewards;
}

/// <summary>What "ClubWar_AttackTower" asks.</summary>
/// <param name="amount">The swords to throw.</param>
public sealed record ClubWarAttack(int towerIndex, int amount);
