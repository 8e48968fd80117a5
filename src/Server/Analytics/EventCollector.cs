using Harbinet.Analytics;

namespace Harbinet.Server.Analytics;

/// <summary>Keeps the games' analytics events for a month, each once. They go nowhere else.</summary>
sealed class EventCollector : Feature
{
    const int RowsPerSlice = 200;
    const int MostLinesPerPost = 100;

    static readonly TimeSpan KeptFor = TimeSpan.FromDays(30);

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("events", "create table events(eid text primary key, stage text not null, at integer not null, line text not null)");
        setup.Web("POST", "/api/v3/{key}/{stage}/events", Collect);
        setup.Hourly(ClearOld);
    }

    // A line that makes no sense is passed over: refusing it would hold up the sender's queue for ever.
    WebReply Collect(WebVisit visit)
    {
        visit.CheckProject(Server.Settings);
        var (stage, lines) = (visit.Values["stage"], visit.Call.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries));
        if (stage is not ("live" or "preview") || lines.Length > MostLinesPerPost)
            throw new CallFailed($"Events go to \"live\" or \"preview\", at most {MostLinesPerPost} at once.");
        foreach (var line in lines)
            if (FullEvent.Read(line) is { } read)
                Server.Database.Execute($"insert into events values({read.eid}, {stage}, {Server.Now}, {line}) on conflict do nothing");
        return WebReply.Plain("ok");
    }

    void ClearOld()
    {
        var limit = Server.Now - KeptFor;
        if (Server.Database.Execute(
            $"delete from events where rowid in (select rowid from events order by rowid limit {RowsPerSlice}) and at < {limit}") == RowsPerSlice)
            Server.Deadlines.After(TimeSpan.FromMilliseconds(20), ClearOld);
    }
}
