using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Harbinet.Tests.App;

/// <summary>A web server for one test. What it answers is written out, so that it can also answer nonsense, late or never.</summary>
sealed class LocalWeb : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource end = new();
    readonly Func<string, byte[]?> answer;

    /// <param name="answer">Gets the request; null never answers.</param>
    public LocalWeb(Func<string, byte[]?> answer)
    {
        this.answer = answer;
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        _ = Task.Run(Serve);
    }

    public LocalWeb(Func<string, string?> answer) : this(request => answer(request) is { } text ? Encoding.UTF8.GetBytes(text) : null) { }

    public string Address { get; }

    public List<string> Requests { get; } = [];

    public static string Ok(string body) =>
        $"HTTP/1.1 200 OK\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    public static byte[] Ok(byte[] body) =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"), .. body];

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }

    async Task Serve()
    {
        while (!end.IsCancellationRequested)
            _ = Talk(await listener.AcceptTcpClientAsync(end.Token));
    }

    async Task Talk(TcpClient client)
    {
        using var _ = client;
        var stream = client.GetStream();
        var buffer = new byte[8192];
        var request = Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer, end.Token));
        lock (Requests)
            Requests.Add(request);
        if (answer(request) is { } bytes)
            await stream.WriteAsync(bytes, end.Token);
        else
            await Task.Delay(Timeout.Infinite, end.Token);
    }
}
