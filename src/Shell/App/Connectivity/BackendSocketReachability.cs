using Harbinet.Analytics.Events;

namespace Harbinet.App;

/// <summary>Reports to analytics when the socket drops or comes back together with a change of the device's network.</summary>
public sealed class BackendSocketReachability : Component
{
    DeviceReachability lastNetworkReachability;
    DateTime? lastDisconnectTime;
    ISorvelSocket? _socket;

    bool IsOnCarrier => lastNetworkReachability == DeviceReachability.ViaCarrierData;

    protected override void OnEnable()
    {
        lastNetworkReachability = NetworkOnlineChecker.NetworkReachability;
        GetSocket().Forget();
    }

    protected override void OnDisable()
    {
        _socket?.Connected -= SocketOnConnected;
        _socket?.Closed -= SocketOnClosed;
    }

    async Task GetSocket()
    {
        _socket = await Services.Get<ISorvelClient>().NewSocket();
        _socket.Connected += SocketOnConnected;
        _socket.Closed += SocketOnClosed;
    }

    void SocketOnClosed()
    {
        Log.Info("[CONNECT] SocketOnDisconnected");
        // The next regular check may be many seconds away; the player should not press dead buttons until then.
        NetworkOnlineChecker.Refresh();
        if (!HasNetworkChanged())
            return;
        lastDisconnectTime = ServiceLocator.NowProvider.UtcNow;
        ServiceLocator.Analytics.SendEvent(
            new LogDisconnect("socket_timeout", IsOnCarrier ? LogDisconnect_ConnType.carrier : LogDisconnect_ConnType.local));
    }

    void SocketOnConnected()
    {
        Log.Info("[CONNECT] SocketOnConnected");
        if (!NetworkOnlineChecker.IsInternetAvailable)
            NetworkOnlineChecker.Refresh();
        if (HasNetworkChanged() && ServiceLocator.NowProvider.UtcNow - lastDisconnectTime is { } elapsed)
            ServiceLocator.Analytics.SendEvent(
                new LogReconnect(IsOnCarrier ? LogReconnect_ConnType.carrier : LogReconnect_ConnType.local, (long)elapsed.TotalSeconds));
    }

    bool HasNetworkChanged()
    {
        var former = lastNetworkReachability;
        lastNetworkReachability = NetworkOnlineChecker.DeviceNetwork;
        return lastNetworkReachability != former;
    }
}
