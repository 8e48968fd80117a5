using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Harbinet.Server;
using Microsoft.Extensions.Time.Testing;

namespace Harbinet.Robots;

/// <summary>The real core in this process, with its database in memory, a seeded chance and a clock that is turned by hand.</summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>A Wednesday, far from midnight.</summary>
    public static readonly DateTime DefaultStart = new(2027, 3, 10, 9, 0, 0, DateTimeKind.Utc);

    readonly List<LocalLine> lines = [];
    ServerParts parts;

    /// <param name="prepare">Edits catalogue and settings before the first start.</param>
    public LocalServer(
        Action<LocalServer>? prepare = null, int seed = 1, DateTime? start = null, Func<IEnumerable<Feature>>? extraFeatures = null,
        Database? database = null)
    {
        Clock = new(start ?? DefaultStart);
        parts = new(ServerSettings.ForHome(), database ?? DatabaseFile.InMemory(), Catalogue.Shipped(), Clock, new Random(seed), new(Note))
        {
            ExtraFeatures = extraFeatures ?? (() => []),
            ReadLog = () => [.. Log],
        };
        // Tests and tools meet all that can be sold.
        Settings.allowTestPurchases = true;
        prepare?.Invoke(this);
        Start();
    }

    /// <summary>Raised after each pump, when robots take their messages.</summary>
    public event Action? Pumped;

    public FakeTimeProvider Clock { get; }

    public DateTime Now => Clock.GetUtcNow().UtcDateTime;

    public ServerSettings Settings => parts.Settings;

    /// <summary>Edits take hold at the next start.</summary>
    public Catalogue Catalogue => parts.Catalogue;

    public List<string> Log { get; } = [];

    public List<string> Errors { get; } = [];

    /// <summary>The longest real time between two commits, for benchmarks.</summary>
    public TimeSpan LongestPump { get; set; }

    /// <summary>Null while it is stopped.</summary>
    public ServerCore? Core { get; private set; }

    /// <summary>A way to this server for one game or robot.</summary>
    public LocalLine Connect()
    {
        lines.Add(new(this));
        return lines[^1];
    }

    /// <summary>Hands the core what was sent, lets it work, and hands out what it answered.</summary>
    public void Pump()
    {
        for (var i = 0; i < lines.Count; i++)
            lines[i].Carry();
        do
        {
            var start = Stopwatch.GetTimestamp();
            Core?.Pump();
            LongestPump = TimeSpan.FromTicks(Math.Max(LongestPump.Ticks, Stopwatch.GetElapsedTime(start).Ticks));
        }
        while (Core is { } core && (core.HasInput || core.NextDeadline <= Now));
        for (var i = 0; i < lines.Count; i++)
            lines[i].Carry();
        Pumped?.Invoke();
    }

    /// <summary>Jumps ahead and pumps once.</summary>
    public void Advance(TimeSpan time)
    {
        Clock.Advance(time);
        Pump();
    }

    /// <summary>Lets the time pass in steps, a tenth of a second each unless told otherwise.</summary>
    public void RunFor(TimeSpan time, TimeSpan? step = null)
    {
        for (var end = Now + time; Now < end;)
            Advance(TimeSpan.FromTicks(Math.Min((step ?? TimeSpan.FromSeconds(0.1)).Ticks, (end - Now).Ticks)));
    }

    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    /// <exception cref="TimeoutException">It didn't come true within a minute, or the time given.</exception>
    public void RunUntil(
        Func<bool> done, TimeSpan? within = null, TimeSpan? step = null, [CallerArgumentExpression(nameof(done))] string wanted = "")
    {
        // What needs only messages is over before the clock moves.
        for (var i = 0; i < 4 && !done(); i++)
            Pump();
        for (var end = Now + (within ?? TimeSpan.FromMinutes(1)); !done(); Advance(step ?? TimeSpan.FromSeconds(0.1)))
            if (Now >= end)
                throw new TimeoutException(
                    $"Still waiting after {within ?? TimeSpan.FromMinutes(1)} for {wanted}\n{string.Join('\n', Errors)}");
    }

    /// <summary>A turn of the test's own: to give a player something, or to look at what the server knows.</summary>
    public T Run<T>(Func<GameServer, T> turn) => (Core ?? throw new InvalidOperationException("The server is stopped.")).Run(turn);

    public void Run(Action<GameServer> turn) => Run(server =>
    {
        turn(server);
        return true;
    });

    /// <summary>
    /// A price or a prize in the catalogue, for tests that aren't about how much it is: <c>Amount("store", "exchange1", "tokens")</c>. They
    /// stay green when it changes.
    /// </summary>
    /// <param name="path">
    /// Keys, ids and places in lists that lead to it: each is the first of its name below the last, however deep it lies.
    /// </param>
    public long Amount(string file, params string[] path)
    {
        IEnumerable<JsonNode> found = [JsonObject.Create(Catalogue.Read<JsonElement>(file))!];
        foreach (var name in path)
            found = found.SelectMany(Below).Where(node => IsNamed(node, name));
        var entry = found.First();
        return (long)(entry as JsonValue ?? Below(entry).First(static node => IsNamed(node, "amount")));

        static IEnumerable<JsonNode> Below(JsonNode node) =>
            (node is JsonObject keys ? keys.Select(static it => it.Value) : node as JsonArray ?? []).OfType<JsonNode>()
                .SelectMany(static child => Below(child).Prepend(child));

        static bool IsNamed(JsonNode node, string name) =>
            name == (node.Parent is JsonObject ? node.GetPropertyName() : $"{node.GetElementIndex()}")
            || node is JsonObject keys && keys["id"] is { } id && $".{id}".EndsWith("." + name, StringComparison.Ordinal);
    }

    /// <summary>What whoever runs the server would read after typing this behind "./serve".</summary>
    /// <exception cref="InvalidOperationException">It wasn't done.</exception>
    public string Command(params string[] words)
    {
        var (text, isDone) = (Core ?? throw new InvalidOperationException("The server is stopped."))
            .Command(new(words, Environment.CurrentDirectory));
        return isDone ? text : throw new InvalidOperationException(text);
    }

    /// <summary>Like a killed process: sockets break, and only what was committed stays.</summary>
    public void Stop()
    {
        Core = null;
        foreach (var line in lines)
            line.Cut();
    }

    public void Start() => Core ??= new(parts);

    public void Restart()
    {
        Stop();
        Start();
    }

    /// <summary>Copies all that is stored; the database must be a file.</summary>
    /// <returns>Puts the copy in the place of what has been stored since, as whoever restores a backup does.</returns>
    public Action BackUp()
    {
        var copy = parts.Database.Path + ".backup";
        parts.Database.Query<long>($"vacuum into {copy}");
        return () =>
        {
            Stop();
            parts.Database.Dispose();
            parts = parts with { Database = DatabaseFile.Open(copy) };
            Start();
        };
    }

    /// <summary>Nothing more can be saved, as on a full disk, or it can again.</summary>
    public void Protect(bool isProtected = true)
    {
        if (isProtected)
            parts.Database.Query<long>($"pragma query_only = on");
        else
            parts.Database.Query<long>($"pragma query_only = off");
    }

    public void Dispose()
    {
        Stop();
        parts.Database.Dispose();
        if (Directory.Exists(parts.FilesFolder))
            Directory.Delete(parts.FilesFolder, recursive: true);
    }

    void Note(ServerLog.Level level, string text)
    {
        Log.Add(text);
        if (level == ServerLog.Level.Error)
            Errors.Add(text);
    }
}
