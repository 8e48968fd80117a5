namespace Harbinet.Backend;

public sealed partial class SorvelSocketAdapter(ISorvelSocketV2 socket) : ISorvelSocket
{
    public bool IsConnected => socket.IsConnected;

    public event Action? Connected
    {
        add => socket.Connected += value;
        remove => socket.Connected -= value;
    }

    public event Action? Closed
    {
        add => socket.Closed += value;
        remove => socket.Closed -= value;
    }

    public event Action<SorvelNotification>? ReceivedNotification
    {
        add => socket.ReceivedNotification += value;
        remove => socket.ReceivedNotification -= value;
    }

    public Task<RpcAnswer> RpcAsync(string funcId, string payload) => socket.RpcAsync(funcId, payload);

    public Task<RpcAnswer> CallAsync(string operation, object? request = null) => socket.CallAsync(operation, request);

    public bool Tell(string operation, object message) => socket.Tell(operation, message);

    public void AddListener<T>(string eventName, Action<T>? listener) => socket.AddListener(eventName, listener);

    public void RemoveListener<T>(string eventName, Action<T>? listener) => socket.RemoveListener(eventName, listener);
}
