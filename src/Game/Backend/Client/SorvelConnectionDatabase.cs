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

    /// <summary>Adds the set "Custom", or changes it.</summary>
    void SetCustomParameters(SorvelConnectionParameters parameters);
}

/// <summary>"Live" is the server that the game was started with, "Dev" one on this machine's usual port.</summary>
public sealed class SorvelConnectionDatabase : ISorvelConnectionDatabase
{
    const string Live = "Live", Dev = "Dev", Custom = "Custom";
    const string ChoiceKey = "SorvelConnectionSet", CustomKey = "SorvelCustomConnection";

    static string ServerKey => Environment.GetEnvironmentVariable("ZIVAZO_SERVER_KEY") ?? "";

    static SorvelConnectionParameters? CustomSet => StoredRecord.Read<SorvelConnectionParameters>(CustomKey);

    public IReadOnlyList<string> SetNames => CustomSet is null ? [Live, Dev] : [Live, Dev, Custom];

    public string CurrentSetName
    {
        get => Engine.Preferences.GetString(ChoiceKey) is var chosen && SetNames.Contains(chosen) ? chosen : Live;
        set => Engine.Preferences.SetString(ChoiceKey, SetNames.Contains(value) ? value
            : throw new ArgumentException($"There is no connection set '{value}', only {string.Join(", ", SetNames)}."));
    }

    public SorvelConnectionParameters CurrentParameterSet => CurrentSetName switch
    {
        Custom => CustomSet!,
        Live when Uri.TryCreate(ChosenServer.Line.Key.Contains("://") ? ChosenServer.Line.Key : "", UriKind.Absolute, out var address) =>
            new(address.Scheme, address.Host, address.Port, ServerKey),
        _ => new(serverKey: ServerKey),
    };

    public bool IsLive => CurrentSetName == Live;

    public void SetCustomParameters(SorvelConnectionParameters parameters) => StoredRecord.Write(CustomKey, parameters);
}
