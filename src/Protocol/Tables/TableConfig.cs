using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Zivazo;

/// <summary>One table of the catalogue, as the designer writes it and both sides read it.</summary>
[ConfigType("table")]
public class TableConfig : ConfigObject
{
    /// <summary>The table of the lesson match.</summary>
    public const string TutorialCode = "TUT";

    public string shortCode = "";

    /// <summary>The place in the chooser; a negative one keeps the table out of every list.</summary>
    public int chooseTableOrder = -1;

    public string gameMode = "";

    /// <summary>The points that end a match; 0 leaves it to the game mode.</summary>
    public int targetScore;

    public UnlockPointsData? unlockPoints;
    public string[] tags = [];
    public Transaction<PaymentAmount, RewardAmount>? enterTransaction;

    /// <summary>Its rewards are what a victory pays.</summary>
    public Transaction<PaymentAmount, TableRewardAmount>? exitTransaction;

    public TableMatchmakingData? matchmaking;
    public TableMultiplierConfig[]? multipliers;
    public TableGraphicParams graphics = new();
    public TableCashBackParams cashBack = new();
    public float coinsFeverMultiplierOverride;
    public BotTimings? overrideBotTimings;

    /// <summary>The Roman numeral on the table's shield.</summary>
    public string? tableHeaderText;

    /// <summary>The purchasable that is the table's chest.</summary>
    public string? unlockReward;

    /// <summary>Any text but "Coinche" means Zivazo.</summary>
    public GameMode Mode =>
        gameMode.Equals(nameof(GameMode.Coinche), StringComparison.OrdinalIgnoreCase) ? GameMode.Coinche : GameMode.Zivazo;

    public PaymentAmount[] Costs => enterTransaction?.costs ?? [];

    public TableRewardAmount[] Jackpot => exitTransaction?.rewards ?? [];

    /// <summary>The coins of a victory without any bonus.</summary>
    public long CoinJackpot =>
        Array.Find(Jackpot, static reward => reward.id.EndsWith("currency.coins", StringComparison.Ordinal))?.amount ?? 0;

    public long MinUnlockPoints => unlockPoints?.min ?? 0;

    /// <summary>One of the tables I, II, III and so on, which open one after the other.</summary>
    public bool IsNumbered => chooseTableOrder > 0 && tableHeaderText is not null && graphics.prefabType.Length == 0;

    public bool IsTutorial => shortCode.Equals(TutorialCode, StringComparison.OrdinalIgnoreCase);

    public bool HasTag(string tag) => Array.IndexOf(tags, tag) >= 0;

    /// <summary>The points that end a match of that mode here.</summary>
    public int TargetFor(GameMode mode) => targetScore != 0 ? targetScore : mode == GameMode.Coinche ? 701 : 501;
}

/// <summary>What is paid and what is received.</summary>
public sealed class Transaction<TCost, TReward>
{
    public TCost[]? costs;
    public TReward[]? rewards;

    public TCost[]? Costs => costs;
    public TReward[]? Rewards => rewards;
}

public sealed class UnlockPointsData
{
    public long min;
    public long max;
}

public sealed class TableMatchmakingData
{
    public string? group;

    /// <summary>Up to version 1, opponents are found by ticket; from 2 on, by listing.</summary>
    public int version;
}

public sealed class TableMultiplierConfig
{
    public float value = 1;
    public float championshipPointsMultiplier = 1;
}

public sealed class TableGraphicParams
{
    /// <summary>Names a look of its own for a table that its material doesn't describe.</summary>
    public string prefabType = "";

    public string material = "";
}

public sealed class TableCashBackParams
{
    public long coins;
    public long tokens;
}

/// <summary>A reward whose amount the server may draw.</summary>
public sealed class TableRewardAmount : RewardAmount
{
    public TableRewardParams? @params;

    /// <summary>The least and the most that is paid.</summary>
    public (int Min, int Max) Range => @params?.extractionParams is { } drawn
        ? (Round(drawn.average - drawn.variation), Round(drawn.average + drawn.variation))
        : (Round(amount), Round(amount));

    static int Round(double value) => (int)Math.Round(value, MidpointRounding.ToEven);
}

public sealed class TableRewardParams
{
    public ExtractionParams? extractionParams;
    public string? configName;
}

public sealed class ExtractionParams
{
    public float average;
    public float variation;
}
