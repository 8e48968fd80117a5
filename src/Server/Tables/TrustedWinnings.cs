using Harbinet.Server.Matches;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>
/// What matches can bring an account in a day, on a server for strangers. On a device the server has only the game's word for a result, and
/// at a live table the others may be the same person's, who loses on purpose.
/// </summary>
sealed class TrustedWinnings : Feature
{
    /// <summary>More than anybody finishes who plays the shortest ones for ten hours without a pause.</summary>
    public const int MostMatchesPerDay = 300;

    /// <summary>How much more can be won from other players than from the server.</summary>
    const int FromOthers = 3;

    int StakesPerDay => Server.Settings.stakesWonOnTrustPerDay;

    /// <summary>Counts a match that begins. False when it can bring nothing any more.</summary>
    public bool Begins(Caller player) => StakesPerDay == 0 || Today(player).matches++ < MostMatchesPerDay;

    /// <summary>Counts the outcome, unless it is a victory for which nothing is left today.</summary>
    public bool Allows(Caller player, MatchEntry entry, MatchResult outcome)
    {
        if (StakesPerDay == 0)
            return true;
        var (today, gain) = (Today(player), GainOf(entry, outcome));
        // What one side has lost or won was the other's before, and partners share it. Only the rest is between the player and the server.
        var shared = Math.Sign(gain) * Math.Min(Math.Abs(gain), MovedBetweenTeams(player, entry, isWon: gain > 0));
        var most = gain > 0 ? StakesPerDay * DearestStake(player, entry) : long.MaxValue;
        if (gain > 0 && (gain > shared && today.coins + gain - shared > most || shared > 0 && today.fromOthers + shared > FromOthers * most))
            return false;
        today.coins += gain - shared;
        today.fromOthers += shared;
        return true;
    }

    static long CoinsIn(IEnumerable<BaseAmount> amounts) => amounts.Where(static amount => amount.id == Goods.Coins).Sum(static amount => amount.amount);

    static long GainOf(MatchEntry entry, MatchResult outcome) => CoinsIn(entry.PromisedFor(outcome)) - CoinsIn(entry.transaction.costs);

    WonOnTrust Today(Caller player)
    {
        var today = player.Record<WonOnTrust>();
        if (today.day != Server.Now.Date)
            (today.day, today.coins, today.fromOthers, today.matches) = (Server.Now.Date, 0, 0, 0);
        return today;
    }

    /// <summary>The player's part of what the other team has lost, or won.</summary>
    long MovedBetweenTeams(Caller player, MatchEntry entry, bool isWon)
    {
        if (!entry.isLive || Server.Feature<LiveMatches>().Find(entry.matchId) is not { } match)
            return 0;
        var others = match.PayingOpponentsOf(player.Id).ToArray();
        var partners = others is [var other, ..] ? match.PayingOpponentsOf(other).Count() : 1;
        return others.Select(Server.FindPlayer).OfType<Caller>().Select(opponent => opponent.Record<MatchEntries>().Find(entry.matchId)).OfType<MatchEntry>()
            .Sum(theirs => Math.Abs(GainOf(theirs, isWon ? MatchResult.Lost : MatchResult.Won))) / Math.Max(1, partners);
    }

    /// <summary>Of the tables that open one after the other, and of the one that was played at; raised as far as it goes.</summary>
    long DearestStake(Caller player, MatchEntry entry) => Server.Feature<TableCatalogue>().Tables
        .Where(table => table.shortCode == entry.table || table.unlockPoints is not null && TableCatalogue.IsUnlockedFor(player, table))
        .Select(static table => CoinsIn(table.Costs) * (long)(table.multipliers ?? []).Select(static raise => raise.value).Append(1).Max()).DefaultIfEmpty().Max();

    sealed class WonOnTrust
    {
        public DateTime day;

        /// <summary>Those that have begun.</summary>
        public int matches;

        /// <summary>Won from the server, less what was lost to it.</summary>
        public long coins;

        /// <summary>The same between the player and others.</summary>
        public long fromOthers;
    }
}
