using System.Security.Cryptography;
using Harbinet.Account;
using Harbinet.AccountDeletion;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Players;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

/// <summary>The game on a server that has taken the place of an earlier one.</summary>
public sealed class MovingTests : IDisposable
{
    const string Secret = "0123456789ABCDEF0123456789ABCDEF0123456789ABCDEF0123456789ABCDEF", Password = "a long passphrase";

    readonly string folder = Directory.CreateTempSubdirectory("zivazo-moving-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void APlayerBringsEverythingOnceThoughTheGameIsKilledAfterEachUnit()
    {
        var (path, id) = Earlier();
        for (var kills = 1; kills <= 4; kills++)
        {
            using var rig = NewRig(path);
            var uploads = 0;
            rig.Line.Intercept = call =>
                call.Path.EndsWith(MigrationCall.UploadUnit, StringComparison.Ordinal) && ++uploads > kills ? new WebReply(503, []) : null;
            rig.Launch(wait: false);
            rig.RunUntil(() => uploads > kills || (uploads == kills && rig.IsLoaded), within: 60, () => Press(rig));
            rig.Kill();
            rig.Line.Intercept = null;
            rig.Launch(wait: false);
            rig.RunUntil(() => rig.IsLoaded, within: 60, () => Press(rig));
            Assert.Equal((id, 4000), (rig.UserId, rig.OnServer(player => player.Wallet.Balance("coins"))));
            rig.Relaunch();
            Assert.Equal((id, 4000), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
        }
    }

    [Fact]
    public void AfterTheMoveTheDevicesOtherPlayersAreShown()
    {
        var (path, _) = Earlier();
        using var rig = NewRig(path);
        using (var earlier = new LocalServer(database: DatabaseFile.Open(path), seed: 3))
        {
            var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = Application.DeviceId } };
            foreach (var secret in (string?[])[null, Secret])
                earlier.NewRobot(secret: secret).Call(claim.EventName, claim);
        }

        rig.Launch(wait: false);
        rig.RunUntil(static () => MigrationFlow.CurrentState == MigrationFlow.MigrationState.DevicePlayers, within: 60, () => Press(rig));
    }

    [Fact]
    public void WhoeverDeclinesIsOfferedAnotherTryAndAStrangerStartsAsUsual()
    {
        var (path, id) = Earlier();
        using (var rig = NewRig(path))
        {
            rig.Launch(wait: false);
            rig.RunUntil(() => rig.Shows("cancel"));
            rig.Run(60, 0.25);
            Assert.False(rig.Shows("retry"));
            rig.Click("cancel");
            rig.RunUntil(() => rig.Shows("retry"), within: 5);
            rig.Run(1);
            Assert.StartsWith(
                "Your things wait", SceneManager.FindComponent<Harbinet.App.AppLoadingErrorEventHandler>()!.description!.Text);
        }

        using var stranger = new GameRig(new() { Seed = 7, Server = server => server.Settings.legacyDatabase = path });
        Assert.NotEqual(id, stranger.UserId);
        Assert.Empty(stranger.Errors);
    }

