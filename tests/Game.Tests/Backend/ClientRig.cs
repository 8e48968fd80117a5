using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tests.Backend;

/// <summary>The backend's client alone, without any screen, against the real server. Both move with the world's frames.</summary>
sealed class ClientRig : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("zivazo-client-").FullName;
    SceneObject? holder;

    public ClientRig(bool signIn = true, Action<LocalServer>? prepare = null)
    {
        Server = new(prepare);
        Time.DeviceClock = Server.Clock;
        Line = new(Server.Connect());
        Application.UseProfile("test", profile);
        World.FrameEnded += MoveServer;
        Launch();
        if (signIn)
            SignIn();
    }

    public LocalServer Server { get; }

    public TappedLine Line { get; }

    public ISorvelClient Client => Services.Get<ISorvelClient>();

    public ISorvelSocketV2 Socket => Services.Get<ISorvelSocketV2>();

    public string UserId => Client.CurrentSession!.UserId;

    /// <summary>All services anew, as at the next start of the game.</summary>
    public void Launch()
    {
        Close();
        ChosenServer.Line = Line;
        holder = new SceneObject("Backend");
        holder.AddComponent<ServiceRegistrar>(it => (it.services, it.forceServiceCreation) = (BackendServices.Providers(holder), true));
    }

    public void SignIn()
    {
        var login = Await(Services.Get<IAccountService>().Authenticate("Default"));
        if (login.IsRegistered)
            login.SwitchToUser(remember: true);
        else
            Await(login.ConnectToNewUser(switchUser: true, remember: true));
        Await(Services.Get<ISorvelUserdata>().Initialized);
    }

    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    public void RunUntil(Func<bool> done, double seconds = 60, [CallerArgumentExpression(nameof(done))] string wanted = "")
    {
        for (var end = Time.RealtimeSinceStartup + seconds; !done(); World.Run(0.05, 0.05))
            Assert.True(Time.RealtimeSinceStartup < end, $"Still waiting after {seconds} s for {wanted}");
    }

    /// <summary>One long frame, for the device and the server alike.</summary>
    public void Skip(TimeSpan time)
    {
        Server.Advance(time);
        World.Run(time.TotalSeconds, time.TotalSeconds);
    }

    public void Await(Task task)
    {
        RunUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    public void Dispose()
    {
        Close();
        World.FrameEnded -= MoveServer;
        Server.Dispose();
        Application.UseProfile("", Path.Combine(Path.GetTempPath(), $"zivazo-{Environment.ProcessId}"));
        Preferences.UseMemory();
        Directory.Delete(profile, recursive: true);
    }

    void Close()
    {
        if (!holder.IsPresent())
            return;
        EngineObject.Destroy(holder);
        World.Run(0.01);
    }

    void MoveServer() => Server.Advance(TimeSpan.FromSeconds(Time.UnscaledDeltaTime));
}

/// <summary>Listens in on a line, and can put words into the server's mouth.</summary>
sealed class TappedLine(LocalLine local) : IServerLine
{
    readonly Queue<Envelope> forged = new();

    public LocalLine Local => local;

    public List<Envelope> Sent { get; } = [];

    public List<Envelope> Received { get; } = [];

    /// <summary>From a call's name and its answer to the answer that the client gets.</summary>
    public Func<string, string, string>? Rewrite { get; set; }

    /// <summary>Answers a call in the server's place; null lets it through.</summary>
    public Func<Envelope, Envelope?>? Answer { get; set; }

    public string Key => local.Key;

    public bool IsLocal => true;

    public void Push(int code, string content, string senderId = "") =>
        forged.Enqueue(Envelope.Push(new(code, content, senderId: senderId)));

    public Task<WebReply> Request(WebCall call, CancellationToken cancel = default) => local.Request(call, cancel);

    public ISocketLine Open(string token, Action? changed = null) => new Socket(this, local.Open(token, changed));

    sealed class Socket(TappedLine tap, ISocketLine socket) : ISocketLine
    {
        public SocketState State => socket.State;

        public void Send(Envelope envelope)
        {
            tap.Sent.Add(envelope);
            if (tap.Answer?.Invoke(envelope) is { } answer)
                tap.forged.Enqueue(answer);
            else
                socket.Send(envelope);
        }

        public bool TryReceive([NotNullWhen(true)] out Envelope? envelope)
        {
            if (!socket.TryReceive(out envelope) && !tap.forged.TryDequeue(out envelope))
                return false;
            if (envelope.Kind == EnvelopeKind.Answer && tap.Rewrite is { } rewrite)
                envelope = envelope with { Payload = rewrite(envelope.Name, envelope.Payload) };
            tap.Received.Add(envelope);
            return true;
        }

        public void Dispose() => socket.Dispose();
    }
}
