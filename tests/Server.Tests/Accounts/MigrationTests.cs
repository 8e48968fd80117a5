using System.Security.Cryptography;
using System.Text;
using Harbinet.Account;
using Harbinet.Players;
using Harbinet.Server.Accounts;

namespace Harbinet.Tests.Accounts;

/// <summary>A player of an earlier database and the server that takes it over, without the game between them.</summary>
public sealed class MigrationTests : IDisposable
{
    const string Secret = "0123456789012345678901234567890123456789";

    const string Paper = "items.couponFactory.paper", Fox = "collectibles.special.fox.fox-";

    static readonly string OtherSecret = Secret.Replace('0', 'x');
    static readonly object Gift = new { giftReason = "welcome", giftVgId = "welcomeGift" };

    readonly string folder = Directory.CreateTempSubdirectory("zivazo-moving-").FullName;
    readonly LocalServer server;
    readonly string earlierId, otherId;

    public MigrationTests()
    {
        var path = Path.Combine(folder, DatabaseFile.Name);
        using (var earlier = new LocalServer(database: DatabaseFile.Open(path)))
        {
            var player = earlier.NewRobot(coins: 4000, secret: Secret);
            earlier.Run(core => core.Player(player.Id).Data.Set("stat.total.matchesWon", 12));
            var other = earlier.NewRobot(secret: OtherSecret);
            earlier.Run(core => core.Player(other.Id).Data.Set("tableUnlockPoints", 100));
            other.Call("FreeGift_Redeem", Gift);
            other.Call("StarterPack");
            other.Buy("tableChest1");
            string[] fox = ["applause", "luck", "think", "cool", "ace", "nervous", "snigger", "rich"];
            earlier.Run(core => core.Player(other.Id).Wallet.Grant(
                [Amounts.Reward("collectibles.division.trophies.aces-cup", 1), Amounts.Reward(Paper, 3),
                    .. fox.Select(static face => Amounts.Reward(Fox + face, 1))], "test"));
            earlier.Run(core =>
            {
                core.Player(other.Id).Data.Set("stat.total.matchesWon", 12);
                core.Player(other.Id).Data.Set("stat.monthly.matchesWon", 12);
            });
            (earlierId, otherId) = (player.Id, other.Id);
        }

        server = new(prepare => prepare.Settings.legacyDatabase = path);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void EverythingArrivesOnceWhateverIsRepeated()
    {
        var (token, user) = Enter(Secret);
        var player = Mover(token);
        Assert.Equal((earlierId, earlierId), (user.id, player.Id));
        var status = player.Call<MigrationStatus>(MigrationCall.GetStatus, user.authentications);
        Assert.Equal(
            (false, 4, "Device"), (status.migrated, status.config.allUnits.Length, status.expectedAuthentications.Single().authType));
        Assert.False(player.Try(MigrationCall.SetMigrated).Succeeded);

        foreach (var unit in status.config.allUnits.Concat(status.config.allUnits))
            player.Call(MigrationCall.UploadUnit, Unit(token, unit.name!));
        player.Call(MigrationCall.SetMigrated);
        server.Restart();
        server.RunUntil(() => player.IsConnected);
        Assert.Equal((4000, "12"), (player.Coins, player.Data["stat.total.matchesWon"]));
        Assert.True(player.Call<MigrationStatus>(MigrationCall.GetStatus).migrated);
    }

    [Fact]
    public void WhatWelcomedThePlayerThereIsNotGivenAgain()
    {
        var (token, user) = Enter(OtherSecret);
        var player = Mover(token);
        foreach (var unit in player.Call<MigrationStatus>(MigrationCall.GetStatus, user.authentications).config.allUnits)
            player.Call(MigrationCall.UploadUnit, Unit(token, unit.name!));
        player.Call("openapp");
        Assert.Equal(server.Amount("adventure", "welcome"), player.Balances["seasonCoupons"]);
        Assert.Equal("giftAlreadyTaken", player.Try("FreeGift_Redeem", Gift).Refusal);
        Assert.Equal("purchaseRefused", player.Try("StarterPack").Refusal);
        Assert.Equal((false, true), (player.Buy("tableChest1"), player.Buy("tableChest2")));
    }

    /// <summary>The player was here before the server was told of the earlier database.</summary>
    [Fact]
    public void WhatWasDoneHereIsNotPaidAgainAsItWasBegunThereToo()
    {
        string[] cups = ["aces-cup", "club-bowl", "diamond-flute", "heart-chalice", "lantern-cup", "spade-cup", "winged-cup", "royal-urn"];
        var (token, album) = (Enter(OtherSecret).Token, new { collectionId = "trophies" });
        var player = Mover(token);
        server.Run(core =>
        {
            core.Player(player.Id).Data.Set("tableUnlockPoints", 100);
            core.Player(player.Id).Data.Set(PlayerKeys.Progression, "[]");
            core.Player(player.Id)
                .Wallet.Grant([.. cups.Select(static cup => Amounts.Reward($"collectibles.division.trophies.{cup}", 1))], "test");
        });
        player.Call("Collectibles_RedeemCollection", album);
        foreach (var unit in (string[])["profile", "collections"])
            player.Call(MigrationCall.UploadUnit, Unit(token, unit));
        Assert.Equal("[]", player.Data[PlayerKeys.Progression]);
        Assert.Equal("albumAlreadyRedeemed", player.Try("Collectibles_RedeemCollection", album).Refusal);
    }

    /// <summary>
    /// Games read one heap of a kind, so a second one would lie there for nothing. What was won there may be months ago, so this month
    /// counts none of it.
    /// </summary>
    [Fact]
    public void WhatThePlayerHadHereAndThereAddsUp()
    {
        var token = Enter(OtherSecret).Token;
        var player = Mover(token);
        server.Run(core =>
        {
            core.Player(player.Id).Data.Set("stat.total.matchesWon", 5);
            core.Player(player.Id).Data.Set("stat.monthly.matchesWon", 5);
            core.Player(player.Id).Wallet.Grant([Amounts.Reward(Paper, 4)], "test");
        });
        foreach (var unit in (string[])["statistics", "collections"])
            player.Call(MigrationCall.UploadUnit, Unit(token, unit));
        Assert.Equal(("17", "5", 7),
            (player.Data["stat.total.matchesWon"], player.Data["stat.monthly.matchesWon"],
                server.Run(core => core.Player(player.Id).Wallet.Items.HeapOf(Paper))));
    }

    /// <summary>The move itself opens this week's album before the full one arrives.</summary>
    [Fact]
    public void AnAlbumThatWasFullInAFormerWeekIsPaidForHere()
    {
        server.Advance(TimeSpan.FromDays(7));
        var token = Enter(OtherSecret).Token;
        var player = Mover(token);
        foreach (var unit in (string[])["profile", "collections"])
            player.Call(MigrationCall.UploadUnit, Unit(token, unit));
        server.Run(core => core.Player(player.Id).Wallet.Grant([Amounts.Reward(Fox + "ace", 1)], "test"));
        server.Pump();
        Assert.Equal(server.Amount("prizes", "albumFox", "coins"), player.Coins);
    }

    [Fact]
    public void AlteredAndForeignUnitsAndLoginsGainNothing()
    {
        var (token, user) = Enter(Secret);
        var (otherToken, other) = Enter(OtherSecret);
        Assert.Equal(otherId, other.id);
        var player = Mover(token);
        var altered = Unit(token, "wallet");
        altered.data = altered.data.Replace("4000", "9000");
        Assert.False(player.Try(MigrationCall.UploadUnit, altered).Succeeded);
        Assert.False(player.Try(MigrationCall.UploadUnit, Unit(otherToken, "wallet")).Succeeded);
        Assert.False(player.Try(MigrationCall.GetStatus, other.authentications).Succeeded);
        Assert.False(server.NewRobot().Try(MigrationCall.GetStatus, user.authentications).Succeeded);
        Assert.Equal(404, Ask("POST", LegacyAddress.Device, "Key zivazo", new GTAuthenticationDevice { deviceId = new('z', 40) }).Status);
        Assert.Equal(401, Ask("GET", LegacyAddress.Status, "Bearer " + token[..^1] + (token[^1] == '0' ? '1' : '0')).Status);
        server.Advance(TimeSpan.FromHours(1.1));
        Assert.Equal(401, Ask("GET", LegacyAddress.Status, "Bearer " + token).Status);
    }

    [Fact]
    public void WhoeverIsErasedHereIsGoneThereToo()
    {
        var player = Mover(Enter(Secret).Token);
        server.Run(core => core.Feature<Erasure>().Erase(core.Player(player.Id)));
        Assert.Equal(404, Ask("POST", LegacyAddress.Device, "Key zivazo", new GTAuthenticationDevice { deviceId = Secret }).Status);
    }

    /// <summary>The earlier database still knows that machine.</summary>
    [Fact]
    public void ALostMachineDoesntComeBackByWayOfTheEarlierAccount()
    {
        var token = Enter(Secret).Token;
        var player = Mover(token);
        var code = server.Command("account-code", player.Id).Split('\n')[0];
        Assert.Equal(200, Post(WebPath.SignIn, new SignInRequest(new(Identity.Code, code), create: false)).Status);
        Assert.Equal(404, Ask("POST", LegacyAddress.Device, "Key zivazo", new GTAuthenticationDevice { deviceId = Secret }).Status);
        Assert.Equal(401, Post(WebPath.SignIn, new SignInRequest(new(Identity.Earlier, token), create: true)).Status);
    }

    (string Token, GSUser User) Enter(string secret)
    {
        var token = RecordJson.Read<GTSession>(
            Ask("POST", LegacyAddress.Device, "Key zivazo", new GTAuthenticationDevice { deviceId = secret }).Text).token;
        return (token, RecordJson.Read<GSUser>(Ask("GET", LegacyAddress.Status, "Bearer " + token).Text));
    }

    MigratedUnit Unit(string token, string name) =>
        RecordJson.Read<MigratedUnit>(Ask("GET", LegacyAddress.Units + name, "Bearer " + token).Text);

    /// <summary>The new player of an earlier account, with a device of its own.</summary>
    Robot Mover(string token)
    {
        var grant = RecordJson.Read<SessionGrant>(Post(WebPath.SignIn, new SignInRequest(new(Identity.Earlier, token), create: true)).Text);
        var secret = Guid.NewGuid().ToString();
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(secret));
        server.Run(core => core.Database.Execute($"insert into identities values({Identity.Device}, {hash}, {grant.userId})"));
        return server.NewRobot(secret: secret);
    }

    WebReply Post(string path, object request) => Send(WebCall.Post(path, RecordJson.Write(request)));

    WebReply Ask(string method, string route, string authorization, object? body = null) =>
        Send(new WebCall(method, LegacyAddress.Base + route,
            body is null ? null : System.Text.Encoding.UTF8.GetBytes(RecordJson.Write(body))).With("Authorization", authorization));

    WebReply Send(WebCall call)
    {
        var reply = server.Connect().Request(call);
        server.RunUntil(() => reply.IsCompleted);
        return reply.Result;
    }
}
