using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>
/// What matches can bring an account in a day, on a server for strangers. No victory is beyond doubt: on a device the server has only the
/// game's word, and at a live table the others may be the same person's, who loses on purpose. So it doesn't matter whose coins were won.
/// </summary>
sealed class TrustedWinnings : Feature
{
    /// <summary>So long may a day's matches be if each is a quick one. Nobody plays for longer without ever having to think.</summary>
    static readonly TimeSpan LongestDay = TimeSpan.FromHours(15);

    /// <summary>
    /// Both teams seldom reach the target with as many points. A draw gives the stake back, and what the match's start has brought.
    /// </summary>
    const int MostDraws = 10;

    int StakesPerDay => Server.Settings.stakesWonOnTrustPerDay;

    /// <summary>Counts a match that begins. False when it can bring nothing any more.</summary>
    public bool Begins(Caller player, TableConfig table)
    {
        if (StakesPerDay == 0)
            return true;
        var today = Today(player);
        today.played += ClaimedResult.QuickMatch(table);
        return today.played <= LongestDay;
    }

    /// <summary>Counts the outcome, unless it is one for which nothing is left today.</summary>
    public bool Allows(Caller player, TableConfig table, MatchEntry entry, MatchResult outcome)
    {
        if (StakesPerDay == 0)
            return true;
        var (today, gain) = (Today(player), CoinsIn(entry.PromisedFor(outcome)) - CoinsIn(entry.transaction.costs));
        today.dearestStake = Math.Max(today.dearestStake, DearestStake(player, entry));
        if (gain > 0 && today.coins + gain > StakesPerDay * today.dearestStake)
            return false;
        if (outcome == MatchResult.Draw && ++today.draws > MostDraws)
            return false;
        today.coins += gain;
        // A match that was left has cost its stake, and uses up nothing of the day's time.
        if (outcome == MatchResult.Unfinished)
            today.played -= ClaimedResult.QuickMatch(table);
        return true;
    }

    static long CoinsIn(IEnumerable<BaseAmount> amounts) =>
        amounts.Where(static amount => amount.id == Goods.Coins).Sum(static amount => amount.amount);

    WonOnTrust Today(Caller player)
    {
        var today = player.Record<WonOnTrust>();
        if (today.day == Server.Now.Date)
            return today;
        today.day = Server.Now.Date;
        today.coins = 0;
        today.dearestStake = 0;
        today.played = default;
        today.draws = 0;
        return today;
    }

    /// <summary>The highest stake, fully raised, of the tables that open one after the other and of the one that was played at.</summary>
    long DearestStake(Caller player, MatchEntry entry) => Server.Feature<TableCatalogue>().Tables
        .Where(table => table.shortCode == entry.table || table.unlockPoints is not null && TableCatalogue.IsUnlockedFor(player, table))
        .Select(static table => CoinsIn(table.Costs) * (long)(table.multipliers ?? []).Select(static raise => raise.value).Append(1).Max())
        .DefaultIfEmpty().Max();

    sealed class WonOnTrust
    {
        public DateTime day;

        /// <summary>By the usual length of the matches that have begun.</summary>
        public TimeSpan played;

        /// <summary>Won, less what was lost.</summary>
        public long coins;

        /// <summary>What was won at a dear table must not use up what the cheaper ones can bring.</summary>
        public long dearestStake;

        public int draws;
    }
}
