using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Harbinet.Protocol;

sealed class NetworkSocket : ISocketLine
{
    /// <summary>In bytes. A server cuts off whoever it owes so much.</summary>
    const int LargestMessage = 4 << 20;

    /// <summary>After so many characters the line is read on only once the owner has taken all. Even an empty message takes room.</summary>
    const int MostWaiting = 4 << 20, LeastCounted = 4096;

    /// <summary>In characters. Megabytes that are taken at once still wait for the collector, which comes late on a busy machine.</summary>
    const int MostPerMillisecond = 8192;

    // Writing never blocks, and costs less than waking another thread for it.
    readonly Channel<Envelope> outgoing =
        Channel.CreateUnbounded<Envelope>(new() { SingleReader = true, AllowSynchronousContinuations = true });
    readonly ConcurrentQueue<Envelope> arrived = new();
    readonly CancellationTokenSource ending = new();
    readonly Action? changed;
    volatile SocketState state;

    public NetworkSocket(NetworkLine line, string token, Action? changed)
    {
        this.changed = changed;
        Task.Run(() => Run(line, token));
    }

    public SocketState State => state;

    public void Send(Envelope envelope)
    {
        if (state == SocketState.Open)
            outgoing.Writer.TryWrite(envelope);
    }

    public bool TryReceive([NotNullWhen(true)] out Envelope? envelope) => arrived.TryDequeue(out envelope);

    // What was sent before, a farewell to a match perhaps, gets a moment to leave.
    public void Dispose()
    {
        outgoing.Writer.TryComplete();
        ending.CancelAfter(state == SocketState.Open ? 1000 : 0);
    }

    async Task Run(NetworkLine line, string token)
    {
        var end = SocketState.Closed;
        try
        {
            using var socket = await line.Reach(server => Connect(line, server, token), ending.Token);
            if (socket is null)
            {
                end = SocketState.Unauthorized;
                return;
            }

            Become(SocketState.Open);
            _ = Write(socket);
            var waiting = 0;
            while (NetworkLine.HasRoom && await socket.ReceiveEnvelope(LargestMessage, ending.Token) is { } message)
            {
                waiting = (arrived.IsEmpty ? 0 : waiting) + Math.Max(message.Payload.Length, LeastCounted);
                arrived.Enqueue(message);
                changed?.Invoke();
                // A server that never stops sending would fill the memory.
                while (waiting >= MostWaiting && !arrived.IsEmpty)
                    await Task.Delay(10, ending.Token);
                await Task.Delay(message.Payload.Length / MostPerMillisecond, ending.Token);
            }
        }
        catch (Exception error) when (error is IOException or WebSocketException or OperationCanceledException or InvalidDataException)
        {
            // The state tells the owner, who opens another.
        }
        finally
        {
            outgoing.Writer.TryComplete();
            Become(end);
        }
    }

    /// <returns>Null when the token is refused.</returns>
    async Task<ClientWebSocket?> Connect(NetworkLine line, Uri server, string token)
    {
        var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("Authorization", "Bearer " + token);
        socket.Options.CollectHttpResponseDetails = true;
        (socket.Options.KeepAliveInterval, socket.Options.KeepAliveTimeout) = (TimeSpan.FromSeconds(5), TimeSpan.FromSeconds(10));
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ending.Token);
        patience.CancelAfter(TimeSpan.FromSeconds(15));
        try
        {
            await socket.ConnectAsync(
                new UriBuilder(server) { Scheme = server.Scheme == "https" ? "wss" : "ws", Path = WebPath.Socket }.Uri,
                line.Sockets, patience.Token);
            return socket;
        }
        catch
        {
            socket.Dispose();
            if (socket.HttpStatusCode == HttpStatusCode.Unauthorized)
                return null;
            throw;
        }
    }

    async Task Write(WebSocket socket)
    {
        try
        {
            await foreach (var message in outgoing.Reader.ReadAllAsync(ending.Token).ConfigureAwait(false))
                await socket.SendAsync(message.ToBytes(), WebSocketMessageType.Text, endOfMessage: true, ending.Token)
                    .ConfigureAwait(false);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, ending.Token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            await ending.CancelAsync();
        }
    }

    void Become(SocketState next)
    {
        state = next;
        changed?.Invoke();
    }
}
