using Harbinet.Account;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

/// <summary>The game on a server that has taken the place of an earlier one.</summary>
public sealed class MovingTests : IDisposable
{
    const string Secret = "0123456789012345678901234567890123456789";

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
            rig.Line.Intercept = call => call.Path.EndsWith(MigrationCall.UploadUnit, StringComparison.Ordinal) && ++uploads > kills ? new WebReply(503, []) : null;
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
        }

        using var stranger = new GameRig(new() { Seed = 7, Server = server => server.Settings.legacyDatabase = path });
        Assert.NotEqual(id, stranger.UserId);
        Assert.Empty(stranger.Errors);
    }

    [Fact]
    public void AnotherDeviceBringsThePlayerByNameAndPassword()
    {
        var (path, id) = Earlier();
        using (var earlier = new Harbinet.Robots.LocalServer(database: DatabaseFile.Open(path), seed: 3))
        {
            var request = WebCall.Post(LoginPath.Create, Harbinet.Foundation.RecordJson.Write(new LoginRequest("milo", "a long passphrase")));
            var reply = earlier.Connect().Request(request);
            earlier.RunUntil(() => reply.Wait(10), step: TimeSpan.FromMilliseconds(1));
            var token = Harbinet.Foundation.RecordJson.Read<LoginGrant>(reply.Result.Text).token;
            earlier.NewRobot(secret: Secret).Call(AccountCall.Link, new Identity(Identity.Login, token));
        }

        using var rig = new GameRig(new() { Seed = 7, Server = server => server.Settings.legacyDatabase = path });
        var guest = rig.UserId;
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
        LoginTests.FillSheet(rig, "milo", "a long passphrase", isNew: false);
        rig.RunUntil(() => !rig.IsLoaded, within: 60, () => Press(rig));
        rig.WaitUntilLoaded();
        Assert.Equal((id, 4000), (rig.UserId, ServiceLocator.RuzuraDeze!.Coins));
        rig.Relaunch();
        Assert.Equal(id, rig.UserId);
        Assert.NotEqual(id, guest);
    }

    /// <summary>Goes on wherever the popup lets one.</summary>
    static void Press(GameRig rig)
    {
        if (rig.Shows("ok") && rig.CanClick(rig.Find("ok")))
            rig.Click("ok");
    }

    static GameRig NewRig(string path)
    {
        var rig = new GameRig(new() { Start = false, Coins = 0, Server = server => server.Settings.legacyDatabase = path });
        PrivateFile.Write(Path.Combine(Application.PersistentDataPath, "device-secret"), System.Text.Encoding.ASCII.GetBytes(Secret));
        return rig;
    }

    (string Path, string Id) Earlier()
    {
        var path = Path.Combine(folder, DatabaseFile.Name);
        using var earlier = new Harbinet.Robots.LocalServer(database: DatabaseFile.Open(path));
        var player = earlier.NewRobot(coins: 4000, secret: Secret);
        earlier.Run(core => core.Player(player.Id).Data.Set("matchTutorialDone", true));
        return (path, player.Id);
    }
}
