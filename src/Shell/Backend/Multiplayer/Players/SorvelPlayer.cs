using Harbinet.Foundation;

namespace Harbinet.Multiplayer;

/// <summary>The seat of a person, who is taken to be here until the match says otherwise.</summary>
public sealed class SorvelPlayer(
    string playerId,
    string name,
    int peerId = 0,
    IReadOnlyDictionary<string, double>? numericProperties = null,
    IReadOnlyDictionary<string, string>? stringProperties = null)
    : Player(playerId, name, peerId, Merge(stringProperties, numericProperties))
{
    bool paused;
    bool connected = true;

    public override bool Paused => paused;
    public override bool Connected => connected;

    public void SetPaused(bool value) => paused = value;

    public void SetConnected(bool value) => connected = value;

    public override string ToString() =>
        $"[SorvelPlayer: {PlayerId}, Name={Name}, Status={Status}, Paused={Paused}, Connected={Connected}, CustomData={JsonText.ToJson(CustomData)}]";

    static Dictionary<string, object> Merge(IReadOnlyDictionary<string, string>? texts, IReadOnlyDictionary<string, double>? numbers)
    {
        var data = texts?.ToDictionary(text => text.Key, text => (object)text.Value) ?? [];
        foreach (var (key, number) in numbers ?? new Dictionary<string, double>())
            if (!data.TryAdd(key, number))
                Log.Error($"Cannot add property {key} to sorvel player. Property alrady exists");
        return data;
    }
}

/// <summary>The seat of a computer player.</summary>
public sealed class SorvelBot(string playerId, string name, IReadOnlyDictionary<string, object>? customData)
    : Player(playerId, name, 0, customData)
{
    public override bool Paused => false;
    public override bool Connected => false;

    public override string ToString() => $"[SorvelBot: {PlayerId}, Name={Name}]";
}
