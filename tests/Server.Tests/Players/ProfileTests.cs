using System.Text.Json.Nodes;
using Harbinet.Avatars;
using Harbinet.Emoji;
using Harbinet.Players;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Players;

public sealed class ProfileTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    static int Rename(Robot robot, string name) =>
        robot.Call<UserName_ChangeUserNameResponse>("UserName_ChangeUserName", new { name }).code;

    static List<SearchUserData> Profiles(Robot robot, params string[] userIds) =>
        robot.Call<GetUserProfilesEventDataOutput>("User_GetUsersProfiles", new { userIds, withExtraData = true }).users;

    static string[] Arrange(Robot robot, params EmojiData[] changes) =>
        [.. robot.Call<UpdateEmojiCollectionResponse>("Emoji_UpdatePlayerEmoji", new { emojiCollection = changes })
            .collection!.emoji.Select(static entry => entry.ID)];

    [Theory]
    [InlineData("Zoé \"l'as\" <b>", true)]
    [InlineData("👨‍👩‍👧‍👦 and 18 more letters", true)]
    [InlineData("Nia \U0001F3F4\U000E0067\U000E0062\U000E0077\U000E006C\U000E0073\U000E007F", true)]
    [InlineData("Nia\U000E0067", false)]
    [InlineData("abcdefghijklmnopqrstuvwxy", false)]
    [InlineData("  ", false)]
    [InlineData("\u200D", false)]
    [InlineData("two\nlines", false)]
    [InlineData("turn\u202Eed", false)]
    [InlineData("\u3164", false)]
    [InlineData("\u2800 \uFFA0", false)]
    [InlineData("a\u0301\u0302\u0303\u0304\u0305\u0306\u0307\u0308", false)]
    [InlineData("Nguye\u0302\u0303n 1\uFE0F\u20E3 김", true)]
    [InlineData("$GUEST$ 1", false)]
    [InlineData("a $guest$", false)]
    public void ANameIsTakenAsItStandsOrNotAtAll(string name, bool isAccepted)
    {
        var (robot, other) = (server.NewRobot(), server.NewRobot());
        var born = robot.Data["name"];

        Assert.Equal(isAccepted, Rename(robot, name) == 200);

        Assert.Equal(isAccepted ? name : born, Profiles(other, robot.Id).Single().UserData["displayName"]);
        Assert.Equal(isAccepted ? name : born, robot.Data["name"]);
        Assert.Equal(200, Rename(robot, born));
    }

    [Fact]
    public void ManyProfilesComeWholeAndInTheOrderInWhichTheyWereAskedFor()
    {
        string[] ids = [.. Enumerable.Range(0, 60).Select(_ => server.NewRobot().Id)];
        Assert.Equal(ids, Profiles(server.NewRobot(), [.. ids[..55], "nobody", ids[3], .. ids[55..]]).Select(static user => user.userId));
    }

    [Fact]
    public void StatisticsGrowWithEachMatchAndTheMonthBeginsAnewEvenForWhoStaysAway()
    {
        var (robot, other) = (server.NewPlayer(coins: 1000), server.NewRobot());
        server.Play(robot, "ZIVAZO_1");
        server.Play(robot, "COINCHE_1", MatchResult.Lost);
        server.Play(robot, "COINCHE_1", MatchResult.Unfinished);
        var regular = server.NewPlayer(coins: 1000);
        server.Play(regular, "ZIVAZO_1");
        string[] counters = ["matchesPlayed", "matchesWon", "winZivazo", "playCoinche", "gLost"];
        foreach (var half in (string[])["total", "monthly"])
            Assert.Equal(["3", "1", "1", "2", "1"], counters.Select(counter => robot.Data[$"stat.{half}.{counter}"]));
        Assert.Equal("1100", robot.Data["stat.total.maxCoins"]);

        robot.Leave();
        server.Advance(TimeSpan.FromDays(25));
        var seen = RecordJson.ParseMap(Profiles(other, robot.Id, "nobody").Single().userData);
        Assert.Equal(
            (3L, 0L, "1"), (seen["user.stat.total.matchesPlayed"], seen["user.stat.monthly.matchesPlayed"], seen["acct.deviceId"]));

        server.RunUntil(() => regular.Data["stat.monthly.matchesPlayed"] == "0");

        robot.ComeBack();
        server.RunUntil(() => robot.IsConnected && robot.Data["stat.monthly.matchesPlayed"] == "0");
        Assert.Equal("3", robot.Data["stat.total.matchesPlayed"]);
    }

    /// <summary>Else the profile of a player who has left a match could name a mode that they have never played.</summary>
    [Fact]
    public void AMatchAndItsModeAreCountedAndTakenBackTogether()
    {
        using var strangers = new LocalServer(static it => it.Settings.stakesWonOnTrustPerDay = 1);
        var robot = strangers.NewPlayer(coins: 5000, unlockPoints: 3);
        robot.StartMatch("COINCHE_2", "left");
        Assert.Equal(("1", "1"), Counted());
        strangers.Play(robot, "COINCHE_2", multiplier: 3);
        Assert.Equal(("2", "2"), Counted());

        // It would win more than the day allows.
        strangers.Play(robot, "COINCHE_2", multiplier: 3);
        Assert.Equal(("2", "2"), Counted());

        (string, string) Counted() => (robot.Data["stat.total.matchesPlayed"], robot.Data["stat.monthly.playCoinche"]);
    }

    /// <summary>Else the month's page would say that more matches were won than played.</summary>
    [Fact]
    public void AMatchThatIsWonAfterTheMonthsEndWasPlayedInTheNewMonthToo()
    {
        using var midnight = new LocalServer(start: new DateTime(2027, 3, 31, 23, 59, 0, DateTimeKind.Utc));
        var robot = midnight.NewPlayer(coins: 1000);
        midnight.Play(robot, "COINCHE_1");
        string[] counters = ["total.matchesPlayed", "monthly.matchesPlayed", "monthly.playCoinche", "monthly.matchesWon"];
        Assert.Equal(["1", "1", "1", "1"], counters.Select(counter => robot.Data[$"stat.{counter}"]));
    }

    [Fact]
    public void TheDivisionRisesAsFarAsTheCoinsReachAndFallsOneAtATime()
    {
        var robot = server.NewRobot();
        foreach (var (change, division) in new[] { (6000, "4"), (-2000, "4"), (-3900, "3"), (-1, "2"), (-1, "1"), (-1, "1") })
        {
            server.Run(core =>
            {
                var wallet = core.Player(robot.Id).Wallet;
                if (change > 0)
                    wallet.Add("coins", change, "test");
                else
                    wallet.Take("coins", -change, "test");
            });
            server.RunFor(TimeSpan.FromSeconds(1));
            Assert.Equal(division, robot.Data["division"]);
        }
    }

    [Fact]
    public void SearchFindsPiecesOfNamesWithoutTheirCapitalsAndAccentsAndTakesNothingForAPattern()
    {
        var (seeker, zoe, eloise, odd) = (server.NewRobot(), server.NewRobot(), server.NewRobot(), server.NewRobot());
        Rename(zoe, "Zoé Martin");
        Rename(eloise, "Éloïse Łoß");
        Rename(odd, "100% 'sure'");
        foreach (var (searchTerm, found) in new[]
        {
            ("ZOÉ", zoe), ("mart", zoe), ("Éloïse Łoß", eloise), ("eloise loss", eloise), ("E\u0301LOI", eloise), ("\u0301", null),
            ("%", odd), ("'", odd), (odd.Id, odd), ("_", null), (" ", null),
        })
            Assert.Equal(found?.Id,
                seeker.Call<SearchPlayerResponse>("Friends_SearchUsers", new { searchTerm, limit = 50 }).userIds.SingleOrDefault()?.userId);
    }

    [Fact]
    public void WhoeverIsCalledJustWhatIsSearchedComesBeforeTheManyWhoAreCalledAlike()
    {
        Robot[] robots =
            [.. Enumerable.Range(0, 5).Select(_ => server.NewRobot()).OrderBy(static robot => robot.Id, StringComparer.Ordinal)];
        Array.ForEach(robots[..3], static robot => Rename(robot, "Alan"));
        Array.ForEach(robots[3..], static robot => Rename(robot, "Ál"));
        var first = Search("");
        Assert.Equal([robots[3].Id, robots[4].Id, robots[0].Id], first.userIds.Select(static player => player.userId));
        Assert.Equal([robots[1].Id, robots[2].Id], Search(first.cursor).userIds.Select(static player => player.userId));

        SearchPlayerResponse Search(string cursor) =>
            robots[0].Call<SearchPlayerResponse>("Friends_SearchUsers", new { searchTerm = "al", limit = 3, cursor });
    }

    [Fact]
    public void AnAvatarMustBeOwnedAndAnAchievementBringsOne()
    {
        var robot = server.NewPlayer(coins: 1000);
        Assert.Equal(CallFailure.Forbidden, robot.Try(Avatars_ChangeAvatarRequest.Call, new { avatarId = "woollen-hat" }).Failure?.status);

        for (var i = 0; i < 3; i++)
            server.Play(robot, "ZIVAZO_1");
        robot.Call(Avatars_ChangeAvatarRequest.Call, new { avatarId = "woollen-hat" });

        Assert.Equal("woollen-hat", robot.Data["avatarId"]);
        Assert.Contains(robot.Call<GetPlayerAvatarsResponse>(GetPlayerAvatarsRequest.Call).avatars!,
            static avatar => avatar.avatarId == "avatar.woollen-hat");
    }

    [Fact]
    public void EmojiChangesMayBeRepeatedAndNeverLoseOrInventOne()
    {
        var robot = server.NewRobot();
        var born = Arrange(robot);
        // Two swaps in a row, as the game sends them: each emoji that has moved, with its latest place.
        EmojiData[] changes = [new("sun_200", 1), new("fox_209", 0), new("sun_201", 9)];

        var arranged = Arrange(robot, changes);

        Assert.Equal(("fox_209", "sun_200", "sun_201"), (arranged[0], arranged[1], arranged[9]));
        Assert.Equal(arranged, Arrange(robot, changes));
        Assert.Equal(arranged, Arrange(robot, new("cat_223", 0), new("sun_200", -1), new("sun_200", 999)));
        Assert.Equal(born.Order(), Arrange(robot, new("sun_202", 5), new("sun_203", 5)).Order());
    }

    [Fact]
    public void AnEmojiThatLeavesTheCatalogueTakesNoPlaceAndIsStillThePlayersWhenItComesBack()
    {
        var robot = server.NewRobot();
        var before = Arrange(robot, new EmojiData("sun_203", 0));
        JsonNode? left = null;
        Change(emoji => emoji.Remove(left = emoji.Single(static entry => (int)entry!["_id"]! == 203)));
        Assert.Equal(before[1..], Arrange(robot));

        Arrange(robot, new EmojiData("sun_201", 0));
        left!["free"] = false;
        Change(emoji => emoji.Add(left));
        Assert.Contains("sun_203", Arrange(robot));

        void Change(Action<JsonArray> change)
        {
            server.Catalogue.Edit("emoji", file => change(file["emoji"]!.AsArray()));
            server.Restart();
        }
    }

    [Fact]
    public void BothSidesOfAnInvitationArePaidOnceHoweverOftenTheyAsk()
    {
        var (inviter, invited, rival) = (server.NewRobot(), server.NewRobot(), server.NewRobot());
        bool Accept(string referrerId) =>
            invited.Call<Referral_AcceptEventDataOutput>("Referral_Accept", new { referrerId }).ReferralAccepted;
        void Claim(Robot robot, params string[] referrees) => robot.Call("Referral_Reward", new { referrees });

        Claim(invited);
        Assert.Equal([false, false, true, true, false],
            [Accept(invited.Id), Accept("nobody"), Accept(inviter.Id), Accept(inviter.Id), Accept(rival.Id)]);
        Assert.Equal([invited.Id], inviter.Call<Referral_QueryEventDataOutput>("Referral_Query").Referrees);
        // An altered game could name anybody as its inviter, so it takes both.
        Assert.False(AreFriends());
        for (var i = 0; i < 2; i++)
        {
            Claim(rival, invited.Id);
            Claim(invited);
            Claim(inviter, invited.Id, invited.Id, rival.Id);
        }

        Assert.Equal((server.Amount("referrals", "referrer", "value"), server.Amount("referrals", "referree", "value"), 0),
            (inviter.Coins, invited.Coins, rival.Coins));
        Assert.True(AreFriends());
        Assert.False(Accept(inviter.Id));
        Assert.False(inviter.Call<Referral_QueryEventDataOutput>("Referral_Query").NeedsRewarding);

        bool AreFriends() => server.Run(core => core.Feature<Harbinet.Server.Social.Friendships>().AreFriends(inviter.Id, invited.Id));
    }

    [Fact]
    public void APlayerIsReportedOnceADay()
    {
        var (robot, other) = (server.NewRobot(), server.NewRobot());
        string Report(string reportedId, string reason = "Game_Suspect") =>
            robot.Call<ReportResponse>("Ban_ReportUser", new { reportedId, reason }).ReasonLocId;

        Assert.Equal(
            ["report_not_possible", "report_not_possible", "report_not_possible", "", "report_already_sent"],
            [Report(robot.Id), Report("nobody"), Report(other.Id, "1"), Report(other.Id), Report(other.Id)]);
    }

    [Fact]
    public void OnlyTheOwnDevicesAccountsAreTold()
    {
        var (robot, earlier, stranger) = (server.NewRobot(), server.NewRobot(), server.NewRobot());
        foreach (var (player, id) in new[] { (earlier, "tablet"), (robot, "tablet"), (stranger, "phone") })
            player.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id, platform = "Standalone" } });

        var told = Assert.Single((List<object?>)robot.Call("GetHBIDPlayers", new { deviceId = "tablet" })["players"]!);

        Assert.Equal(earlier.Id, ((Dictionary<string, object?>)told!)["id"]);
        Assert.Equal("notYourDevice", stranger.Try("GetHBIDPlayers", new { deviceId = "tablet" }).Refusal);
    }

    [Fact]
    public void APlayerLeavesWithTheLastSocketAndHearsTheOwnStatus()
    {
        var (watcher, first) = (server.NewRobot(), server.NewRobot());
        var second = server.NewRobot(secret: first.Secret);
        first.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        Assert.Equal(
            "Ready", watcher.Call<FollowedStatus>(PresenceOps.Follow, new FollowRequest([first.Id, "nobody"])).Presences.Single().Status);

        second.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        foreach (var leaving in (Robot[])[second, first])
        {
            leaving.Leave();
            server.RunFor(TimeSpan.FromSeconds(1));
        }

        Assert.Equal(["Playing", "Ready", "left"], Heard(watcher));
        Assert.Equal(["Playing"], Heard(second));
        Assert.NotNull(watcher.Try(PresenceOps.Publish, new StatusUpdate("<b>Away")).Failure);

        static IEnumerable<string> Heard(Robot robot) => robot.History!.Where(static message => message.Name == PresenceOps.Changed)
            .Select(static message => RecordJson.Read<StatusPresenceEvent>(message.Payload).joins.SingleOrDefault()?.Status ?? "left");
    }
}
