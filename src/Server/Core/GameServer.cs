namespace Harbinet.Server;

/// <summary>The server as its features see it. All of it is for the loop's thread, inside a turn.</summary>
public sealed class GameServer
{
    static readonly Type[] FeatureTypes =
        [.. typeof(Feature).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract)
            .OrderBy(type => type.FullName, StringComparer.Ordinal)];

    readonly Dictionary<Type, Feature> features = [];
    readonly Action<Action<ServerSettings>> keepSettings;

    internal GameServer(ServerParts parts)
    {
        (Settings, Database, Catalogue, Chance, Log) = (parts.Settings, parts.Database, parts.Catalogue, parts.Chance, parts.Log);
        Turn = new(parts.Clock.GetUtcNow().UtcDateTime);
        Deadlines = new(this);
        Goods = new(Catalogue);
        Commands = new(this);
        (keepSettings, FilesFolder, ReadLog) = (parts.KeepSettings, parts.FilesFolder, parts.ReadLog);
        Setup = new(this);
        foreach (var feature in FeatureTypes.Select(type => (Feature)Activator.CreateInstance(type, nonPublic: true)!)
            .Concat(parts.ExtraFeatures()))
        {
            feature.Server = this;
            features.Add(feature.GetType(), feature);
            Calls.AddAllOf(feature);
        }

        // It reads whole assemblies, so it runs beside the rest.
        var namesAreGood =
            Task.Run(() => RecordNames.Check(features.Keys.Select(static type => type.Assembly).Distinct().SelectMany(RecordNames.In)));
        foreach (var feature in features.Values)
            feature.SetUp(Setup);
        for (var i = 0; i < Setup.Checks.Count; i++)
            Setup.Checks[i]();
        Catalogue.CheckAmounts(Goods);
        Catalogue.CheckAllIsRead();
        namesAreGood.GetAwaiter().GetResult();
    }

    /// <summary>Universal time; it stands still during a turn.</summary>
    public DateTime Now => Turn.Now;

    public ServerSettings Settings { get; }
    public Database Database { get; }
    public Catalogue Catalogue { get; }
    public Random Chance { get; }
    public ServerLog Log { get; }
    public Deadlines Deadlines { get; }
    public Goods Goods { get; }
    public Connections Connections { get; } = new();

    /// <summary>Where files lie that are too large for the database; it may not exist yet.</summary>
    internal string FilesFolder { get; }

    /// <summary>The lines of the log, the oldest first.</summary>
    internal Func<IEnumerable<string>> ReadLog { get; }

    internal Turn Turn { get; set; }
    internal Setup Setup { get; }
    internal EventHub Events { get; } = new();
    internal CallTable Calls { get; } = new();
    internal WebRoutes Routes { get; } = new();
    internal CommandTable Commands { get; }

    /// <summary>Every call that players can make, with the record that it takes, if any.</summary>
    public IReadOnlyList<(string Name, Type? Request)> CallsOffered =>
        [.. Calls.All.Where(call => !Calls.ForDevelopers.Contains(call.Name))];

    public T Feature<T>() where T : Feature => (T)features[typeof(T)];

    /// <summary>An account that is known to exist. The object is good for this turn only: keep ids, not players.</summary>
    public Caller Player(string accountId)
    {
        if (!Turn.Players.TryGetValue(accountId, out var player))
            Turn.Players[accountId] = player = new(this, accountId);
        return player;
    }

    /// <summary>For an id that a client has sent.</summary>
    public Caller? FindPlayer(string? accountId) =>
        accountId is not null && Database.First<long>($"select 1 from accounts where id = {accountId}") == 1 ? Player(accountId) : null;

    public void Raise<TEvent>(TEvent happened) => Events.Raise(happened);

    /// <summary>Changes the settings on the disk and here. It can't be undone, so it comes last in a turn.</summary>
    /// <exception cref="ServerStartException">The file can't be read or written.</exception>
    public void ChangeSettings(Action<ServerSettings> change)
    {
        keepSettings(change);
        change(Settings);
    }

    /// <summary>Runs when all else in this turn is done and can still be refused: the time to tell of many changes at once.</summary>
    public void AtTurnsEnd(Action last) => Turn.AtItsEnd.Add(last);

    /// <summary>Changes memory once the turn can no longer be refused. It must neither fail nor send nor write.</summary>
    public void WhenKept(Action change) => Turn.WhenKept.Add(change);

    /// <summary>Sends after the commit, before the turn's answer unless <paramref name="afterAnswer"/>.</summary>
    public void Send(Connection to, Envelope message, bool afterAnswer = false) =>
        (afterAnswer ? Turn.After : Turn.Before).Add((to, message));

    public void SendEvent(Connection to, string name, object record, bool afterAnswer = false) =>
        Send(to, Envelope.Event(name, RecordJson.WriteSet(record)), afterAnswer);

    /// <summary>To many, written once for all of them.</summary>
    public void SendEvent(IEnumerable<Connection> to, string name, object record)
    {
        var message = Envelope.Event(name, RecordJson.WriteSet(record));
        foreach (var connection in to)
            Send(connection, message);
    }

    public void Push(Connection to, int code, object record, bool afterAnswer = false) => Send(to, PushOf(code, record), afterAnswer);

    /// <summary>An id in the form of a GUID, drawn from <see cref="Chance"/>.</summary>
    public string NewId()
    {
        Span<byte> bytes = stackalloc byte[16];
        Chance.NextBytes(bytes);
        return new Guid(bytes).ToString();
    }

    internal static Envelope PushOf(int code, object record) => Envelope.Push(new(code, RecordJson.WriteSet(record)));
}

/// <summary>What a core is handed: it takes no time, chance or storage from anywhere else.</summary>
public sealed record ServerParts(
    ServerSettings Settings, Database Database, Catalogue Catalogue, TimeProvider Clock, Random Chance, ServerLog Log)
{
    /// <summary>For tests and benchmarks of the core itself.</summary>
    public Func<IEnumerable<Feature>> ExtraFeatures { get; init; } = () => [];

    /// <summary>Makes a change of the settings in their file too, where there is one.</summary>
    public Action<Action<ServerSettings>> KeepSettings { get; init; } = static _ => { };

    public string FilesFolder { get; init; } = Path.Combine(Path.GetTempPath(), $"zivazo-files-{Guid.NewGuid():N}");

    public Func<IEnumerable<string>> ReadLog { get; init; } = static () => [];
}
