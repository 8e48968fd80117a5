using Harbinet.Competition;
using Zivazo;

namespace Harbinet.TowerClubWar.Server;

/// <summary>The war's data at the start, for the older screens.</summary>
public sealed class TowerClubWarContainer : BaseRunTimeData
{
    public const string Module = "TowerClubWarModule";

    public TowerClubWarResponse? towerClubWarResponse;
    public TowerClubWarMatchmakingState matchmakingState;
    public TowerClubWarAsyncMatchmakingRequest? matchmaking;
    public string activeConfigName = "";

    public TowerClubWarResponse? TowerClubWarResponse => towerClubWarResponse;
    public TowerClubWarMatchmakingState MatchmakingState => matchmakingState;
    public TowerClubWarAsyncMatchmakingRequest? Matchmaking => matchmaking;
    public string ActiveConfigName => activeConfigName;
}

public sealed class RedeemTowerClubWarPrizeResponse
{
    public bool successful;
    public string outcome = "";
    public RewardAmount[] reward = [];

    public RedeemTowerClubWarPrizeResponse() { }

    public RedeemTowerClubWarPrizeResponse(bool successful, RewardAmount[] reward) => (this.successful, this.reward) = (successful, reward);

    public bool Successful => successful;

    /// <exception cref="ArgumentException">The text names none.</exception>
    public TowerClubWarOutcome Outcome => Enum.Parse<TowerClubWarOutcome>(outcome);

    public RewardAmount[] Reward => reward;
}

public sealed class TowerClubWarShieldsPurchaseResponse
{
    public bool successful = true;

    /// <summary>For each tower.</summary>
    public int[] shieldsAdded = [];

    public TowerClubWarShieldsPurchaseResponse() { }

    public TowerClubWarShieldsPurchaseResponse(int[] shieldsAdded) => this.shieldsAdded = shieldsAdded;

    /// <summary>A purchase that fails is refused.</summary>
    public bool Successful => true;

    public int[] ShieldsPurchased => shieldsAdded;
}

public class TowerClubWarMatchmakingMetadata
{
    public int league;
    public int membersCount;
    public int score;

    public int League => league;
    public int MembersCount => membersCount;
    public int Score => score;
}

/// <summary>The tower that a battle is for, and how it is fought.</summary>
public sealed class AttackTowerMessage
{
    public int towerIndex;
    public int attackOptionIndex;

    public AttackTowerMessage() { }

    public AttackTowerMessage(int towerIndex, int attackOptionIndex) =>
        (this.towerIndex, this.attackOptionIndex) = (towerIndex, attackOptionIndex);
}

/// <summary>A happy hour by its distance from the war's start, in milliseconds.</summary>
public sealed class HappyHourSchedule
{
    public long startTime;
    public long duration;

    public DateTime BeginsAt(DateTime warStart) => warStart.AddMilliseconds(startTime);

    public DateTime EndsAt(DateTime warStart) => BeginsAt(warStart).AddMilliseconds(duration);

    public bool IsActive(DateTime warStart, DateTime now) => BeginsAt(warStart) <= now && now <= EndsAt(warStart);
}
