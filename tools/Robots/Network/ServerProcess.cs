using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Harbinet.Protocol;
using Harbinet.Server;

namespace Harbinet.Robots;

/// <summary>The real server in a process of its own, with a <see cref="Teller"/>, on loopback and in a folder that goes with it.</summary>
public sealed class ServerProcess : IDisposable
{
    /// <param name="settings">The text of its settings.json.</param>
    public ServerProcess(string settings = "{}")
    {
        Address = $"127.0.0.1:{FreePort()}";
        File.WriteAllText(Path.Combine(Folder, "settings.json"), settings);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("zivazo-server-").FullName;

    public string DatabasePath => Path.Combine(Folder, DatabaseFile.Name);

    /// <summary>The same after every start.</summary>
    public string Address { get; }

    /// <summary>Another program that takes the server's options, for a server with other features.</summary>
    public string Program { get; init; } = "Zivazo.Robots";

    /// <summary>False leaves what it complains of unread.</summary>
    public bool IsHeard { get; init; } = true;

    public Process? Process { get; private set; }

    public NetworkLine Connect() => NetworkLine.To(Address)!;

    /// <summary>Returns when it listens.</summary>
    /// <exception cref="ServerStartException">With what the server said instead.</exception>
    public ServerProcess Start()
    {
        Process = HomeServer.StartProgram(Program, "--data", Folder, "--address", "http://" + Address);
        if (Process.StandardOutput.ReadLine() is null)
            throw new ServerStartException(Process.StandardError.ReadToEnd().Trim());
        Process.ErrorDataReceived += static (_, said) =>
        {
            if (said.Data is { Length: > 0 } complaint)
                Console.Error.WriteLine(complaint);
        };
        if (IsHeard)
            Process.BeginErrorReadLine();
        return this;
    }

    public void Kill()
    {
        Process?.Kill();
        Process?.WaitForExit();
        Process?.Dispose();
        Process = null;
    }

    public void Dispose()
    {
        Kill();
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>
    /// A port outside the range that the system gives to connections: one of them could take it before the server listens.
    /// </summary>
    static int FreePort()
    {
        while (true)
        {
            var port = Random.Shared.Next(20_000, 32_000);
            using var listener = new TcpListener(IPAddress.Loopback, port);
            try
            {
                listener.Start();
                return port;
            }
            catch (SocketException)
            {
                // Taken.
            }
        }
    }
}
