using Harbinet.Analytics.Events;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Protocol;
using Harbinet.Tests.Match;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class ConnectionTests
{
    [Fact]
    public void AShortLossShowsTheOverlayAndTheGameGoesOn()
    {
        using var rig = new GameRig();
        var navigation = ServiceLocator.NavigationSystem;
        List<bool> toldToMatch = [];
        ServiceLocator.ConnectionStatusManager.ConnectionStatusChanged += (_, change) => toldToMatch.Add(change.Connected);
        rig.Run(2);
        rig.Server.Stop();
        rig.RunUntil(static () => ConnectionLostComponent.IsShown, within: 1);
        Assert.Throws<InvalidOperationException>(() => rig.Click("play"));
        rig.Run(8, 0.1);
        rig.Server.Start();
        rig.RunUntil(() => !rig.Shows("connection-lost"), within: 6);
        rig.Run(25, 0.1);
        Assert.Same(navigation, ServiceLocator.NavigationSystem);
        Assert.Equal([false, true], toldToMatch);
    }

    [Fact]
    public void ALossAndItsEndShowSoonThoughACheckHasJustEnded()
    {
        using var rig = new GameRig();
        AwaitCheck();
        rig.Server.Stop();
        rig.RunUntil(static () => ConnectionLostComponent.IsShown, within: 2);
        AwaitCheck();
        rig.Server.Start();
        rig.RunUntil(static () => !ConnectionLostComponent.IsShown, within: 2);

        void AwaitCheck()
        {
            var before = NetworkOnlineChecker.LastCheck;
            rig.RunUntil(() => NetworkOnlineChecker.LastCheck != before);
        }
    }

    [Fact]
    public void ABusyLineIsNoLostOneUntilTheSocketCloses()
    {
        using var rig = new GameRig();
        var navigation = ServiceLocator.NavigationSystem;
        rig.Line.Holds = static call => CheckAddress.All.Any(page => page.Url == call.Path);
        rig.Run(40, 0.1);
        Assert.Equal((true, false), (NetworkOnlineChecker.IsInternetAvailable, rig.Shows("connection-lost")));
        Assert.Same(navigation, ServiceLocator.NavigationSystem);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.RunUntil(static () => ConnectionLostComponent.IsShown, within: 3);
    }

    [Theory]
    [InlineData(0, 6)]
    // The time of the call, and of what waits for it in the dark, is up before the game starts anew.
    [InlineData(13, 19)]
    public void ACallThatLosesItsServerIsAnsweredWhenThatIsBack(double secondsOfSilence, double secondsWithoutServer)
    {
        using var rig = new GameRig();
        using var toasts = new Store.Shopping.Toasts();
        rig.Run(2);
        var (isAnswered, answer) = (false, new PromiseResolutionSource());
        rig.Line.Copies = static message => message.Kind == EnvelopeKind.Answer ? 0 : 1;
        ServerEventHandler.GetEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>().Then(_ => answer.Fulfill()).Send(new());
        BlackOverlayLoadingComponent.ShowWithPromise(answer.Promise.Then(() => isAnswered = true));
        rig.Run(secondsOfSilence, 0.1);
        rig.Line.Copies = null;
        rig.Server.Stop();
        rig.Run(secondsWithoutServer, 0.1);
        Assert.Equal((false, true), (isAnswered, ConnectionLostComponent.IsShown));
        rig.Server.Start();
        rig.RunUntil(() => isAnswered && !rig.Shows("connection-lost"), within: 8);
        rig.Run(1);
        Assert.Empty(toasts.Shown);
        rig.Click("play");
        rig.RunUntil(() => rig.Scene.StartsWith("ChooseTable"), within: 2);
    }

    /// <param name="isFronted">What stands in front of the server answers in its place, with a page of its own.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALongLossEndsAtTheOfferOfAnotherTryWhichNobodyHasToPress(bool isFronted)
    {
        using var rig = new GameRig();
        if (isFronted)
            rig.Line.Intercept = _ => rig.Server.Core is null ? new WebReply(503, [.. "<html>"u8]) : null;
        rig.Server.Stop();
        rig.RunUntil(() => rig.Shows("retry"), within: 45, frame: 0.1);
        rig.Run(30, 0.1);
        Assert.False(ConnectionLostComponent.IsShown);
        rig.Server.Start();
        rig.WaitFor("HomePanel", within: 15);
    }

    [Fact]
    public void AStartWithoutALineOffersAnotherTryThoughTheFirstCheckIsQuicker()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Server.Stop();
        rig.Line.Holds = static call => call.Path.Contains("consent-status");
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"), frame: 0.1);
        Assert.False(ConnectionLostComponent.IsShown);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    public void NoKeyReachesTheScreenBelowTheOverlay(Key key)
    {
        using var rig = new GameRig();
        rig.Open("ExitGamePopup");
        ConnectionLostComponent.Show();
        rig.Step();
        rig.Press(key);
        rig.Run(1);
        Assert.Equal(("ExitGamePopup", false), (rig.Scene, Application.IsQuitRequested));
    }

    [Fact]
    public void ASocketIsReportedOnlyWhenItGoesAndComesWithTheNetwork()
    {
        using var rig = new GameRig(new() { Start = false });
        (rig.Line.IsLocal, Application.PretendedNetwork) = (false, NetworkReachability.ReachableViaLocalNetwork);
        rig.Launch();
        var events = new SentEvents();
        ServiceLocator.Analytics = events;

        LoseTheSocket(NetworkReachability.ReachableViaLocalNetwork, NetworkReachability.ReachableViaLocalNetwork);
        Assert.DoesNotContain(events, static sent => sent is LogDisconnect or LogReconnect);

        LoseTheSocket(NetworkReachability.NotReachable, NetworkReachability.ReachableViaCarrier);
        var (lost, back) = (events.OfType<LogDisconnect>().Single(), events.OfType<LogReconnect>().Single());
        Assert.Equal(("socket_timeout", LogDisconnect_ConnType.local), (lost.check_source, lost.conn_type));
        Assert.Equal(LogReconnect_ConnType.carrier, back.conn_type);
        Assert.InRange(back.elapsed, 11, 13);

        void LoseTheSocket(NetworkReachability meanwhile, NetworkReachability afterwards)
        {
            (Application.PretendedNetwork, rig.Line.IsDown) = (meanwhile, true);
            rig.Line.Cut();
            rig.Run(12, 0.1);
            (Application.PretendedNetwork, rig.Line.IsDown) = (afterwards, false);
            rig.Run(6, 0.1);
        }
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void AMachineWithoutANetworkReachesOnlyItsOwnServer(bool isLocal, bool isReached)
    {
        using var rig = new GameRig(new() { Start = false });
        (rig.Line.IsLocal, Application.PretendedNetwork) = (isLocal, NetworkReachability.NotReachable);
        rig.Launch();
        Assert.Equal(isReached, NetworkOnlineChecker.NetworkReachability == DeviceReachability.ViaLocalArea);
    }

    [Fact]
    public void ALossDuringTheFadeOutShowsAgain()
    {
        using var rig = new GameRig();
        ConnectionLostComponent.Show();
        ConnectionLostComponent.Hide();
        rig.Run(0.2);
        ConnectionLostComponent.Show();
        rig.Run(0.5);
        Assert.True(rig.Shows("connection-lost"));
        Assert.Equal(1, ConnectionLostComponent.Instance!.canvas.Alpha);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(3, true)]
    public void OneRightPageIsEnoughAndALoginPortalIsNone(int capturedPages, bool isOnline)
    {
        using var rig = new GameRig();
        rig.Line.Intercept = call =>
            CheckAddress.All.Take(capturedPages).Any(page => page.Url == call.Path) ? WebReply.Plain("<title>Hotel</title>") : null;
        rig.Run(12, 0.1);
        Assert.Equal(isOnline, NetworkOnlineChecker.IsInternetAvailable);
        Assert.Equal(
            isOnline ? DeviceReachability.ViaLocalArea : DeviceReachability.NotReachable, NetworkOnlineChecker.NetworkReachability);
    }
}
