/*
 * Exercises bans set by operator commands against a server inside the test process. One test
 * follows a banned player through searches, parties, matches and challenges; the other compares
 * what that player and a stranger read from `Ban_GetData`. Commands act on the shared `server`,
 * and the tests then move it on with `Pump`, `RunFor` or `Advance` before reading late answers.
 * xUnit builds a new instance for each test, so no ban carries over.
 */
using Harbinet.Protocol.Matches;
using Harbinet.Support;

namespace Harbinet.Tests.Support;

public sealed class BanTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        // Checked before the server goes, so a test whose own assertions hold still fails if the
        // server noted an error.
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void ABanHoldsAtOnceWhateverTheGameSends()
    {
        var (banned, other) = (server.NewMatchRobot("ZIVAZO_1"), server.NewMatchRobot("ZIVAZO_1"));
        var party = banned.Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 4 });
        // The party and this ticket exist before the ban, which must therefore also reach what is
        // already under way.
        banned.AddTicket();

        server.Command("ban", banned.Robot.Id, "play", "12h");

        // Both calls are only sent here; their `Failure` is read after `Pump` has let the server
        // answer.
        RobotCall[] searches = [banned.AddTicket(), banned.Search()];
        server.Pump();
        string?[] failures =
        [
            .. searches.Select(search => search.Failure?.message),
            banned.Robot.Try(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 4 }).Failure?.message,
            banned.Robot.Try(MatchCalls.Create, new CreateMatchRequest { tableShortCode = "ZIVAZO_1" }).Failure?.message,
        ];
        Assert.Equal(Enumerable.Repeat("This player is banned: PlayWithFriend.", 4), failures);
        Assert.False(other.Robot.Try(MatchOps.JoinParty, party).Succeeded);

        server.Befriend(banned.Robot.Id, other.Robot.Id);
        // The challenge call itself succeeds. The refusal arrives later as a push, hence the short
        // run before it is read.
        Assert.True(other.Challenge(banned.Robot.Id).Succeeded);
        server.RunFor(TimeSpan.FromSeconds(0.2));
        Assert.Equal(
            nameof(ChallengeState.Refused), other.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Single().challengeStatus);
    }

    [Fact]
    public void OthersLearnOnlyWhetherAGameTogetherIsPossibleAndOnlyWhileItIsNot()
    {
        var (banned, other) = (server.NewRobot(), server.NewRobot());
        server.Command("ban", banned.Id, "chat", "forever");
        server.Command("ban", banned.Id, "play", "7d");
        // The type is matched whatever its case, and the later ban replaces the earlier one: the
        // end expected below is 12 hours away, not 7 days.
        server.Command("ban", banned.Id, "PLAY", "12h");
        server.Command("warn", banned.Id, "game_suspect");

        var own = banned.Call<BanSystemData>("Ban_GetData");
        Assert.Equal([("Chat", "ban_news_Chat_forever"), ("PlayWithFriend", "ban_news_PlayWithFriend")],
            own.Bans.Select(ban => (ban.banType, ban.news.DescriptionKey)));
        Assert.Equal(RecordJson.Write(own), RecordJson.Write(banned.Pushes<BanSystemData>(NotificationCodeId.Ban)[^1]));
        var seen = other.Call<BanSystemData>("Ban_GetData", new BanDataRequest { forUser = banned.Id });
        Assert.Equal(("PlayWithFriend", server.Now.AddHours(12).ToString("O"), ""),
            (seen.Bans.Single().banType, seen.Bans[0].endDate, seen.Bans[0].news.Id));
        Assert.Empty(seen.Warnings);
        Assert.Empty(other.Call<BanSystemData>("Ban_GetData", new BanDataRequest { forUser = "nobody" }).Bans);

        // This lands on the end date checked above, when the ban no longer shows.
        server.Advance(TimeSpan.FromHours(12));
        Assert.Empty(other.Call<BanSystemData>("Ban_GetData", new BanDataRequest { forUser = banned.Id }).Bans);
        server.Command("unban", banned.Id, "chat");
        server.Pump();
        Assert.Empty(banned.Pushes<BanSystemData>(NotificationCodeId.Ban)[^1].Bans);
    }
}
