using Harbinet.Social;

namespace Harbinet.Server.Tables;

/// <summary>
/// The duels' tables: the numbered ones once more, with the same stakes in coins, prizes and table points. They stand in no chooser.
/// </summary>
static class DuelTables
{
    const string Prefix = "DUEL_";

    public static bool IsForDuels(this TableConfig table) => table.shortCode.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>Whether both stand for one match, at which each player has a stake of their own.</summary>
    public static bool IsDuelLike(this TableConfig table, TableConfig? other) =>
        table.IsForDuels() && other?.IsForDuels() == true && table.Mode == other.Mode;

    public static IEnumerable<TableConfig> From(IEnumerable<TableConfig> tables, DuelsFile duels) =>
        tables.Where(static table => table.IsNumbered).Select(table => new TableConfig
        {
            shortCode = Prefix + table.shortCode,
            gameMode = table.gameMode,
            targetScore = duels.targetScores.TryGetValue($"{table.Mode}", out var target) ? target
                : throw Catalogue.Fault(DuelsFile.Name, nameof(duels.targetScores), $"{table.Mode} has none"),
            tableHeaderText = table.tableHeaderText,
            graphics = table.graphics,
            tags = ["DisableRematch"],
            matchmaking = new() { group = "duels", version = 2 },
            unlockPoints = table.unlockPoints,
            overrideBotTimings = table.overrideBotTimings,
            enterTransaction = new()
            {
                costs = Array.FindAll(table.Costs, static cost => cost.id == Goods.Coins),
                rewards = table.enterTransaction?.rewards
            },
            exitTransaction = table.exitTransaction,
        });

    /// <summary>The tables of both modes side by side, as the games offer them.</summary>
    public static DuelConfig.TableOverride[] Offered(IReadOnlyList<TableConfig> tables)
    {
        string[] Of(string mode) =>
            [.. from table in tables where table.IsForDuels() && table.Mode.ToString() == mode select table.shortCode];
        return [.. Of("Zivazo").Zip(
            Of("Coinche"), static (zivazo, coinche) => new DuelConfig.TableOverride { zivazoTableId = zivazo, coincheTableId = coinche })];
    }
}

/// <summary>What the designer writes in duels.json.</summary>
/// <param name="targetScores">By game mode.</param>
sealed record DuelsFile(Dictionary<string, int> targetScores, int maxContributingMatches, bool allowBots)
{
    public const string Name = "duels";
}
