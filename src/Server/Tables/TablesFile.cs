using Harbinet.Foundation;
using ZivazoV2;

namespace Harbinet.Server.Tables;

/// <summary>What the designer writes in tables.json.</summary>
sealed class TablesFile : IAfterRead
{
    public const string Name = "tables";

    // What a finished match brings towards the next table.
    public int unlockPointsForVictory = 1;
    public int unlockPointsOtherwise = 0;

    /// <summary>For every table that names none of its own.</summary>
    public BotTimings? botTimings = null;

    public Dictionary<string, object?> chooseTableCustomization = [];

    /// <summary>The chooser opens on the highest order that a player can afford, so the free tables stand before table I.</summary>
    public TableConfig[] tables = [];

    public ChestEntry[] chests = [];
    public TimeTableEntry[] timeTables = [];
    public SuperTableEntry superTable = new([], [], []);
    public SerializedSchedule[] schedules = [];

    public IEnumerable<TableConfig> AllTables => tables.Concat(timeTables.Select(entry => entry.table));

    public void OnAfterRead()
    {
        foreach (var table in AllTables)
            table.overrideBotTimings ??= botTimings;
    }

    public sealed record ChestEntry(string id, RewardAmount[] rewards);

    /// <param name="calendar">The entry of calendar.json that says when it is open.</param>
    public sealed record TimeTableEntry(string calendar, TimeTableConfig table);

    /// <param name="segments">By the name of the game mode.</param>
    /// <param name="prizeFactors">What the steps' prizes are multiplied by, for the first segment of a mode, the second, and so on.</param>
    public sealed record SuperTableEntry(
        SuperTableStep[] steps, Dictionary<string, SuperTableSegmentationConfig[]> segments, int[] prizeFactors);
}
