using System.Collections;
using Harbinet.Protocol;

namespace Harbinet.App;

public enum DeviceReachability
{
    NotReachable = 0,
    ViaCarrierData = 1,
    ViaLocalArea = 2,
}

public delegate void OnlineStatusChange(bool isConnected);

public delegate void NetworkReachabilityChange(DeviceReachability networkReachability);

public delegate void OnlineCheckComplete(bool isConnected, DeviceReachability networkReachability);

/// <summary>
/// Knows whether the game is online: every few seconds it asks its server for small pages with known texts, one after the
/// other until one is right. Listeners are forgotten at a restart.
/// </summary>
public sealed partial class NetworkOnlineChecker : Component
{
    sealed class Listeners
    {
        public OnlineStatusChange? StatusChanged;
        public NetworkReachabilityChange? ReachabilityChanged;
        public OnlineCheckComplete? Checked;
    }

    /// <summary>Seconds that must lie between a check and one that is asked for.</summary>
    const double LeastRest = 1;

    static NetworkOnlineChecker? _instance;

    public bool endlessMode = true;
    public bool runOnStart = true;

    /// <summary>The seconds between two checks while online; the upper bound is never reached.</summary>
    public int intervalMin = 4, intervalMax = 10;

    /// <summary>Seconds for each page.</summary>
    public int timeout = 2;

    readonly CheckAddress[] checkAddresses = [.. CheckAddress.All];
    bool _internetAvailable;
    DeviceReachability _networkReachability;
    bool isRunning;
    bool isFirstTime = true;
    double _lastCheckTime = double.NegativeInfinity;
    double nextCheckTime = double.PositiveInfinity;

    /// <summary>After the first check, and after each one that finds otherwise.</summary>
    public static event OnlineStatusChange? OnOnlineStatusChange
    {
        add => Listening.StatusChanged += value;
        remove => Listening.StatusChanged -= value;
    }

    /// <inheritdoc cref="OnOnlineStatusChange"/>
    public static event NetworkReachabilityChange? OnInternetReachabilityChange
    {
        add => Listening.ReachabilityChanged += value;
        remove => Listening.ReachabilityChanged -= value;
    }

    public static event OnlineCheckComplete? OnOnlineCheckComplete
    {
        add => Listening.Checked += value;
        remove => Listening.Checked -= value;
    }

    public static bool IsInternetAvailable => Instance?._internetAvailable ?? DeviceNetwork != DeviceReachability.NotReachable;

    public static DeviceReachability NetworkReachability => Instance?._networkReachability ?? DeviceNetwork;

    /// <summary>What the device says of its network. A server on this machine needs none.</summary>
    public static DeviceReachability DeviceNetwork =>
        Instance is null || ServiceLocator.ServerLine.IsLocal
            ? DeviceReachability.ViaLocalArea
            : (DeviceReachability)Application.NetworkReachability;

    static NetworkOnlineChecker? Instance => _instance.OrNull();

    static bool IsSocketOpen => Services.GetIfExists<ISorvelClientV2>()?.Socket.IsConnected == true;

    static Listeners Listening => ServiceLocator.Kept<Listeners>();

    /// <summary>Checks now, unless a check is running. When one has only just ended, the next follows in a moment.</summary>
    public static void Refresh()
    {
        if (Instance is not { } checker)
            return;
        if (Time.Now > checker._lastCheckTime + LeastRest)
            checker.Run();
        else
            checker.nextCheckTime = checker._lastCheckTime + LeastRest;
    }

    /// <summary>The same for a routine, which goes on when the check has ended.</summary>
    public static IEnumerator RefreshYield()
    {
        Refresh();
        yield return new WaitUntil(static () => Instance is not { isRunning: true });
    }

    public void Run()
    {
        if (!isRunning)
            InternetCheck().Forget();
    }

    protected override void OnEnable()
    {
        if (Instance is not null && Instance != this)
        {
            Destroy(this);
            return;
        }

        _instance = this;
        _networkReachability = DeviceNetwork;
        _internetAvailable = _networkReachability != DeviceReachability.NotReachable;
    }

    protected override void OnStart()
    {
        if (runOnStart)
            Run();
    }

    protected override void OnUpdate()
    {
        runtime += Time.DeltaTime;
        uptime += _internetAvailable ? Time.DeltaTime : 0;
        if (endlessMode && Time.Now > nextCheckTime)
            Run();
    }

    async Task InternetCheck()
    {
        isRunning = true;
        checks++;
        try
        {
            Chance.Shared.Shuffle(checkAddresses);
            bool? isRight = null;
            // A busy line is late with all pages. The socket hears of the server meanwhile, and closes when the line is dead.
            for (var i = 0; isRight != true && (i < checkAddresses.Length || (isRight is null && _internetAvailable && IsSocketOpen)); i++)
                isRight = await Probe(checkAddresses[i % checkAddresses.Length]);
            Announce(isRight ?? IsSocketOpen);
        }
        finally
        {
            (_lastCheckTime, lastCheck) = (Time.Now, Time.UtcNow.ToLocalTime());
            nextCheckTime =
                Time.Now + (_internetAvailable ? Chance.Shared.Next(intervalMin, intervalMax) : 2 + 3 * Chance.Shared.NextDouble());
            isRunning = isFirstTime = false;
        }
    }

    /// <returns>Null when no page has come in time.</returns>
    async Task<bool?> Probe(CheckAddress address)
    {
        try
        {
            var call = WebCall.Get($"{address.Url}?r={Chance.Shared.Next(1, 99_999_999)}").With("Cache-Control", "no-cache, no-store");
            var reply = await ServiceLocator.ServerLine.Request(call, timeout, this);
            dataDownloaded += reply?.Body.Length ?? 0;
            return reply is null ? null : reply.IsSuccess && address.Accepts(reply.Text);
        }
        catch (ServerUnreachableException error)
        {
            if (_internetAvailable)
                Log.Info($"[Online] {error.Message}");
            return false;
        }
    }

    void Announce(bool available)
    {
        var (wasAvailable, formerNetwork) = (_internetAvailable, _networkReachability);
        (_internetAvailable, _networkReachability) = (available, available ? DeviceNetwork : DeviceReachability.NotReachable);
        ExceptionHandler.Guard(() => Listening.Checked?.Invoke(available, _networkReachability));
        if (isFirstTime || available != wasAvailable)
            ExceptionHandler.Guard(() => Listening.StatusChanged?.Invoke(available));
        if (isFirstTime || _networkReachability != formerNetwork)
            ExceptionHandler.Guard(() => Listening.ReachabilityChanged?.Invoke(_networkReachability));
    }
}
