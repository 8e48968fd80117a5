using System.Diagnostics;
using System.Text;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>
/// The one ordered stream to the server, for whoever is signed in. It is looked after once a frame, so nothing arrives in
/// the frame in which it was asked for, and listeners of a new login are in place before its first push.
/// </summary>
/// <param name="tokenRefused">The login needs a refresh.</param>
/// <param name="failed">Hears of each try that the server has answered with a failure.</param>
sealed partial class SorvelSocket(IServerLine server, Action tokenRefused, Action<CallFailure> failed) : ISorvelSocketV2, IDisposable
{
    const double ReconnectSeconds = 1;

    /// <summary>A server that never stops sending would keep the frame from ending.</summary>
    static readonly TimeSpan LongestInOneFrame = TimeSpan.FromSeconds(0.1);

    /// <summary>In the order in which they were made, which they keep when they are sent again.</summary>
    readonly List<OpenCall> calls = [];
    readonly Dictionary<string, List<(Delegate Listener, Action<string> Hear)>> listeners = [];
    Session? session;
    ISocketLine? line;
    double openAt;
    int openAfterFrame;

    public bool IsConnected { get; private set; }

    public event Action? Connected;

    public event Action? Closed;

    public event Action<SorvelNotification>? ReceivedNotification;

    public Task<RpcAnswer> RpcAsync(string funcId, string payload) => Call(funcId, payload, RetryConfiguration.Default, default);

    public Task<RpcAnswer> CallAsync(string operation, object? request = null) => IsConnected
        ? Call(operation, request is null ? "{}" : RecordJson.WriteSet(request), RetryConfiguration.None, default)
        : Task.FromException<RpcAnswer>(new ServerUnreachableException($"The server can't be reached: {operation} could not be sent."));

    public bool Tell(string operation, object message)
    {
        if (IsConnected)
            line!.Send(Envelope.Tell(operation, RecordJson.WriteSet(message)));
        return IsConnected;
    }

    public void AddListener<T>(string eventName, Action<T>? listener)
    {
        // The lists are replaced, never changed: a listener may come or go while an event is told.
        if (listener is not null)
            listeners[eventName] =
                [.. listeners.GetValueOrDefault(eventName) ?? [], (listener, json => listener(RecordJson.Read<T>(json)))];
    }

    public void RemoveListener<T>(string eventName, Action<T>? listener)
    {
        if (listeners.TryGetValue(eventName, out var known)
            && known.FindLastIndex(entry => entry.Listener.Equals(listener)) is >= 0 and var index)
            listeners[eventName] = [.. known[..index], .. known[(index + 1)..]];
    }

    /// <summary>Open calls never end: whoever made them goes with the socket.</summary>
    public void Dispose()
    {
        (Connected, Closed, ReceivedNotification, session) = (null, null, null, null);
        listeners.Clear();
        calls.Clear();
        Close();
    }

