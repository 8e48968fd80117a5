using System.Diagnostics.CodeAnalysis;
using Harbinet.Protocol;
using Harbinet.Server;

namespace Harbinet.Robots;

/// <summary>
/// One client's way into a <see cref="LocalServer"/>. Things move along it only when that is pumped, and it can be made to
/// misbehave.
/// </summary>
public sealed class LocalLine(LocalServer server) : IServerLine
{
    readonly List<Socket> sockets = [];
    readonly System.Collections.Concurrent.ConcurrentQueue<(WebCall Call, TaskCompletionSource<WebReply> Reply)> requests = new();

    public LocalServer Server => server;

    public string Key { get; set; } = "home";

    public bool IsLocal { get; set; } = true;

    /// <summary>While set, nothing new gets through; <see cref="Cut"/> breaks what is open.</summary>
    public bool IsDown { get; set; }

    /// <summary>How long a socket's message is under way, in either direction. The order is kept.</summary>
    public Func<Envelope, TimeSpan>? Delay { get; set; }

    /// <summary>How many times a socket's message arrives: 0 loses it, 2 repeats it.</summary>
    public Func<Envelope, int>? Copies { get; set; }

    /// <summary>What arrives in the place of a message that the server sends on a socket.</summary>
    public Func<Envelope, IEnumerable<Envelope>>? Alter { get; set; }

    /// <summary>What arrives in the place of the server's reply to a web request.</summary>
    public Func<WebCall, WebReply, WebReply>? AlterReply { get; set; }

    /// <summary>Answers a web request in the server's place; null lets it through.</summary>
    public Func<WebCall, WebReply?>? Intercept { get; set; }

    /// <summary>Keeps a web request under way for as long as it answers true.</summary>
    public Func<WebCall, bool>? Holds { get; set; }

    DateTime Now => server.Now;

    ServerCore? Core => IsDown ? null : server.Core;

    public Task<WebReply> Request(WebCall call, CancellationToken cancel = default)
    {
        var reply = new TaskCompletionSource<WebReply>();
        cancel.Register(() => reply.TrySetCanceled(cancel));
        requests.Enqueue((call, reply));
        return reply.Task;
    }

    public ISocketLine Open(string token, Action? changed = null)
    {
        sockets.Add(new(this, token, changed));
        return sockets[^1];
    }

    /// <summary>Breaks the open sockets, with all that is under way on them.</summary>
    public void Cut()
    {
        foreach (var socket in sockets)
            socket.Break();
        sockets.Clear();
    }

    internal void Carry()
    {
        for (var left = requests.Count; left > 0 && requests.TryDequeue(out var request); left--)
        {
            if (!request.Reply.Task.IsCanceled && Holds?.Invoke(request.Call) == true)
                requests.Enqueue(request);
            else if (Intercept?.Invoke(request.Call) is { } own)
                End(own);
            else if (Core is { } core)
                core.Serve(request.Call, "", reply =>
                {
                    var whole = reply.File is { } file ? reply with { Body = File.ReadAllBytes(file) } : reply;
                    End(AlterReply?.Invoke(request.Call, whole) ?? whole);
                });
            else
                request.Reply.TrySetException(new ServerUnreachableException("The server doesn't answer."));

            void End(WebReply reply)
            {
                if (!request.Reply.Task.IsCompleted)
                    request.Call.Into?.Write(reply.Body);
                request.Reply.TrySetResult(reply);
            }
        }

        for (var i = 0; i < sockets.Count; i++)
            sockets[i].Carry();
        sockets.RemoveAll(static socket => socket.State > SocketState.Open);
    }

    sealed class Socket(LocalLine line, string token, Action? changed) : ISocketLine, IPeer
    {
        readonly Queue<(DateTime Due, Envelope Message)> up = new(), down = new();
        readonly Queue<Envelope> arrived = new();
        ServerCore? core;

        public SocketState State { get; private set; }

        public void Send(Envelope envelope) => SetOff(up, envelope);

        public bool TryReceive([NotNullWhen(true)] out Envelope? envelope) => arrived.TryDequeue(out envelope);

        // An orderly close: what was sent before it still arrives.
        public void Dispose()
        {
            while (State == SocketState.Open && up.TryDequeue(out var next))
                core!.Receive(this, next.Message);
            Break();
        }

        public void Break()
        {
            if (State <= SocketState.Open)
                core?.Close(this);
            End(SocketState.Closed);
        }

        public void Carry()
        {
            if (State == SocketState.Opening && core is null)
            {
                if ((core = line.Core) is null)
                    End(SocketState.Closed);
                core?.Open(this, token);
            }

            while (State == SocketState.Open && up.TryPeek(out var next) && next.Due <= line.Now)
                core!.Receive(this, up.Dequeue().Message);
            while (State == SocketState.Open && down.TryPeek(out var next) && next.Due <= line.Now)
            {
                arrived.Enqueue(down.Dequeue().Message);
                changed?.Invoke();
            }
        }

        void IPeer.Accept()
        {
            if (State == SocketState.Opening)
                State = SocketState.Open;
            changed?.Invoke();
        }

        void IPeer.Deliver(Envelope envelope)
        {
            foreach (var message in line.Alter?.Invoke(envelope) ?? [envelope])
                SetOff(down, message);
        }

        void IPeer.Close(bool unauthorized)
        {
            while (State == SocketState.Open && down.TryDequeue(out var next))
                arrived.Enqueue(next.Message);
            End(unauthorized ? SocketState.Unauthorized : SocketState.Closed);
        }

        void SetOff(Queue<(DateTime, Envelope)> way, Envelope envelope)
        {
            if (State != SocketState.Open)
                return;
            for (var copies = line.Copies?.Invoke(envelope) ?? 1; copies > 0; copies--)
                way.Enqueue((line.Now + (line.Delay?.Invoke(envelope) ?? TimeSpan.Zero), envelope));
        }

        void End(SocketState end)
        {
            if (State > SocketState.Open)
                return;
            State = end;
            changed?.Invoke();
        }
    }
}
