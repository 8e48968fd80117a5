using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;

namespace Harbinet.Protocol;

/// <summary>
/// Finds the server that all windows of this user share, and starts it when there is none. Several may try at once: the
/// server's lock file lets one win, and all read its address from the folder.
/// </summary>
/// <param name="lingerSeconds">How long it stays after its last player.</param>
public sealed class HomeServer(string folder, int lingerSeconds = 15)
{
    /// <summary>Holds "address process-id" while a server listens.</summary>
    public const string AddressFile = "address";

    /// <summary>The exit code of a server that found another at work in its folder.</summary>
    public const int AlreadyRunning = 3;

    /// <summary>
    /// A server that can't start says so and ends. On an old machine, right after it was switched on, one takes half a minute.
    /// </summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    readonly Lock gate = new();
    Task<Uri>? finding;

    /// <summary>Starts a program that lies beside this one, with streams of its own.</summary>
    public static Process StartProgram(string program, params string[] arguments)
    {
        // The runtime's own, which needn't be on the path.
        var own = Path.GetFullPath(
            Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..", OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet"));
        // Beside a game that brings its runtime along there is no other: it is the server itself.
        var start = StartCommand.IsProgram
            ? new ProcessStartInfo(Environment.ProcessPath!, program == "zivazo" ? arguments : [StartCommand.Server, .. arguments])
            : new ProcessStartInfo(
                File.Exists(own) ? own : "dotnet", [Path.Combine(AppContext.BaseDirectory, program + ".dll"), .. arguments]);
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = start.CreateNoWindow = true;
        start.StandardOutputEncoding = start.StandardErrorEncoding = Encoding.UTF8;
        return Process.Start(start)!;
    }

    /// <summary>The server that listens for this folder; null when none does.</summary>
    public static (Uri Address, int ProcessId)? Running(string folder)
    {
        try
        {
            // Shared in full, or Windows would keep the server from writing or deleting it meanwhile.
            using var file = new StreamReader(
                new FileStream(Path.Combine(folder, AddressFile), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            if (file.ReadToEnd().Split(' ') is not [var address, var id])
                return null;
            var (uri, processId) = (new Uri(address), int.Parse(id));
            // A killed server leaves its file behind, and its port may be anybody's by now.
            Process.GetProcessById(processId).Dispose();
            new TcpClient(uri.Host, uri.Port).Dispose();
            return (uri, processId);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException
            or FormatException or ArgumentException or SocketException)
        {
            return null;
        }
    }

    /// <exception cref="ServerUnreachableException">It can't be started.</exception>
    public Task<Uri> Find()
    {
        lock (gate)
            return finding is { IsFaulted: false }
                ? finding
                : finding = Task.Factory.StartNew(FindOrStart, TaskCreationOptions.LongRunning);
    }

    internal void Forget(Uri address)
    {
        lock (gate)
            if (finding is { IsCompletedSuccessfully: true } && finding.Result == address)
                finding = null;
    }

    Uri FindOrStart()
    {
        Process? child = null;
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < Patience; Thread.Sleep(10))
        {
            if (Running(folder) is { } server)
            {
                child?.Dispose();
                return server.Address;
            }

            if (child is { HasExited: true })
            {
                using var ended = child;
                if (ended.ExitCode != AlreadyRunning)
                    throw CannotStart(ended.StandardError.ReadToEnd().Trim().Split('\n')[0]);
                // The other one is coming up, or leaving.
                child = null;
                Thread.Sleep(200);
                continue;
            }

            child ??= Start();
        }

        throw CannotStart("");
    }

    Process Start()
    {
        try
        {
            return StartProgram("zivazo-server", "--home", "--data", folder, "--linger", $"{lingerSeconds}");
        }
        catch (System.ComponentModel.Win32Exception error)
        {
            throw CannotStart($"The game's server can't be started: {error.Message}");
        }
    }

    ServerUnreachableException CannotStart(string reason) =>
        new(reason.Length > 0 ? reason : $"The game's server doesn't start; its log is in {folder}.") { IsExplained = true };
}
