using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Harbinet.Analytics;

namespace Harbinet.Server.Analytics;

/// <summary>Keeps the games' analytics events for a month, each once. They go nowhere else.</summary>
/// <remarks>With its contexts a line is so long that it would take a page of the database for itself, so it is kept as gzip.</remarks>
sealed partial class EventCollector : Feature
{
    const int RowsPerSlice = 200;

    /// <summary>
    /// So many old events make room for each that comes when there is none left: enough to make some, and too few to be felt.
    /// </summary>
    const int RowsForOne = 5;

    const int MostLinesPerPost = 100;

    /// <summary>Several times as long as any that a game writes.</summary>
    const int LongestLine = 16 * 1024;

    const long MostBytesOfAddressPerHour = 2 << 20;
    public const long MostBytes = 200 << 20;

    static readonly TimeSpan KeptFor = TimeSpan.FromDays(30);

    readonly Dictionary<string, long> bytesThisHour = [];

    /// <summary>The oldest first.</summary>
    public List<string> Lines() => Server.Database.Query<(string Plain, byte[]? Packed)>($"select line, packed from events order by rowid")
        .ConvertAll(static row => row.Packed is null ? row.Plain : Unpack(row.Packed));

    /// <summary>Deletes some of an account's own lines.</summary>
    /// <returns>False when none are left.</returns>
    internal bool DropSomeOf(string account, int most) =>
        Server.Database.Execute($"delete from events where rowid in (select rowid from events where account = {account} limit {most})") > 0;

    /// <summary>Takes an erased account's id out of what others' games have told about it.</summary>
    internal IEnumerable<bool> SlicesWithout(string account)
    {
        var (at, last) = (Server.Database.First<long>($"select min(rowid) from events") - 1,
            Server.Database.First<long>($"select max(rowid) from events"));
        for (; at < last; at += RowsPerSlice)
        {
            foreach (var (row, packed) in Server.Database.Query<(long Row, byte[]? Packed)>(
                $"select rowid, packed from events where rowid > {at} and rowid <= {at + RowsPerSlice} and packed is not null"))
                if (Unpack(packed!) is var line && line.Contains(account))
                    Server.Database.Execute($"update events set packed = {Pack(line.Replace(account, ""))} where rowid = {row}");
            yield return true;
        }
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("events",
            "create table events(eid text primary key, stage text not null, at integer not null, line text not null)",
            "alter table events add column packed blob",
            "alter table events add column account text",
            "create index events_by_account on events(account)",
            // Adding up what so many lines take would hold everybody up.
            """
            create table events_size(bytes integer not null);
            insert into events_size select coalesce(sum(length(packed)), 0) from events;
            create trigger events_grow after insert on events begin update events_size set bytes = bytes + coalesce(length(new.packed), 0); end;
            create trigger events_shrink after delete on events begin update events_size set bytes = bytes - coalesce(length(old.packed), 0); end;
            create trigger events_change after update of packed on events
                begin update events_size set bytes = bytes + coalesce(length(new.packed), 0) - coalesce(length(old.packed), 0); end;
            """);
        setup.Web("POST", "/api/v3/{key}/{stage}/events", Collect);
        setup.Hourly(ClearOld);
        setup.Hourly(bytesThisHour.Clear);
    }

    // A line that makes no sense is passed over: refusing it would hold up the sender's queue for ever.
    WebReply Collect(WebVisit visit)
    {
        visit.CheckProject(Server.Settings);
        var (stage, lines) = (visit.Values["stage"], visit.Call.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries));
        if (stage is not ("live" or "preview") || lines.Length > MostLinesPerPost)
            throw new CallFailed($"Events go to \"live\" or \"preview\", at most {MostLinesPerPost} at once.");
        if (bytesThisHour.GetValueOrDefault(visit.Address) > MostBytesOfAddressPerHour)
            throw new CallFailed("Too many events have come from this address.", CallFailure.TooMany);
        foreach (var line in lines)
            if (line.Length <= LongestLine && FullEvent.Read(line) is { eid.Length: <= 64 } read)
                Keep(read.eid, stage, Pack(line), AccountIn(read), visit.Address);
        return WebReply.Plain("ok");
    }

    /// <param name="account">The sender's. One that was erased may have lines on their way still.</param>
    void Keep(string id, string stage, byte[] packed, string? account, string address)
    {
        if (account is not null && Server.FindPlayer(account) is null)
            return;
        if (Server.Database.Execute($"""
            insert into events(eid, stage, at, line, packed, account) values({id}, {stage}, {Server.Now}, '', {packed}, {account}) on conflict do nothing
            """) == 0)
            return;
        bytesThisHour[address] = bytesThisHour.GetValueOrDefault(address) + packed.Length;
        if (Server.Database.First<long>($"select bytes from events_size") > MostBytes)
            Server.Database.Execute($"delete from events where rowid in (select rowid from events order by rowid limit {RowsForOne})");
    }

    void ClearOld()
    {
        var limit = Server.Now - KeptFor;
        if (Server.Database.Execute(
            $"delete from events where rowid in (select rowid from events order by rowid limit {RowsPerSlice}) and at < {limit}")
            == RowsPerSlice)
            Server.Deadlines.After(TimeSpan.FromMilliseconds(20), ClearOld);
    }

    static string? AccountIn(FullEvent read) =>
        read.contexts.Select(static context => AccountId().Match(context)).FirstOrDefault(static found => found.Success)?.Groups[1].Value;

    [GeneratedRegex("""
        "sorvel_id"\s*:\s*"([^"]+)"
        """)]
    private static partial Regex AccountId();

    static byte[] Pack(string line)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(Encoding.UTF8.GetBytes(line));
        return packed.ToArray();
    }

    static string Unpack(byte[] packed)
    {
        using var text = new StreamReader(new GZipStream(new MemoryStream(packed), CompressionMode.Decompress));
        return text.ReadToEnd();
    }
}
