using System.Collections.ObjectModel;

namespace Harbinet.Multiplayer;

/// <summary>Somebody who takes part in a match, with what the server tells about them.</summary>
public class Participant(string playerId, string name, IReadOnlyDictionary<string, object>? customData)
{
    public static readonly IEqualityComparer<Participant> ComparePlayerId =
        EqualityComparer<Participant>.Create((one, other) => one?.PlayerId == other?.PlayerId, one => one?.PlayerId.GetHashCode() ?? 0);

    public string PlayerId { get; } = playerId ?? throw new ArgumentNullException(nameof(playerId));
    public string Name { get; } = name ?? throw new ArgumentNullException(nameof(name));
    public IReadOnlyDictionary<string, object> CustomData { get; } = customData ?? ReadOnlyDictionary<string, object>.Empty;

    /// <summary>The value of that name; nothing when it is missing.</summary>
    public object? this[string fieldName] => CustomData.GetValueOrDefault(fieldName);
}

public enum PlayerStatus
{
    Human = 0,
    Bot = 1,
}

/// <summary>A participant in a seat. The other clients play for whoever is away.</summary>
public abstract class Player(string playerId, string name, int peerId, IReadOnlyDictionary<string, object>? customData)
    : Participant(playerId, name, customData)
{
    public static readonly IEqualityComparer<Player> CompareId = ComparePlayerId;

    public int PeerId { get; } = peerId;
    public abstract bool Paused { get; }
    public abstract bool Connected { get; }
    public PlayerStatus Status => Connected && !Paused ? PlayerStatus.Human : PlayerStatus.Bot;
}
