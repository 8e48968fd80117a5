namespace Zivazo;

/// <summary>The player's ladders at the super table, one for each game mode.</summary>
public sealed class SuperTablesData : RunTimeData
{
    public const string Module = "SuperTableModule";

    public SuperTableData Zivazo = new();
    public SuperTableData Coinche = new();

    public SuperTableData ZivazoData => Zivazo;
    public SuperTableData CoincheData => Coinche;
}

public sealed class SuperTableData
{
    /// <summary>One for each victory.</summary>
    public int points;

    public string endDate = "";
    public SuperTableStep[] steps = [];
}

/// <summary>One step of a track of prizes.</summary>
public class ProgressionSystemStep
{
    /// <summary>Reached and not yet redeemed.</summary>
    public bool isRedeamable;

    public bool isRedeemed;
    public bool isUnlocked;

    /// <summary>Counted from the beginning of the track.</summary>
    public long unlockPoints;

    public int index;

    public bool IsRedeamable => isRedeamable;
    public bool IsRedeemed => isRedeemed;
    public bool IsUnlocked => isUnlocked;
    public long UnlockPoints => unlockPoints;
    public int Index => index;
}

public sealed class SuperTableStep : ProgressionSystemStep
{
    public RewardAmount[] rewards = [];
}

/// <summary>Which table is the super table for how many coins. Named after its game mode.</summary>
[ConfigType("superTable")]
public sealed class SuperTableConfig : ConfigObject
{
    public SuperTableSegmentationConfig[] segmentation = [];

    public SuperTableSegmentationConfig[] Segmentation => segmentation;
}

public sealed class SuperTableSegmentationConfig
{
    /// <summary>The segment begins above this number, and ends with <see cref="to"/>.</summary>
    public long from;

    public long to;
    public string tableId = "";

    public long From => from;
    public long To => to;
    public string TableId => tableId;
}
