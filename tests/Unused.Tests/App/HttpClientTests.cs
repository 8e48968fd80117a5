using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Foundation.Async.Http;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class HttpClientTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public HttpClientTests() => Log.Echo = false;

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(false, "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", "NotFound")]
    [InlineData(true, "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", "HTTP/1.1 404 Not Found")]
    [InlineData(false, "HTTP/1.1 599 Odd\r\nContent-Length: 0\r\n\r\n", "599")]
    [InlineData(false, "no web server", null)]
    [InlineData(true, "no web server", null)]
    [InlineData(false, null, null)]
    [InlineData(true, null, null)]
    public void RefusalsNonsenseAndSilenceRejectThePromise(bool legacy, string? answer, string? message)
    {
        using var server = new LocalWeb(_ => answer);
        // Without an answer there is nobody at all.
        if (answer is null)
            server.Dispose();
        var error = Assert.Throws<InvalidOperationException>(() => Result(Client(legacy).Get(server.Address)));
        Assert.NotEmpty(error.Message);
        if (message is not null)
            Assert.Equal(message, error.Message);
    }

    [Fact]
    public void PostCarriesItsHeaders()
    {
        using var server = new LocalWeb(_ =>
        {
            // Slower than a frame, and than most.
            Thread.Sleep(300);
            return LocalWeb.Ok("ça va");
        });
        Assert.Equal("ça va",
            Result(Client(legacy: true).Post(server.Address, "{}", new Dictionary<string, string> { ["Content-Type"] = "text/x-own" })));
        Assert.Equal("ça va",
            Result(Client(legacy: false)
                .Post(server.Address, "{}", new Dictionary<string, string> { ["Bad Name"] = "1", ["X-Date"] = "never" })));
        Assert.Contains("Content-Type: text/x-own", server.Requests[0]);
        Assert.Matches(@"\nDate: \d{4}-\d\d-\d\dT", server.Requests[0]);
        Assert.Matches(@"X-Date: \d{4}-\d\d-\d\dT", server.Requests[1]);
        Assert.DoesNotContain("never", server.Requests[1]);
    }

    [Theory]
    [InlineData("", "x", "url can't be empty")]
    [InlineData("http://127.0.0.1/", "", "data can't be empty")]
    public void InputErrorsRejectThePromise(string url, string data, string message)
    {
        foreach (var legacy in (bool[])[false, true])
            Assert.Equal(message, Assert.Throws<ArgumentException>(() => Result(Client(legacy).Post(url, data))).Message);
    }

    [Fact]
    public void DisabledClientUsesOneRunnerOfItsOwn()
    {
        using var server = new LocalWeb(_ => LocalWeb.Ok("ok"));
        var client = Client(legacy: false);
        ((Component)client).SceneObject.SetActive(false);
        Assert.Equal("ok", Result(client.Get(server.Address)));
        Assert.Equal("ok", Result(client.Get(server.Address)));
        Assert.Single(SceneManager.FindObject("Routine Runner (EngineLegacyHttpClient)")!.Scene.Roots, root =>
            root.Name.StartsWith("Routine Runner"));
    }

    static IHttpClient Client(bool legacy)
    {
        var holder = new SceneObject("client");
        return legacy ? holder.AddComponent<EngineLegacyHttpClient>() : holder.AddComponent<EngineWebRequestHttpClient>();
    }

    T Result<T>(Promise<T> promise)
    {
        var settled = false;
        Exception? failure = null;
        promise.Catch(error => failure = error).Finally(() => settled = true);
        stage.WaitUntil(() => settled);
        return failure is null ? promise.Result() : throw failure;
    }
}
