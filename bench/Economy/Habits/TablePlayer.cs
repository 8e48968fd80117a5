using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>Plays match after match, always at the dearest open table of which the player owns enough stakes.</summary>
sealed class TablePlayer
{
    public static readonly TimeSpan LongestWait = TimeSpan.FromHours(4);

    static readonly TimeSpan Glance = TimeSpan.FromMinutes(1);

    readonly LocalServer server;
    readonly Robot robot;
    readonly Random luck;

    /// <summary>How many stakes the player wants to own before sitting down at a table.</summary>
    readonly int stakesWanted;

    public TablePlayer(LocalServer server, Robot robot, Random luck, int stakesWanted)
    {
        (this.server, this.robot, this.luck, this.stakesWanted) = (server, robot, luck, stakesWanted);
        Ladder = server.Run(core => core.Feature<TableCatalogue>().Tables
            .Where(table => table.shortCode.StartsWith("ZIVAZO_", StringComparison.Ordinal))
            .OrderBy(table => table.MinUnlockPoints).ToArray());
        OpenedOn = new int?[Ladder.Length];
        OpenedOn[0] = 1;
    }

    /// <summary>Raises every stake as far as the table and the coins allow.</summary>
    public bool IsGambler { get; init; }

    public Func<TableConfig, TimeSpan> MatchTime { get; init; } = static _ => TimeSpan.FromMinutes(8);

    /// <summary>The share of the matches that are won.</summary>
    public double Skill { get; init; } = 0.5;

    public TableConfig[] Ladder { get; }

    public int?[] OpenedOn { get; }

    /// <summary>How long it took each time until a match could be afforded.</summary>
    public List<TimeSpan> Waits { get; } = [];

    /// <summary>A victory that was too quick to be believed, or one too many in a day.</summary>
    public bool HasMetALimit { get; private set; }

    public long Coins => robot.Coins;

    /// <summary>What isn't needed for the stakes.</summary>
    public long Spare => Coins - StakeOf(OpenTables.Last()) * stakesWanted;

    IEnumerable<TableConfig> OpenTables => Ladder.Where((_, index) => OpenedOn[index] is not null);

    /// <summary>In coins.</summary>
    public static long StakeOf(TableConfig table) => CostOf(table, Goods.Coins);

    static long CostOf(TableConfig table, string currency) => table.Costs.Where(cost => cost.id == currency).Sum(cost => cost.amount);

    public void Play()
    {
        WaitForStake();
        Play(OpenTables.LastOrDefault(CanAfford) ?? Ladder[0]);
    }

    /// <summary>Opens the next table as soon as the points for it are there, and collects its chest.</summary>
    public void OpenNext(int day)
    {
        var next = OpenTables.Count();
        if (next == Ladder.Length || long.Parse(robot.Data["tableUnlockPoints"]) < Ladder[next].MinUnlockPoints)
            return;
        OpenedOn[next] = day;
        robot.Buy(Ladder[next - 1].unlockReward!);
    }

    /// <summary>A careful player wants to hold the coins of several stakes, but the tokens of one only.</summary>
    bool CanAfford(TableConfig table) => CanAfford(table, 1);

    bool CanAfford(TableConfig table, float raise) =>
        Coins >= StakeOf(table) * raise * stakesWanted
        && robot.Balances.GetValueOrDefault("tokens") >= CostOf(table, "currency.tokens") * raise;

    void WaitForStake()
    {
        var since = server.Now;
        Collect();
        if (Coins >= StakeOf(Ladder[0]))
            return;
        while (Coins < StakeOf(Ladder[0]) && server.Now - since <= LongestWait)
        {
            server.Advance(Glance);
            Collect();
        }

        Waits.Add(server.Now - since);
    }

    void Collect()
    {
        robot.Buy("freeChest");
        if (Coins < StakeOf(OpenTables.Last()))
            robot.Try("Bankrupt_RedeemFree");
    }

    void Play(TableConfig table)
    {
        var wins = luck.NextDouble() < Skill;
        var deals = table.targetScore / 95;
        var result = new CloudOpsMatchResult
        {
            result = wins ? MatchResult.Won : MatchResult.Lost,
            totalPoints = wins ? table.targetScore + 20 : 200,
            oppositeTeamTotalPoints = wins ? 200 : table.targetScore + 20,
            // Such as computer players reach on average.
            playManches = deals,
            wonTricks = deals * 2,
            dixDeDers = deals / 2,
            attackWin = deals * 2 / 5,
            atoutHearts = deals / 4,
            rezivazos = luck.Next(8) < deals ? 1 : 0,
        };
        var stake = !IsGambler
            ? 1
            : (table.multipliers ?? []).Select(static raise => raise.value).Where(value => CanAfford(table, value)).Append(1).Max();
        if (PlayedMatch.Play(server, robot, table.shortCode, result, MatchTime(table), stake) is { } end)
            HasMetALimit |= end.error is not null || (wins && end.outcomeRewards!.win is not { Length: > 0 });
    }
}
