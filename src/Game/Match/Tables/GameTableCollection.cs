using Harbinet.Home;
using Harbinet.Support;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>Every table that the configuration names, and the time tables beside them.</summary>
public sealed class GameTableCollection(TimeTableDataModel timeTables)
{
    /// <summary>The tables of a new player's first matches are in no list.</summary>
    static readonly string[] accessFlowTableShortcodes = ["AF1", "AF2", "AF2_ZIVAZO", "AF2_COINCHE", TableConfig.TutorialCode];

    GameTable[]? tables;

    /// <summary>Hidden ones included. Configuration that arrives later doesn't change them.</summary>
    public GameTable[] Tables => tables ??= [.. Configs.Select(config => new GameTable(config))];

    static IEnumerable<TableConfig> Configs => ServiceLocator.MainConfig.tables ?? [];

    public List<GameTable> GetVisible() =>
    [
        .. Configs.Where(config => config.chooseTableOrder >= 0 && !accessFlowTableShortcodes.Contains(config.shortCode))
            .Select(config => Array.Find(Tables, table => table.ShortCode == config.shortCode))
            .OfType<GameTable>(),
    ];

    /// <param name="customPoints">The player's own when absent.</param>
    /// <param name="mode">The one that the player has picked when absent.</param>
    public List<GameTable> GetUnlockedTables(long? customPoints = null, GameMode? mode = null)
    {
        var points = customPoints ?? ServiceLocator.RuzuraDeze?.TableUnlockPoints ?? 0;
        var wanted = mode ?? SettingsController.Mode;
        return [.. GetVisible().Where(table => table.GameMode == wanted && table.MinUnlockPoints <= points)
            .OrderBy(table => table.ChooseTableOrder)];
    }

    public int GetMaxUnlockedTableNumber(long? customPoints = null) => GetUnlockedTables(customPoints).Count;

    /// <summary>The tables I, II, III and so on, once for both modes.</summary>
    public IEnumerable<TableConfig> NumberedTables =>
        Configs.Where(static table => table.IsNumbered).DistinctBy(static table => table.chooseTableOrder)
            .OrderBy(static table => table.chooseTableOrder);

    /// <summary>How many of them the player has opened: what clubs ask for.</summary>
    public int GetUnlockedNumberedTables() =>
        NumberedTables.Count(static table => table.MinUnlockPoints <= ServiceLocator.RuzuraDeze?.TableUnlockPoints);

    public GameTable? GetMaxUnlockedTable(long? customPoints = null, GameMode? mode = null) =>
        GetUnlockedTables(customPoints, mode).LastOrDefault();

    /// <summary>What the chooser offers, in both modes.</summary>
    public List<GameTable> GetChooseTableList(DateTime now)
    {
        var isBanned = ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend);
        var all = GetVisible().Concat(timeTables.GetTimeTables(now));
        return [.. all.Where(table => !isBanned || StaysUnderBan(table)).OrderBy(table => table.ChooseTableOrder)];
    }

    public GameTable? Get(string? shortCode) => Tables.Length == 0
        ? null
        : Tables.Concat(timeTables.GetTimeTables(ServiceLocator.NowProvider.UtcNow)).FirstOrDefault(table => table.ShortCode == shortCode);

    /// <summary>One table for each material.</summary>
    public List<GameTable> GetMaterialTables(DateTime now) =>
        [.. GetChooseTableList(now).Where(table => table.HasTypeFeature(TableTypeFeature.Material))
            .DistinctBy(table => table.ChooseTableOrder)];

    static bool StaysUnderBan(GameTable table) =>
        table.HasTypeFeature(TableTypeFeature.Material)
        || (table.HasTypeFeature(TableTypeFeature.Expert) && !table.HasTypeFeature(TableTypeFeature.Monthly));
}
