namespace Harbinet.Backend;

/// <summary>Something that the server says of its own accord; the content is JSON.</summary>
public sealed record SorvelNotification(
    string Id, int Code, string Content, string SenderId, string Subject, string CreateTime, bool Persistent);

/// <summary>
/// What both faces of the one socket offer. Everything arrives on the main thread, in the order in which the server sent it.
/// </summary>
public interface IRealtimeSocket
{
    bool IsConnected { get; }

    /// <summary>Each time the socket has opened, also after a loss.</summary>
    event Action? Connected;

    event Action? Closed;

    event Action<SorvelNotification>? ReceivedNotification;

    /// <summary>A call like any other: it waits for a socket that is down, and is sent again.</summary>
    Task<RpcAnswer> RpcAsync(string funcId, string payload);

    /// <summary>
    /// An operation that belongs to this connection, such as joining a match: it fails when the socket is down or gets lost.
    /// </summary>
    Task<RpcAnswer> CallAsync(string operation, object? request = null);

    /// <summary>A message without an answer; false when the socket is down, and then it is lost.</summary>
    bool Tell(string operation, object message);

    /// <summary>Hears the server's events of one name, each read as a record.</summary>
    void AddListener<T>(string eventName, Action<T>? listener);

    void RemoveListener<T>(string eventName, Action<T>? listener);
}

/// <summary>The socket as <see cref="ISorvelClient"/> hands it out: notifications, presence and chat.</summary>
public partial interface ISorvelSocket : IRealtimeSocket;

/// <summary>The socket as a service of its own: matches, parties and the matchmaker.</summary>
public partial interface ISorvelSocketV2 : IRealtimeSocket;

public static class RealtimeSocketExtensions
{
    /// <inheritdoc cref="IRealtimeSocket.CallAsync"/>
    public static async Task<T> CallAsync<T>(this IRealtimeSocket socket, string operation, object? request = null) =>
        (await socket.CallAsync(operation, request)).Read<T>();

    /// <inheritdoc cref="IRealtimeSocket.RpcAsync"/>
    public static Task<RpcAnswer> RpcAsync(this IRealtimeSocket socket, string funcId, object payload) =>
        socket.RpcAsync(funcId, CallLog.JsonOf(payload));
}
