using Harbinet.Server.Matches;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>
/// What an account has won today beyond what other players had at stake: on the device, where the server has only the game's word, or
/// at a live table against computers. On a server for strangers that has a limit.
/// </summary>
sealed class TrustedWinnings : Feature
{
    /// <summary>Counts the outcome, unless it is a victory for which nothing is left today.</summary>
    public bool Allows(Caller player, MatchEntry entry, MatchResult outcome)
    {
        if (Server.Settings.stakesWonOnTrustPerDay == 0)
            return true;
        var today = player.Record<WonOnTrust>();
        if (today.day != Server.Now.Date)
            (today.day, today.coins) = (Server.Now.Date, 0);
        var (stake, others) = (CoinsIn(entry.transaction.costs), StakesAgainst(player, entry));
        var gain = CoinsIn(entry.PromisedFor(outcome)) - stake;
        // A victory is paid by the others first; what they have won from this player was no gift of the server's.
        gain = gain > 0 ? Math.Max(0, gain - others) : others > 0 ? 0 : gain;
        if (outcome == MatchResult.Won && gain > 0 && today.coins + gain > Server.Settings.stakesWonOnTrustPerDay * DearestStake(player, entry))
            return false;
        today.coins += gain;
        return true;
    }

    static long CoinsIn(IEnumerable<BaseAmount> amounts) => amounts.Where(static amount => amount.id == Goods.Coins).Sum(static amount => amount.amount);

    long StakesAgainst(Caller player, MatchEntry entry) => entry.isLive && Server.Feature<LiveMatches>().Find(entry.matchId) is { } match
        ? match.PayingOpponentsOf(player.Id).Select(Server.FindPlayer).OfType<Caller>()
            .Sum(other => CoinsIn(other.Record<MatchEntries>().Find(entry.matchId)?.transaction.costs ?? []))
        : 0;

    /// <summary>Of the tables that open one after the other, and of the one that was played at; raised as far as it goes.</summary>
    long DearestStake(Caller player, MatchEntry entry) => Server.Feature<TableCatalogue>().Tables
        .Where(table => table.shortCode == entry.table || table.unlockPoints is not null && TableCatalogue.IsUnlockedFor(player, table))
        .Select(static table => CoinsIn(table.Costs) * (long)(table.multipliers ?? []).Select(static raise => raise.value).Append(1).Max()).DefaultIfEmpty().Max();

    sealed class WonOnTrust
    {
        public DateTime day;
        public long coins;
    }
}
