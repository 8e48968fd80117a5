using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Tests.Social;

public sealed class FriendTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    static int Add(Robot robot, params Robot[] others) =>
        robot.Call<CanAddFriendsResponse>(FriendOps.Add, new { userIds = others.Select(static other => other.Id) }).errorCode;

    static void End(Robot robot, Robot other, string how = FriendOps.Delete) => robot.Call(how, new { userIds = new[] { other.Id } });

    static string[] Friends(Robot robot) =>
        [.. robot.Call<GetFriendsResponse>(FriendOps.GetAll).friends.Select(static friend => friend.userId)];

    static string[] Pending(Robot robot) =>
        [.. robot.Call<GetPendingResponse>(FriendOps.GetPending).pending.Select(static friend => friend.userId)];

    static Notification[] News(Robot robot) => robot.Call<NotificationList>(NotificationCalls.List, new { limit = 100 }).notifications;

    Robot[] Crowd(int count) => [.. Enumerable.Range(0, count).Select(_ => server.NewRobot())];

    [Fact]
    public void ARequestIsToldOnceAndItsAnswerMakesFriendsOfBoth()
    {
        var (ann, ben) = (server.NewRobot(), server.NewRobot());

        Assert.Equal([0, 0], [Add(ann, ben), Add(ann, ben)]);
        Assert.Equal([ann.Id], Pending(ben));
        Assert.Empty(Friends(ben));
        Assert.Equal((ann.Id, FriendOps.RequestReceived, true),
            News(ben).Select(static news => (news.senderId, news.code, news.persistent)).Single());

        Assert.Equal(0, Add(ben, ann));
        Assert.Equal([ben.Id, ann.Id], [.. Friends(ann), .. Friends(ben)]);
        Assert.Empty(Pending(ben));
        Assert.Empty(News(ben));
        Assert.Equal((ben.Id, FriendOps.RequestAccepted), News(ann).Select(static news => (news.senderId, news.code)).Single());

        End(ann, ben);
        Assert.Empty(Friends(ann).Concat(Friends(ben)));
        Assert.Empty(News(ann));
    }

    [Fact]
    public void AWithdrawnRequestCantBeAcceptedAndOneWhoBlocksIsLeftAlone()
    {
        var (ann, ben) = (server.NewRobot(), server.NewRobot());
        Add(ann, ben);
        End(ann, ben);
        Assert.Empty(News(ben));
        Add(ben, ann);
        Assert.Empty(Friends(ben));

        End(ann, ben, FriendOps.Block);
        Assert.Equal((int)FriendsError.GENERIC, Add(ben, ann));
        Assert.Equal([0, 0], [Add(ann, ben), Add(ben, ann)]);
        Assert.Equal([ben.Id], Friends(ann));
    }

    [Fact]
    public void WhoAsksAndWithdrawsAgainAndAgainIsSoonHeardNoMore()
    {
        var (pest, ben) = (server.NewRobot(), server.NewRobot());
        for (var i = 0; i < 100; i++)
        {
            Add(pest, ben);
            End(pest, ben);
        }

        int Heard() => ben.Pushes<object>(FriendOps.RequestReceived).Count;
        Assert.Equal(3, Heard());
        server.RunFor(TimeSpan.FromHours(1), TimeSpan.FromMinutes(1));
        Assert.Equal([0, 4], [Add(pest, ben), Heard()]);
    }

    [Fact]
    public void ListsHaveAnEndOnBothSides()
    {
        server.Catalogue.Edit("referrals", static file => file["maxTotalFriends"] = 2);
        server.Restart();
        var crowd = Crowd(54);
        var (ann, ben) = (crowd[0], crowd[1]);
        Assert.Equal((int)FriendsError.GENERIC, Add(ann, ann));
        Assert.Equal(
            (int)FriendsError.GENERIC, ann.Call<CanAddFriendsResponse>(FriendOps.Add, new { userIds = new[] { "nobody" } }).errorCode);

        Assert.Equal(0, Add(ann, crowd[2..52]));
        Assert.Equal((int)FriendsError.TOO_MANY_INVITES, Add(ann, crowd[52]));

        foreach (var friend in crowd[2..4])
            Add(friend, ann);
        Assert.Equal((int)FriendsError.TOO_MANY_FRIENDS, Add(crowd[4], ann));
        Assert.Equal((int)FriendsError.TOO_MANY_FRIENDS, Add(ben, ann));
        Assert.Equal(2, Friends(ann).Length);
    }

    [Fact]
    public void PagesOfFriendsJoinUp()
    {
        var crowd = Crowd(31);
        foreach (var friend in crowd[1..])
        {
            Add(friend, crowd[0]);
            Add(crowd[0], friend);
        }

        var first = crowd[0].Call<GetFriendsResponse>(FriendOps.GetPage);
        var second = crowd[0].Call<GetFriendsResponse>(FriendOps.GetPage, new { cursor = first.friendsCursor });
        Assert.Equal((25, 5, ""), (first.friends.Length, second.friends.Length, second.friendsCursor));
        Assert.Equal(Friends(crowd[0]).Order(), first.friends.Concat(second.friends).Select(static friend => friend.userId).Order());
    }

    [Fact]
    public void AHundredNewsAreKeptAndRequestsOutlastMessages()
    {
        var (ann, ben) = (server.NewRobot(), server.NewRobot());
        Add(ben, ann);
        server.Run(core =>
        {
            for (var i = 0; i < 120; i++)
                Server.Social.NotificationExtension.Notify(
                    core.Player(ann.Id), Server.Social.StoredNotifications.DirectMessage, new { i }, core.Player(ben.Id));
        });

        var news = News(ann);
        Assert.Equal((100, FriendOps.RequestReceived), (news.Length, news[0].code));
        ben.Call(NotificationCalls.Delete, new { ids = new[] { news[0].id, "x" } });
        Assert.Equal(100, News(ann).Length);
        ann.Call(NotificationCalls.Delete, new { ids = news.Select(static entry => entry.id) });
        Assert.Empty(News(ann));
    }
}
