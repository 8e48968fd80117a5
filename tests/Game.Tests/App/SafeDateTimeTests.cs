using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Tests.Match;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.FoundationEngine.SafeDateTime.DateSourceType;

namespace Harbinet.Tests.App;

public sealed class SafeDateTimeTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public SafeDateTimeTests()
    {
        Log.Echo = false;
        ServiceLocator.UserManager = new OfflineUserManager(new());
    }

    public void Dispose()
    {
        ServiceLocator.UserManager = null;
        stage.Dispose();
    }

    [Theory]
    // The page's answer, the server's date, and whom the clock believes.
    [InlineData("HTTP/1.1 500 Broken\r\nDate: Sat, 01 Aug 2026 10:00:00 GMT\r\nContent-Length: 0\r\n\r\n", null, WebSite)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", "2026-08-01T10:00:00.0000000Z", GamaSerin)]
    [InlineData("HTTP/1.1 200 OK\r\nDate: yesterday\r\nContent-Length: 0\r\n\r\n", "2026-08-01T12:00:00.0000000+02:00", GamaSerin)]
    [InlineData("HTTP/1.1 200 OK\r\nDate: Mon, 01 Jan 3500 10:00:00 GMT\r\nContent-Length: 0\r\n\r\n", "2026-08-01T10:00:00.0000000Z", GamaSerin)]
    [InlineData(null, "2026-08-01T10:00:00.0000000Z", GamaSerin)]
    [InlineData("nonsense", "9999-12-31T23:59:59.0000000Z", Client)]
    [InlineData("nonsense", "", Client)]
    [InlineData("nonsense", "soon", Client)]
    [InlineData("nonsense", null, Client)]
    public void BelievesTheFirstThatTellsTheTime(string? page, string? serverDate, SafeDateTime.DateSourceType source)
    {
        using var server = new LocalWeb(_ => page);
        using var backend = serverDate is null ? null : new Backend.ClientRig(signIn: true);
        backend?.Line.Rewrite = (call, answer) => call == "GetSafeDate" ? $"{{\"date\":\"{serverDate}\"}}" : answer;
        var clock = Start(server.Address, patience: page is null ? 0.5 : 30);

        Assert.Equal((source, source != Client), (clock.SourceType, clock.Safe));
        var expected = source == Client ? Time.UtcNow : new DateTime(2026, 8, 1, 10, 0, 0, DateTimeKind.Utc);
        Assert.InRange((clock.UtcNow - expected).TotalSeconds, -5, 5);
        Assert.Equal(DateTimeKind.Utc, clock.UtcNow.Kind);
    }

    /// <summary>The device's clock is wrong by so many seconds.</summary>
    [Theory]
    [InlineData(-1.3)]
    [InlineData(0.6)]
    [InlineData(46)]
    public void AnExactDateIsGoodToATenthOfASecond(double wrong)
    {
        using var server = new LocalWeb(_ => $"HTTP/1.1 200 OK\r\nX-Exact-Date: {Now.AddSeconds(-wrong):O}\r\nDate: {Now.AddSeconds(-wrong):R}\r\nContent-Length: 0\r\n\r\n");
        Assert.InRange((Start(server.Address).UtcNow - Now).TotalSeconds + wrong, -0.1, 0.1);
    }

    [Fact]
    public void KeepsItsTimeThroughAFailedRefreshAndRecovers()
    {
        var reachable = true;
        using var server = new LocalWeb(_ =>
            reachable ? "HTTP/1.1 200 OK\r\nDate: Sat, 01 Aug 2026 10:00:00 GMT\r\nContent-Length: 0\r\n\r\n" : "nonsense");
        var clock = Start(server.Address);
        reachable = false;
        World.Pause(true);
        World.Pause(false);
        Assert.False(clock.Safe);
        stage.WaitUntil(() => server.Requests.Count == 2);
        stage.WaitUntil(() => Events == 2);
        Assert.Equal((WebSite, false, 2026), (clock.SourceType, clock.Safe, clock.UtcNow.Year));

        reachable = true;
        World.Pause(false);
        stage.WaitUntil(() => clock.Safe);
    }

    static DateTime Now => DateTime.UtcNow;

    readonly SentEvents sent = new();

    int Events => sent.Count;

    /// <param name="patience">Real seconds for the page's answer, which a busy machine may need.</param>
    SafeDateTime Start(string webSite, double patience = 30)
    {
        ServiceLocator.Analytics = sent;
        var clock = new SceneObject("clock").AddComponent<SafeDateTime>(own => (own.webSite, own.webTimeOut) = (webSite, patience));
        stage.WaitUntil(() => Events == 1);
        return clock;
    }
}
