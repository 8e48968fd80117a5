namespace Harbinet.App;

/// <summary>
/// Keeps one feature's data from the server. Each that is a member of the <see cref="ServiceLocator"/> is filled at the start.
/// </summary>
/// <param name="moduleName">The server's name of the module; without one nothing is asked for.</param>
public abstract class BaseRunTimeDataGetter(string moduleName)
{
    public ModuleInfo moduleInfo = new() { moduleName = moduleName };

    public ModuleInfo ModuleInfo => moduleInfo;

    public bool HasData { get; protected set; }

    /// <summary>The class into which the module's JSON is read.</summary>
    public abstract Type DataType { get; }

    public abstract void Initialize(GenericRunTimeDataGetter generic);
}

/// <inheritdoc/>
public abstract class BaseRunTimeTypedDataGetter<T>(string moduleName = "") : BaseRunTimeDataGetter(moduleName) where T : class
{
    T? _data;

    /// <summary>After each new value, and after <see cref="OnDataReceived"/>.</summary>
    public event Action? DataReceivedEvent;

    public T? Data
    {
        get => _data;
        set
        {
            _data = value;
            HasData = value is not null;
            if (value is null)
                return;
            Log.Info($"[DATA GETTER] Calling OnDataReceived on {GetType().Name}");
            OnDataReceived(value);
            DataReceivedEvent?.Invoke();
        }
    }

    public override Type DataType => typeof(T);

    public override void Initialize(GenericRunTimeDataGetter generic) => generic.OnDataReceived += DataConverter;

    /// <summary>Fetches this module alone. After a failure the data stay as they were.</summary>
    public void ReloadData(Action<T?>? callback = null, bool showBlackOverlay = true, Action<Exception>? onErrorCallback = null) =>
        ServerEventHandler.GetEvent<PlayerData_GetModulesDataEventDataInput, PlayerData_GetModulesDataEventDataOutput>()
            .ShowBlackOverlay(showBlackOverlay)
            .Catch(onErrorCallback)
            .Then(DataConverter)
            .Then(_ => callback?.Invoke(Data))
            .Send(new() { moduleInfos = [moduleInfo] });

    public void DataConverter(PlayerData_GetModulesDataEventDataOutput answer) => Data = answer.Get<T>(moduleInfo.moduleName);

    protected abstract void OnDataReceived(T data);
}
