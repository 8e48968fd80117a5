namespace Harbinet.Backend;

/// <summary>Where a server is, and the key that it may ask of new players.</summary>
public sealed record SorvelConnectionParameters(string scheme = "http", string host = "localhost", int port = 7350, string serverKey = "")
{
    public override string ToString() => $"{scheme}://{host}:{port}";
}

/// <summary>The servers that the game knows by name. One of them is the live one.</summary>
public interface ISorvelConnectionDatabase
{
    IReadOnlyList<string> SetNames { get; }

    /// <summary>Another choice holds from the next restart on.</summary>
    string CurrentSetName { get; set; }

    SorvelConnectionParameters CurrentParameterSet { get; }

    bool IsLive { get; }

    /// <summary>The set stands for the server that the game was started with.</summary>
    bool IsStartServer { get; }

    /// <summary>Adds a set of one's own, or changes it, and chooses it.</summary>
    /// <exception cref="ArgumentException">It has no name, or that of a set which the game brings along.</exception>
    void SetCustomParameters(string setName, SorvelConnectionParameters parameters);
}

/// <summary>
/// "Live" is the server that the game was started with. "QA" is the same one with the developers' overlay, "Dev" one on
/// this machine's usual port; others can be added on the device.
/// </summary>
public sealed class SorvelConnectionDatabase : ISorvelConnectionDatabase
{
    public const string Live = "Live", Qa = "QA", Dev = "Dev";

    static readonly string ChoiceKey = Engine.Preferences.Everywhere("SorvelConnectionDatabase_CurrentSetName"),
        CustomKey = Engine.Preferences.Everywhere("SorvelConnectionDatabase_CustomParameters");

    static readonly string[] BuiltIn = [Live, Qa, Dev];

    public IReadOnlyList<string> SetNames => [.. BuiltIn, .. Custom.Keys];

    public string CurrentSetName
    {
        get => Engine.Preferences.GetString(ChoiceKey) is var chosen && SetNames.Contains(chosen) ? chosen : Live;
        set => Engine.Preferences.SetString(ChoiceKey, SetNames.Contains(value) ? value
            : throw new ArgumentException($"Parameter with set name '{value}' does not exist, only {string.Join(", ", SetNames)}."));
    }

    public SorvelConnectionParameters CurrentParameterSet => CurrentSetName switch
    {
        Live or Qa
            when ChosenServer.Line.Key is var key && key.Contains("://") && Uri.TryCreate(key, UriKind.Absolute, out var address) =>
            new(address.Scheme, address.Host, address.Port, ServerKey),
        var name => Custom.GetValueOrDefault(name) ?? new(serverKey: ServerKey),
    };

    public bool IsLive => CurrentSetName == Live;

    public bool IsStartServer => CurrentSetName is Live or Qa;

    /// <summary>The sets as the device keeps them.</summary>
    public static string Stored
    {
        get => Engine.Preferences.GetString(CustomKey);
        set => Engine.Preferences.SetString(CustomKey, value);
    }

    static string ServerKey => Environment.GetEnvironmentVariable("ZIVAZO_SERVER_KEY") ?? "";

    static Dictionary<string, SorvelConnectionParameters> Custom =>
        StoredRecord.Read<Dictionary<string, SorvelConnectionParameters>>(CustomKey) ?? [];

    public void SetCustomParameters(string setName, SorvelConnectionParameters parameters)
    {
        ArgumentException.ThrowIfNullOrEmpty(setName);
        if (BuiltIn.Contains(setName))
            throw new ArgumentException("A custom parameters set cannot overwrite a built-in one", nameof(setName));
        if (!Uri.TryCreate(parameters.ToString(), UriKind.Absolute, out _))
            throw new ArgumentException($"{parameters} is no address.", nameof(parameters));
        StoredRecord.Write(CustomKey, new Dictionary<string, SorvelConnectionParameters>(Custom) { [setName] = parameters });
        CurrentSetName = setName;
    }
}
