namespace Harbinet.Backend;

/// <summary>The player's flags and counters on the server: texts by key.</summary>
public interface ISorvelUserdata
{
    /// <summary>After each whole map, which comes whenever the socket opens.</summary>
    event Action? UserdataInitialized;

    /// <summary>After each push of changes, whether or not a value differs.</summary>
    event Action? UserdataUpdated;

    Task Initialized { get; }

    /// <exception cref="KeyNotFoundException">The server hasn't sent this key.</exception>
    T GetDataValue<T>(string type);

    /// <summary>What isn't held or can't be read is left out.</summary>
    Dictionary<string, T> GetData<T>(params IReadOnlyCollection<string> types);

    /// <summary>Empty where the server hasn't sent this key.</summary>
    string GetDataValue(string type);

    /// <summary>Those that are held; all of them when none is named.</summary>
    Dictionary<string, string> GetData(params IReadOnlyCollection<string>? types);
}

public sealed class SorvelUserdataServiceProvider : LazyScriptableService<ISorvelUserdata>
{
    public override void TearDown()
    {
        (instance as ServerMirror)?.TearDown();
        base.TearDown();
    }

    protected override ISorvelUserdata CreateInstance() => new UserdataService(Services.Get<ISorvelClient>());
}
