namespace Harbinet.Server;

/// <summary>The server's only timers. Each one that is due runs as a turn of its own, the earliest first.</summary>
public sealed class Deadlines
{
    readonly GameServer server;
    readonly PriorityQueue<Deadline, (DateTime Due, long Number)> waiting = new();
    readonly Dictionary<string, Action<string>> kinds = [];

    /// <summary>When each stored one is looked at next: at its time, or before if it was put off.</summary>
    readonly Dictionary<(string Kind, string Key), DateTime> watched = [];

    long count;

    internal Deadlines(GameServer server) => this.server = server;

    internal DateTime? Next => waiting.TryPeek(out var first, out _) ? first.Due : null;

    /// <summary>A timer in memory: it is lost with a restart, and never set if the turn fails.</summary>
    public Deadline After(TimeSpan wait, Action run) => At(server.Now + wait, run);

    public Deadline At(DateTime due, Action run) => Enqueue(new(due, run, isStored: false));

    /// <summary>Sets or moves a deadline that outlives a restart. When it runs, the server's time is its due time.</summary>
    public void Store(string kind, string key, DateTime due)
    {
        server.Database.Execute($"insert into deadlines values({kind}, {key}, {due}) on conflict do update set due = excluded.due");
        Watch(kind, key, due);
    }

    public void Drop(string kind, string key) => server.Database.Execute($"delete from deadlines where kind = {kind} and key = {key}");

    /// <summary>For work that goes on after its deadline: until it is dropped, the next start of the server begins it again.</summary>
    internal void Hold(string kind, string key) =>
        server.Database.Execute($"insert into deadlines values({kind}, {key}, {server.Now}) on conflict do update set due = excluded.due");

    internal void AddKind(string kind, Action<string> due) => kinds.Add(kind, due);

    internal void LoadStored()
    {
        foreach (var (kind, key, due) in server.Database.Query<(string, string, long)>($"select kind, key, due from deadlines"))
            Watch(kind, key, new DateTime(due, DateTimeKind.Utc));
    }

    internal Deadline? TakeDue(DateTime now)
    {
        while (waiting.TryPeek(out var first, out _) && first.Due <= now)
            if (!waiting.Dequeue().IsCancelled)
                return first;
        return null;
    }

    // One that was dropped meanwhile finds its row gone, and one that was put off looks again: so however often it is moved, few wait here.
    void Watch(string kind, string key, DateTime due)
    {
        if (watched.TryGetValue((kind, key), out var earlier) && earlier <= due)
            return;
        server.WhenKept(() => watched[(kind, key)] = due);
        Enqueue(new(due, isStored: true, run: () =>
        {
            // An earlier look has taken its place.
            if (watched.GetValueOrDefault((kind, key)) != due)
                return;
            watched.Remove((kind, key));
            if (server.Database.Execute($"delete from deadlines where kind = {kind} and key = {key} and due = {due}") > 0)
                kinds[kind](key);
            else if (server.Database.First<long>($"select due from deadlines where kind = {kind} and key = {key}") is > 0 and var later)
                Watch(kind, key, new(later, DateTimeKind.Utc));
        }));
    }

    Deadline Enqueue(Deadline deadline)
    {
        server.WhenKept(() => waiting.Enqueue(deadline, (deadline.Due, count++)));
        return deadline;
    }
}

public sealed class Deadline
{
    internal Deadline(DateTime due, Action run, bool isStored) => (Due, Run, IsStored) = (due, run, isStored);

    public DateTime Due { get; }

    internal Action Run { get; private set; }

    internal bool IsStored { get; }

    internal bool IsCancelled { get; private set; }

    /// <summary>It waits on until it is due, but no longer holds what it would have worked on.</summary>
    public void Cancel() => (IsCancelled, Run) = (true, static () => { });
}
