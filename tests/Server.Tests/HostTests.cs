using System.Diagnostics;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Harbinet.Home;
using Harbinet.Server.Host;

namespace Harbinet.Tests;

/// <summary>The few tests that need real processes and sockets.</summary>
public sealed class HostTests
{
    [Fact]
    public void KillsUnderLoadLoseNoAnsweredCallAndRepeatNone() =>
        Assert.InRange(KillProof.Run(kills: 2, robots: 8), 1, long.MaxValue);

    [Fact]
    public void FourGamesShareOneHomeServerWhichComesBackAndLeavesAfterTheLast()
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-home-").FullName;
        using var crowd = new Crowd();
        for (var i = 0; i < 4; i++)
            crowd.Add(NetworkLine.ToHome(new HomeServer(folder, lingerSeconds: 3)));
        crowd.RunUntil(() => crowd.Robots.TrueForAll(robot => robot.IsConnected));
        var ids = crowd.Robots.ConvertAll(robot => robot.Id);
        Assert.Equal(4, ids.Distinct().Count());

        crowd.Robots[0].Leave();
        using (var first = Process.GetProcessById(HomeServer.Running(folder)!.Value.ProcessId))
            first.Kill();
        Assert.Equal(ids[1..], crowd.Robots[1..].Select(robot => robot.Call<AccountInfo>(AccountCall.Get).userId));

        crowd.Dispose();
        crowd.RunUntil(() => !File.Exists(Path.Combine(folder, HomeServer.AddressFile)) && IsFree(folder));
        Directory.Delete(folder, recursive: true);

