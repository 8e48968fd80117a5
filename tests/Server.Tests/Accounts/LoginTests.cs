using Harbinet.Server.Accounts;

namespace Harbinet.Tests.Accounts;

public sealed class LoginTests : IDisposable
{
    const string Right = "a right long passphrase", Wrong = "a wrong long passphrase";

    readonly string file = Path.GetTempFileName();
    readonly LocalServer server = new();

    public void Dispose()
    {
        server.Dispose();
        File.Delete(file);
    }

    [Fact]
    public void ALoginLeadsBackToItsAccountAndToNoOther()
    {
        var (owner, other) = (server.NewRobot(), server.NewRobot());
        var login = Create("Nour.Lantern");
        Assert.Equal(404, SignIn(Identity.Login, login.token).Status);
        owner.Call(AccountCall.Link, new Identity(Identity.Login, login.token));
        owner.Call(AccountCall.Link, new Identity(Identity.Login, login.token));

        var entered = RecordJson.Read<LoginGrant>(Post(LoginPath.Enter, "NOUR.lantern", Right).Text);
        Assert.Equal(owner.Id, RecordJson.Read<SessionGrant>(SignIn(Identity.Login, entered.token).Text).userId);
        Assert.Equal($$"""{"FB":"{{login.loginId}}"}""", owner.Data["social"]);
        Assert.Equal(login.loginId, owner.Call<Opened>("openapp").user.social.FB);

        Assert.Equal(409, other.Try(AccountCall.Link, new Identity(Identity.Login, entered.token)).Failure?.status);
        Assert.Equal(409, owner.Try(AccountCall.Link, new Identity(Identity.Login, Create("another").token)).Failure?.status);
        Assert.Equal(401, SignIn(Identity.Login, "guess").Status);

        Post(LoginPath.Leave, new LoginLeaving(entered.token));
        Assert.Equal(401, SignIn(Identity.Login, entered.token).Status);
        Assert.Equal(200, SignIn(Identity.Login, login.token).Status);
    }

