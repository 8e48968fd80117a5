namespace Harbinet.Server.Tables;

/// <summary>Every table that a match can be played at, and the configuration that games get of them.</summary>
public sealed class TableCatalogue : Feature
{
    Dictionary<string, TableConfig>? byCode;
    TableConfig[]? lasting;

    /// <summary>The lasting tables, hidden ones included; time tables are not among them.</summary>
    public IReadOnlyList<TableConfig> Tables =>
        lasting ??= [.. File.tables, .. DuelTables.From(File.tables, Server.Catalogue.Read<DuelsFile>(DuelsFile.Name))];

    IEnumerable<TableConfig> AllTables => Tables.Concat(File.timeTables.Select(entry => entry.table));

    internal TablesFile File => Server.Catalogue.Read<TablesFile>(TablesFile.Name);

    /// <summary>Finds time tables too, open or not.</summary>
    public TableConfig? Find(string? shortCode) =>
        (byCode ??= AllTables.DistinctBy(table => table.shortCode).ToDictionary(table => table.shortCode))
            .GetValueOrDefault(shortCode ?? "");

    public static bool IsUnlockedFor(Caller player, TableConfig table) => player.Data.Number(UnlockPoints.Key) >= table.MinUnlockPoints;

    protected internal override void SetUp(Setup setup)
    {
        foreach (var table in Tables)
            setup.Config("table", table.shortCode, table);
        setup.Config("chooseTableCustomization", "default", File.chooseTableCustomization);
        setup.Module(FestivalData.Module, _ => new FestivalData { schedule = Server.Feature<Calendar>().At("festival").Play.ToRecord() });
        setup.Module(ExternalSchedulesContainer.Module, _ => new ExternalSchedulesContainer { schedules = File.schedules });
        setup.Check(() =>
        {
            if (Array.Find(File.timeTables, entry => !Server.Feature<Calendar>().Has(entry.calendar)) is { } stray)
                throw Catalogue.Fault(TablesFile.Name, stray.table.shortCode, $"the calendar has no \"{stray.calendar}\"");
            foreach (var table in AllTables)
                if (ProblemOf(table) is { } problem)
                    throw Catalogue.Fault(TablesFile.Name, table.shortCode, problem);
        });
    }

    string? ProblemOf(TableConfig table)
    {
        if (!ReferenceEquals(Find(table.shortCode), table))
            return "two tables have this short code";
        // Games cut the factor of a cost to a whole number, and take the two raised stakes by their places.
        if (table.multipliers is { } stakes && (stakes.Length != 2 || stakes.Any(stake => stake.value < 1 || stake.value % 1 != 0)))
            return "a table has no multipliers or two, and whole numbers";
        if (table.unlockReward is { } chest && !File.chests.Any(entry => entry.id == chest))
            return $"there is no chest \"{chest}\"";
        return null;
    }
}
