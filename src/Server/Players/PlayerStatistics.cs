using Harbinet.Players;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Players;

/// <summary>Counts what players do, for the month and for all time.</summary>
public sealed class PlayerStatistics : Feature
{
    /// <summary>Adds to one of <see cref="PlayerKeys.Counters"/>, in both halves.</summary>
    public static void Count(Caller player, string counter, long amount = 1)
    {
        if (amount > 0)
            Add(player, counter, amount);
    }

    static void Add(Caller player, string counter, long amount)
    {
        player.Data.Add(PlayerKeys.Total + counter, amount);
        AddToMonth(player, counter, amount);
    }

    static void AddToMonth(Caller player, string counter, long amount)
    {
        BeginMonthIfDue(player);
        player.Data.Set(PlayerKeys.Monthly + counter, Math.Max(0, player.Data.Number(PlayerKeys.Monthly + counter) + amount));
    }

    /// <summary>Without writing: last month's counters of a player who hasn't been here since read as 0.</summary>
    internal static long Read(Caller player, string key) =>
        key.StartsWith(PlayerKeys.Monthly, StringComparison.Ordinal) && IsMonthOver(player) ? 0 : player.Data.Number(key);

    protected internal override void SetUp(Setup setup)
    {
        setup.On<Arriving>(static arriving => BeginMonthIfDue(arriving.Player));
        setup.On<ServerStarted>(_ => AwaitNextMonth());
        setup.On<BalanceChanged>(KeepHighestBalance);
        setup.On<MatchStarted>(static started => CountStart(started.Player, started.Table, 1));
        setup.On<MatchEnded>(CountEnd);
        setup.On<MatchAnnulled>(static annulled => CountStart(annulled.Player, annulled.Table, -1));
    }

    static void CountStart(Caller player, TableConfig table, int by)
    {
        if (table.IsTutorial)
            return;
        Add(player, "matchesPlayed", by);
        Add(player, $"play{table.Mode}", by);
    }

    static void CountEnd(MatchEnded ended)
    {
        if (ended.Table.IsTutorial)
            return;
        var (player, result, mode) = (ended.Player, ended.Result, ended.Table.Mode);
        Count(player, "gLost", result.result == MatchResult.Unfinished ? 1 : 0);
        if (result.result == MatchResult.Won)
        {
            Count(player, "matchesWon");
            Count(player, $"win{mode}");
            // The new month counts the victory, and would have more won than played.
            if (MonthOf(ended.Match.started) < MonthOf(player.Now))
            {
                AddToMonth(player, "matchesPlayed", 1);
                AddToMonth(player, $"play{mode}", 1);
            }
        }

        Count(player, "rezivazos", result.rezivazos);
        Count(player, "dixDeDers", result.dixDeDers);
        Count(player, "capots", result.capots);
        Count(player, "declarations", result.declarations);
        Count(player, "gameWonAttack", result.attackWin);
        Count(player, "gameWonDefense", result.defenseWin);
    }

    static void KeepHighestBalance(BalanceChanged change)
    {
        if (change.Currency == PlayerKeys.Coins && change.After > change.Player.Data.Number(PlayerKeys.TotalMaxCoins))
            change.Player.Data.Set(PlayerKeys.TotalMaxCoins, change.After);
    }

    static void BeginMonthIfDue(Caller player)
    {
        if (!IsMonthOver(player))
            return;
        player.Record<CountedMonth>().month = MonthOf(player.Now);
        foreach (var counter in PlayerKeys.Counters)
            player.Data.Set(PlayerKeys.Monthly + counter, 0);
    }

    /// <summary>For those who play on over the month's end.</summary>
    void AwaitNextMonth() =>
        Server.Deadlines.At(new DateTime(Server.Now.Year, Server.Now.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1), () =>
        {
            foreach (var id in Server.Connections.Online.ToArray())
                BeginMonthIfDue(Server.Player(id));
            AwaitNextMonth();
        });

    static bool IsMonthOver(Caller player) => player.Record<CountedMonth>().month < MonthOf(player.Now);

    static int MonthOf(DateTime date) => date.Year * 100 + date.Month;

    sealed class CountedMonth
    {
        public int month;
    }
}