    [Fact]
    public void WhoeverHasEnteredOftenStillCanOnAMachineThatHasLostItsDate()
    {
        var login = Create("milo");
        server.NewRobot().Call(AccountCall.Link, new Identity(Identity.Login, login.token));
        for (var i = 0; i < 20; i++)
            server.Run(core =>
                core.Database.Execute($"insert into login_tokens select randomblob(32), login, ends from login_tokens limit 1"));
        server.Clock.AdjustTime(new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero));
        server.Restart();
        Assert.Equal(200, SignIn(Identity.Login, Create("milo").token).Status);
    }

    /// <summary>The answer to the first call may have got lost.</summary>
    [Fact]
    public void CreatingALoginAgainEntersItOnlyWithItsPassword()
    {
        var first = Create("milo");
        Assert.Equal(first.loginId, Create("Milo").loginId);
        Assert.Equal(409, Post(LoginPath.Create, "MILO", Wrong).Status);
    }

    [Fact]
    public void OfTwentyWrongTriesAtOnceFiveAreJudgedAndARestartOpensNothing()
    {
        var token = Create("milo").token;
        var line = server.Connect();
        var tries = Enumerable.Range(0, 20).Select(_ => line.Request(Question(LoginPath.Enter, "milo", Wrong))).ToArray();
        server.RunUntil(() => tries.All(each => each.IsCompleted));
        Assert.Equal((5, 15), (tries.Count(each => each.Result.Status == 401), tries.Count(each => each.Result.Status == 429)));

        server.Restart();
        Assert.InRange(RecordJson.Read<LoginRefusal>(Post(LoginPath.Enter, "milo", Right).Text).seconds, 890, 900);
        Assert.Equal(404, SignIn(Identity.Login, token).Status);
        Assert.Equal(200, Post(LoginPath.Create, "somebody.else", Right).Status);
        server.Advance(TimeSpan.FromMinutes(15));
        Assert.Equal(200, Post(LoginPath.Enter, "milo", Right).Status);
        Assert.Equal(401, Post(LoginPath.Enter, "milo", Wrong).Status);
    }

    [Fact]
    public void GuessingFromManyPlacesLocksNobodyOutWhereTheyHaveEnteredBefore()
    {
        int EnterFrom(string address, string password)
        {
            WebReply? reply = null;
            server.Core!.Serve(Question(LoginPath.Enter, "milo", password), address, answer => reply = answer);
            server.RunUntil(() => reply is not null);
            return reply!.Status;
        }

        Create("milo");
        Assert.Equal(200, EnterFrom("192.0.2.1", Right));
        for (var guess = 0; guess < 50; guess++)
            server.Run(core => Assert.Null(core.Feature<WrongTries>().Count($"198.51.100.{guess}", "milo")));
        Assert.Equal([429, 200], [EnterFrom("192.0.2.2", Right), EnterFrom("192.0.2.1", Right)]);
        Assert.Equal([401, 401, 401, 401, 401, 429], Enumerable.Range(0, 6).Select(_ => EnterFrom("192.0.2.1", Wrong)));
    }

    [Fact]
    public void GuessingManyNamesClosesTheAddress()
    {
        Create("milo");
        for (var i = 0; i < 30; i++)
            Assert.Equal(401, SignIn(Identity.Code, $"GUESS {i}").Status);
        Assert.Equal(429, SignIn(Identity.Code, "GUESS").Status);
        Assert.Equal(429, Post(LoginPath.Enter, "milo", Right).Status);
    }

    [Theory]
    [InlineData("ab", Right)]
    [InlineData("two words", Right)]
    [InlineData("<b>bold</b>", Right)]
    [InlineData("milo", "short")]
    [InlineData("\ud800bc", Right)]
    public void WhatIsNoNameOrPasswordIsRefusedBeforeAnyWork(string name, string password) =>
        Assert.Equal(400, Post(LoginPath.Create, name, password).Status);

    [Fact]
    public void ACodeTakesTheLoginsPlace()
    {
        var (player, token) = (server.NewRobot(), Create("milo").token);
        player.Call(AccountCall.Link, new Identity(Identity.Login, token));
        var code = server.Command("account-code", "--login", "Milo").Split('\n')[0].Trim();
        Assert.Matches("^[A-Z0-9]{20}$", code);

        Assert.Equal(401, SignIn(Identity.Login, token).Status);
        server.RunUntil(() => player.IsConnected);
        Assert.Equal("", player.Data["social"]);
        Assert.Equal("", player.Call<Opened>("openapp").user.hbId);
        Assert.False(player.Try(AccountCall.Link, new Identity(Identity.Code, code)).Succeeded);
        Assert.Equal(player.Id, RecordJson.Read<SessionGrant>(SignIn(Identity.Code, code.ToLowerInvariant().Insert(10, " ")).Text).userId);
    }

    /// <summary>Whoever has the machine may even make a login there before the owner comes to use the code.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALostMachineLosesTheAccountWhenTheCodeIsUsedAndCantUndoTheCode(bool makesLogin)
    {
        var lost = server.NewRobot();
        var owner = lost.Id;
        var code = server.Command("account-code", owner).Split('\n')[0];
        server.RunUntil(() => lost.IsConnected);
        var found = Create("found.it").token;
        if (makesLogin)
            lost.Call(AccountCall.Link, new Identity(Identity.Login, found));
        var kept = lost.Session!;

        var grant = RecordJson.Read<SessionGrant>(SignIn(Identity.Code, code).Text);
        Assert.Equal(owner, grant.userId);
        Assert.Equal([404, makesLogin ? 401 : 404], [SignIn(Identity.Device, lost.Secret).Status, SignIn(Identity.Login, found).Status]);
        Assert.Equal(401, Post(WebPath.Refresh, new RefreshRequest(kept.refreshToken)).Status);
        server.RunUntil(() => lost.Id != owner && lost.IsConnected);

        // Until there is a new login, the code signs in at each start, and throws nobody out any more.
        Assert.Equal(200, SignIn(Identity.Code, code).Status);
        Assert.Equal(200, Post(WebPath.Refresh, new RefreshRequest(grant.refreshToken)).Status);
        var fresh = Create("back.again").token;
        Assert.Equal(200, Send(WebCall.ToCall(
            Envelope.Call("link", AccountCall.Link, RecordJson.Write(new Identity(Identity.Login, fresh))), grant.token)).Status);
        Assert.Equal([401, 200], [SignIn(Identity.Code, code).Status, SignIn(Identity.Login, fresh).Status]);
    }

    /// <summary>
    /// The code was given before codes knew their first use. Whoever came back with it may still play on the first machine, too.
    /// </summary>
    [Theory]
    [InlineData(false, 404)]
    [InlineData(true, 200)]
    public void AnOlderCodeEndsTheFirstMachinesLoginUnlessItWasUsedBefore(bool wasUsed, int first)
    {
        var player = server.NewRobot();
        foreach (var id in (string[])[wasUsed ? "lost" : "new", "new"])
            player.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id, platform = "Linux" } });
        var code = server.Command("account-code", player.Id).Split('\n')[0];
        server.Run(static core =>
        {
            core.Database.Script("alter table account_codes drop column is_used");
            return core.Database.Execute($"delete from schema_steps where owner = 'accountCodes' and step > 1");
        });
        server.Restart();
        // Perhaps the code is still on its way, and this is the lost machine.
        player.Call(AccountCall.Link, new Identity(Identity.Login, Create("found.it").token));
        Assert.Equal([200, first], [SignIn(Identity.Code, code).Status, SignIn(Identity.Device, player.Secret).Status]);
    }

    [Fact]
    public void ALoginThatNoAccountTookIsClearedAfterADay()
    {
        var player = server.NewRobot();
        player.Call(AccountCall.Link, new Identity(Identity.Login, Create("kept").token));
        Create("given.up");
        server.RunFor(TimeSpan.FromHours(26), TimeSpan.FromMinutes(30));
        Assert.Equal(["kept"], server.Run(core => core.Database.Query<string>($"select name from logins")));
    }

    [Fact]
    public void NoSecretIsStoredOrLoggedInPlain()
    {
        using var kept = new LocalServer(database: DatabaseFile.Open(file));
        string Ask(WebCall call)
        {
            var reply = kept.Connect().Request(call);
            // Here passwords are worked on beside the loop, in real time.
            kept.RunUntil(() => reply.Wait(10), step: TimeSpan.FromMilliseconds(1));
            return reply.Result.Text;
        }

        var token = RecordJson.Read<LoginGrant>(Ask(Question(LoginPath.Create, "milo", Right))).token;
        Ask(Question(LoginPath.Enter, "my password " + Wrong, Wrong));
        Ask(Question(LoginPath.Enter, Wrong.Replace(' ', '-')[..20], Wrong));
        var player = kept.NewRobot();
        player.Call(AccountCall.Link, new Identity(Identity.Login, token));
        var code = kept.Command("account-code", player.Id).Split('\n')[0];
        kept.Stop();

        var bytes = string.Concat(
            new[] { file, file + "-wal" }.Where(File.Exists).Select(path => System.Text.Encoding.Latin1.GetString(ReadShared(path))));
        foreach (var secret in (string[])[Right, Wrong, Wrong.Replace(' ', '-')[..20], token, code])
        {
            Assert.DoesNotContain(secret, bytes, StringComparison.OrdinalIgnoreCase);
            Assert.DoesNotContain(kept.Log, line => line.Contains(secret));
        }

        static byte[] ReadShared(string path)
        {
            using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            using var copy = new MemoryStream();
            stream.CopyTo(copy);
            return copy.ToArray();
        }
    }

    static WebCall Question(string path, string name, string password) =>
        WebCall.Post(path, RecordJson.Write(new LoginRequest(name, password)));

    LoginGrant Create(string name) => RecordJson.Read<LoginGrant>(Post(LoginPath.Create, name, Right).Text);

    WebReply SignIn(string provider, string secret) => Post(WebPath.SignIn, new SignInRequest(new(provider, secret), create: false));

    WebReply Post(string path, string name, string password) => Post(path, new LoginRequest(name, password));

    WebReply Post(string path, object request) => Send(WebCall.Post(path, RecordJson.Write(request)));

    WebReply Send(WebCall call)
    {
        var reply = server.Connect().Request(call);
        server.RunUntil(() => reply.IsCompleted);
        return reply.Result;
    }

    sealed class Opened
    {
        public Player user = new();
    }

    sealed class Player
    {
        public Social social = new();
        public string hbId = "";
    }

    sealed class Social
    {
        public string FB = "";
    }
}