    /// <summary>The device has a player here since before the earlier database was named.</summary>
    [Fact]
    public void WhoeverHasAnotherPlayerHereIsToldOnceAndPlaysOn()
    {
        var (path, id) = Earlier();
        using var rig = NewRig(path);
        var (own, other) = (rig.Server.NewRobot(secret: Secret), rig.Server.NewRobot());
        rig.Server.Run(core =>
        {
            core.Player(own.Id).Data.Set("matchTutorialDone", true);
            core.Database.Execute(
                $"insert into moved_players values({SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(id))}, {other.Id})");
        });
        own.Leave();
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("understood"));
        rig.Run(60, 0.25);
        rig.Click("understood");
        rig.WaitUntilLoaded();
        Assert.Equal(own.Id, rig.UserId);
        rig.Relaunch();
        Assert.Equal(own.Id, rig.UserId);
    }

    /// <summary>The server was told of the earlier database when people had played on it already.</summary>
    [Fact]
    public void WhoeverHasPlayedHereBeforeTheMoveKeepsWhatWasWonHere()
    {
        var (path, id) = Earlier();
        using (var earlier = new LocalServer(database: DatabaseFile.Open(path), seed: 3))
            Give(earlier, id, points: 40, emoji: 212);
        using var rig = NewRig(path, seed: 7);
        var own = rig.Server.NewRobot(coins: 7000, secret: Secret);
        Give(rig.Server, own.Id, points: 300, emoji: 211);
        own.Leave();
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.IsLoaded, within: 60, () => Press(rig));

        Assert.Equal((own.Id, 11_000, 300), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins, ServiceLocator.RuzuraDeze!.TableUnlockPoints));
        Assert.All(["fox_211", "fox_212"],
            emoji => Assert.True(rig.OnServer(player => player.Server.Feature<EmojiCollections>().Owns(player, emoji))));

        static void Give(LocalServer server, string player, int points, int emoji) => server.Run(core =>
        {
            core.Player(player).Data.Set("matchTutorialDone", true);
            core.Player(player).Data.Set("tableUnlockPoints", points);
            core.Player(player).Wallet.Grant([new() { id = $"emoji.{emoji}", amount = 1 }], "test");
        });
    }

    [Fact]
    public void ALoginThatIsSomebodyElsesHereEndsInAMessageAndTheNextTryGoesOnWithoutIt()
    {
        var (path, id) = Earlier();
        AddLogin(path);
        using var rig = NewRig(path, seed: 7);
        rig.Server.NewRobot().Call(AccountCall.Link, new Identity(Identity.Login, TokenOf(rig.Server, LoginPath.Enter)));
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("login-name"), within: 60, () => Press(rig));
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.TextOf("description").Length > 0 && rig.Shows("cancel") && rig.CanClick(rig.Find("cancel")));
        rig.RunUntil(() => rig.Shows("retry") && rig.CanClick(rig.Find("retry")), within: 10, () => Press(rig));
        Assert.StartsWith(
            "Not everything has arrived", SceneManager.FindComponent<Harbinet.App.AppLoadingErrorEventHandler>()!.description!.Text);
        rig.Click("retry");
        rig.RunUntil(() => rig.Shows("login-name"), within: 60, () => Press(rig));
        rig.Tap("close");
        rig.Tap("cancel");
        rig.RunUntil(() => rig.IsLoaded, within: 60, () => Press(rig));
        Assert.Equal((id, 4000), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
    }

    /// <summary>The player still comes by the device, too, so the button for a guest could do nothing.</summary>
    [Fact]
    public void WhoeverWasMovedWithALoginCanLeaveTheDeviceToAGuest()
    {
        var (path, id) = Earlier();
        AddLogin(path);
        using var rig = NewRig(path);
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("login-name"), within: 60, () => Press(rig));
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => rig.IsLoaded, within: 60, () => Press(rig));
        Assert.Equal((id, 4000, SocialNetwork.Facebook),
            (rig.UserId, ServiceLocator.RuzuraDeze!.Coins, ServiceLocator.RuzuraDeze!.SocialNetwork));

        rig.Relaunch(() =>
        {
            var twin = rig.NewTwin();
            twin.Call(AccountDeletionCall.Request, new { reason = "Other", other = "" });
            twin.Leave();
        }, wait: false);
        rig.Tap("guest");
        rig.RunUntil(() => rig.IsLoaded, within: 20);
        Assert.NotEqual(id, rig.UserId);
    }

    [Fact]
    public void AMoveThatAFullDiskStopsSaysSo()
    {
        var (path, _) = Earlier();
        using var rig = NewRig(path);
        rig.Line.Intercept = static call =>
            call.Path.EndsWith(MigrationCall.UploadUnit, StringComparison.Ordinal) ? WebReply.Failure(CallFailure.DiskFull, "Full.") : null;
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"), within: 60, () => Press(rig));
        rig.Run(1);
        Assert.Contains("disk is full", SceneManager.FindComponent<Harbinet.App.AppLoadingErrorEventHandler>()!.description!.Text);
    }

    /// <summary>The failure mustn't be taken for one of the move's own, which waits for its player.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AMoveThatTheLineHasCutGoesOnByItself(int units)
    {
        var (path, id) = Earlier();
        using var rig = NewRig(path);
        var uploads = 0;
        rig.Line.Intercept = call =>
        {
            rig.Line.IsDown |= call.Path.EndsWith(MigrationCall.UploadUnit, StringComparison.Ordinal) && ++uploads > units;
            return null;
        };
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"), within: 60, () => Press(rig));
        rig.Run(10);
        (rig.Line.Intercept, rig.Line.IsDown) = (null, false);
        rig.RunUntil(() => rig.IsLoaded, within: 60, () => Press(rig));
        Assert.Equal((id, 4000), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
    }

    [Fact]
    public void AnotherDeviceBringsThePlayerByNameAndPassword()
    {
        var (path, id) = Earlier();
        AddLogin(path);

        using var rig = new GameRig(new() { Seed = 7, Server = server => server.Settings.legacyDatabase = path });
        var guest = rig.UserId;
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        rig.FillSheet("milo", Password, isNew: false);
        rig.RunUntil(() => !rig.IsLoaded, within: 60, () => Press(rig));
        rig.WaitUntilLoaded();
        Assert.Equal((id, 4000), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
        rig.Relaunch();
        Assert.Equal(id, rig.UserId);
        Assert.NotEqual(id, guest);
    }

    [Fact]
    public void AnAccountCodeLeadsInThoughTheEarlierServerKnowsNone()
    {
        var (path, _) = Earlier();
        using var rig = new GameRig(new() { Seed = 7, Server = server => server.Settings.legacyDatabase = path });
        var lost = rig.Server.NewRobot(coins: 4321).Id;
        rig.OnServer(player => player.Server.Player(lost).Data.Set("matchTutorialDone", true));
        var code = rig.Server.Command("account-code", lost).Split('\n')[0];
        rig.Open(GooglePlusMigrationPopupController.SceneName);
        rig.Type("code", code);
        rig.Click("enter");
        rig.WaitForRestart();

        Assert.Equal(lost, rig.UserId);
        Assert.Empty(rig.Errors);
    }

    /// <summary>On the earlier server the player has name and password as well.</summary>
    static void AddLogin(string path)
    {
        using var earlier = new LocalServer(database: DatabaseFile.Open(path), seed: 3);
        earlier.NewRobot(secret: Secret).Call(AccountCall.Link, new Identity(Identity.Login, TokenOf(earlier, LoginPath.Create)));
    }

    static string TokenOf(LocalServer server, string path)
    {
        var reply = server.Connect().Request(WebCall.Post(path, Harbinet.Foundation.RecordJson.Write(new LoginRequest("milo", Password))));
        server.RunUntil(() => reply.Wait(10), step: TimeSpan.FromMilliseconds(1));
        return Harbinet.Foundation.RecordJson.Read<LoginGrant>(reply.Result.Text).token;
    }

    /// <summary>Goes on wherever the popup lets one.</summary>
    static void Press(GameRig rig)
    {
        if (rig.Shows("ok") && rig.CanClick(rig.Find("ok")))
            rig.Click("ok");
    }

    static GameRig NewRig(string path, int seed = 1)
    {
        var rig = new GameRig(new() { Seed = seed, Start = false, Coins = 0, Server = server => server.Settings.legacyDatabase = path });
        PrivateFile.Write(Path.Combine(Application.PersistentDataPath, "device-secret"), System.Text.Encoding.ASCII.GetBytes(Secret));
        return rig;
    }

    (string Path, string Id) Earlier()
    {
        var path = Path.Combine(folder, DatabaseFile.Name);
        using var earlier = new LocalServer(database: DatabaseFile.Open(path));
        var player = earlier.NewRobot(coins: 4000, secret: Secret);
        earlier.Run(core => core.Player(player.Id).Data.Set("matchTutorialDone", true));
        return (path, player.Id);
    }
}
