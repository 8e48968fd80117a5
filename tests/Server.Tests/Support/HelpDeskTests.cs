/*
 * Tests the help desk, where players write over HTTP and the operator answers with commands,
 * including the pictures sent along. A picture takes three steps: `Key` fetches an upload key,
 * `Upload` signs and sends the bytes, and `Write` names the returned address in a message. `Ask`
 * and `Send` carry the requests, and `Send` runs the server until the reply is complete. Each test
 * starts with a fresh server and two robots; most act as `robot`, with `other` as the stranger.
 */
using System.Buffers.Binary;
using Harbinet.Support;

namespace Harbinet.Tests.Support;

public sealed class HelpDeskTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot, other;

    public HelpDeskTests() => (robot, other) = (server.NewRobot(), server.NewRobot());

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AConversationIsReadInPagesAndItsEndMeansThatItWasRead()
    {
        // Messages 0 to 29 are taken and the next gets 429, so 30 of the player's own stand in the
        // conversation.
        for (var message = 0; message < 31; message++)
            Assert.Equal(message < 30 ? 200 : 429, Write($"message {message}").Status);
        for (var answer = 0; answer < 120; answer++)
            server.Command("answer", robot.Id, $"answer {answer}");
        server.Command("answer", robot.Id, "Hello \e[2J<b>you</b>", "--link", "https://example.org/a");
        Assert.Equal((121, true), Status());

        var (address, pages) = ($"/helpdesk/zivazo/{robot.Id}/messages", new List<GetMessagesResponse>());
        // Follows `next` until it is empty. The count is checked before each page and stays at 121
        // even after earlier pages were fetched; only the last page clears it.
        while (address != "")
        {
            Assert.Equal(121, Status().Unread);
            pages.Add(RecordJson.Read<GetMessagesResponse>(Ask(robot, "GET", address).Text));
            address = pages[^1].pagination.next;
        }

        var all = pages.SelectMany(page => page.data).ToArray();
        // 30 messages and 121 answers make 151, running from the oldest on the first page to the
        // newest on the last.
        Assert.Equal((4, 151, "message 0"), (pages.Count, all.Length, all[0].message));
        Assert.Equal((true, "https://example.org/a", server.Now.Day), (all[^1].from_op, all[^1].url, all[^1].CreatedAt!.Value.Day));
        Assert.Equal((0, true), Status());
        server.Command("close", robot.Id);
        Assert.Equal((0, false), Status());
        Assert.Equal("No conversation is open.", server.Command("chats"));
    }

    /// <summary>What comes from the server counts in universal time, and is shown in the player's.</summary>
    [Fact]
    public void AMessageStandsUnderTheLocalDay()
    {
        // Seven decimals mark the server's form, which is converted to local time; the three
        // decimals below are taken as they stand. Where local time is universal time, the two
        // cases cannot be told apart.
        var sent = RecordJson.Read<MessageData>("""{"date":"2027-03-10T16:00:00.0000000Z"}""");
        Assert.Equal(new DateTime(2027, 3, 10, 16, 0, 0, DateTimeKind.Utc).ToLocalTime(), sent.CreatedAt);
        Assert.Equal(
            new DateTime(2027, 3, 10, 16, 0, 0), RecordJson.Read<MessageData>("""{"date":"2027-03-10T16:00:00.000Z"}""").CreatedAt);
        Assert.Null(RecordJson.Read<MessageData>("""{"date":"2027-03-10"}""").CreatedAt);
    }

    [Fact]
    public void NobodyReadsOrWritesForAnother()
    {
        Write("Mine\e[2J, <i>only</i> mine");
        Assert.DoesNotContain('\e', server.Command("chat", robot.Id));
        // A signed-in stranger gets 403, and a visitor without a token gets 401.
        foreach (var (method, end) in (ReadOnlySpan<(string, string)>)[("GET", "status"), ("GET", "messages"), ("POST", "messages")])
        {
            Assert.Equal(403, Ask(other, method, $"/helpdesk/zivazo/{robot.Id}/{end}", """{"message":"x"}""").Status);
            Assert.Equal(401, Ask(null, method, $"/helpdesk/zivazo/{robot.Id}/{end}", """{"message":"x"}""").Status);
        }

        // The same text soon after the first is answered but not stored twice: the chat still has
        // one line. After 11 seconds it counts as a new message with an id of its own.
        var again = RecordJson.Read<MessageData>(Write("Mine\e[2J, <i>only</i> mine").Text);
        Assert.Single(server.Command("chat", robot.Id).Split('\n'));
        server.Advance(TimeSpan.FromSeconds(11));
        Assert.NotEqual(again.id, RecordJson.Read<MessageData>(Write("Mine\e[2J, <i>only</i> mine").Text).id);
        Assert.Equal(400, Write(new string('x', 2001)).Status);
        Assert.Equal(400, Write(" ").Status);
        server.Command("ban", robot.Id, "helpdesk", "7d");
        Assert.Equal(403, Write("hello").Status);
    }

    [Fact]
    public void APictureIsTakenOnlySignedWholeAndReasonable()
    {
        var (png, key) = (Png(800, 600), Key(robot));
        var path = Upload(robot, key, png, 200);
        Assert.Equal(403, Write("look", path.Replace("attachments", "answers")).Status);
        // The picture exists, but it is `robot`'s, so `other` cannot attach it even to their own
        // conversation.
        Assert.Equal(403, Ask(other, "POST", $"/helpdesk/zivazo/{other.Id}/messages",
            RecordJson.Write(new MessageSendData("mine", "", [new() { url = path }]))).Status);
        Assert.Equal(200, Write("look", path).Status);
        // Served without a token, so whoever has the address can load the picture.
        var served = Ask(null, "GET", path);
        Assert.Equal(
            (200, "image/png", "nosniff"), (served.Status, served.Headers["Content-Type"], served.Headers["X-Content-Type-Options"]));
        Assert.Equal(png, served.Body);
        // The second line of the chat names the file on the server's disk.
        Assert.True(File.Exists(server.Command("chat", robot.Id).Split('\n')[1].Trim()));

        // The array is only 200 bytes long, so it is the size stated in its header that gets it
        // refused.
        Upload(robot, key, Png(30_000, 30_000), 400);
        Upload(robot, key, "<script>alert(1)</script>"u8.ToArray(), 400);
        Upload(robot, key, new byte[PictureStorage.LargestFile + 1], 413);
        // The announced hash belongs to other bytes than those sent.
        Upload(robot, key, png, 403, altered: "announced"u8.ToArray());
        // The key is valid but belongs to `other`, while the path lies in `robot`'s folder.
        Upload(robot, Key(other), png, 403);
        Upload(robot, key, png, 403, name: "../../../zivazo.db");
        // Cuts address and bucket off again, leaving the path that was used first: a picture
        // cannot be overwritten.
        Upload(robot, key, png, 403, path: path[(PictureStorage.Address.Length + key.bucket.Length)..]);
        Assert.Equal(404, Ask(null, "GET", PictureStorage.Address + "attachments/../../zivazo.db").Status);
        Assert.DoesNotContain(key.secret, string.Join('\n', server.Log));

        // Uploaded but not named in a message, so it is gone after 26 hours while the one in the
        // conversation remains.
        var abandoned = Upload(robot, key, Png(10, 10), 200);
        server.RunFor(TimeSpan.FromHours(26), TimeSpan.FromMinutes(10));
        Assert.Equal((200, 404), (Ask(null, "GET", path).Status, Ask(null, "GET", abandoned).Status));
        Assert.Single(Directory.GetFiles(Folder));
        // What the player has sent with a bug report as a developer is no picture for the help desk.
        server.Run(core =>
        {
            // These rows are written straight to the database. The trace must not use up the ten
            // pictures allowed below, where the eleventh gets 429.
            core.Database.Execute($"insert into files values('trace', {robot.Id}, 1, {server.Now}, 1)");
            core.Database.Execute(
                $"insert into bugs(number, account, at, request, title, details) values(1, {robot.Id}, {server.Now}, 'r', 't', 'd')");
            core.Database.Execute($"insert into bug_files values('trace', 1, 'trace.txt', 'h')");
        });
        for (var picture = 0; picture < 11; picture++)
            Upload(robot, Key(robot), Png(20 + picture, 20), picture < 10 ? 200 : 429);

        server.Settings.uploadMegabytes = 0;
        Upload(other, Key(other), png, 507);
    }

    /// <summary>Their conversation keeps the id that they had on the earlier server.</summary>
    [Fact]
    public void WhoeverHasMovedHereSendsPicturesToo()
    {
        // The path is passed in whole, because `Upload` would otherwise build it from the robot's
        // present id.
        server.Run(core => core.Player(robot.Id).Data.Set("gamaserinId", "earlier"));
        Upload(robot, Key(robot), Png(80, 60), 200, path: $"/{PictureStorage.Folder}/earlier/20270310/{Guid.NewGuid()}.jpg");
    }

    [Fact]
    public void OnePlayersPicturesLeaveRoomForOthersAndGoWithTheirConversation()
    {
        server.Settings.uploadMegabytes = 40;
        // The header's 200 bytes and the zeros add up to exactly `LargestFile`, the biggest size
        // still accepted.
        byte[] large = [.. Png(80, 60), .. new byte[PictureStorage.LargestFile - 200]];
        var sent = Enumerable.Range(0, 8).Select(_ => Upload(robot, Key(robot), large, 200)).ToArray();
        Array.ForEach(sent, path => Write("look", path));
        Upload(other, Key(other), large, 200);
        // The player's oldest picture has made way although a message names it, while the newest
        // is kept and `other` still found room.
        Assert.Equal([404, 200], ((string[])[sent[0], sent[^1]]).Select(path => Ask(null, "GET", path).Status));

        server.Command("close", robot.Id);
        server.RunFor(TimeSpan.FromDays(6), TimeSpan.FromHours(1));
        Assert.Equal(200, Ask(null, "GET", sent[^1]).Status);
        // Six days after closing the picture is still served; after eight the folder is empty,
        // `other`'s unsent picture included.
        server.RunFor(TimeSpan.FromDays(2), TimeSpan.FromHours(1));
        Assert.Empty(Directory.GetFiles(Folder));
    }

    [Fact]
    public void AllGoesWithTheAccount()
    {
        var path = Upload(robot, Key(robot), Png(80, 60), 200);
        Write("look", path);
        server.Run(core =>
        {
            // Raised while the account's row still exists, since `core.Player` is asked for it
            // here; the row is deleted afterwards.
            core.Raise(new Harbinet.Server.AccountErasing(core.Player(robot.Id)));
            core.Database.Execute($"delete from accounts where id = {robot.Id}");
        });
        server.RunFor(TimeSpan.FromSeconds(2));
        Assert.Empty(Directory.GetFiles(Folder));
        Assert.Equal(0, server.Run(core => core.Database.First<long>($"select count(*) from help_messages")));
    }

    string Folder => server.Run(core => core.FilesFolder);

    /// <summary>
    /// Writes only the start of a PNG, with width at offset 16 and height at 20, big-endian: 800
    /// becomes 00 00 03 20. The rest stays zero, so there is no image data.
    /// </summary>
    static byte[] Png(int width, int height)
    {
        var png = new byte[200];
        new byte[] { 0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 0, 0, 0, 13 }.CopyTo(png, 0);
        "IHDR"u8.CopyTo(png.AsSpan(12));
        BinaryPrimitives.WriteInt32BigEndian(png.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(png.AsSpan(20), height);
        return png;
    }

    static UploadKey Key(Robot owner) => owner.Call<UploadKey>(PictureStorage.GetKey);

    /// <returns>The picture's address.</returns>
    string Upload(Robot owner, UploadKey key, byte[] bytes, int expected, byte[]? altered = null, string? name = null, string? path = null)
    {
        path ??= $"/{PictureStorage.Folder}/{owner.Id}/20270310/{name ?? Guid.NewGuid() + ".jpg"}";
        // `altered` changes the announced hash but not the bytes sent, which makes the two
        // disagree.
        var hash = Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(altered ?? bytes));
        // Path, time and hash are signed exactly as they are sent. The signed path leaves out the
        // bucket, which the request's address includes.
        var signer = new RequestSigner(key.secret, key.accessKey, PictureStorage.Service, PictureStorage.Region);
        var call = new WebCall("PUT", $"{PictureStorage.Address}{key.bucket}{path}", bytes)
            .With("x-amz-acl", RequestSigner.Access).With("x-amz-content-sha256", hash)
            .With("x-amz-date", RequestSigner.TimeText(server.Now))
            .With("Authorization",
                signer.GetAuthorization(path, server.Now, $"{key.bucket}.{PictureStorage.Service}.{PictureStorage.Domain}", hash));
        var reply = Send(owner, call);
        Assert.True(expected == reply.Status, $"{reply.Status}: {reply.Text}");
        // Returned for refused uploads too; it includes the bucket, as messages and later requests
        // need it.
        return call.Target;
    }

    (int Unread, bool IsOpen) Status()
    {
        var status = RecordJson.Read<StatusResponse>(Ask(robot, "GET", $"/helpdesk/zivazo/{robot.Id}/status").Text);
        return (status.unread, status.Open);
    }

    WebReply Write(string text, string? picture = null) => Ask(robot, "POST", $"/helpdesk/zivazo/{robot.Id}/messages",
        RecordJson.Write(new MessageSendData(text, "1", picture is null ? null : [new() { url = picture }])));

    WebReply Ask(Robot? visitor, string method, string address, string body = "")
    {
        // The body is dropped for anything but POST, so callers may pass one regardless of the
        // method.
        var call = method == "POST" ? WebCall.Post(address, body) : new WebCall(method, address);
        // `With` changes the call itself, so its result need not be kept.
        if (visitor is not null)
            call.With("Authorization", HelpDeskAddress.Scheme + visitor.Session!.token);
        // Without a visitor the request still travels over `robot`'s line, but carries no token.
        return Send(visitor ?? robot, call);
    }

    WebReply Send(Robot visitor, WebCall call)
    {
        var asking = visitor.Line.Request(call);
        server.RunUntil(() => asking.IsCompleted, step: TimeSpan.FromMilliseconds(1));
        return asking.Result;
    }
}
