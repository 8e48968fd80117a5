/*
 * Gathers the up or down state of several connections in one table keyed by connection type. Each
 * registered reporter gets a handler bound to its type, and what it reports goes through Report,
 * which writes the table and then raises the manager's own event. IsConnected reads the same table
 * to answer for all connections at once.
 */
using Harbinet.Foundation;

namespace Harbinet.Multiplayer;

/// <summary>One connection, which tells when it goes up or down.</summary>
public interface IConnectionStatusReporter
{
    event EventHandler<SingleEventArgs<bool>>? ConnectionStatusChanged;
    string Type { get; }
    bool CurrentStatus { get; }
}

/// <summary>Which of the player's connections are up. Without any, there is nothing to lose: that counts as up.</summary>
public interface IConnectionStatusManager
{
    event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged;
    void Register(IConnectionStatusReporter reporter);
    void Unregister(IConnectionStatusReporter reporter);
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

/// <summary>Follows any number of reporters.</summary>
public sealed class ConnectionStatusManager : IConnectionStatusManager, ILogContextProvider
{
    /// <summary>
    /// Keeps the very delegate that was subscribed, since Unregister can detach only that one; a
    /// lambda written anew there would not match it.
    /// </summary>
    readonly Dictionary<IConnectionStatusReporter, EventHandler<SingleEventArgs<bool>>> connections = [];
    readonly Dictionary<string, bool> currentStatus = [];

    public event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged;

    public IReadOnlyDictionary<string, bool> CurrentStatus => currentStatus;

    public string Name => "Connection";

    public void Register(IConnectionStatusReporter reporter)
    {
        if (!connections.TryAdd(reporter, (_, up) => Report(reporter.Type, up)))
            return;
        reporter.ConnectionStatusChanged += connections[reporter];
        // The state at registration is entered without raising the event, so listeners hear only
        // what is reported later.
        currentStatus[reporter.Type] = reporter.CurrentStatus;
    }

    public void Unregister(IConnectionStatusReporter reporter)
    {
        if (!connections.Remove(reporter, out var handler))
            return;
        reporter.ConnectionStatusChanged -= handler;
        // Reporters may share a type, so the entry goes only with the last of them: of two with
        // type A, removing the first keeps A.
        if (connections.Keys.All(other => other.Type != reporter.Type))
            currentStatus.Remove(reporter.Type);
    }

    public IDictionary<string, object?> GetContextData() => currentStatus.ToDictionary(entry => entry.Key, entry => (object?)entry.Value);

    void Report(string type, bool up)
    {
        // Written before the event, so a listener that reads CurrentStatus or IsConnected already
        // finds the new value.
        currentStatus[type] = up;
        ConnectionStatusChanged?.Invoke(this, new(type, up));
    }
}
