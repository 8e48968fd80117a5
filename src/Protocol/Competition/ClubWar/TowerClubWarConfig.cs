using Harbinet.Competition;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.TowerClubWar.Server;

/// <summary>The settings of the older war, which is fought at tables of its own.</summary>
[ConfigType("towerClubWar")]
public sealed class TowerClubWarConfig : ConfigObject
{
    public static readonly DateTime defaultDate = DateTime.UnixEpoch;

    /// <summary>Until the real one arrives.</summary>
    public static readonly TowerClubWarConfig Empty = new();

    /// <summary>What a player has to score for the war's prize.</summary>
    public int minScoreForPrize;

    /// <summary>One for each league.</summary>
    public TowerClubWarEndWarPrize[] segmentedWarPrizes = [];

    public string zivazoTableShortCode = "";
    public string coincheTableShortCode = "";
    public TowerClubWarSubEvent[] subEvents = [];
    public TowerClubWarAttackMultiplier[] attackMultipliers = [];
    public TowerClubWarScoreRange scoreForBattleLost = new();
    public TowerClubWarScoreRange scoreForBattleDraw = new();
    public TowerClubWarScoreRange scoreForBattleWon = new();
    public TowerClubWarPersonalGoalStep[] personalGoalsSteps = [];
    public bool canBuyCoupon;

    /// <summary>The war is shown in its other skin.</summary>
    public bool isShadowWarEnabled;

    [NotStored] public List<TowerClubWarAttackOption>? attackOptions;

    public int MinScoreForPrize => minScoreForPrize;
    public TowerClubWarEndWarPrize[] SegmentedWarPrizes => segmentedWarPrizes;
    public string ZivazoTableShortCode => zivazoTableShortCode;
    public string CoincheTableShortCode => coincheTableShortCode;
    public TowerClubWarScoreRange ScoreForBattleLost => scoreForBattleLost;
    public TowerClubWarScoreRange ScoreForBattleDraw => scoreForBattleDraw;
    public TowerClubWarScoreRange ScoreForBattleWon => scoreForBattleWon;
    public TowerClubWarPersonalGoalStep[] PersonalGoalsSteps => personalGoalsSteps;
    public bool CanBuyCoupon => canBuyCoupon;
    public bool IsShadowWarEnabled => isShadowWarEnabled;

    /// <summary>Made once; there is always one, if only an attack that costs and brings nothing.</summary>
    public List<TowerClubWarAttackOption> AttackOptions
    {
        get
        {
            if (attackOptions is null || attackOptions.Count != Math.Max(1, attackMultipliers.Length))
                attackOptions = attackMultipliers is []
                    ? [new(this, new() { scoreMultiplier = 0 })]
                    : [.. attackMultipliers.Select(multiplier => new TowerClubWarAttackOption(this, multiplier))];
            return attackOptions;
        }
    }

    public float CurrentShieldValueMultiplier(DateTime now) => SubEventAt(now)?.shieldValueMultiplier ?? 1;

    public float CurrentShieldCostMultiplier(DateTime now) => SubEventAt(now)?.shieldCostMultiplier ?? 1;

    public int GetAvailablePrizesCountForScore(int currentScore) => personalGoalsSteps.Count(step => step.unlockPoints <= currentScore);

    TowerClubWarSubEvent? SubEventAt(DateTime now) => Array.Find(subEvents, it => it.IsActive(now));
}

public sealed class TowerClubWarEndWarPrize
{
    public RewardAmount[] warWonVgPrize = [];
    public RewardAmount[] warLostVgPrize = [];
    public RewardAmount[] warDrawVgPrize = [];

    public RewardAmount[] WarWonVgPrize => warWonVgPrize;
    public RewardAmount[] WarLostVgPrize => warLostVgPrize;
    public RewardAmount[] WarDrawVgPrize => warDrawVgPrize;
}

/// <summary>A time in which shields have another value and price.</summary>
public sealed class TowerClubWarSubEvent
{
    public float shieldValueMultiplier = 1;
    public float shieldCostMultiplier = 1;
    public TimeWindowPhase activeRange = new();

    /// <summary>Neither end belongs to it.</summary>
    public bool IsActive(DateTime now) => activeRange.StartUtc() < now && now < activeRange.EndUtc();
}

public sealed class TowerClubWarAttackMultiplier
{
    public PaymentAmount[] costs = [];
    public float scoreMultiplier;

    public PaymentAmount[] AttackCost => costs;
    public float Multiplier => scoreMultiplier;
}

/// <summary>An attack to choose, and the swords that a battle with it can score.</summary>
public sealed class TowerClubWarAttackOption(TowerClubWarConfig config, TowerClubWarAttackMultiplier multiplier)
{
    public PaymentAmount[] AttackCost => multiplier.costs;
    public float Multiplier => multiplier.scoreMultiplier;
    public float MinSwords => Multiplier * Math.Min(config.scoreForBattleDraw.min, config.scoreForBattleWon.min);
    public float MaxSwords => Multiplier * Math.Max(config.scoreForBattleDraw.max, config.scoreForBattleWon.max);
}

public sealed class TowerClubWarScoreRange
{
    public int min;
    public int max;

    public int Min => min;
    public int Max => max;
}

public sealed class TowerClubWarPersonalGoalStep : PersonalGoalsStep
{
    public TowerClubWarPersonalGoalStep(int unlockPoints, RewardAmount[] rewards, string spriteId)
        : base(unlockPoints, rewards, spriteId) { }

    TowerClubWarPersonalGoalStep() { }
}
