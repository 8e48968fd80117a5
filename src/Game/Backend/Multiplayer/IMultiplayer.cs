using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>The online matches, as the game sees them.</summary>
public interface IMultiplayer
{
    IConnectionStatusManager ConnectionStatus { get; }
    Promise<bool> Leave(IGameSession gameSession);
}

/// <summary>Which of the player's connections are up. Without any, there is nothing to lose: that counts as up.</summary>
public interface IConnectionStatusManager
{
    event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged;
    IReadOnlyDictionary<string, bool> CurrentStatus { get; }
}

public sealed class ConnectionStatusChangedEventArgs(string type, bool connected) : EventArgs
{
    public string Type { get; } = type;
    public bool Connected { get; } = connected;
}

public static class ConnectionStatusExtension
{
    public static bool IsConnected(this IMultiplayer multiplayer) => multiplayer.ConnectionStatus.CurrentStatus.Values.All(up => up);
}

/// <summary>What a match is looked for by.</summary>
public class MatchArgs(int numberOfPlayers)
{
    public int NumberOfPlayers { get; } = numberOfPlayers;
}
