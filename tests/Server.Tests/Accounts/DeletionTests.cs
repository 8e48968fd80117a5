using Harbinet.AccountDeletion;
using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Tests.Clubs;
using Harbinet.Tests.Matches;

namespace Harbinet.Tests.Accounts;

public sealed class DeletionTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    static RobotCall Ask(Robot robot, string reason = "StopPlaying") =>
        robot.Try(AccountDeletionCall.Request, new { reason, other = "Bye,\nall" });

    bool Finds(Robot searcher, string id) =>
        searcher.Call<SearchPlayerResponse>("Friends_SearchUsers", new { searchTerm = id, limit = 5 }).userIds.Count > 0;

    [Fact]
    public void WhoIsLeavingCanOnlyStartTheGameUntilTheyChangeTheirMind()
    {
        var (robot, friend) = (server.NewRobot(coins: 1000), server.NewRobot());
        var tablet = server.NewRobot(secret: robot.Secret);
        Assert.False(Ask(robot, "3").Succeeded);
        Assert.Equal("", robot.Call<AccountDeletionResponse>(AccountDeletionCall.Check).Id);

        var pending = Ask(robot).Answer<AccountDeletionResponse>();
        Assert.EndsWith("StopPlaying  Bye, all", server.Command("deletions"));
        Assert.NotEqual("", pending.Id);
        Assert.Equal(TimeSpan.FromDays(7), pending.DeletionDate - pending.CreationDate);
        Assert.False(tablet.IsConnected);
        server.Advance(TimeSpan.FromDays(1));
        var same = Ask(robot, "Other").Answer<AccountDeletionResponse>();
        Assert.Equal((pending.Id, pending.DeletionDate), (same.Id, same.DeletionDate));

        object match = new { matchConfigKey = "ZIVAZO_1", matchId = "device-1", tableMultiplier = 1 };
        robot.Call("openapp");
        Assert.False(robot.Try("Match_Start", match).Succeeded);
        // An answer with an error would leave the game looking for players for ever.
        Assert.Equal(CallFailure.Forbidden, robot.Try(MatchCalls.Search).Failure?.status);
        Assert.False(Finds(friend, robot.Id));

        Assert.All(
            [robot.Try(AccountDeletionCall.Cancel), robot.Try(AccountDeletionCall.Cancel)], static call => Assert.True(call.Succeeded));
        Assert.True(robot.Try("Match_Start", match).Succeeded);
        Assert.True(Finds(friend, robot.Id));
        server.Advance(TimeSpan.FromDays(10));
        Assert.Equal(robot.Id, server.Run(core => core.FindPlayer(robot.Id)?.Id));
    }

    [Fact]
    public void NobodyLeavesAClubWithoutAnOwnerOrAMatchThatIsRunning()
    {
        var owner = server.NewMember();
        var club = owner.Found("Owls");
        var member = server.NewMember(club);
        Assert.False(Ask(owner).Succeeded);
        member.LeaveClub();
        Assert.True(Ask(owner).Succeeded);

        using var table = new LiveTable(humans: 2);
        Assert.False(Ask(table.Players[0].Robot).Succeeded);
        table.PlayUntil(() => table.Players[0].IsOver);
        Assert.True(Ask(table.Players[0].Robot).Succeeded);
    }

    /// <summary>The home server is off most of the time.</summary>
    [Fact]
    public void AnErasureThatIsOverdueComesBeforeTheFirstSignIn()
    {
        var robot = server.NewRobot();
        var gone = robot.Id;
        Assert.True(Ask(robot).Succeeded);
        server.Stop();
        server.Clock.Advance(TimeSpan.FromDays(8));
        server.Start();
        server.RunUntil(() => robot.IsConnected && robot.Id != gone);

        Assert.NotEqual(gone, robot.Id);
        Assert.Null(server.Run(core => core.FindPlayer(gone)));
        Assert.Contains("StopPlaying: 1", server.Command("deletions"));
    }

    /// <summary>Otherwise the game would go on as usual, but no match could begin, and then the account would be gone.</summary>
    [Fact]
    public void WhoeverComesBackWhenDeletionsAreSwitchedOffKeepsTheAccount()
    {
        var robot = server.NewRobot(coins: 1000);
        Assert.True(Ask(robot).Succeeded);
        server.Catalogue.Edit("configuration/account", static file => file["accountDeletion.default"]!["featureEnabled"] = false);
        server.Restart();
        server.RunUntil(() => robot.IsConnected);
        robot.Call("openapp");
        Assert.True(robot.Try("Match_Start", new { matchConfigKey = "ZIVAZO_1", matchId = "device-1", tableMultiplier = 1 }).Succeeded);
        server.Advance(TimeSpan.FromDays(8));
        Assert.NotNull(server.Run(core => core.FindPlayer(robot.Id)));
    }
}
