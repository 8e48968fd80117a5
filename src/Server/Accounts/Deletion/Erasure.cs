using Harbinet.Server.Analytics;
using Harbinet.Server.Matches;

namespace Harbinet.Server.Accounts;

/// <summary>
/// Takes an account out of everything that the server keeps. What is the player's own goes in one turn, or in slices where there may be
/// much of it. Some minutes later, when no game repeats a call any more, the last lines that others' games
/// have left about the player go too.
/// </summary>
public sealed class Erasure : Feature
{
    const string OwnLines = "lines of an erased account", Mentions = "mentions of an erased account";
    const int RowsPerSlice = 1000;

    /// <summary>A game repeats a call, and sends its events, within minutes.</summary>
    static readonly TimeSpan UntilLastMention = TimeSpan.FromMinutes(20);

    static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(20);

    /// <summary>Features that hold the player elsewhere let go first. The player's sockets must be closed.</summary>
    public void Erase(Caller player)
    {
        Server.Raise(new AccountErasing(player));
        if (player.IsDeveloper)
            Server.ChangeSettings(settings => settings.developers.Remove(player.Id));
        Server.Database.Execute($"delete from accounts where id = {player.Id}");
        // Nothing of what the features have changed in the account on the way may be saved.
        Server.Turn.Players.Remove(player.Id);
        Server.Deadlines.Store(OwnLines, player.Id, Server.Now);
        Server.Deadlines.Store(Mentions, player.Id, Server.Now + UntilLastMention);
        Server.Database.EmptyLog();
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("erasure", "create index ledger_by_account on ledger(account)");
        setup.Deadline(OwnLines, account => Run(OwnLines, account, SlicesOfOwnLines(account)));
        setup.Deadline(Mentions, account => Run(Mentions, account, SlicesOfMentions(account)));
    }

    /// <summary>The deadline stands until all is done, so that a server that was stopped begins again.</summary>
    void Run(string kind, string account, IEnumerable<bool> slices)
    {
        Server.Deadlines.Hold(kind, account);
        Next(slices.GetEnumerator());

        void Next(IEnumerator<bool> slice)
        {
            if (slice.MoveNext())
            {
                Server.Deadlines.After(Pause, () => Next(slice));
                return;
            }

            Server.Deadlines.Drop(kind, account);
            Server.Database.EmptyLog();
        }
    }

    IEnumerable<bool> SlicesOfOwnLines(string account)
    {
        var database = Server.Database;
        while (database.Execute(
            $"delete from ledger where line in (select line from ledger where account = {account} limit {RowsPerSlice})") > 0)
            yield return true;
        while (database.Execute(
            $"delete from answers where rowid in (select rowid from answers where account = {account} limit {RowsPerSlice})") > 0)
            yield return true;
        while (Server.Feature<EventCollector>().DropSomeOf(account, RowsPerSlice))
            yield return true;
    }

    IEnumerable<bool> SlicesOfMentions(string account)
    {
        var database = Server.Database;
        // What has come since the account went can't name it.
        for (long at = database.First<long>($"select min(rowid) from answers") - 1,
            last = database.First<long>($"select max(rowid) from answers"); at < last; at += RowsPerSlice)
        {
            database.Execute($"delete from answers where rowid > {at} and rowid <= {at + RowsPerSlice} and instr(json, {account})");
            yield return true;
        }

        foreach (var slice in Server.Feature<LiveMatches>().SlicesWithout(account))
            yield return slice;
        foreach (var slice in Server.Feature<EventCollector>().SlicesWithout(account))
            yield return slice;
    }
}
