using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>The device's copy of the player's user data.</summary>
public sealed class UserdataService(ISorvelClient client) : ServerMirror(client), ISorvelUserdata
{
    public const string USERDATA_INIT_NOTIFICATION_KEY = "UserDataInitNotification";
    public const int USERDATA_INIT_NOTIFICATION_CODE = PushCode.WholeUserData;
    public const string USERDATA_UPDATE_NOTIFICATION_KEY = "UserDataUpdateNotification";
    public const int USERDATA_UPDATE_NOTIFICATION_CODE = PushCode.UserDataChanges;

    Dictionary<string, string> _userdata = [];

    public event Action? UserdataInitialized;

    public event Action? UserdataUpdated;

    public string GetDataValue(string type) => _userdata.GetValueOrDefault(type, "");

    public Dictionary<string, string> GetData(params IReadOnlyCollection<string>? types) => types is null or { Count: 0 }
        ? new(_userdata)
        : types.Where(_userdata.ContainsKey).ToDictionary(static type => type, GetDataValue);

    public T GetDataValue<T>(string type)
    {
        if (!_userdata.TryGetValue(type, out var text))
            throw new KeyNotFoundException("Cannot find userdata for type: " + type);
        return TryParse<T>(type, text, out var value) is { } error ? throw error : value;
    }

    public Dictionary<string, T> GetData<T>(params IReadOnlyCollection<string> types)
    {
        var values = new Dictionary<string, T>();
        foreach (var type in types)
            if (_userdata.TryGetValue(type, out var text) && TryParse<T>(type, text, out var value) is null)
                values.Add(type, value);
        return values;
    }

    protected override void Apply(SorvelNotification notification)
    {
        // The code of changes also announces a chat message; that has a sender, or is kept.
        if (notification.Persistent || notification.SenderId.Length > 0)
            return;
        if (notification.Code == USERDATA_INIT_NOTIFICATION_CODE)
            Replace(RecordJson.Read<UserdataGetDataResponse>(notification.Content));
        else if (notification.Code == USERDATA_UPDATE_NOTIFICATION_CODE)
            Change(RecordJson.Read<UserdataGetDataResponse>(notification.Content));
    }

    void Replace(UserdataGetDataResponse whole)
    {
        _userdata = whole.userdata.ToDictionary(static entry => entry.type, static entry => entry.value);
        initializationTask.TrySetResult(true);
        Listeners.Tell(UserdataInitialized, "The whole user data");
        Log.Info("Userdata Initialized");
    }

    void Change(UserdataGetDataResponse changes)
    {
        foreach (var (type, value) in changes.userdata)
            _userdata[type] = value;
        Listeners.Tell(UserdataUpdated, "A change of the user data");
    }

    /// <summary>The error, which is in the log by then; nothing when the text was read.</summary>
    static Exception? TryParse<T>(string type, string text, out T value)
    {
        try
        {
            var parser = UserdataParserRegistry.GetParser<T>()
                ?? throw new NotSupportedException($"No parser reads user data as {typeof(T).Name}.");
            value = parser.parse(text);
            return null;
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The user datum {type}");
            value = default!;
            return error;
        }
    }
}
