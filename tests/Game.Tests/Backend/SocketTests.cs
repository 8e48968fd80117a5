using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server.Startup;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class SocketTests : ClientTests
{
    long Openings => rig.Server.Run(server => server.Player(rig.UserId).Record<Openings>().count);

    [Theory]
    [InlineData(0.5, 0)]
    // A line that falls silent is given up late, and the game starts anew twenty seconds after that.
    [InlineData(15, 20.5)]
    public void ACallWhoseAnswerIsLostIsSentAgainAndCarriedOutOnce(double secondsOfSilence, double secondsWithoutServer)
    {
        rig.Line.Local.Copies = static message => message.Kind == EnvelopeKind.Answer ? 0 : 1;
        var call = rig.Client.RpcAsync("openapp");
        World.Run(secondsOfSilence);
        Assert.Equal((1, false), (Openings, call.IsCompleted));

        rig.Line.Local.Copies = null;
        rig.Server.Stop();
        World.Run(secondsWithoutServer);
        rig.Server.Start();
        Assert.Contains("\"user\"", rig.Await(call).Payload);
        Assert.Equal((1, 2), (Openings, rig.Line.Sent.Count(static message => message.Name == "openapp")));
    }

    [Fact]
    public void CallsWaitForTheServerInTheirOrderAndTheSocketComesBackByItself()
    {
        var news = new List<string>();
        rig.Socket.Closed += () => news.Add("closed");
        rig.Socket.Connected += static () => throw new InvalidOperationException("A listener's own fault");
        rig.Socket.Connected += () => news.Add("connected");
        rig.Server.Stop();
        World.Run(0.1);
        var first = rig.Client.RpcAsync("openapp");
        World.Run(3);
        var second = rig.Client.RpcAsync("GetSafeDate");
        Assert.False(rig.Socket.Tell("anything", new { }));
        Assert.IsType<ServerUnreachableException>(rig.Socket.CallAsync("GetSafeDate").Exception?.InnerException);

        rig.Server.Start();
        World.Run(1.2);

        Assert.True(first.IsCompletedSuccessfully);
        Assert.True(second.IsCompletedSuccessfully);
        Assert.Equal(["openapp", "GetSafeDate"], rig.Line.Sent.Select(static message => message.Name));
        Assert.Equal(["closed", "connected"], news);
    }

    [Fact]
    public void AServerThatNeverStopsSendingLeavesTheGameItsFrames()
    {
        var taken = 0;
        rig.Socket.ReceivedNotification += _ =>
        {
            Thread.Sleep(200);
            if (++taken < 5)
                rig.Line.Push(0, "{}");
        };
        rig.Line.Push(0, "{}");
        World.Run(0.05, 0.05);
        Assert.InRange(taken, 1, 4);
    }

    [Theory]
    // How the server fails, how often the call goes out, and the retries that are told.
    [InlineData(503, 3, "1 2")]
    [InlineData(429, 3, "1 2")]
    [InlineData(404, 1, "")]
    [InlineData(null, 0, "1 2")]
    public void ACallIsRepeatedWithinItsRuleOnlyWhereThatMayHelp(int? status, int sent, string retries)
    {
        if (status is null)
            rig.Server.Stop();
        rig.Line.Answer = call => call.Failure(new(status!.Value, "Not now"));
        World.Run(0.1);
        var told = new List<int>();

        var failure = Record.Exception(() => rig.Await(rig.Client.RpcAsync("GetSafeDate", new RetryConfiguration(100, 2, told.Add))));

        Assert.Equal(status, (failure as RpcException)?.StatusCode);
        Assert.NotNull(failure);
        Assert.Equal((sent, retries), (rig.Line.Sent.Count, string.Join(' ', told)));
        Assert.InRange(rig.Line.Sent.DistinctBy(static call => call.Id).Count(), 0, 1);
    }

    [Fact]
    public void ACallThatIsNeverAnsweredEndsAllTheSame()
    {
        rig.Line.Local.Copies = static _ => 0;
        Assert.Throws<ServerUnreachableException>(() => rig.Await(rig.Client.RpcAsync("GetSafeDate")));
    }

    [Fact]
    public void AnotherPlayerGetsNoneOfTheFormersCallsAndOwnMirrors()
    {
        var client = Services.Get<ISorvelClientV2>();
        var other = rig.Await(client.SignIn(new(Identity.Device, new string('x', 40)), create: true))!;
        rig.Server.Give(other.UserId, "currency.coins", 123);
        var coins = Services.Get<ISorvelInventory>().GetCurrency("coins");
        rig.Line.Local.Cut();
        World.Run(0.1);
        var call = rig.Client.RpcAsync("openapp");

        client.SetSession(other);
        World.Run(1);

        Assert.True(call.IsFaulted);
        Assert.Equal((0, coins + 123), (Openings, Services.Get<ISorvelInventory>().GetCurrency("coins")));
        Assert.True(Services.Get<ISorvelConfig>().GetManifest().IsCompletedSuccessfully);
    }

    [Fact]
    public void AWebRequestWithoutAHostGoesToTheGamesOwnServer()
    {
        var health = WebRequest.Get(WebPath.Health);
        rig.Await(health.ToTask());
        Assert.Equal((true, "Zivazo"), (health.IsSuccess, health.Text));
        Assert.NotNull(health.GetAnswerHeader("date"));

        var missing = WebRequest.Get("/nothing");
        rig.Await(missing.ToTask());
        Assert.Equal((404, false), (missing.StatusCode, missing.IsNetworkError));

        rig.Server.Stop();
        var lost = WebRequest.Get(WebPath.Health);
        rig.Await(lost.ToTask());
        Assert.True(lost.IsNetworkError);
    }
}
