using Harbinet.Club;
using Harbinet.Protocol.Social;
using Harbinet.Server.Clubs;
using Harbinet.Server.Support;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Support;
using static Harbinet.Sorvel.Clubs.ClubsConstants.NotificationCodes;

namespace Harbinet.Tests.Clubs;

public sealed class ClubTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AFoundedClubCostsItsTokensOnceAndKnowsItsOwner()
    {
        var ann = NewPlayer();
        var left = ann.Balances["tokens"] - server.Amount("clubs", "creationCost");
        var club = ann.FoundClub("The Trefoils", description: "<b>{0}</b>");

        Assert.Equal(("The Trefoils", "<b>{0}</b>", true), (club.displayName, club.description, club.open));
        Assert.Equal(
            ("owner", ann.Id, true), club.members.Select(static member => (member.role, member.userId, member.HasUserdata)).Single());
        Assert.Equal(new ClubLogoData(2, 1, 5), club.GetLogo<ClubLogoData>());
        Assert.Equal(left, ann.Balances["tokens"]);
        Assert.Equal((club.id, "The Trefoils", "owner"), (ann.Data["club.id"], ann.Data["club.name"], ann.Data["club.role"]));
        Assert.Equal(["CLUB_CREATE"], Lines(ann, club));

        Assert.Equal(ClubsError.ALREADY_HAVE_CLUB, Try(ann, ClubsCalls.Create, LocalClubs.ClubRequest("Another")));
        Assert.Equal(left, ann.Balances["tokens"]);
    }

    [Theory]
    [InlineData("ab", "", ClubsError.NAME_INVALID)]
    [InlineData("abcdefghijklmnopqrstu", "", ClubsError.NAME_INVALID)]
    [InlineData("the  TREFOILS", "", ClubsError.NAME_INVALID)]
    [InlineData("sliofert\u202E", "", ClubsError.NAME_INVALID)]
    [InlineData("two\nlines", "", ClubsError.NAME_INVALID)]
    [InlineData("Fine", "bell\a", ClubsError.DESCRIPTION_INVALID)]
    [InlineData("abcdefghijklmnopqrst", "", 0)]
    public void ANameIsShortPlainAndNobodyElses(string name, string description, int error)
    {
        NewPlayer().FoundClub("The Trefoils");
        Assert.Equal(error, Try(NewPlayer(), ClubsCalls.Create, LocalClubs.ClubRequest(name, description)));
    }

    [Fact]
    public void WhoCantPayOrHasntGotSoFarFoundsNothing()
    {
        var (poor, young) = (NewPlayer(), server.NewRobot());
        server.Run(core => core.Player(poor.Id).Wallet.Take("tokens", poor.Balances["tokens"], because: "test"));
        Assert.Equal(ClubsError.NOT_ENOUGH_CURRENCY, Try(poor, ClubsCalls.Create, LocalClubs.ClubRequest("Paupers")));
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, Try(young, ClubsCalls.Create, LocalClubs.ClubRequest("Beginners")));
    }

    [Fact]
    public void APrivateClubAnswersARequestAndBothHearOfIt()
    {
        var (ann, ben) = (NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Closed", open: false);

        Assert.Equal(0, Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id }));
        Assert.Equal("", ben.Data["club.id"]);
        Assert.Equal([ben.Id], ann.Pushes<ClubNotificationMessage>(JOIN_REQUEST).Select(static news => news.fromId));
        Assert.Equal(ClubsError.JOIN_REQUEST_ALREADY_ACTIVE, Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id }));
        Assert.Equal([ben.Id], Requests(ann));
        Assert.Empty(Requests(ben));

        Answer(ann, ben, accepted: false);
        Assert.Empty(Requests(ann));
        Assert.Equal(ClubsError.JOIN_REQUEST_NOT_FOUND, Answer(ann, ben, accepted: true));

        Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id });
        Assert.Equal(0, Answer(ann, ben, accepted: true));
        Assert.Equal((club.id, "member"), (ben.Data["club.id"], ben.Data["club.role"]));
        Assert.Single(ben.Pushes<ClubNotificationMessage>(ACCEPTED));
        Assert.Equal([JOIN], Kept(ann));
        Assert.Equal(["CLUB_CREATE", "CLUB_JOIN_REFUSE", "CLUB_JOIN_ACCEPT"], Lines(ben, club));
    }

    [Fact]
    public void WhoAsksAClubAndWithdrawsAgainAndAgainIsSoonHeardNoMore()
    {
        var (ann, pest) = (NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Closed", open: false);
        for (var i = 0; i < 20; i++)
        {
            Try(pest, ClubsCalls.JoinRequest, new { clubId = club.id });
            Try(pest, ClubsCalls.RemoveAllUserRequests);
        }

        Assert.Equal(3, ann.Pushes<ClubNotificationMessage>(JOIN_REQUEST).Count);
    }

    [Fact]
    public void ARequestIsForgottenAfterTwoDaysAndWhenItsPlayerIsInAClub()
    {
        var (ann, ben, cat) = (NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Closed", open: false);
        Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id });
        Try(cat, ClubsCalls.JoinRequest, new { clubId = club.id });
        cat.FoundClub("Her own");
        Assert.Equal([ben.Id], Requests(ann));
        server.Advance(TimeSpan.FromDays(2));
        Assert.Empty(Requests(ann));
        Assert.Equal(0, Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id }));
    }

    [Fact]
    public void OnlyOneOfTwoGetsTheLastPlaceAndTablesCountNotClaims()
    {
        server.Catalogue.Edit("clubs", static file => file["rules"]!["membersMax"] = 2);
        server.Restart();
        var (ann, ben, cat, young) = (NewPlayer(), NewPlayer(), NewPlayer(), NewPlayer(points: 29));
        var club = ann.FoundClub("Two seats", table: 3);

        Assert.Equal(ClubsError.NOT_ENOUGH_JOIN_SKILL, Try(young, ClubsCalls.JoinRequest, new { clubId = club.id, skill = 9 }));
        var (first, second) =
            (ben.Start(ClubsCalls.JoinRequest, new { clubId = club.id }), cat.Start(ClubsCalls.JoinRequest, new { clubId = club.id }));
        server.Pump();
        server.Pump();
        Assert.Equal([0, ClubsError.MAX_MEMBERS],
            new[] { first, second }.Select(static call => call.Answer<ClubsOperationResponse>().ErrorCode).Order());
    }

    [Fact]
    public void RolesSayWhoMayDoWhatToWhom()
    {
        var (ann, ben, cat, dan) = (NewPlayer(), NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Ranks");
        foreach (var robot in (Robot[])[ben, cat, dan])
            Try(robot, ClubsCalls.JoinRequest, new { clubId = club.id });

        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, On(ben, ClubsCalls.Kick, cat));
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, On(ben, ClubsCalls.Promote, ben));
        Assert.Equal(0, On(ann, ClubsCalls.Promote, ben));
        Assert.Equal("coleader", ben.Data["club.role"]);
        Assert.Equal(0, On(ann, ClubsCalls.Promote, cat));
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, On(ben, ClubsCalls.Kick, cat));
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, On(ben, ClubsCalls.Kick, ann));
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, On(ann, ClubsCalls.Kick, ann));

        Assert.Equal(0, On(ben, ClubsCalls.Kick, dan));
        Assert.Equal("", dan.Data["club.id"]);
        Assert.Equal([dan.Id], dan.Pushes<ClubNotificationMessage>(KICK).Select(static news => news.toId));
        Assert.Equal(0, Try(dan, ClubsCalls.JoinRequest, new { clubId = club.id }));
        Assert.Equal(0, On(ann, ClubsCalls.Ban, dan));
        Assert.Equal(ClubsError.BANNED_FROM_CLUB, Try(dan, ClubsCalls.JoinRequest, new { clubId = club.id }));
        Assert.Equal(0, On(ann, ClubsCalls.UnBan, dan));
        Assert.Equal(0, Try(dan, ClubsCalls.JoinRequest, new { clubId = club.id }));
    }

    [Fact]
    public void AColeaderWhoChangesTheClubWithoutEndCanStillBePutOut()
    {
        var (ann, ben) = (NewPlayer(), NewPlayer());
        Try(ben, ClubsCalls.JoinRequest, new { clubId = ann.FoundClub("Pests").id });
        Assert.Equal(0, On(ann, ClubsCalls.Promote, ben));
        for (var i = 0; i < 50; i++)
        {
            var message = new ClubUpdateData();
            message.SetDailyMessage($"{i}");
            Try(ben, ClubsCalls.Update, new { data = message });
        }

        Assert.Equal(0, On(ann, ClubsCalls.Kick, ben));
    }

    [Fact]
    public void AnOwnerHandsOverBeforeLeavingAndTheLastOneEndsTheClub()
    {
        var (ann, ben) = (NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Passing on");
        Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id });

        Assert.Equal(ClubsError.OWNER_CANNOT_LEAVE_THE_CLUB, Try(ann, ClubsCalls.Leave));
        Assert.Equal(0, Try(ann, ClubsCalls.ChangeOwner, new { newOwnerId = ben.Id }));
        Assert.Equal(("member", "owner"), (ann.Data["club.role"], ben.Data["club.role"]));
        Assert.Equal(0, Try(ann, ClubsCalls.Leave));
        Assert.Equal([CHANGE_OWNER, PROMOTE], Kept(ben));
        Assert.Single(ben.Pushes<ClubNotificationMessage>(LEAVE));
        Assert.Throws<InvalidOperationException>(() => Lines(ann, club));

        Assert.Equal(0, Try(ben, ClubsCalls.Leave));
        Assert.Empty(Kept(ben));
        Assert.Equal(ClubsError.CLUB_IS_DEAD, Try(ann, ClubsCalls.JoinRequest, new { clubId = club.id }));
        ann.FoundClub("passing ON");
    }

    [Fact]
    public void WhoComesAndGoesWipesNeitherTheChatNorTheOwnersNews()
    {
        var (ann, ben, friend) = (NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Open house");
        Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id });
        ben.Call(ChatSendMessageRequest.Call, new ChatSendMessageRequest
        {
            channelId = club.id, channelType = ChannelKind.Group, messageType = "textual",
            messageContent = Foundation.RecordJson.Write(new { message = "Hello" }),
        });
        friend.Call(Sorvel.Friends.FriendOps.Add, new { userIds = new[] { ann.Id } });

        for (var stranger = 0; stranger < 40; stranger++)
        {
            var robot = NewPlayer();
            for (var visit = 0; visit < 6; visit++)
            {
                Try(robot, ClubsCalls.JoinRequest, new { clubId = club.id });
                Try(robot, ClubsCalls.Leave);
            }
        }

        Assert.Contains(Sorvel.Friends.FriendOps.RequestReceived, Kept(ann));
        Assert.Equal(1, Kept(ann).Count(static code => code == JOIN));
        var lines = server.Run(core => core.Database.Query<string>($"select json from channel_messages where channel = {$"3.{club.id}"}"));
        Assert.Contains(lines, static line => line.Contains("Hello"));
        Assert.InRange(lines.Count, 100, 201);
    }

    [Fact]
    public void WithAnErasedOwnerTheLongestServingInherits()
    {
        var (ann, ben, cat) = (NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Heirs");
        foreach (var robot in (Robot[])[ben, cat])
        {
            server.Advance(TimeSpan.FromHours(1));
            Try(robot, ClubsCalls.JoinRequest, new { clubId = club.id });
        }

        On(ann, ClubsCalls.Promote, cat);
        server.Run(core => core.Raise(new AccountErasing(core.Player(ann.Id))));
        server.Run(core => Assert.Equal([(ben.Id, "member"), (cat.Id, "owner")],
            core.Feature<ClubRegister>().MembersOf(club.id).Select(static member => (member.Account, member.Role))));
    }

    [Fact]
    public void AnEditKeepsWhatIsntNamedAndClaimsNothing()
    {
        var (ann, ben, cat) = (NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Editors", open: false, table: 3);
        Try(ben, ClubsCalls.JoinRequest, new { clubId = club.id });
        Answer(ann, ben, accepted: true);
        On(ann, ClubsCalls.Promote, ben);

        var message = new ClubUpdateData();
        message.SetDailyMessage("Good\nmorning {0}");
        Assert.Equal(0, Try(ben, ClubsCalls.Update, new { data = message }));
        message.SetOpen(true);
        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, Try(ben, ClubsCalls.Update, new { data = message }));

        var boast = new ClubUpdateData();
        boast.SetLogo(new ClubLogoData(11, 5, 23, league: 4));
        boast.SetCustomData(new ZivazoClubCustomData { xrStars = 99 });
        Assert.Equal(0, Try(ann, ClubsCalls.Update, new { data = boast }));
        boast.SetLogo(new ClubLogoData(12, 0, 0));
        Assert.Equal(ClubsError.GENERIC, Try(ann, ClubsCalls.Update, new { data = boast }));

        var seen = Get(ben, club.id)!;
        Assert.Equal((false, 3, "Good\nmorning {0}"), (seen.open, seen.joinSkillMin, seen.dailyMessage));
        Assert.Equal(new ClubLogoData(11, 5, 23, league: 0), seen.GetLogo<ClubLogoData>());
        Assert.Equal(0, seen.GetCustomData<ZivazoClubCustomData>()!.xrStars);
        Assert.NotEqual("", seen.GetCustomData<ZivazoClubCustomData>()!.messageWrittenDate);
        Assert.Equal("", Get(cat, club.id)!.dailyMessage);
    }

    /// <summary>Games send the description along with whatever else was changed.</summary>
    [Theory]
    [InlineData("We play", 0)]
    [InlineData("We shout", ClubsError.NOT_HAVE_PERMISSIONS)]
    public void AnOwnerWhoMayNotWriteInChatsChangesAllButTheDescription(string description, int error)
    {
        var ann = NewPlayer();
        ann.FoundClub("Quiet");
        var data = new ClubUpdateData();
        data.SetDescription("We play");
        Assert.Equal(0, Try(ann, ClubsCalls.Update, new { data }));

        server.Run(core => core.Feature<Bans>().Begin(core.Player(ann.Id), BanType.Chat, time: null));
        data.SetDescription(description);
        data.SetOpen(false);
        Assert.Equal(error, Try(ann, ClubsCalls.Update, new { data }));
    }

    [Fact]
    public void TheClubWithJustTheNameThatIsSearchedComesFirst()
    {
        NewPlayer().FoundClub("Morning Star");
        NewPlayer().FoundClub("Star");
        Assert.Equal(["Star", "Morning Star"], NewPlayer().Call<ClubsSearchResponse>(ClubsCalls.Search, new { key = "star" })
            .result.clubs.Select(static found => found.displayName));
    }

    [Fact]
    public void ClubsAreFoundByAPieceOfTheirNameAndRecommendedToFriendsOnly()
    {
        var (ann, ben, cat) = (NewPlayer(), NewPlayer(), NewPlayer());
        var club = ann.FoundClub("Les Étoiles", open: false);
        cat.FoundClub("Morning Star");

        foreach (var key in (string[])["éTO", "les  etoiles"])
            Assert.Equal(
                [club.id], ben.Call<ClubsSearchResponse>(ClubsCalls.Search, new { key }).result.clubs.Select(static found => found.id));
        Assert.Equal(["Morning Star", "Les Étoiles"],
            ben.Call<ClubsGetSuggeestedResponse>(ClubsCalls.GetSuggested).clubs.Select(static found => found.displayName));

        Assert.Equal(ClubsError.NOT_HAVE_PERMISSIONS, Try(ann, ClubsCalls.Share, new { friendId = ben.Id }));
        server.Befriend(ann.Id, ben.Id);
        Assert.Equal(ClubsError.SHARE_NOT_FOUND, Try(ben, ClubsCalls.AcceptShare, new { clubId = club.id }));
        Assert.Equal(0, Try(ann, ClubsCalls.Share, new { friendId = ben.Id }));
        Assert.Equal(ClubsError.SHARE_ALREADY_SENT, Try(ann, ClubsCalls.Share, new { friendId = ben.Id }));
        Assert.Equal([SHARE], Kept(ben));
        Assert.Equal(0, Try(ben, ClubsCalls.AcceptShare, new { clubId = club.id }));
        Assert.Equal([ben.Id], Requests(ann));
        Answer(ann, ben, accepted: true);
        Assert.Empty(Kept(ben));
    }

    [Fact]
    public void AClubThatHasEndedIsRecommendedNoLonger()
    {
        var (ann, ben) = (NewPlayer(), NewPlayer());
        ann.FoundClub("Soon Gone");
        server.Befriend(ann.Id, ben.Id);
        Assert.Equal(0, Try(ann, ClubsCalls.Share, new { friendId = ben.Id }));
        server.Advance(TimeSpan.FromDays(4));
        Assert.Equal(0, Try(ann, ClubsCalls.Leave));
        Assert.Empty(Kept(ben));
    }

    /// <returns>The error's code, or 0.</returns>
    static int Try(Robot robot, string call, object? request = null)
    {
        var answer = robot.Call<ClubsOperationResponse>(call, request);
        Assert.Equal(answer.ErrorCode == 0, answer.OperationCompleted);
        return answer.ErrorCode;
    }

    static int On(Robot robot, string call, Robot other) => Try(robot, call, new { userId = other.Id });

    static int Answer(Robot robot, Robot other, bool accepted) => Try(robot, ClubsCalls.JoinResponse, new { userId = other.Id, accepted });

    static ClubData? Get(Robot robot, string id) => robot.Call<ClubsGetClubByIdResponse>(ClubsCalls.GetClubById, new { clubId = id }).club;

    static string[] Requests(Robot robot) =>
        [.. robot.Call<ClubsGetClubJoinRequestPendingResponse>(ClubsCalls.GetClubRequests)
            .requests.Select(static request => request.userId)];

    static int[] Kept(Robot robot) =>
        [.. robot.Call<NotificationList>(NotificationCalls.List, new { limit = 100 }).notifications.Select(static news => news.code)];

    static string[] Lines(Robot robot, ClubData club) =>
    [
        .. robot.Call<ChannelMessageList>(ChannelOps.List, new { channelId = $"3.{club.id}", limit = 50, forward = true }).messages
            .Select(static message => Foundation.RecordJson.Read<ChatMessage>(message.content))
            .Select(static message => Foundation.RecordJson.Read<ClubChatMessageSystemContent>(message.content).systemMessageType),
    ];

    Robot NewPlayer(long points = 60) => server.NewClubRobot(points: points);
}
