using Harbinet.Foundation;
using Harbinet.Multiplayer;

namespace Harbinet.App;

/// <summary>Tells the live match what the internet check has found, as the one status "connection".</summary>
public sealed class CustomConnectionStatusManager : IConnectionStatusManager, ILogContextProvider, IDisposable
{
    const string Status = "connection";

    // The game loop asks in every frame.
    static readonly Dictionary<string, bool> Up = new() { [Status] = true }, Down = new() { [Status] = false };

    public CustomConnectionStatusManager() => NetworkOnlineChecker.OnInternetReachabilityChange += Tell;

    public event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged;

    public IReadOnlyDictionary<string, bool> CurrentStatus => NetworkOnlineChecker.IsInternetAvailable ? Up : Down;

    public string Name => "Connection";

    public void Dispose() => NetworkOnlineChecker.OnInternetReachabilityChange -= Tell;

    public IDictionary<string, object?> GetContextData() =>
        CurrentStatus.ToDictionary(static status => status.Key, static status => (object?)status.Value);

    public void Register(IConnectionStatusReporter reporter) { }

    public void Unregister(IConnectionStatusReporter reporter) { }

    void Tell(DeviceReachability network) => ConnectionStatusChanged?.Invoke(this, new(Status, network != DeviceReachability.NotReachable));
}
