using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Social;

/// <summary>How the duels stand for a player.</summary>
public interface IDuelsData
{
    string Edition { get; }

    /// <summary>In their order of precedence: the first that fits a moment is the one that holds.</summary>
    DuelTimeWindowPhase[] Phases { get; }

    /// <summary>The victories that count in the running happy hour.</summary>
    int MatchWon { get; }

    bool TutorialDone { get; }

    /// <summary>The user ids of the last partners, the latest first.</summary>
    string[] RecentFriends { get; }
}

/// <summary>The duels' share of the data that a game fetches at its start.</summary>
public sealed class DuelsData : RunTimeData, IDuelsData
{
    public const string Module = "DuelsModule";

    [Stored("edition")] public string Edition { get; set; } = "";
    [Stored("phases")] public DuelTimeWindowPhase[] Phases { get; set; } = [];
    [Stored("matchWon")] public int MatchWon { get; set; }
    [Stored("tutorialDone")] public bool TutorialDone { get; set; }
    [Stored("recentFriends")] public string[] RecentFriends { get; set; } = [];
}

public enum DuelPhaseType
{
    Invalid = 0,

    /// <summary>Duels show among the events.</summary>
    Visible = 1,

    Playable = 2,

    /// <summary>A happy hour: victories count.</summary>
    Contributable = 3,
}

public sealed class DuelTimeWindowPhase : TimeWindowPhase
{
    public new DuelPhaseType Id =>
        Enum.TryParse<DuelPhaseType>(id, ignoreCase: true, out var type) && Enum.IsDefined(type) ? type : DuelPhaseType.Invalid;

    public new DateTime Start => this.StartUtc();

    public new DateTime End => this.EndUtc();
}

[ConfigType("duels")]
public sealed class DuelConfig : ConfigObject
{
    /// <summary>How many victories of one happy hour count.</summary>
    public int maxContributingMatches;

    /// <summary>The tables, in the order in which they are offered.</summary>
    public TableOverride[] tableOverrides = [];

    /// <summary>Computer players may take the seats that a challenge leaves empty.</summary>
    public bool allowBots = true;

    /// <summary>The rules are told in the words of the table chooser.</summary>
    public bool isDuelOnChooseTables;

    public bool partyExclusive;

    /// <summary>The table of each mode at one place; empty where a mode has none.</summary>
    public sealed class TableOverride
    {
        public string zivazoTableId = "";
        public string coincheTableId = "";
    }
}