        static bool IsFree(string folder)
        {
            using var claim = FolderClaim.Take(folder);
            return claim is not null;
        }
    }

    /// <summary>An old machine opens it slowly from a cold disk, and the game as well.</summary>
    [Fact]
    public async Task AHomeServerThatOpensSlowlyWaitsForItsFirstPlayerAllTheSame()
    {
        var path = Directory.CreateTempSubdirectory("zivazo-home-").FullName;
        var open = new Stopwatch();
        using (var folder = DataFolder.Take(path)!)
            await ServerHost.Run(new(path, IsHome: true, LingerSeconds: 1), folder, () =>
            {
                Thread.Sleep(TimeSpan.FromSeconds(2));
                open.Start();
                return [];
            });
        Assert.True(open.Elapsed > TimeSpan.FromSeconds(2), $"It left after {open.Elapsed.TotalSeconds:0.0} s.");
        Directory.Delete(path, recursive: true);
    }

    [Fact]
    public void AServerThatLeavesLetsAnothersAddressBe()
    {
        var path = Directory.CreateTempSubdirectory("zivazo-home-").FullName;
        var file = Path.Combine(path, HomeServer.AddressFile);
        using (var folder = DataFolder.Take(path)!)
        {
            folder.Announce("http://127.0.0.1:1");
            File.WriteAllText(file, "http://127.0.0.1:2 3");
            folder.Withdraw();
        }

        Assert.True(File.Exists(file));
        Directory.Delete(path, recursive: true);
    }

    [Theory]
    [InlineData("garbage", "is damaged")]
    [InlineData("newer", "later version")]
    [InlineData("port", "the port is taken")]
    [InlineData("settings", "settings.json are wrong")]
    public void WhatKeepsItFromStartingIsOneSentenceAndNothingIsOverwritten(string trouble, string expected)
    {
        using var server = new ServerProcess(trouble == "settings" ? """{"adress": ""}""" : "{}");
        using var squatter = new TcpListener(System.Net.IPEndPoint.Parse(server.Address));
        using (var made = new LocalServer(database: DatabaseFile.Open(server.DatabasePath)))
            made.Run(core => trouble == "newer" ? core.Database.Execute($"insert into schema_steps values('core', 99)") : 0);
        if (trouble == "garbage")
            File.WriteAllText(server.DatabasePath, new('x', 5000));
        if (trouble == "port")
            squatter.Start();
        var before = File.ReadAllBytes(server.DatabasePath);

        var said = Assert.Throws<ServerStartException>(server.Start).Message;
        Assert.Contains(expected, said);
        Assert.Single(said.Split('\n'));
        if (trouble != "port")
            Assert.Equal(before, File.ReadAllBytes(server.DatabasePath));
    }

    [Theory]
    [InlineData(false, "private key")]
    [InlineData(true, "no password was provided")]
    public void ACertificateThatCantBeUsedIsOneSentence(bool hasKey, string expected)
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-certificate-").FullName;
        var (file, keyFile) = (Path.Combine(folder, "cert.pem"), Path.Combine(folder, "key.pem"));
        using var key = RSA.Create(2048);
        using var certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UtcNow, DateTimeOffset.UtcNow.AddDays(1));
        File.WriteAllText(file, certificate.ExportCertificatePem());
        File.WriteAllText(keyFile,
            key.ExportEncryptedPkcs8PrivateKeyPem("secret", new(PbeEncryptionAlgorithm.Aes256Cbc, HashAlgorithmName.SHA256, 1000)));
        string[] arguments =
            [Path.Combine(AppContext.BaseDirectory, "Zivazo.Robots.dll"), "--data", folder, "--address", "https://127.0.0.1:0"];
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true, RedirectStandardOutput = true };
        start.Environment["Kestrel__Certificates__Default__Path"] = file;
        if (hasKey)
            start.Environment["Kestrel__Certificates__Default__KeyPath"] = keyFile;

        using var server = Process.Start(start)!;
        Assert.Contains(expected, Assert.Single(server.StandardError.ReadToEnd().Trim().Split('\n')));
        server.WaitForExit();
        Assert.Equal(1, server.ExitCode);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("{\n  \"isAttended\": true,\n  \"devel", 3)]
    public void TheHomeServerStartsWithoutItsDamagedSettingsAndKeepsThem(string damaged, int badLine)
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-home-").FullName;
        using var crowd = new Crowd();
        var robot = crowd.Add(NetworkLine.ToHome(new HomeServer(folder)));
        robot.Call("openapp");
        KillServer();
        File.WriteAllText(Path.Combine(folder, "settings.json"), damaged);
        robot.Call("openapp");
        Assert.Equal(damaged, File.ReadAllText(Path.Combine(folder, "settings.damaged.json")));
        Assert.Contains($"settings.json are wrong: line {badLine} ", File.ReadAllText(Path.Combine(folder, "log.txt")));
        Assert.Contains("developers", File.ReadAllText(Path.Combine(folder, "settings.json")));
        KillServer();
        using (var books = new LocalServer(start: DateTime.UtcNow, database: DatabaseFile.Open(Path.Combine(folder, DatabaseFile.Name))))
            Assert.Empty(books.Differences(robot));
        Directory.Delete(folder, recursive: true);

        void KillServer()
        {
            using var server = Process.GetProcessById(HomeServer.Running(folder)!.Value.ProcessId);
            server.Kill();
            server.WaitForExit();
        }
    }

    /// <summary>The file names every setting, also those that its owner has never touched.</summary>
    [Theory]
    [InlineData(30, 40)]
    [InlineData(25, 25)]
    public void AnEarlierVersionsDefaultInTheSettingsIsNoChoice(int written, int read)
    {
        var path = Directory.CreateTempSubdirectory("zivazo-settings-").FullName;
        File.WriteAllText(Path.Combine(path, "settings.json"), $$"""{ "stakesWonOnTrustPerDay": {{written}} }""");
        using (var folder = DataFolder.Take(path)!)
            Assert.Equal(read, folder.ReadSettings(new(path)).stakesWonOnTrustPerDay);
        Directory.Delete(path, recursive: true);
    }

    [Fact]
    public async Task TheHomeServersReasonReachesTheGame()
    {
        var file = Path.GetTempFileName();
        var line = NetworkLine.ToHome(new HomeServer(Path.Combine(file, "no-folder")));
        var error = await Assert.ThrowsAsync<ServerUnreachableException>(() => line.Request(WebCall.Get(WebPath.Health)));
        File.Delete(file);
        Assert.True(error.IsExplained);
        Assert.Contains("can't keep its data", error.Message);
    }

    /// <summary>Once in some three hundred times, the cut comes while the connection is still being made.</summary>
    [Fact]
    public async Task AServerThatHangsUpAtOnceDoesNotAnswer()
    {
        using var door = new TcpListener(System.Net.IPAddress.Loopback, 0);
        door.Start();
        _ = Task.Run(async () =>
        {
            while (true)
                (await door.AcceptSocketAsync()).Close(0);
        });
        var line = NetworkLine.To($"http://{door.LocalEndpoint}")!;
        for (var i = 0; i < 1000; i++)
            await Assert.ThrowsAsync<ServerUnreachableException>(() => line.Request(WebCall.Get(WebPath.Health)));
    }

    /// <summary>A host's packs of photographs arrive together, with what else a start asks for.</summary>
    [Fact]
    public async Task LargeFilesTakeNoRoomInMemoryFromOtherReplies()
    {
        using var door = new TcpListener(System.Net.IPAddress.Loopback, 0);
        door.Start();
        var line = NetworkLine.To($"http://{door.LocalEndpoint}")!;
        using var leaving = new CancellationTokenSource();
        List<Socket> visitors = [];
        List<Task> files = [], sent = [];
        for (var i = 0; i < 3; i++)
        {
            files.Add(line.Request(WebCall.Get("/") with { LongestReply = WebCall.LongestFile, Into = Stream.Null }, leaving.Token));
            var visitor = await door.AcceptSocketAsync();
            visitors.Add(visitor);
            sent.Add(Task.Run(() => visitor.Send([.. "HTTP/1.1 200 OK\r\n\r\n"u8, .. new byte[60 << 20]])));
        }

        await Task.WhenAll(sent).WaitAsync(TimeSpan.FromSeconds(20));
        var call = line.Request(WebCall.Get("/"));
        (await door.AcceptSocketAsync()).Send("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nHi"u8);
        Assert.Equal("Hi", (await call).Text);
        Assert.All(files, static file => Assert.False(file.IsCompleted));
        await leaving.CancelAsync();
        visitors.ForEach(static visitor => visitor.Dispose());
    }

    /// <summary>A start asks for some twenty replies at once, and packs may be large.</summary>
    [Theory]
    [InlineData(1, 6, 1)]
    [InlineData(6, 30, 2)]
    public async Task RepliesThatNeverEndAreBrokenOffAloneAndTogether(int replies, int megabytes, int fewestRefused)
    {
        using var door = new TcpListener(System.Net.IPAddress.Loopback, 0);
        door.Start();
        var line = NetworkLine.To($"http://{door.LocalEndpoint}")!;
        using var leaving = new CancellationTokenSource();
        List<Task> asked = [];
        for (var i = 0; i < replies; i++)
        {
            var call = replies == 1 ? WebCall.Get("/") : WebCall.Get("/") with { LongestReply = WebCall.LongestFile };
            asked.Add(line.Request(call, leaving.Token));
            var visitor = await door.AcceptSocketAsync();
            _ = Task.Run(() => visitor.Send([.. "HTTP/1.1 200 OK\r\n\r\n"u8, .. new byte[megabytes << 20]]));
        }

        for (var refused = 0; refused < fewestRefused; refused++)
        {
            var ended = await Task.WhenAny(asked).WaitAsync(TimeSpan.FromSeconds(20));
            asked.Remove(ended);
            await Assert.ThrowsAsync<ServerUnreachableException>(() => ended);
        }

        await leaving.CancelAsync();
    }

    [Fact]
    public async Task AServerThatNeverStopsSendingWaitsUntilTheGameHasTakenWhatThereIs()
    {
        using var door = new TcpListener(System.Net.IPAddress.Loopback, 0);
        door.Start();
        using var socket = NetworkLine.To($"http://{door.LocalEndpoint}")!.Open("token");
        using var visitor = await door.AcceptTcpClientAsync();
        var asked = new byte[4096];
        var text = Encoding.ASCII.GetString(asked, 0, await visitor.GetStream().ReadAsync(asked));
        var key = text.Split("Sec-WebSocket-Key: ")[1].Split('\r')[0] + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        var accept = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key)));
        await visitor.GetStream().WriteAsync(Encoding.ASCII.GetBytes(
            "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
            + $"Sec-WebSocket-Accept: {accept}\r\n\r\n"));
        using var flood = WebSocket.CreateFromStream(visitor.GetStream(), new() { IsServer = true });
        // Whoever reads answers pings, too. Without that, a busy machine's pause of some seconds would cut the line.
        _ = flood.ReceiveAsync(new byte[1], default);
        var letters = 0;
        var sending = Task.Run(async () =>
        {
            for (var sent = 0; ; sent++)
                await flood.SendAsync(
                    Envelope.Event("news", $"{sent}".PadRight(letters)).ToBytes(), WebSocketMessageType.Text, endOfMessage: true, default);
        });
        var taken = 0;
        for (var frame = 1; frame <= 3; frame++)
        {
            await Task.Delay(300);
            for (; socket.TryReceive(out var news); taken++)
                Assert.Equal($"{taken}", news.Payload);
            Assert.InRange(taken, frame, frame * 1100);
        }

        // Large ones have a pace, also for a game that takes each at once.
        letters = 3_000_000;
        List<long> large = [];
        while (large.Count < 5 && socket.State == SocketState.Open)
            if (!socket.TryReceive(out var news))
                await Task.Delay(1);
            else if (news.Payload.Length == letters)
                large.Add(Environment.TickCount64);
        Assert.True(large[^1] - large[0] > 1000, $"They came within {large[^1] - large[0]} ms.");

        socket.Dispose();
        await Assert.ThrowsAnyAsync<Exception>(() => sending);
    }

    /// <summary>Many home networks know no names, and a certificate knows nothing else.</summary>
    [Theory]
    [InlineData("http://[::]:7350", true, true)]
    [InlineData("https://[::]:7350", true, false)]
    [InlineData("http://127.0.0.1:7350", false, false)]
    public void FriendsAreToldTheAddressesThatWorkInTheNamesPlace(string listening, bool isEverywhere, bool areTold)
    {
        var told = ServerHost.Greeting(
            new(listening), isEverywhere, "", [System.Net.IPAddress.Parse("192.168.50.20"), System.Net.IPAddress.Parse("10.8.0.6")]);
        Assert.Equal(areTold, told.Contains(": 192.168.50.20:7350 or 10.8.0.6:7350\n"));
    }

    [Fact]
    public async Task ADownloadTellsHowFarItIs()
    {
        using var server = new ServerProcess().Start();
        var (line, heard) = (server.Connect(), new List<float>());
        var call = WebCall.Get(string.Format(PackManifest.LiveAddress, "Desktop", "Season", "SVG", "V1") + "season_config_winter");
        var followed = await line.Request(call with { Progress = heard.Add });
        Assert.Equal((200, 1), (followed.Status, heard[^1]));
        Assert.Equal((await line.Request(call)).Body, followed.Body);
    }

    /// <summary>Thirty friends open the news at once, and their lines are slow.</summary>
    [Fact]
    public async Task AllWhoAskForALargePhotographAtOnceGetIt()
    {
        const int size = 12 << 20;
        var photograph = Path.Combine(AppContext.BaseDirectory, "assets", "catalogue", "news-images", "evening.png");
        var address = News.ImageAddress(PackManifest.LiveAddress, Path.GetFileName(photograph));
        File.WriteAllBytes(photograph, new byte[size]);
        using var server = new ServerProcess().Start();
        var friends = Enumerable.Range(0, 8).Select(_ => new TcpClient { ReceiveBufferSize = 64 << 10 }).ToArray();
        foreach (var friend in friends)
        {
            await friend.ConnectAsync(System.Net.IPEndPoint.Parse(server.Address));
            await friend.GetStream().WriteAsync(Encoding.ASCII.GetBytes(
                $"GET {address} HTTP/1.1\r\nHost: cards.example\r\nConnection: close\r\n\r\n"));
        }

        foreach (var friend in friends)
        {
            using var whole = new MemoryStream();
            await friend.GetStream().CopyToAsync(whole);
            Assert.InRange(whole.Length, size, size + 1000);
            friend.Dispose();
        }

        File.Delete(photograph);
    }

    [Theory]
    [InlineData("""{ "links": { "supportMail": "the desk" } }""")]
    [InlineData("""{ "links": { "downloadPage": "cards.example" } }""")]
    public void ALinkThatWouldLeadNowhereIsToldAtTheStart(string settings)
    {
        using var server = new ServerProcess(settings);
        Assert.Contains("links in the server's settings are wrong", Assert.Throws<ServerStartException>(server.Start).Message);
    }

    [Fact]
    public async Task WhoMisbehavesIsCutOffAloneAndNoSecretIsWrittenDown()
    {
        using var server = new ServerProcess().Start();
        using var crowd = new Crowd();
        var line = server.Connect();
        var (quiet, other) = (crowd.Add(line), crowd.Add(line));
        other.Call("openapp");
        quiet.Call("openapp");
        var reconnections = 0;
        quiet.Connected += () => reconnections++;

        SocketState EndOf(string token, Action<ISocketLine> misbehave)
        {
            using var socket = line.Open(token);
            crowd.RunUntil(() => socket.State != SocketState.Opening);
            misbehave(socket);
            crowd.RunUntil(() => socket.State > SocketState.Open);
            return socket.State;
        }

        Assert.Equal(SocketState.Unauthorized, EndOf("guess", _ => { }));
        Assert.Equal(SocketState.Closed,
            EndOf(other.Session!.token, socket => socket.Send(Envelope.Call("1", "openapp", new(' ', Envelope.MaxSize)))));
        Assert.Equal(SocketState.Closed, EndOf(other.Session.token, socket => socket.Send(Envelope.Call("a b c", "openapp", "{}"))));
        Assert.Equal(SocketState.Closed,
            EndOf(other.Session.token, socket => Parallel.For(0, 20_000, _ => socket.Send(Envelope.Tell("GetSafeDate", "{}")))));
        Assert.Equal(401, (await line.Request(WebCall.ToCall(Envelope.Call("2", "openapp", "{}"), token: null))).Status);

        quiet.Call(Teller.Call);
        Assert.Equal(0, reconnections);
        server.Kill();
        var written = string.Concat(Directory.GetFiles(server.Folder).Select(File.ReadAllText));
        Assert.All([other.Secret, other.Session.token, other.Session.refreshToken], secret => Assert.DoesNotContain(secret, written));
    }

    /// <summary>Through a proxy on this machine, which says whom it speaks for.</summary>
    [Fact]
    public async Task BehindAProxyEachAddressHasItsOwnLimits()
    {
        using var server = new ServerProcess("""{ "newAccountsPerHour": 1 }""").Start();
        var line = server.Connect();
        async Task<int> SignInFrom(string? address)
        {
            var call = WebCall.Post(
                WebPath.SignIn, RecordJson.Write(new SignInRequest(new(Identity.Device, $"{Guid.NewGuid()}"), create: true)));
            if (address is not null)
                call.Headers["X-Forwarded-For"] = address;
            return (await line.Request(call)).Status;
        }

        var statuses = new List<int>();
        foreach (var address in new[]
            { "192.0.2.7", "192.0.2.7", "192.0.2.8", null, null, "2001:db8:1:2::3", "2001:db8:1:fe:4:5:6:7", "2001:db8:1:102::3", "fd00:1::2", "fd00:1::3" })
            statuses.Add(await SignInFrom(address));
        Assert.Equal([200, 429, 200, 200, 200, 200, 429, 200, 200, 200], statuses);
    }

    /// <summary>As after a restart of the server. Each asks for fifty things.</summary>
    [Fact]
    public async Task ThirtyFriendsBehindOneLineStartAtOnce()
    {
        using var server = new ServerProcess().Start();
        var line = server.Connect();
        var statuses = await Task.WhenAll(Enumerable.Range(0, 30).Select(async _ =>
        {
            var last = 200;
            for (var asked = 0; asked < 50 && last == 200; asked++)
                last = (await line.Request(WebCall.Get(WebPath.Health).With("X-Forwarded-For", "192.0.2.7"))).Status;
            return last;
        }));
        Assert.All(statuses, static status => Assert.Equal(200, status));
    }

    [Theory]
    [InlineData(true, CallFailure.TooMany)]
    [InlineData(false, CallFailure.Unauthorized)]
    public async Task ABodyThatDoesNotTellItsLengthCountsAsTheLongest(bool isChunked, int second)
    {
        // What was saved up is enough for ten short ones.
        using var server = new ServerProcess("""{ "messagesPerSecond": 1 }""").Start();
        using var client = new HttpClient();
        async Task<int> Post()
        {
            using var request =
                new HttpRequestMessage(HttpMethod.Post, $"http://{server.Address}{WebPath.Refresh}") { Content = new StringContent("{}") };
            request.Headers.TransferEncodingChunked = isChunked;
            request.Headers.Add("X-Forwarded-For", "192.0.2.7");
            using var reply = await client.SendAsync(request);
            return (int)reply.StatusCode;
        }

        Assert.Equal((CallFailure.Unauthorized, second), (await Post(), await Post()));
    }

    /// <summary>A length is only a claim, and an address can be sent in the place of a login.</summary>
    [Fact]
    public async Task OneRequestShutsOutNobody()
    {
        using var server = new ServerProcess().Start();
        using var stranger = new TcpClient();
        await stranger.ConnectAsync(System.Net.IPEndPoint.Parse(server.Address));
        await stranger.GetStream().WriteAsync(System.Text.Encoding.ASCII.GetBytes(string.Join("\r\n",
            $"POST {WebPath.Refresh} HTTP/1.1", "Host: cards.example", "X-Forwarded-For: 192.0.2.7", "Authorization: Bearer 192.0.2.8",
            $"Content-Length: {long.MaxValue}", "", "")));
        Assert.Equal(1, await stranger.GetStream().ReadAsync(new byte[1]));
        foreach (var neighbour in new[] { "192.0.2.7", "192.0.2.8" })
            Assert.Equal(200, (await server.Connect().Request(WebCall.Get(WebPath.Health).With("X-Forwarded-For", neighbour))).Status);
    }

    [Theory]
    [InlineData("cards.example", true)]
    [InlineData("192.0.2.7:8000", true)]
    [InlineData("https://cards.example", true)]
    [InlineData("ftp://cards.example", false)]
    [InlineData("cards.example/path", false)]
    [InlineData("", false)]
    [InlineData("cards.example#$(reboot)", false)]
    [InlineData("cards.example;reboot", false)]
    [InlineData("cards.example&reboot", false)]
    [InlineData("cards.example|reboot", false)]
    [InlineData("cards.example`reboot`", false)]
    [InlineData("cards.example$(reboot)", false)]
    [InlineData("$HOME", false)]
    [InlineData("cards.example\nreboot", false)]
    [InlineData("cards.example\n", false)]
    [InlineData("cards.example --help", false)]
    [InlineData("cards.example'x", false)]
    [InlineData("cards.example\"x", false)]
    [InlineData("cards.example\\", false)]
    [InlineData("cards.example?", false)]
    [InlineData("[::1%;reboot]", false)]
    [InlineData("[2001:db8::7]:8000", true)]
    [InlineData("jeu.été.example", true)]
    public void AnAddressIsAHostWithOrWithoutSchemeAndPort(string typed, bool isGood) =>
        Assert.Equal(isGood ? typed : null, NetworkLine.To(typed)?.Key);
}
