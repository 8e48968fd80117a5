using System.Collections;
using System.Net;
using System.Net.Sockets;
using System.Text;
using WebRequest = Harbinet.Engine.WebRequest;

namespace Harbinet.Tests;

public sealed class WebRequestTests : IDisposable
{
    readonly TcpListener server = new(IPAddress.Loopback, 0);
    readonly string address;

    public WebRequestTests()
    {
        World.Reset();
        Log.Echo = false;
        server.Start();
        address = $"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/";
    }

    public void Dispose()
    {
        server.Dispose();
        World.Reset();
    }

    /// <summary>Answers one request with these bytes and gives what was asked.</summary>
    async Task<string> Answer(string answer, int delay = 0)
    {
        using var client = await server.AcceptTcpClientAsync();
        var stream = client.GetStream();
        var buffer = new byte[8192];
        var asked = "";
        while (!asked.Contains("\r\n\r\n") || (asked.Contains("Content-Length: 4") && !asked.EndsWith("body")))
            asked += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer));
        await Task.Delay(delay);
        await stream.WriteAsync(Encoding.UTF8.GetBytes(answer.ReplaceLineEndings("\r\n")));
        return asked;
    }

    [Fact]
    public async Task SendsItsHeadersAndBodyAndReadsTheAnswer()
    {
        var asked = Answer(
            "HTTP/1.1 200 OK\nDate: Sat, 01 Aug 2026 10:00:00 GMT\nContent-Type: text/plain; charset=utf-8\nContent-Length: 5\n\nçava");
        var request = WebRequest.Post(address, "body", "application/json").SetHeader("X-Date", "today").SetHeader("Date", "now");
        await request.Send().ToTask();
        Assert.Equal((200, "çava", true), (request.StatusCode, request.Text, request.IsSuccess));
        Assert.Equal("Sat, 01 Aug 2026 10:00:00 GMT", request.GetAnswerHeader("DATE"));
        var text = await asked;
        Assert.StartsWith("POST / HTTP/1.1", text);
        Assert.Contains("X-Date: today", text);
        Assert.Contains("Date: now", text);
        Assert.Contains("Content-Type: application/json", text);
    }

    [Fact]
    public async Task AnEndlessAnswerIsBrokenOff()
    {
        var sending = Task.Run(async () =>
        {
            using var client = await server.AcceptTcpClientAsync();
            await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
            while (true)
                await client.GetStream().WriteAsync(new byte[1 << 20]);
        });
        var request = WebRequest.Get(address);
        await request.ToTask();
        Assert.Equal("The answer is longer than 64 MB.", request.Error);
        await Assert.ThrowsAsync<IOException>(() => sending);
    }

    /// <summary>A host's photographs may lie on a web site.</summary>
    [Fact]
    public async Task ManyLargeAnswersAllArrive()
    {
        const int photographs = 15, begun = 4 << 20, rest = 7 << 20;
        var asked = Enumerable.Range(0, photographs).Select(_ => WebRequest.Get(address).Send()).ToArray();
        var connections = new List<TcpClient>();
        foreach (var _ in asked)
        {
            connections.Add(await server.AcceptTcpClientAsync());
            var head = $"HTTP/1.1 200 OK\r\nContent-Length: {begun + rest}\r\n\r\n";
            await connections[^1].GetStream().WriteAsync((byte[])[.. Encoding.UTF8.GetBytes(head), .. new byte[begun]]);
        }

        await Task.WhenAll(connections.Select(static it => it.GetStream().WriteAsync(new byte[rest]).AsTask()));
        await Task.WhenAll(asked.Select(static it => it.ToTask()));
        connections.ForEach(static it => it.Dispose());
        Assert.All(asked, static it => Assert.Equal(("", begun + rest), (it.Error, it.Bytes.Length)));
    }

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\nContent-Length: 4\n\ngone", 404, false, "gone")]
    [InlineData("HTTP/1.1 204 No Content\n\n", 204, false, "")]
    [InlineData("this is no web server", 0, true, "")]
    [InlineData("HTTP/1.1 200 OK\nContent-Length: 100\n\ncut off", 0, true, "")]
    public async Task TellsARefusalFromNoAnswer(string answer, int status, bool networkError, string text)
    {
        _ = Answer(answer);
        var request = WebRequest.Get(address);
        await request.Send().ToTask();
        Assert.Equal((status, networkError, text), (request.StatusCode, request.IsNetworkError, request.Text));
        Assert.Equal(status == 204, request.Error == "");
    }

    [Fact]
    public async Task GivesUpAfterItsTime()
    {
        var silence = Answer("HTTP/1.1 200 OK\n\nnever", delay: Timeout.Infinite);
        var request = WebRequest.Get(address);
        request.TimeOut = 0.2;
        await request.Send().ToTask();
        // Nothing else holds it, and its connection would end with it.
        GC.KeepAlive(silence);
        Assert.Equal((true, "Request timeout"), (request.IsNetworkError, request.Error));
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("no address")]
    [InlineData("")]
    public async Task AnAddressWithoutAServerIsANetworkError(string url)
    {
        var request = WebRequest.Get(url);
        await request.Send().ToTask();
        Assert.True(request.IsNetworkError);
        Assert.NotEqual("", request.Error);
    }

    [Fact]
    public void AHeaderCanNotSmuggleInAnotherOne()
    {
        Assert.Throws<ArgumentException>(() => WebRequest.Get(address).SetHeader("X-Name", "a\r\nCookie: b"));
        Assert.Throws<ArgumentException>(() => WebRequest.Get(address).SetHeader("X Name", "a"));
    }

    [Fact]
    public void ARoutineWaitsForTheAnswer()
    {
        _ = Answer("HTTP/1.1 200 OK\nContent-Length: 2\n\nok", delay: 50);
        var heard = "";
        var host = new SceneObject("host").AddComponent<Host>();
        host.StartRoutine(Ask());
        var until = Environment.TickCount64 + 60_000;
        while (heard == "" && Environment.TickCount64 < until)
        {
            World.Run(0.01, 0.01);
            Thread.Sleep(5);
        }

        Assert.Equal("ok", heard);

        IEnumerator Ask()
        {
            var request = WebRequest.Get(address).Send();
            yield return request;
            heard = request.Text;
        }
    }

    sealed class Host : Component;
}
