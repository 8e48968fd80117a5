using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Zivazo;

/// <summary>A table of the catalogue: what is played there and what it costs.</summary>
public sealed class GameTable
{
    public string ShortCode { get; set; } = "";
    public GameMode GameMode { get; set; }

    /// <summary>The points that end a match; 0 leaves it to the game mode.</summary>
    public int TargetScore { get; set; }

    public long CoinCost { get; set; }
    public long TokenCost { get; set; }

    /// <summary>Everything that an entry costs, coins and tokens included.</summary>
    public List<PaymentAmount>? AllCosts { get; set; }

    public DivisionMaterial DivisionMaterial { get; set; }

    /// <summary>How long the computer players of this table think; the usual times when absent.</summary>
    public BotTimings? OverrideBotTimings { get; set; }
}

/// <summary>Holds the table of the running match.</summary>
public sealed class GameTableProvider
{
    public GameTable? Table { get; set; }
}

/// <summary>The looks of a table. The numbers are the stored values.</summary>
public enum DivisionMaterial
{
    Default = 0,
    Wood = 1,
    Bronze = 2,
    Silver = 3,
    Gold = 4,
    Sapphire = 5,
    Ruby = 6,
    Emerald = 7,
    Amethyst = 8,
    Diamond = 9,
    MonthlyPass = 10,
}
