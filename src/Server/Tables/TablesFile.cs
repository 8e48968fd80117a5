namespace Harbinet.Server.Tables;

/// <summary>What the designer writes in tables.json.</summary>
sealed class TablesFile
{
    public const string Name = "tables";

    public int unlockPointsForVictory = 1;
    public int unlockPointsOtherwise = 0;
    public int shortestDeviceMatchSeconds = 0;
    public Dictionary<string, object?> chooseTableCustomization = [];
    public TableConfig[] tables = [];
    public ChestEntry[] chests = [];
    public TimeTableEntry[] timeTables = [];
    public SuperTableEntry superTable = new([], []);
    public TimeWindow? festival = null;
    public SerializedSchedule[] schedules = [];

    public sealed record ChestEntry(string id, RewardAmount[] rewards);

    /// <summary>A table that opens every day at that hour, UTC.</summary>
    public sealed record TimeTableEntry(int opensAtHour, int hours, TimeTableConfig table);

    /// <param name="segments">By the name of the game mode.</param>
    public sealed record SuperTableEntry(SuperTableStep[] steps, Dictionary<string, SuperTableSegmentationConfig[]> segments);
}
