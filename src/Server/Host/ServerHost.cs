using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.Configuration;
using Microsoft.Extensions.Hosting;

namespace Harbinet.Server.Host;

/// <summary>Brings up core and web server, serves until it is told to stop or nobody needs it, and puts everything away.</summary>
static class ServerHost
{
    /// <summary>With as many it serves some 2,600 players.</summary>
    const double FewFiles = 4096;

    public static async Task Run(ServerOptions options, DataFolder folder, Func<IEnumerable<Feature>> extraFeatures)
    {
        var settings = folder.ReadSettings(options);
        settings.isHome = options.IsHome;
        var address = options.Address ?? settings.address;
        await using TerminalWriter notices = new(Console.Out), complaints = new(Console.Error);
        var log = new ServerLog((level, text) =>
        {
            var line = $"{DateTime.UtcNow:u} {level}: {text}";
            folder.WriteLog(line);
            if (options.IsHome || level == ServerLog.Level.Info)
                return;
            if (level == ServerLog.Level.Notice)
                notices.Write(text);
            else
                complaints.Write(line);
        });

        // Each takes a good part of the start, so they come up side by side.
        var opening = Task.Run(() => new ServerLoop(PartsOf(settings, options, folder, log, extraFeatures)));
        var forwarded = Forwarded(settings.proxies);
        await using var app = WebServer(address, new(forwarded.KnownProxies, Gate.MostFiles()));
        var door = new FrontDoor(opening, settings, new(folder.Path), log, app.Lifetime.ApplicationStopping);
        app.UseForwardedHeaders(forwarded);
        app.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(15), KeepAliveTimeout = TimeSpan.FromSeconds(20) });
        app.Run(door.Serve);
        await Listen(app, address);
        // Cut off by a closed terminal, it would leave a log that spoils a backup which is copied over the folder.
        using var terminalClosed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal =>
        {
            signal.Cancel = true;
            app.Lifetime.StopApplication();
            // Windows ends the program as soon as this returns.
            while (File.Exists(folder.DatabasePath + "-wal"))
                Thread.Sleep(10);
        });
        using var loop = await opening;
        _ = loop.Ended.ContinueWith(_ => app.Lifetime.StopApplication(), TaskScheduler.Default);

        var listening = new UriBuilder(app.Urls.First());
        var isEverywhere = listening.Host is "[::]" or "0.0.0.0";
        folder.Announce(isEverywhere ? $"{listening.Scheme}://127.0.0.1:{listening.Port}" : app.Urls.First());
        log.Info($"Listening on {app.Urls.First()}");
        if (options.IsHome)
            _ = LeaveWhenAlone(door, TimeSpan.FromSeconds(options.LingerSeconds), app.Lifetime);
        else
            Greet(listening, isEverywhere, folder);

        app.Lifetime.ApplicationStopping.Register(folder.Withdraw);
        await app.WaitForShutdownAsync();
        log.Info("Stopped");
        if (loop.Ended.IsFaulted)
            await loop.Ended;
    }

    /// <summary>Opens the folder's database.</summary>
    public static ServerParts PartsOf(
        ServerSettings settings, ServerOptions options, DataFolder folder, ServerLog log, Func<IEnumerable<Feature>> extraFeatures) =>
        new(settings, DatabaseFile.Open(folder.DatabasePath), Catalogue.Shipped(), TimeProvider.System, new SecretChance(), log)
        {
            ExtraFeatures = extraFeatures,
            KeepSettings = change => folder.ChangeSettings(options, change),
            FilesFolder = Path.Combine(folder.Path, "files"),
            ReadLog = folder.ReadLog,
        };

    /// <summary>
    /// Behind a proxy everybody would seem to come from its address, and the limits for each address would hold for nobody.
    /// </summary>
    static ForwardedHeadersOptions Forwarded(string[] proxies)
    {
        var options = new ForwardedHeadersOptions { ForwardedHeaders = ForwardedHeaders.XForwardedFor | ForwardedHeaders.XForwardedProto };
        foreach (var proxy in proxies)
            options.KnownProxies.Add(IPAddress.TryParse(proxy, out var address) ? address
                : throw new ServerStartException(
                    $"The proxies in the server's settings are wrong: \"{proxy}\" is no address such as 192.0.2.7."));
        return options;
    }

    // The empty builder holds no file watcher, and no logger that could see a token.
    static WebApplication WebServer(string address, Gate gate)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().UseUrls(address).UseShutdownTimeout(TimeSpan.FromSeconds(3)).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = Envelope.MaxSize;
            kestrel.ConfigureEndpointDefaults(endpoint =>
            {
                // As games speak it. With HTTP/2 each connection could hold a hundred requests, and two megabytes.
                endpoint.Protocols = HttpProtocols.Http1;
                endpoint.Use(next => connection => gate.Pass(connection, next));
            });
            // Thousands may leave theirs half-sent, and a game's take less than 1 kB.
            kestrel.Limits.MaxRequestHeadersTotalSize = 8 * 1024;
            // What a connection may hold that nobody has read yet.
            kestrel.Limits.MaxRequestBufferSize = kestrel.Limits.MaxRequestHeadersTotalSize;
            if (address.StartsWith("https", StringComparison.OrdinalIgnoreCase))
                kestrel.Configure(new ConfigurationBuilder().AddEnvironmentVariables().Build().GetSection("Kestrel"));
        });
        if (address.StartsWith("https", StringComparison.OrdinalIgnoreCase))
            builder.WebHost.UseKestrelHttpsConfiguration();
        return builder.Build();
    }

    static async Task Listen(WebApplication app, string address)
    {
        try
        {
            await app.StartAsync();
        }
        // An address, a certificate, its key and its password can be wrong in more ways than have a name.
        catch (Exception error)
        {
            throw new ServerStartException(error switch
            {
                { InnerException: Microsoft.AspNetCore.Connections.AddressInUseException } =>
                    $"The server can't listen on {address}, because the port is taken, perhaps by a server that is still running: stop it, or choose another port with --port.",
                System.Security.Cryptography.CryptographicException or NotSupportedException
                    or (ArgumentException and not ArgumentOutOfRangeException) =>
                    $"The server can't use its certificate with this key and password ({error.Message.Split(". ")[0].TrimEnd('.')}).",
                _ when !address.Contains("://") => $"The server can't listen on {address}: write it like http://127.0.0.1:7350.",
                _ => $"The server can't listen on {address}: {error.Message.Split('\n')[0]}",
            }, error);
        }
    }

    static void Greet(UriBuilder listening, bool isEverywhere, DataFolder folder)
    {
        Console.WriteLine(Greeting(listening, isEverywhere, folder.Path, Addresses()));
        if (Gate.MostFiles() is < FewFiles and var files)
            Console.WriteLine($"The system lets it open only {files} files at once, and every player takes one: raise that limit (ulimit -n) if many are to come.");
    }

    internal static string Greeting(UriBuilder listening, bool isEverywhere, string folder, IPAddress[] addresses)
    {
        var isEncrypted = listening.Scheme == "https";
        var place = $"{(isEncrypted ? "https://" : "")}{(isEverywhere ? Environment.MachineName : listening.Host)}:{listening.Port}";
        // Many home networks know no names. A certificate knows nothing else.
        var otherwise = !isEverywhere || isEncrypted || addresses.Length == 0 ? ""
            : $"\nIf nobody answers by that name, use an address instead: {string.Join(" or ", addresses.Select(address => $"{address}:{listening.Port}"))}";
        return $"""
            Zivazo's server listens on {(isEverywhere ? $"port {listening.Port} of all networks" : place)}.
            Everybody, you too, joins with: {StartCommand.Play} --server {place}{otherwise}
            Its data lie in {folder}. Ctrl+C stops it.
            """;
    }

    /// <summary>
    /// Where machines nearby find this one. A network without a way out is one of its own containers or virtual machines.
    /// </summary>
    static IPAddress[] Addresses()
    {
        try
        {
            return
            [
                .. NetworkInterface.GetAllNetworkInterfaces().Where(static network => network.OperationalStatus != OperationalStatus.Down)
                    .Select(static network => network.GetIPProperties()).Where(static network => network.GatewayAddresses.Count > 0)
                    .SelectMany(static network => network.UnicastAddresses).Select(static own => own.Address)
                    .Where(static address => address.AddressFamily == AddressFamily.InterNetwork),
            ];
        }
        // Not every system tells, and the server runs all the same.
        catch (Exception)
        {
            return [];
        }
    }

    static async Task LeaveWhenAlone(FrontDoor door, TimeSpan linger, IHostApplicationLifetime lifetime)
    {
        // Nobody could come while it was opening. Where that took long, its first player's window takes long, too.
        for (var left = linger + door.AloneFor; left > TimeSpan.Zero; left = linger - door.AloneFor)
            await Task.Delay(left + TimeSpan.FromMilliseconds(100));
        lifetime.StopApplication();
    }

    /// <summary>Chance that can't be worked out from earlier draws: a match's seed gives away all hands.</summary>
    sealed class SecretChance : Random
    {
        public override int Next() => Next(int.MaxValue);

        public override int Next(int minValue, int maxValue) =>
            minValue == maxValue ? minValue : System.Security.Cryptography.RandomNumberGenerator.GetInt32(minValue, maxValue);

        public override void NextBytes(byte[] buffer) => NextBytes(buffer.AsSpan());

        public override void NextBytes(Span<byte> buffer) => System.Security.Cryptography.RandomNumberGenerator.Fill(buffer);

        protected override double Sample()
        {
            Span<byte> bytes = stackalloc byte[8];
            NextBytes(bytes);
            return (BitConverter.ToUInt64(bytes) >> 11) / (double)(1UL << 53);
        }
    }
}
