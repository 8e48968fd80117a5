using System.Diagnostics;
using System.Text;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Support;
using Harbinet.Support.BugReport;

namespace Harbinet.Bench;

/// <summary>The help desk with many accounts and a million messages, and what large files cost everybody else.</summary>
static class HelpDeskBench
{
    const int Askers = 32, Writers = 4000, Uploads = 4;
    const long MessagesOfLarge = 1_000_000;

    static readonly TimeSpan Round = TimeSpan.FromSeconds(3);

    public static void Run(ServerProcess small, ServerProcess large)
    {
        foreach (var (server, messages) in ((ServerProcess, long)[])[(small, 100), (large, MessagesOfLarge)])
            Write(server, messages);
        using Crowd ofSmall = new(), ofLarge = new();
        Report("help desk: messages", ServerBench.InTurns(Messages(small), Messages(large)));
        Report("help desk: status", ServerBench.InTurns(Statuses(small, ofSmall), Statuses(large, ofLarge)));
        small.Kill();
        large.Kill();
        UploadLargeFiles(small);
    }

    static void Report(string what, double[][] rounds) => Console.WriteLine(
        $"{what}: {rounds.Median(rates => rates[0]):N0} a second with 100 accounts, "
        + $"{rounds.Median(rates => rates[1] / rates[0]):0.00} of that with 100,000 and a million messages");

    static void Write(ServerProcess server, long messages)
    {
        using var core = new LocalServer(database: DatabaseFile.Open(server.DatabasePath));
        core.Run(turn =>
        {
            var each = Math.Max(1, messages / turn.Database.First<long>($"select count(*) from accounts"));
            turn.Database.Execute($"insert or ignore into help_tickets select id, 1, 1, 1 from accounts");
            for (var message = 1; message <= each; message++)
                turn.Database.Execute($"""
                    insert into help_messages select id, {message}, {turn.Now.AddDays(-2)}, 0, 'My game closed in the middle of a match.', '', '1.0', 'Other', ''
                    from accounts
                    """);
        });
    }

    /// <summary>From many players in turn, since nobody may write much in a day.</summary>
    static ServerBench.Load Messages(ServerProcess server)
    {
        var line = Begin(server);
        var players = Enumerable.Range(0, Writers).AsParallel().WithDegreeOfParallelism(Askers)
            .Select(_ => Foundation.RecordJson.Read<SessionGrant>(line.Request(
                WebCall.Post(WebPath.SignIn, Foundation.RecordJson.Write(
                    new SignInRequest(new(Identity.Device, $"{Guid.NewGuid()}"), create: true)))).Result.Text)).ToArray();
        var next = 0;
        return time => Ask(time, () =>
        {
            var (number, body) = (Interlocked.Increment(ref next), "");
            var player = players[number % players.Length];
            body = Foundation.RecordJson.Write(new MessageSendData($"My game closed in the middle of match {number}.", "1.0", null));
            return line.Request(WebCall.Post(string.Format(HelpDeskAddress.Messages, HelpDeskAddress.Base, "zivazo", player.userId), body)
                .With("Authorization", HelpDeskAddress.Scheme + player.token));
        });
    }

    static ServerBench.Load Statuses(ServerProcess server, Crowd crowd)
    {
        var (line, players) = (Begin(server), SignIn(server, crowd, Askers));
        var next = 0;
        return time => Ask(time, () =>
        {
            var player = players[Interlocked.Increment(ref next) % players.Length];
            return line.Request(WebCall.Get(string.Format(HelpDeskAddress.Status, HelpDeskAddress.Base, "zivazo", player.Id))
                .With("Authorization", HelpDeskAddress.Scheme + player.Session!.token));
        });
    }

    /// <returns>How many were answered.</returns>
    static long Ask(TimeSpan time, Func<Task<WebReply>> ask)
    {
        var (watch, done) = (Stopwatch.StartNew(), 0L);
        Task.WhenAll(Enumerable.Range(0, Askers).Select(async _ =>
        {
            while (watch.Elapsed < time)
            {
                if (await ask() is { IsSuccess: false } refused)
                    throw new InvalidOperationException(refused.Text);
                Interlocked.Increment(ref done);
            }
        })).Wait();
        return done;
    }

    static void UploadLargeFiles(ServerProcess server)
    {
        using var crowd = new Crowd();
        var calls = ServerBench.Calls(server, crowd);
        using var developers = new Crowd();
        var developer = SignIn(server, developers, 1)[0];
        using (var admin = HomeServer.StartProgram(server.Program, "--data", server.Folder, "admin", developer.Id, "on"))
            admin.WaitForExit();
        calls(Round);
        var (alone, before) = (calls(Round) / Round.TotalSeconds, MemoryOf(server));
        var most = before;
        var uploads = Task.WhenAll(Enumerable.Range(0, Uploads).Select(number => Task.Run(() => Upload(server, developer, number))));
        var (watch, done) = (Stopwatch.StartNew(), 0L);
        while (!uploads.IsCompleted)
        {
            done += calls(TimeSpan.FromSeconds(0.2));
            most = Math.Max(most, MemoryOf(server));
        }

        var rate = done / watch.Elapsed.TotalSeconds;
        Console.WriteLine($"""
            calls during {Uploads} uploads of {BugAddress.LargestFile >> 20} MB, which took {watch.Elapsed.TotalSeconds:0.0} s: {rate:N0} a second, {rate / alone:0.00} of their rate alone
            the server grew by {most - before >> 20} MB; refused or failed: {uploads.Result.Count(static ok => !ok)}
            """);
    }

    static async Task<bool> Upload(ServerProcess server, Robot developer, int number)
    {
        var line = server.Connect();
        var task = await line.Request(WebCall.Post(BugAddress.Tasks,
            $"{{\"data\":{{\"name\":\"bench {number}\",\"projects\":[\"{AsanaParams.Project}\"],\"html_notes\":\"\"}}}}")
            .With("Authorization", "Bearer " + developer.Session!.token));
        var gid = Foundation.RecordJson.Read<AsanaCreateTaskResponse>(task.Text).data.gid;
        var head = Encoding.ASCII.GetBytes(
            "--b\r\nContent-Disposition: form-data; name=\"file\"; filename=\"video.mp4\"\r\nContent-Type: video/mp4\r\n\r\n");
        var body = new byte[BugAddress.LargestFile - 1024];
        new Random(number).NextBytes(body);
        head.CopyTo(body, 0);
        "\r\n--b--\r\n"u8.CopyTo(body.AsSpan(body.Length - 9));
        var reply = await line.Request(new WebCall("POST", string.Format(BugAddress.Attachments, gid), body)
            .With("Content-Type", "multipart/form-data; boundary=b").With("Authorization", "Bearer " + developer.Session.token));
        if (!reply.IsSuccess)
            Console.WriteLine(reply.Text);
        return reply.IsSuccess;
    }

    static NetworkLine Begin(ServerProcess server)
    {
        if (server.Process is null)
            server.Start();
        return server.Connect();
    }

    static Robot[] SignIn(ServerProcess server, Crowd crowd, int count)
    {
        var line = server.Connect();
        Robot[] players = [.. Enumerable.Range(0, count).Select(_ => crowd.Add(line))];
        crowd.RunUntil(() => players.All(static player => player.IsConnected));
        return players;
    }

    static long MemoryOf(ServerProcess server)
    {
        server.Process!.Refresh();
        return server.Process.WorkingSet64;
    }
}
