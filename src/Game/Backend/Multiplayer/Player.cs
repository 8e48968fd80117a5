namespace Harbinet.Multiplayer;

/// <summary>Somebody who takes part in a match, with what the server tells about them.</summary>
public class Participant(string playerId, string name, IReadOnlyDictionary<string, object>? customData)
{
    public string PlayerId { get; } = playerId;
    public string Name { get; } = name;

    /// <summary>The value of that name; nothing when it is missing.</summary>
    public object? this[string fieldName] => customData?.GetValueOrDefault(fieldName);
}

public enum PlayerStatus
{
    Human = 0,
    Bot = 1,
}

/// <summary>A participant in a seat. The server plays for whoever is away.</summary>
public abstract class Player(string playerId, string name, IReadOnlyDictionary<string, object>? customData)
    : Participant(playerId, name, customData)
{
    public abstract bool Paused { get; }
    public abstract bool Connected { get; }
    public PlayerStatus Status => Connected && !Paused ? PlayerStatus.Human : PlayerStatus.Bot;
}
