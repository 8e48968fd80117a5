using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>The player's stored records. An empty collection or key matches any, so a record can be asked for by its class alone.</summary>
public interface ISorvelRuntimeDataService
{
    /// <summary>Loads all that aren't lazy, now and after each change of the login. A failed call never calls back.</summary>
    void Initialize(Action? callback = null);

    object? Get(Type type, string collection = "", string key = "");

    T? Get<T>(string collection = "", string key = "") where T : RunTimeData;

    void Load(Action<object?>? callback, Type type, string collection = "", string key = "", Action<Exception>? failed = null);

    void Load<T>(Action<T?>? callback, string collection = "", string key = "", Action<Exception>? failed = null) where T : RunTimeData;
}

/// <summary>A stored record that the game knows of, and its content once that is loaded.</summary>
public sealed class RunTimeDataInfo : CollectionDataInfo
{
    /// <summary>Loaded only when somebody asks for it.</summary>
    public bool lazy;

    public object? Object { get; set; }

    /// <summary>Nothing, and an error in the log, where no class has this name.</summary>
    public Type? Type
    {
        get
        {
            var found = Type.GetType(type);
            if (found is null)
                Log.Exception(new TypeLoadException($"Qualified type for: {type}, can't be converted to the actual type"));
            return found;
        }
    }

    public static RunTimeDataInfo Of<T>(string collection, string key, bool lazy = false) where T : RunTimeData =>
        new() { collection = collection, key = key, type = typeof(T).AssemblyQualifiedName!, lazy = lazy };
}

public sealed class SorvelRuntimeDataService(ISorvelClient? client, RunTimeDataInfo[] records) : ISorvelRuntimeDataService
{
    public void Initialize(Action? callback = null)
    {
        client?.SessionChanged -= OnSessionChanged;
        client?.SessionChanged += OnSessionChanged;
        Load(Array.FindAll(records, static record => !record.lazy), callback);
    }

    public object? Get(Type type, string collection = "", string key = "") => Find(type, collection, key)?.Object;

    public T? Get<T>(string collection = "", string key = "") where T : RunTimeData => (T?)Get(typeof(T), collection, key);

    public void Load(Action<object?>? callback, Type type, string collection = "", string key = "", Action<Exception>? failed = null)
    {
        if (Find(type, collection, key) is { } record)
        {
            Load([record], () => callback?.Invoke(record.Object), failed);
            return;
        }

        ExceptionHandler.HandleException(new ArgumentException(
            $"Config of type: {type.Name}, collection: {collection}, key:{key}, isn't configured in the SorvelRuntimeDataService!"));
        callback?.Invoke(null);
    }

    public void Load<T>(Action<T?>? callback, string collection = "", string key = "", Action<Exception>? failed = null)
        where T : RunTimeData =>
        Load(loaded => callback?.Invoke((T?)loaded), typeof(T), collection, key, failed);

    static void Load(RunTimeDataInfo[] wanted, Action? callback, Action<Exception>? failed = null)
    {
        if (wanted.Length == 0)
        {
            callback?.Invoke();
            return;
        }

        // A refreshed login reloads them too, and that may be in the middle of a match.
        ServerEventHandler.GetEvent<PlayerData_ReadDataInput, PlayerData_ReadDataOutput>()
            .ShowBlackOverlay(false)
            .Then(answer => Array.ForEach(wanted, record => Take(record, answer)))
            .Then(_ => callback?.Invoke())
            .Catch(failed)
            .Send(new() { playerData = [.. wanted.Select(RecordJson.Convert<CollectionDataInfo>)] });
    }

    static void Take(RunTimeDataInfo record, PlayerData_ReadDataOutput answer)
    {
        if (answer.GetValueOrDefault($"{record.collection}.{record.key}") is { } content && record.Type is { } type)
            record.Object = RecordJson.Read(RecordJson.Write(content), type);
    }

    RunTimeDataInfo? Find(Type type, string collection, string key) => Array.Find(records, record =>
        record.Type == type && (string.IsNullOrEmpty(collection) || record.collection == collection)
        && (string.IsNullOrEmpty(key) || record.key == key));

    void OnSessionChanged(Session session) => Initialize();
}

public sealed class SorvelRuntimeDataServiceProvider : LazyScriptableService<ISorvelRuntimeDataService>
{
    public RunTimeDataInfo[] runTimeDataInfos = [];

    protected override ISorvelRuntimeDataService CreateInstance() =>
        new SorvelRuntimeDataService(Services.GetIfRegistered<ISorvelClient>(), runTimeDataInfos);
}