    public Task<RpcAnswer> Call(string name, string payload, RetryConfiguration retry, CancellationToken cancellation)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled<RpcAnswer>(cancellation);
        // The server would cut the socket off, and with it every other call.
        if (Encoding.UTF8.GetByteCount(payload) > Envelope.MaxSize - 1024)
            return Task.FromException<RpcAnswer>(new RpcException($"The request of {name} is too large.", CallFailure.TooLarge));
        var call = new OpenCall(OpenCall.Envelop(name, payload), retry, cancellation);
        calls.Add(call);
        if (IsConnected)
            call.Send(line!);
        return call.Answer;
    }

    /// <summary>A refreshed login keeps the connection; another player gets a new one, and none of the former's calls.</summary>
    public void Use(Session login)
    {
        var former = session;
        session = login;
        (openAt, openAfterFrame) = (0, Time.FrameCount);
        if (former is null || former.UserId == login.UserId)
            return;
        OpenCall[] orphans = [.. calls];
        calls.Clear();
        Close();
        foreach (var call in orphans)
            call.Fail(new RpcException("Another player has signed in.", CallFailure.Unauthorized));
    }

    public void Step()
    {
        if (line is null && session is not null && Time.FrameCount > openAfterFrame && Time.RealtimeSinceStartup >= openAt)
            line = server.Open(session.AuthToken, World.NeedsDrawing);
        if (line is not null)
            Listen(line);
        if (calls.Count > 0)
            TendCalls();
    }

    /// <summary>Any listener may change the player or end the game; then the rest of this line is nobody's.</summary>
    void Listen(ISocketLine heard)
    {
        var state = heard.State;
        if (state == SocketState.Opening)
            return;
        if (state == SocketState.Open && !IsConnected)
            Greet(heard);
        var start = Stopwatch.GetTimestamp();
        while (heard == line && heard.TryReceive(out var envelope))
        {
            Take(envelope);
            if (Stopwatch.GetElapsedTime(start) > LongestInOneFrame)
                return;
        }

        if (heard != line || state == SocketState.Open)
            return;

        openAt = Time.RealtimeSinceStartup + ReconnectSeconds;
        if (state == SocketState.Unauthorized)
            tokenRefused();
        Close();
    }

    void Greet(ISocketLine opened)
    {
        Log.Info("[Sorvel] The socket is open.");
        foreach (var call in calls.ToArray())
            if (!call.Answer.IsCompleted)
                call.Send(opened);
        IsConnected = true;
        Listeners.Tell(Connected, "The socket's opening");
    }

    void Close()
    {
        var wasConnected = IsConnected;
        line?.Dispose();
        (line, IsConnected) = (null, false);
        if (!wasConnected)
            return;
        Log.Info("[Sorvel] The socket is closed.");
        Listeners.Tell(Closed, "The socket's closing");
        foreach (var call in calls.FindAll(static call => call.IsOnItsWay))
            call.Lose();
    }

    void TendCalls()
    {
        for (var i = 0; i < calls.Count; i++)
        {
            var call = calls[i];
            call.EndIfCancelled();
            if (call.Answer.IsCompleted || !call.IsDue)
                continue;
            if (call.IsOnItsWay)
                call.GiveUp();
            else if (IsConnected)
                call.Send(line!);
            else
                call.MissTry();
        }

        calls.RemoveAll(static call => call.Answer.IsCompleted);
    }

    void Take(Envelope envelope)
    {
        try
        {
            switch (envelope.Kind)
            {
                case EnvelopeKind.Answer: CallOf(envelope)?.Complete(envelope.Payload); break;
                case EnvelopeKind.Failure: TakeFailure(CallOf(envelope), RecordJson.Read<CallFailure>(envelope.Payload)); break;
                case EnvelopeKind.Push: TakePush(RecordJson.Read<Notification>(envelope.Payload)); break;
                case EnvelopeKind.Event: TakeEvent(envelope); break;
            }
        }
        catch (System.Text.Json.JsonException error)
        {
            Log.Exception(error, $"A message of the server ({envelope.Kind} {envelope.Name})");
        }
    }

    OpenCall? CallOf(Envelope answer) => calls.Find(call => call.Id == answer.Id);

    void TakeFailure(OpenCall? call, CallFailure failure)
    {
        failed(failure);
        if (failure.status == CallFailure.Unauthorized)
            tokenRefused();
        if (failure.IsPassing || failure.status == CallFailure.Unauthorized)
            call?.PutOff(failure);
        else
            call?.Fail(new RpcException(failure));
    }

    void TakePush(Notification push) => Listeners.Tell(ReceivedNotification,
        new(push.id, push.code, push.content, push.senderId, push.subject, push.createTime, push.persistent), "A notification");

    void TakeEvent(Envelope news)
    {
        foreach (var (_, hear) in listeners.GetValueOrDefault(news.Name) ?? [])
            Listeners.Tell(hear, news.Payload, news.Name);
    }
}
