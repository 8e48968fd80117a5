using Harbinet.Club;
using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Server.Support;
using Harbinet.Support;

namespace Harbinet.Tests.Matches;

public sealed class FindingTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    MatchRobot[] Players(int count, string table = "ZIVAZO_1") => [.. Enumerable.Range(0, count).Select(_ =>
    {
        var player = server.NewMatchRobot(table);
        player.ThinkTime = null;
        return player;
    })];

    void Wait(double seconds) => server.RunFor(TimeSpan.FromSeconds(seconds));

    static RobotCall Seek(MatchRobot player, bool byTicket) => byTicket ? player.AddTicket() : player.Search();

    static int Humans(MatchRobot player) => player.Seats.Count(seat => seat != "");

    [Theory]
    [InlineData("+properties.league:>=3 +properties.league:<=3", 2)]
    [InlineData("+properties.league:>3", null)]
    [InlineData("+properties.league:>=-2^2 properties.league:3^7 properties.league:<3^5", 9)]
    [InlineData("+label.properties.code:A_1 -properties.missing:x", 1)]
    [InlineData("+properties.missing:x", null)]
    [InlineData("-properties.blocked:/.*u2.*/", null)]
    [InlineData("-properties.blocked:/.*u3.*/", 0)]
    [InlineData("*", 0)]
    public void QueriesRateAPlayer(string query, int? rating) => Assert.Equal(rating, new MatchQuery(query)
        .Rate(new() { texts = new() { ["code"] = "A_1", ["blocked"] = "u1 u2" }, numbers = new() { ["league"] = 3 } }));

    /// <summary>Each is looked for in what 64 others tell, while everybody waits.</summary>
    [Theory]
    [InlineData(2, 64, true)]
    [InlineData(3, 1, false)]
    [InlineData(1, 65, false)]
    public void AQueryLooksForFewPiecesOfText(int pieces, int length, bool isTaken)
    {
        var query = string.Join(' ', Enumerable.Range(0, pieces).Select(piece => $"-properties.{piece}:/.*{new string('x', length)}.*/"));
        Assert.Equal(isTaken, Record.Exception(() => new MatchQuery(query)) is null);
    }

    [Theory]
    [InlineData(true, 4, 1, 0)]
    [InlineData(true, 3, 0, 5)]
    [InlineData(false, 4, 1, 0)]
    [InlineData(false, 2, 1, 6)]
    [InlineData(false, 2, 0, 0)]
    [InlineData(false, 1, 0, 0)]
    [InlineData(false, 1, 1, 6)]
    public void AMatchBeginsWhenItIsFullOrNobodyElseComes(bool byTicket, int seekers, int bystanders, int seconds)
    {
        var (players, start) = (Players(seekers + bystanders)[..seekers], server.Now);
        Array.ForEach(players, player => Seek(player, byTicket));
        server.RunUntil(() => players.All(player => player.Course is not null));
        Assert.InRange((server.Now - start).TotalSeconds, seconds, seconds + 0.5);
        Assert.All(players, player => Assert.Equal(players[0].Seats, player.Seats));
        Assert.Equal(seekers, Humans(players[0]));
        Assert.Equal(seekers > 1 ? 1 : 0, server.Run(core => core.Feature<LiveMatches>().Count));
    }

    /// <summary>
    /// Friends choose a table one after the other. The other game is left open on the club's page, which looks after the chest by itself.
    /// </summary>
    [Theory]
    [InlineData("Ready", 540, 15)]
    [InlineData("Ready", 660, 6)]
    [InlineData("Ready", 0, 15, "a club mate")]
    [InlineData("Ready", 0, 6, "a club mate in a crowd")]
    [InlineData("Ready", 0, 6, "a beginner")]
    [InlineData("Ready", 0, 6, "somebody without a coupon")]
    [InlineData("Ready", 0, 6, "somebody who may not play with others")]
    [InlineData("Ready", 0, 15, "somebody without coins")]
    [InlineData("Ready", 0, 15, "a rival at the super table")]
    [InlineData("Ready", 0, 6, "somebody too rich for the super table")]
    [InlineData("Offline", 0, 15)]
    [InlineData("Offline", 150, 6)]
    [InlineData("Playing", 0, 6)]
    [InlineData("Ready", 0, 6, "somebody who plays on another device by now")]
    public void WhoeverCouldComeIsWaitedFor(string status, int secondsAgo, int seconds, string other = "a friend")
    {
        var players = other == "somebody without a coupon" ? [.. Players(1, "ADVENTURE_ZIVAZO"), .. Players(1)]
            : Players(2, other == "a beginner" ? "ZIVAZO_2"
                : other.EndsWith("the super table", StringComparison.Ordinal) ? "SUPER_ZIVAZO_1"
                : "ZIVAZO_1");
        server.Run(core => core.Player(players[0].Robot.Id).Data.Set("tableUnlockPoints", 10));
        if (other.StartsWith("a club mate", StringComparison.Ordinal))
            server.Run(core => Array.ForEach(players, player => core.Player(player.Robot.Id).Data.Set("club.id", "one")));
        if (other == "somebody without coins")
            server.Run(core => core.Player(players[1].Robot.Id).Wallet.Take("coins", players[1].Robot.Coins, because: "test"));
        if (other == "somebody too rich for the super table")
            server.Give(players[1].Robot.Id, "coins", 8000);
        if (other == "a club mate in a crowd")
            Players(98);
        if (other == "somebody who may not play with others")
            server.Run(core => core.Feature<Bans>().Begin(core.Player(players[1].Robot.Id), BanType.PlayWithFriend, time: null));
        players[1].Robot.Call(PresenceOps.Publish, new StatusUpdate(status));
        if (other == "somebody who plays on another device by now")
            server.NewRobot(secret: players[1].Robot.Secret).Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        for (var left = secondsAgo; left > 0; left -= 60)
        {
            players[1].Robot.Call(ClubChestContributionRequest.Call);
            Wait(Math.Min(left, 60));
        }

        var start = server.Now;
        players[0].Search();
        server.RunUntil(() => players[0].Course is not null);
        Assert.InRange((server.Now - start).TotalSeconds, seconds, seconds + 0.5);
    }

    /// <summary>Friends on a server of their own found a club, and go on playing together.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(98, 1)]
    public void ClubMatesAreKeptApartInACrowdOnly(int others, int humans)
    {
        var players = Players(2);
        Players(others);
        server.Run(core => Array.ForEach(players, player => core.Player(player.Robot.Id).Data.Set("club.id", "one")));
        foreach (var player in players)
        {
            player.Demands = "-properties.club.id:one";
            player.Search();
        }

        Wait(7);
        Assert.Equal(humans, Humans(players[0]));
    }

    [Theory]
    [InlineData(5.8)]
    [InlineData(10)]
    public void WhoeverChoosesTheTableLaterStillMeetsTheFirst(double seconds)
    {
        var players = Players(2);
        players[1].Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        players[0].Search();
        Wait(seconds);
        players[1].Search();
        Wait(1);
        Assert.Equal([2, 2], players.Select(Humans));
    }

    /// <summary>The only other player who is free chooses a table; a third one is in the middle of a match.</summary>
    [Theory]
    [InlineData("ZIVAZO_1", 2)]
    [InlineData("COINCHE_1", 1)]
    public void OnceNobodyElseCouldComeTheMatchBegins(string table, int humans)
    {
        MatchRobot[] players = [.. Players(2), .. Players(1, table)];
        foreach (var (player, status) in players.Zip(["Ready", "Playing", "Ready"]))
            player.Robot.Call(PresenceOps.Publish, new StatusUpdate(status));
        players[0].Search();
        Wait(8);
        players[2].Search();
        Wait(1.5);
        Assert.Equal(humans, Humans(players[0]));
    }

    /// <summary>Four friends play two against two. Nobody waits for two who invite nobody.</summary>
    [Theory]
    [InlineData(5, 4)]
    [InlineData(7, 2)]
    public void WhoeverHasAPartnerWaitsWhileSomebodyElseInvitesOne(double seconds, int humans)
    {
        var players = Players(4);
        Array.ForEach(players, player => player.Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready")));
        server.Befriend([.. players.Select(player => player.Robot.Id)]);
        players[1].AcceptsChallenges = true;
        players[0].Challenge(players[1].Robot.Id);
        Wait(seconds);
        players[2].Challenge(players[3].Robot.Id);
        Wait(5);
        players[3].Robot.Call(MatchOps.JoinParty, players[2].Party);
        players[3].Robot.Call(ChallengeCalls.Accept, players[2].Party);
        Wait(7);
        Assert.All(players, player => Assert.Equal(humans, Humans(player)));
        Assert.Equal(2, Math.Abs(players[0].Seat - players[1].Seat));
    }

    [Fact]
    public void AFriendIsFoundAmongFullerTables()
    {
        var players = Players(4);
        server.Befriend(players[0].Robot.Id, players[3].Robot.Id);
        players[0].Claims["isParty"] = "true";
        players[1].Demands = players[2].Demands = "-properties.isParty:true";
        foreach (var player in players)
        {
            player.Search();
            Wait(0.5);
        }

        Wait(7);
        Assert.Equal(players[0].Seats, players[3].Seats);
        Assert.Equal([2, 2, 2, 2], players.Select(Humans));
    }

    [Fact]
    public void FriendsWhoMeetAtATableArePartners()
    {
        for (var table = 0; table < 6; table++)
        {
            var players = Players(4);
            server.Befriend(players[0].Robot.Id, players[3].Robot.Id);
            Array.ForEach(players, static player => player.Search());
            server.RunUntil(() => players.All(static player => player.Course is not null));
            Assert.Equal(2, Math.Abs(players[0].Seat - players[3].Seat));
        }
    }

    [Fact]
    public void AnInvitedFriendWhoseLineIsSlowIsWaitedFor()
    {
        var (host, friend) = (Players(1)[0], Players(1)[0]);
        var party = host.Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 });
        friend.Robot.Call(MatchOps.JoinParty, party);
        host.Search(friend.Robot.Id);
        Wait(12);
        friend.Join(host.MatchId!);
        Wait(0.5);
        Assert.Equal([2, 2], new[] { host, friend }.Select(Humans));
    }

    /// <summary>The seat of an invited friend whose line has gone is kept.</summary>
    [Fact]
    public void NobodyElseIsWaitedForWhereNoSeatIsLeft()
    {
        var players = Players(5);
        var (host, friend) = (players[1], players[2]);
        players[4].Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        players[0].Search();
        friend.Robot.Call(
            MatchOps.JoinParty, host.Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 }));
        host.Search(friend.Robot.Id);
        players[3].Search();
        Wait(0.5);
        friend.Robot.Leave();
        Wait(6);
        Assert.Equal(3, Humans(host));
    }

    [Theory]
    [InlineData(true, "another table")]
    [InlineData(true, "blocked")]
    [InlineData(true, "a false league")]
    [InlineData(true, "gone")]
    [InlineData(true, "given up")]
    [InlineData(false, "another table")]
    [InlineData(false, "blocked")]
    [InlineData(false, "a false league")]
    [InlineData(false, "gone")]
    [InlineData(false, "given up")]
    public void WhoeverDoesNotFitIsLeftOut(bool byTicket, string why)
    {
        var (misfit, others) = (Players(1, why == "another table" ? "ZIVAZO_2" : "ZIVAZO_1")[0], Players(2));
        foreach (var other in why == "blocked" ? others : [])
            other.Claims[MatchProperty.BlockedUsers] = misfit.Robot.Id;
        if (why == "a false league")
        {
            server.Run(core => core.Player(misfit.Robot.Id).Data.Set("league", 5));
            misfit.Claims["league"] = "0";
            Array.ForEach(others, other => other.Demands = "+properties.league:0");
        }

        var search = Seek(misfit, byTicket);
        Wait(1);
        if (why == "gone")
            misfit.Robot.Leave();
        else if (why == "given up")
            _ = byTicket ? misfit.Robot.Start(MatchOps.RemoveTicket, search.Answer<MatchmakerTicket>()) : misfit.Leave();
        Array.ForEach(others, other => Seek(other, byTicket));
        Wait(7);
        Assert.All(others, other => Assert.Equal((2, false), (Humans(other), other.Seats.Contains(misfit.Robot.Id))));
    }

    [Fact]
    public void ATicketForFourWaitsWhileOthersPlayWithComputers()
    {
        var players = Players(3);
        players[0].AddTicket(least: 4);
        players[1].AddTicket();
        players[2].AddTicket();
        Wait(6);
        Assert.Equal([0, 2, 2], players.Select(Humans));
    }

    [Fact]
    public void OthersAreShownAsTheServerKnowsThem()
    {
        var players = Players(2);
        (players[0].Claims["displayName"], players[0].Claims[MatchProperty.PartyMembersData]) = ("The King", "{}");
        Array.ForEach(players, player => player.AddTicket());
        Wait(6);
        var shown = players[1].Events<SorvelMatchmakerMatched>(MatchOps.Matched)
            .Single().Users.Single(user => user.Presence.UserId == players[0].Robot.Id);
        Assert.StartsWith("$GUEST$", shown.StringProperties["displayName"]);
        Assert.DoesNotContain(MatchProperty.PartyMembersData, shown.StringProperties.Keys);
    }

    [Fact]
    public void WhoeverJoinsAPartyAfterItsTicketIsMatchedWithIt()
    {
        var players = Players(4);
        var party = players[0].Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 4 });
        players[0].Claims[MatchProperty.TeamPreferences] = RecordJson.Write(players[..2].ToDictionary(player => player.Robot.Id, _ => "A"));
        var ticket = players[0].AddTicket(partyId: party.Id);
        Wait(1);
        players[1].Robot.Call(MatchOps.JoinParty, party);
        players[2].AddTicket();
        players[3].AddTicket();
        Wait(1);
        var name = ticket.Answer<MatchmakerTicket>().Ticket;
        Assert.Equal(name, players[1].Events<MatchmakerTicket>(MatchOps.PartyTicket).Single().Ticket);
        Assert.Equal(name, players[1].Events<SorvelMatchmakerMatched>(MatchOps.Matched).Single().Ticket);
        Assert.Equal((4, 2), (Humans(players[1]), Math.Abs(players[0].Seat - players[1].Seat)));
    }

    /// <summary>Each step is a player's number and what they do; what each of the three hears is listed by code and state.</summary>
    [Theory]
    [InlineData("1 accepts, 2 accepts", "252 Started", "250 Active, 252 Started", "250 Active, 252 Started")]
    [InlineData("1 accepts, 2 declines", "252 Started", "250 Active, 252 Started", "250 Active")]
    [InlineData("1 declines, 2 declines", "251 Refused", "250 Active", "250 Active")]
    [InlineData("1 accepts, 2 goes, 1 declines", "252 Started, 251 Refused", "250 Active, 252 Started", "250 Active")]
    [InlineData("1 accepts, 0 withdraws, 0 withdraws", "", "250 Active, 251 Cancelled", "250 Active, 251 Cancelled")]
    [InlineData("1 declines, 0 goes", "", "250 Active", "250 Active, 251 Cancelled")]
    [InlineData("1 accepts, 2 waits", "251 Cancelled", "250 Active, 251 Cancelled", "250 Active, 251 Cancelled")]
    [InlineData("1 withdraws, 0 accepts", "", "250 Active", "250 Active")]
    [InlineData("1 accepts, 2 declines, 0 plays alone, 0 waits, 0 waits", "252 Started, 251 Cancelled", "250 Active, 252 Started, 251 Cancelled", "250 Active")]
    [InlineData("1 accepts, 0 plays alone, 0 waits", "251 Cancelled", "250 Active, 251 Cancelled", "250 Active, 251 Cancelled")]
    public void AChallengeTellsEachWhatTheyMustKnow(string steps, params string[] heard)
    {
        var robots = Players(3).Select(player => player.Robot).ToArray();
        server.Befriend([.. robots.Select(robot => robot.Id)]);
        var party = robots[0].Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 3 });
        robots[0].Call(ChallengeCalls.Create, new CreateChallengeRequest
        {
            partyId = party.Id, playerData = [new() { userId = robots[1].Id, index = 1 }, new() { userId = robots[2].Id, index = 2 }],
            matchCode = MatchCode.Of("Zivazo", "zivazo_1"),
        });
        foreach (var step in steps.Split(", "))
        {
            var (robot, deed) = (robots[step[0] - '0'], step[2..]);
            if (deed == "goes")
                robot.Leave();
            else if (deed == "plays alone")
                robot.Call(ChallengeCalls.SendMatched, new SendMatchedRequest
                {
                    partyId = party.Id,
                    matchId = robot.Call<MatchReference>(MatchCalls.Create, new CreateMatchRequest { tableShortCode = "ZIVAZO_1" }).matchId,
                });
            else if (deed != "waits")
                robot.Call(deed switch
                {
                    "accepts" => ChallengeCalls.Accept,
                    "declines" => ChallengeCalls.Decline,
                    _ => ChallengeCalls.Withdraw
                }, party);
            Wait(deed == "waits" ? 31 : 0.2);
        }

        Assert.Equal(heard, robots.Select(robot => string.Join(", ",
            from message in robot.History!
            where message.Kind == EnvelopeKind.Push
            let push = RecordJson.Read<Notification>(message.Payload)
            where push.code is >= PushCode.ChallengeCreated and <= PushCode.ChallengeMatched
            select $"{push.code} {RecordJson.Read<ChallengeDataObject>(push.content).challengeStatus}")));
    }

    /// <summary>Otherwise the second would wait for an answer that never comes.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void WhoeverIsInvitedOrInvitesIsNotToBeHadForAnother(int first, int partner)
    {
        var players = Players(3);
        var robots = Array.ConvertAll(players, player => player.Robot);
        server.Befriend([.. robots.Select(robot => robot.Id)]);
        players[first].Challenge(robots[partner].Id);
        players[1].Challenge(robots[2].Id);
        Wait(0.2);
        Assert.Equal("Refused", robots[1].Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Single().challengeStatus);
        Assert.DoesNotContain(
            robots[2].Pushes<ChallengeDataObject>(PushCode.ChallengeCreated), asked => asked.challengerId == robots[1].Id);

        robots[first].Call(ChallengeCalls.Withdraw, players[first].Party);
        players[1].Challenge(robots[2].Id);
        Wait(0.2);
        Assert.Contains(robots[2].Pushes<ChallengeDataObject>(PushCode.ChallengeCreated), asked => asked.challengerId == robots[1].Id);
    }

    [Theory]
    [InlineData(2, 1)]
    [InlineData(1, 0)]
    public void WhoeverInvitesSomebodyElseRefusesWhatWasAskedInThatMoment(int invited, int refusals)
    {
        var players = Players(3);
        server.Befriend([.. players.Select(player => player.Robot.Id)]);
        players[1].Challenge(players[0].Robot.Id);
        players[0].Challenge(players[invited].Robot.Id);
        Wait(0.2);
        Assert.Equal(refusals, players[1].Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Count);
    }

    /// <summary>An altered game can call a friend to one match after the other.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverHasComeToADuelIsNotToBeHadForAnotherAndCanStillThinkBetterOfIt(bool hasCome)
    {
        var (players, friend) = (Players(2), server.NewRobot());
        var (host, other) = (players[0], players[1]);
        server.Befriend(host.Robot.Id, other.Robot.Id, friend.Id);
        host.Challenge(friend.Id);
        friend.Call(MatchOps.JoinParty, host.Party);
        friend.Call(ChallengeCalls.Accept, host.Party);
        Wait(0.2);
        if (hasCome)
            friend.Call(MatchOps.Join, new JoinMatchRequest { matchId = host.MatchId! });
        other.Challenge(friend.Id);
        Wait(0.2);
        Assert.Equal(hasCome ? 1 : 0, other.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Count);

        friend.Call(ChallengeCalls.Decline, new UpdateChallengeRequest { challengerId = host.Robot.Id, partyId = host.Party.Id });
        Wait(0.2);
        Assert.Equal(1, Humans(host));
    }

    /// <summary>An altered game keeps what others have agreed to, and uses it when they look for another match.</summary>
    [Theory]
    [InlineData("a party", false)]
    [InlineData("a party", true)]
    [InlineData("a rematch", true)]
    public void WhoeverLooksForAMatchFollowsNobodyAnyMoreInto(string what, bool byTicket)
    {
        var players = Players(3);
        var (former, player, other) = (players[0], players[1], players[2]);
        var party = former.Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 });
        if (what == "a party")
            player.Robot.Call(MatchOps.JoinParty, party);
        else
            server.Run(core => Array.ForEach(players, asking => core.Raise(new RematchAsked("last", asking.Robot.Id))));
        Seek(player, byTicket);
        Seek(other, byTicket);
        Wait(1);
        former.Demands = "+properties.league:>3";
        if (what == "a rematch")
            former.Robot.Call(ChallengeCalls.SendMatched, former.Robot.Call<MatchReference>(MatchCalls.Create,
                new CreateMatchRequest { tableShortCode = "ZIVAZO_1", inviteOnly = true, invitedPlayers = [player.Robot.Id] }));
        else
            _ = byTicket ? former.AddTicket(partyId: party.Id) : former.Search(player.Robot.Id);
        Wait(15);
        Assert.Equal((2, other.MatchId), (Humans(other), player.MatchId));
        Assert.Empty(player.Robot.Pushes<SorvelMatchmakerMatched>(PushCode.ChallengeMatched));
    }

    /// <summary>A call leads out of the search that a player has begun meanwhile.</summary>
    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 125)]
    public void AnAgreementIsGoodForOneCallAndSoon(bool isCalledAtOnce, int seconds)
    {
        var players = Players(2);
        var (host, guest) = (players[0], players[1]);
        server.Run(core => Array.ForEach(players, asking => core.Raise(new RematchAsked("last", asking.Robot.Id))));
        var match = host.Robot.Call<MatchReference>(MatchCalls.Create,
            new CreateMatchRequest { tableShortCode = "ZIVAZO_1", inviteOnly = true, invitedPlayers = [guest.Robot.Id] });
        host.Join(match.matchId);
        if (isCalledAtOnce)
            host.Robot.Call(ChallengeCalls.SendMatched, match);
        Wait(seconds);
        Assert.Equal(isCalledAtOnce ? match.matchId : null, guest.MatchId);
        host.Robot.Try(ChallengeCalls.SendMatched, match);
        Wait(1);
        Assert.Equal(isCalledAtOnce ? 1 : 0, guest.Robot.Pushes<SorvelMatchmakerMatched>(PushCode.ChallengeMatched).Count);
    }

    [Fact]
    public void NobodyIsCalledToAMatchThatTheyDidNotAgreeTo()
    {
        var (host, victim) = (Players(1)[0], Players(1)[0]);
        var match = host.Robot.Call<MatchReference>(MatchCalls.Create,
            new CreateMatchRequest { tableShortCode = "ZIVAZO_1", inviteOnly = true, invitedPlayers = [victim.Robot.Id] });
        Assert.Single(host.Robot.Call<SorvelMatchmakerMatched>(ChallengeCalls.SendMatched, match).Users);
        var search = host.Search(victim.Robot.Id);
        Wait(0.5);
        Assert.Single(host.Robot.Call<SorvelMatchmakerMatched>(ChallengeCalls.SendMatched, search.Answer<MatchReference>()).Users);
        Assert.Empty(victim.Robot.Pushes<SorvelMatchmakerMatched>(PushCode.ChallengeMatched));
    }
}
