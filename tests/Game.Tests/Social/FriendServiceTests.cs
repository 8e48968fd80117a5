using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Social;

/// <summary>Friends and their messages in the whole game, against the real server.</summary>
public sealed class FriendServiceTests : IDisposable
{
    readonly GameRig rig = new(new() { Size = (540, 960) });
    readonly Robot ben;
    readonly string me;

    public FriendServiceTests() => (ben, me) = (rig.Server.NewRobot(), rig.UserId);

    public void Dispose() => rig.Dispose();

    static FriendChatManager Chats => ServiceLocator.FriendChatManager;

    static string[] Texts => [.. (Chats.ChatMessages ?? []).Where(static message => message is not ChatDateMessage)
        .Select(static message => message.GetContent<ChatTextMessage>().message)];

    void Write(string message) => ben.Call(ChatSendMessageRequest.Call, new
    {
        channelId = me, channelType = (int)ChannelKind.DirectMessage,
        messageType = "textual", messageContent = RecordJson.Write(new { message }),
    });

    void Befriend()
    {
        ben.Call(FriendOps.Add, new { userIds = new[] { me } });
        rig.Run(0.3);
        ServiceLocator.UserManager!.AcceptFriendRequest(ben.Id, null);
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Friends.Contains(ben.Id), within: 5);
    }

    [Fact]
    public void ARequestArrivesLiveAndOneTakenBackMakesNoFriend()
    {
        ben.Call(FriendOps.Add, new { userIds = new[] { me } });
        rig.RunUntil(static () => Chats.Notifications.Count == 1, within: 5);
        Assert.Equal(ben.Id, Chats.Notifications[0].user.UserId);

        ben.Call(FriendOps.Delete, new { userIds = new[] { me } });
        var isAccepted = false;
        ServiceLocator.UserManager!.AcceptFriendRequest(ben.Id, () => isAccepted = true);
        rig.Run(0.5);

        Assert.False(isAccepted);
        Assert.Empty(ServiceLocator.RuzuraDeze!.Friends);
        Assert.False(ServiceLocator.Friends.IsAlreadyInvited(ben.Id));
    }

    [Fact]
    public void EachMessageIsCountedOnceWhereverItCameAndWhenItIsRead()
    {
        Befriend();
        rig.Relaunch(() =>
        {
            Write("one");
            Write("two");
        });
        Assert.Equal(2, Chats.UnreadCount());
        Write("three");
        rig.RunUntil(static () => Chats.UnreadCount() == 3, within: 5);
        rig.Run(0.5);
        rig.Relaunch();
        Assert.Equal(3, Chats.UnreadCount(ben.Id));

        Chats.SetRead(ben.Id);
        rig.Run(0.5);
        rig.Relaunch();
        Assert.Equal(0, Chats.UnreadCount());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AFormerFriendsUnreadMessagesGoWithTheFriendship()
    {
        Befriend();
        Write("one");
        rig.RunUntil(static () => Chats.UnreadCount() == 1, within: 5);

        ben.Call(FriendOps.Delete, new { userIds = new[] { me } });
        Chats.LoadFriends(forceReload: true).Forget();
        rig.Run(0.5);

        Assert.Equal(0, Chats.UnreadCount());
    }

    [Fact]
    public void AFriendshipThatEndsWhileTheGameStartsDisturbsNobody()
    {
        Befriend();
        rig.Line.Delay = message =>
        {
            if (message.Name != ChannelOps.Join)
                return TimeSpan.Zero;
            ben.Start(FriendOps.Delete, new { userIds = new[] { me } });
            return TimeSpan.FromSeconds(0.5);
        };
        rig.Relaunch();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnOpenConversationCatchesUpAfterACutAndHearsWhatFollows()
    {
        Befriend();
        Chats.GetAllChatMessages(ben.Id).Forget();
        rig.Run(0.3);
        Write("one");
        rig.RunUntil(static () => Texts.Length == 1, within: 5);

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Run(0.5);
        Write("two");
        rig.Line.IsDown = false;
        rig.RunUntil(static () => Texts.Length == 2, within: 10);
        Write("three");
        rig.RunUntil(static () => Texts.Length == 3, within: 5);

        Assert.Equal(["one", "two", "three"], Texts);
        Assert.True(Chats.ChatMessages![0] is ChatDateMessage);
    }

    [Fact]
    public void AnAnswerGivenWhileTheLineWasDownIsSeenAfterwards()
    {
        ServiceLocator.UserManager!.AddFriend(ben.Id, null);
        rig.RunUntil(() => ServiceLocator.Friends.IsAlreadyInvited(ben.Id), within: 5);

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Run(0.5);
        ben.Call(FriendOps.Add, new { userIds = new[] { me } });
        rig.Line.IsDown = false;

        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Friends.Contains(ben.Id), within: 10);
    }

    [Fact]
    public void ComputersPushNobodyOutOfTheRecentPlayers()
    {
        LastPlayersHandler.AddLastPlayer("me", new() { userName = "Iris", userID = "iris" });
        for (var i = 0; i < 16; i++)
            LastPlayersHandler.AddLastPlayer("me", new() { userName = $"Bot {i}", isBot = true });
        var met = LastPlayersHandler.GetLastPlayerList("me");
        Assert.Equal((16, "iris"), (met.Count, met[^1].userID));
    }

    [Fact]
    public void RecentPlayersAreKeptForEachAccountAndTheOldestGoesFirst()
    {
        for (var i = 0; i < 17; i++)
            LastPlayersHandler.AddLastPlayer("me", new() { userName = $"player {Math.Min(i, 15)}", userID = $"{Math.Min(i, 15)}" });
        LastPlayersHandler.AddLastPlayer("other", new() { userName = "Bot", isBot = true });

        Assert.Equal(Enumerable.Range(1, 15).Reverse().Select(static i => $"{i}"),
            LastPlayersHandler.GetLastPlayerList("me").Select(static player => player.userID));
        Assert.Equal([true, false], [LastPlayersHandler.ReportBot("other", "Bot"), LastPlayersHandler.ReportBot("other", "Bot")]);
        LastPlayersHandler.BeFriendBot("other", "Bot");
        Assert.Equal([true, false], [LastPlayersHandler.IsBefriended("other", "Bot"), LastPlayersHandler.IsBefriended("me", "Bot")]);
    }
}
