using Harbinet.Engine;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class SessionTests : ClientTests
{
    [Fact]
    public void ALoginIsNeverShownToAnotherServer()
    {
        var home = rig.Await(Services.Get<IAccountService>().Authenticate("Device"));
        rig.Line.Local.Key = "example.org:7350";
        rig.Launch();

        Assert.False(rig.Await(rig.Client.RestoreSession()));
        Assert.Null(DefaultAuthenticationProvider.LastAuthenticationData);
        var abroad = rig.Await(Services.Get<IAccountService>().Authenticate("Device"));
        Assert.NotEqual(home.Token, abroad.Token);
        Assert.False(abroad.IsRegistered);
    }

    [Fact]
    public void AServerIsTheSameHoweverItIsWritten()
    {
        var first = SecretAt("Laptop");
        Assert.Equal([first, first, first, first],
            [SecretAt("laptop:7350"), SecretAt("http://LAPTOP:7350"), SecretAt("https://laptop:7350"), SecretAt("Laptop")]);
        Assert.DoesNotContain(first, (string[])[SecretAt("laptop:80"), SecretAt("laptop2"), SecretAt("home")]);
        var encrypted = SecretAt("https://tower:7350");
        Assert.NotEqual(encrypted, SecretAt("tower"));
        Assert.Equal(encrypted, SecretAt("https://tower:7350"));
        SecretAt("attic", isAnswered: false);
        Assert.Equal(SecretAt("attic:7350"), SecretAt("attic"));

        string SecretAt(string typed, bool isAnswered = true)
        {
            rig.Line.Local.Key = typed;
            rig.Launch();
            if (isAnswered)
                rig.SignIn();
            return rig.Await(Services.Get<IAccountService>().Authenticate("Device")).Token;
        }
    }

    [Fact]
    public void SecretsStayOutOfTheLogAndFromOtherUsers()
    {
        var lines = new List<string>();
        void Take(LogMessage message) => lines.Add(message.Text);
        Log.MessageReceived += Take;
        rig.Launch();
        rig.SignIn();
        var login = rig.Await(Services.Get<IAccountService>().Authenticate("Device"));
        rig.Await(login.ConnectToCurrentUser(remember: true));
        Log.MessageReceived -= Take;

        var session = rig.Client.CurrentSession!;
        foreach (var secret in (string[])[login.Token, session.AuthToken, session.RefreshToken])
            Assert.DoesNotContain(lines.Concat(rig.Server.Log), line => line.Contains(secret));
        if (OperatingSystem.IsWindows())
            return;
        foreach (var file in (string[])["preferences.jsonl", "device-secret"])
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite,
                File.GetUnixFileMode(Path.Combine(Application.PersistentDataPath, file)));
    }

    [Fact]
    public void TheLoginIsRefreshedFiveMinutesBeforeItsEndOnTheSameConnection()
    {
        var old = rig.Client.CurrentSession!;
        var (changes, closings) = (0, 0);
        rig.Client.SessionChanged += _ => changes++;
        rig.Socket.Closed += () => closings++;
        Services.Get<ISorvelClientV2>().SetSession(old with { });

        rig.Skip(old.Expires - rig.Server.Now - TimeSpan.FromSeconds(310));
        World.Run(1);
        Assert.Equal(0, changes);
        World.Run(12, 0.5);

        Assert.Equal((1, 0, old.UserId), (changes, closings, rig.UserId));
        Assert.True(rig.Client.CurrentSession!.Expires > old.Expires);
    }

    [Fact]
    public void TheLoginIsRefreshedAfterALongSleepThoughTheTimeSinceTheStartStoodStill()
    {
        var old = rig.Client.CurrentSession!;
        rig.Server.Advance(old.Expires - rig.Server.Now + TimeSpan.FromHours(1));
        World.Run(3, 0.05);
        Assert.True(rig.Client.CurrentSession!.Expires > rig.Server.Now);
    }

    /// <summary>A machine with two systems, of which one takes its clock for the world's.</summary>
    [Theory]
    [InlineData(-2)]
    [InlineData(3)]
    public void AClockThatIsHoursOffNeitherEndsALoginEarlyNorKeepsItTooLong(int hours)
    {
        Time.DeviceClock = new TurnedClock(rig.Server.Clock, TimeSpan.FromHours(hours));
        rig.Launch();
        rig.SignIn();
        var changes = 0;
        rig.Client.SessionChanged += _ => changes++;
        World.Run(60, 0.5);
        Assert.Equal(0, changes);

        rig.Server.Advance(TimeSpan.FromHours(2.1));
        World.Run(3, 0.05);
        Assert.Equal(rig.UserId, rig.Await(rig.Client.GetAccountAsync(rig.Client.CurrentSession!)).userId);
        Assert.Equal(1, changes);
    }

    [Fact]
    public void ATokenThatTheServerRefusesIsRefreshedAndTheCallGoesThrough()
    {
        rig.Line.Local.Cut();
        // The device's clock has not noticed: it was asleep.
        rig.Server.Advance(rig.Client.CurrentSession!.Expires - rig.Server.Now + TimeSpan.FromMinutes(1));

        Assert.NotEmpty(rig.Await(rig.Client.RpcAsync<GetSafeDateEventDataOutput>("GetSafeDate")).date!);
    }

    [Fact]
    public void AStoredLoginIsRestoredUntilItsRefreshExpires()
    {
        var stored = rig.Client.CurrentSession!;
        rig.Launch();
        rig.Skip(stored.Expires - rig.Server.Now);
        Assert.True(rig.Await(rig.Client.RestoreSession()));
        Assert.Equal(stored.UserId, rig.UserId);
        rig.RunUntil(() => rig.Socket.IsConnected);

        var end = rig.Client.CurrentSession!.RefreshExpires;
        rig.Launch();
        rig.Skip(end - rig.Server.Now + TimeSpan.FromSeconds(1));
        Assert.Equal(
            "Session refresh expired", Assert.Throws<InvalidOperationException>(() => rig.Await(rig.Client.RestoreSession())).Message);
    }

    /// <summary>Whoever is about to sign in anew needn't be told.</summary>
    [Fact]
    public void AStoredLoginThatTheServerNoLongerKnowsIsNotTakenUp()
    {
        rig.Launch();
        var told = 0;
        Services.Get<ISorvelClientV2>().LoginRefused += () => told++;
        rig.Server.Run(core => core.Database.Execute($"delete from tokens"));

        Assert.Equal(CallFailure.Unauthorized, Assert.Throws<RpcException>(() => rig.Await(rig.Client.RestoreSession())).StatusCode);
        World.Run(10, 0.05);
        Assert.Equal((0, false), (told, rig.Socket.IsConnected));
        Assert.Null(rig.Client.CurrentSession);
    }

    [Fact]
    public void TheAccountKeepsWhatAnUpdateLeavesOut()
    {
        rig.Await(rig.Client.UpdateAccountAsync(location: "Lyon"));
        rig.Await(rig.Client.UpdateAccountAsync(langTag: "fr"));

        var account = rig.Await(rig.Client.GetAccountAsync(rig.Client.CurrentSession!));
        Assert.Equal(("Lyon", "fr", Identity.Device), (account.location, account.language, Assert.Single(account.providers)));
    }

    sealed class TurnedClock(System.TimeProvider right, TimeSpan ahead) : System.TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => right.GetUtcNow() + ahead;
    }
}
