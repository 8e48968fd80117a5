using Harbinet.Protocol.Social;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Tests.Social;

public sealed class ChatTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot ann, ben, eve;

    public ChatTests()
    {
        (ann, ben, eve) = (server.NewRobot(), server.NewRobot(), server.NewRobot());
        ann.Call(FriendOps.Add, new { userIds = new[] { ben.Id } });
        ben.Call(FriendOps.Add, new { userIds = new[] { ann.Id } });
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    static bool Send(Robot from, string to, string message, string type = "textual", ChannelKind kind = ChannelKind.DirectMessage) =>
        from.Call<ChatSendMessageResponse>(ChatSendMessageRequest.Call, new
        {
            channelId = to, channelType = (int)kind, messageType = type, messageContent = RecordJson.Write(new { message }),
            senderId = "somebody", senderName = "else",
        }).success;

    static string TextOf(ChannelMessage message) =>
        RecordJson.Read<ChatTextMessage>(RecordJson.Read<ChatMessage>(message.content).content).message;

    static ChannelMessage[] Heard(Robot robot) =>
        [.. robot.History!.Where(static message => message.Name == ChannelOps.Message)
            .Select(static message => RecordJson.Read<ChannelMessage>(message.Payload))];

    static RobotCall TryList(Robot robot, string channelId, int limit = 60) => robot.Try(ChannelOps.List, new { channelId, limit });

    static string ChannelOf(Robot robot, Robot friend) =>
        robot.Call<Channel>(ChannelOps.Join, new { target = friend.Id, type = (int)ChannelKind.DirectMessage }).id;

    string[] Read(Robot robot, Robot friend) =>
        [.. TryList(robot, ChannelOf(robot, friend)).Answer<ChannelMessageList>().messages.Select(TextOf)];

    [Fact]
    public void AMessageReachesBothFriendsUnderItsTrueSenderAfterItsNotification()
    {
        Assert.True(Send(ann, ben.Id, "  hello <b>{0}</b>  "));
        server.Pump();

        Assert.Equal(("hello <b>{0}</b>", ann.Id),
            Heard(ann).Concat(Heard(ben)).Select(static message => (TextOf(message), message.senderId)).Distinct().Single());
        Assert.Empty(Heard(eve));
        var order = ben.History!.FindIndex(static message => message.Kind == EnvelopeKind.Push && message.Payload.Contains(":200,"));
        Assert.InRange(order, 0, ben.History.FindIndex(static message => message.Name == ChannelOps.Message));
    }

    [Theory]
    [InlineData("textual", " \t ", false)]
    [InlineData("textual", "two\nlines", false)]
    [InlineData("textual", "turn\u202Eed", false)]
    [InlineData("textual", "3m0j1:x", false)]
    [InlineData("textual", "שלום \"é\" 👍", true)]
    [InlineData("textual", "می\u200Cخواهم", true)]
    [InlineData("emoji", "3m0j1:👍", true)]
    [InlineData("emoji", "3m0j1:<size=900%>", false)]
    [InlineData("emoji", "👍", false)]
    [InlineData("new_emoji", "n3w_3m0t3:sun_200", true)]
    [InlineData("new_emoji", "n3w_3m0t3:cat_221", false)]
    [InlineData("special", "x", false)]
    [InlineData("ClubSystemMessage", "x", false)]
    [InlineData("date", "x", false)]
    public void OnlyWhatAGameCouldSendGetsThrough(string type, string message, bool isAccepted) =>
        Assert.Equal(isAccepted, Send(ann, ben.Id, message, type));

    [Fact]
    public void LengthAndPaceAreBounded()
    {
        Assert.False(Send(ann, ben.Id, new('x', 201)));
        Assert.Equal([true, true, true, true, true, false], Enumerable.Range(0, 6).Select(_ => Send(ann, ben.Id, new('x', 200))));
        server.RunFor(TimeSpan.FromSeconds(2));
        Assert.Equal([true, false], Enumerable.Range(0, 2).Select(_ => Send(ann, ben.Id, "again")));
        Assert.Equal(6, Heard(ben).Length);
    }

    [Fact]
    public void NobodyElseReadsOrWritesAndAFormerFriendNeitherEvenWithTheChannelsId()
    {
        Send(ann, ben.Id, "secret");
        var channel = ChannelOf(ann, ben);

        Assert.Equal([CallFailure.Forbidden, CallFailure.Forbidden],
            [TryList(eve, channel).Failure?.status, TryList(eve, $"2.{eve.Id}.{ben.Id}").Failure?.status]);
        Assert.Equal([false, false, false],
            [Send(eve, ben.Id, "hi"), Send(ann, "a club", "hi", kind: ChannelKind.Group),
                Send(ann, "a room", "hi", kind: ChannelKind.Room)]);

        ben.Call(FriendOps.Delete, new { userIds = new[] { ann.Id } });
        Assert.Equal(CallFailure.Forbidden, TryList(ann, channel).Failure?.status);
        Assert.False(Send(ann, ben.Id, "still there?"));
        Assert.Single(Heard(ben));
    }

    [Fact]
    public void WhoDeletesAChatDeletesItForNobodyElse()
    {
        Send(ann, ben.Id, "one");
        var answer = ann.Call<Chat_DeleteChatDataOutput>("Chat_DeletePlayerChat", new { friendId = ben.Id });
        Send(ben, ann.Id, "two");

        Assert.Equal(["two"], Read(ann, ben));
        Assert.Equal(["two", "one"], Read(ben, ann));
        Assert.NotEmpty(answer.DeletedChat!.DeletionDate);
        Assert.Throws<InvalidOperationException>(() => eve.Call("Chat_DeletePlayerChat", new { friendId = ben.Id }));
    }

    [Fact]
    public void TheLastTwoHundredAreKeptInOrderAndPagesJoinUp()
    {
        server.Run(core =>
        {
            for (var i = 0; i < 210; i++)
                core.Feature<Server.Social.Channels>().Write(
                    core.Feature<Server.Social.Channels>().Find(core.Player(ann.Id), ChannelKind.DirectMessage, ben.Id)!,
                    core.Player(ann.Id),
                    new { messageType = "textual", content = RecordJson.Write(new { message = $"{i}" }) });
        });
        var channel = ChannelOf(ben, ann);
        List<string> read = [];
        for (var cursor = ""; ;)
        {
            var page = ben.Call<ChannelMessageList>(ChannelOps.List, new { channelId = channel, limit = 1000, cursor });
            read.AddRange(page.messages.Select(TextOf));
            if ((cursor = page.nextCursor).Length == 0)
                break;
            Assert.Equal(100, page.messages.Length);
        }

        Assert.Equal(Enumerable.Range(10, 200).Reverse().Select(static i => $"{i}"), read);
    }

    [Fact]
    public void AKilledServerKeepsTheMessageOnceAndSaysNoneOfItInItsLog()
    {
        Send(ann, ben.Id, "unspeakable");
        server.Restart();
        Assert.Equal(["unspeakable"], Read(ben, ann));
        Assert.DoesNotContain(server.Log, static line => line.Contains("unspeakable"));
    }

    [Fact]
    public void AHostileFloodGetsNoMoreThanItsAllowanceThrough()
    {
        var calls = Enumerable.Range(0, 1000).Select(i => ann.Start(ChatSendMessageRequest.Call, new
        {
            channelId = ben.Id, channelType = (int)ChannelKind.DirectMessage, messageType = "textual",
            messageContent = RecordJson.Write(new { message = new string('x', i % 50 == 0 ? 100_000 : 9) }),
        })).ToArray();
        server.RunUntil(() => Array.TrueForAll(calls, static call => call.IsDone));

        Assert.Equal(5, Heard(ben).Length);
        server.Command("ban", ann.Id, "chat", "12h");
        server.RunFor(TimeSpan.FromSeconds(20), TimeSpan.FromSeconds(1));
        Assert.Equal([false, true], [Send(ann, ben.Id, "banned"), Send(ben, ann.Id, "free")]);
    }

    [Fact]
    public void AnErasedAccountTakesItsFriendshipsMessagesAndNewsWithIt()
    {
        Send(ann, ben.Id, "one");
        Send(ben, ann.Id, "two");
        server.Run(core =>
        {
            core.Raise(new AccountErasing(core.Player(ann.Id)));
            core.Database.Execute($"delete from accounts where id = {ann.Id}");
        });

        Assert.Empty(ben.Call<GetFriendsResponse>(FriendOps.GetAll).friends);
        Assert.Empty(ben.Call<NotificationList>(NotificationCalls.List, new { limit = 100 }).notifications);
        Assert.Equal(0, server.Run(static core => core.Database.First<long>($"select count(*) from channel_messages")));
    }
}
