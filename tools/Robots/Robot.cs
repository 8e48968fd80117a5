using Harbinet.Foundation;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.Robots;

/// <summary>
/// A player without an engine, who speaks the protocol: signs in, keeps its socket open, repeats unanswered calls and
/// mirrors balances and user data. It never waits by itself; all happens in <see cref="Step"/>.
/// </summary>
public sealed class Robot(IServerLine line, string? secret = null) : IDisposable
{
    readonly OrderedDictionary<string, RobotCall> unanswered = [];
    readonly string run = Guid.NewGuid().ToString("N")[..12];
    Task<WebReply>? signingIn;
    ISocketLine? socket;
    bool isAway;
    long calls;

    /// <summary>After every opening of the socket, once the unanswered calls are under way again.</summary>
    public event Action? Connected;

    public event Action<Notification>? Pushed;

    /// <summary>Each call, once, when something has come of it.</summary>
    public event Action<RobotCall>? Answered;

    /// <summary>Every message, in the order of arrival.</summary>
    public event Action<Envelope>? Received;

    public IServerLine Line => line;

    public string Secret { get; } = secret ?? Guid.NewGuid().ToString();

    public SessionGrant? Session { get; private set; }

    public string Id { get; private set; } = "";

    public bool IsConnected { get; private set; }

    /// <summary>Wants a connection, and has nothing under way that would wake it.</summary>
    public bool IsIdle => !isAway && socket is null && signingIn is null;

    /// <summary>By name, without "currency.".</summary>
    public Dictionary<string, long> Balances { get; } = [];

    /// <summary>By type, without "items.".</summary>
    public Dictionary<string, Item[]> Items { get; } = [];

    public Dictionary<string, string> Data { get; } = [];

    /// <summary>All that has arrived; null for a robot that runs too long to remember it.</summary>
    public List<Envelope>? History { get; init; } = [];

    /// <summary>Lets the world turn until the condition holds; the calls that return an answer need it.</summary>
    public Action<Func<bool>>? WaitUntil { get; init; }

    public long Coins => Balances.GetValueOrDefault("coins");

    /// <summary>The contents of the pushes with this code so far.</summary>
    public List<T> Pushes<T>(int code) =>
    [
        .. History!.Where(message => message.Kind == EnvelopeKind.Push).Select(message => RecordJson.Read<Notification>(message.Payload))
            .Where(push => push.code == code).Select(push => RecordJson.Read<T>(push.content)),
    ];

    public List<T> Pushes<T>(NotificationCodeId code) => Pushes<T>((int)code);

    /// <summary>Sends a call, again after each reconnection until it is answered.</summary>
    /// <param name="request">A record, or JSON text.</param>
    /// <param name="id">To repeat an earlier call.</param>
    public RobotCall Start(string name, object? request = null, string? id = null)
    {
        var call = new RobotCall(Envelope.Call(id ?? $"{run}-{++calls}", name, JsonOf(request)));
        unanswered[call.Request.Id] = call;
        if (IsConnected)
            socket!.Send(call.Request);
        return call;
    }

    /// <summary>Sends a call and waits for whatever comes of it.</summary>
    public RobotCall Try(string name, object? request = null, string? id = null)
    {
        var call = Start(name, request, id);
        WaitUntil!(() => call.IsDone);
        return call;
    }

    /// <exception cref="InvalidOperationException">The call failed or was refused.</exception>
    public T Call<T>(string name, object? request = null) => Try(name, request).Answer<T>();

    public Dictionary<string, object?> Call(string name, object? request = null) => Call<Dictionary<string, object?>>(name, request);

    public void Tell(string name, object request) => socket?.Send(Envelope.Tell(name, JsonOf(request)));

    /// <summary>Closes the socket, and opens none until <see cref="ComeBack"/>.</summary>
    public void Leave()
    {
        isAway = true;
        Drop();
    }

    public void ComeBack() => isAway = false;

    public void Dispose() => Leave();

    /// <param name="woken">Handed to the socket, for an owner who steps only when something has arrived.</param>
    public void Step(Action? woken = null)
    {
        if (isAway || !HasSession(woken))
            return;
        var current = socket ??= line.Open(Session!.token, woken);
        var state = current.State;
        if (state == SocketState.Open && !IsConnected)
        {
            IsConnected = true;
            foreach (var call in unanswered.Values)
                current.Send(call.Request);
            Connected?.Invoke();
        }

        while (state != SocketState.Opening && current.TryReceive(out var message))
            Take(message);
        if (state == SocketState.Unauthorized)
            Session = null;
        if (state > SocketState.Open)
            Drop();
    }

    static string JsonOf(object? request) => request as string ?? RecordJson.WriteSet(request ?? new { });

    bool HasSession(Action? woken)
    {
        if (Session is not null)
            return true;
        if (signingIn is null)
        {
            signingIn =
                line.Request(WebCall.Post(WebPath.SignIn, RecordJson.Write(new SignInRequest(new(Identity.Device, Secret), create: true))));
            if (woken is not null)
                signingIn.ContinueWith(_ => woken(), TaskScheduler.Default);
        }

        if (!signingIn.IsCompleted)
            return false;
        if (signingIn.IsCompletedSuccessfully && signingIn.Result.IsSuccess)
            Id = (Session = RecordJson.Read<SessionGrant>(signingIn.Result.Text)).userId;
        signingIn = null;
        return Session is not null;
    }

    void Drop()
    {
        socket?.Dispose();
        (socket, IsConnected) = (null, false);
    }

    void Take(Envelope message)
    {
        History?.Add(message);
        if (message.Kind == EnvelopeKind.Push)
            Mirror(RecordJson.Read<Notification>(message.Payload));
        else if (message.Kind != EnvelopeKind.Event && unanswered.Remove(message.Id, out var call))
        {
            call.End(message);
            Answered?.Invoke(call);
        }

        Received?.Invoke(message);
    }

    void Mirror(Notification push)
    {
        if (push.code is PushCode.WholeInventory or PushCode.InventoryChanges)
        {
            var inventory = RecordJson.Read<InventoryGetDataResponse>(push.content);
            foreach (var (type, value) in inventory.currencies)
                Balances[type] = value;
            foreach (var (type, items) in inventory.items)
                Items[type] = items;
        }

        if (push.code is PushCode.WholeUserData or PushCode.UserDataChanges)
            foreach (var (type, value) in RecordJson.Read<UserdataGetDataResponse>(push.content).userdata)
                Data[type] = value;
        Pushed?.Invoke(push);
    }
}
