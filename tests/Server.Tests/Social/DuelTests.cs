using Harbinet.Protocol.Matches;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Server.Tables;
using Harbinet.Social;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Social;

public sealed class DuelTests
{
    static readonly DateTime HappyHour = new(2027, 3, 10, 18, 0, 0, DateTimeKind.Utc);

    static Duels_GenericEventDataOutput StateOf(MatchRobot player) =>
        player.Robot.Call<Duels_GenericEventDataOutput>("Duels_SendDuelResponse", new { otherUserId = "" });

    [Fact]
    public void EachPartnerPaysForAndWinsAtAStakeOfTheirOwnOnce()
    {
        using var duel = new Duellists();
        var tokens = duel.Guest.Robot.Balances["tokens"];
        duel.SitDown();
        Assert.Equal(tokens, duel.Guest.Robot.Balances["tokens"]);
        duel.Server.Restart();
        duel.Server.RunUntil(() => duel.Both.All(player => player.EndReport is { IsDone: true }), TimeSpan.FromMinutes(30));
        duel.Settle();

        var result = duel.Host.Course!.ResultOf(duel.Host.Seat);
        Assert.Equal(result, duel.Guest.Course!.ResultOf(duel.Guest.Seat));
        Assert.Equal(result == MatchResult.Won ? (230L, 450L) : (-250, -500),
            (duel.Host.Robot.Coins - Duellists.Purse, duel.Guest.Robot.Coins - Duellists.Purse));
        Assert.Equal(duel.Guest.Robot.Id, StateOf(duel.Host).RecentFriends.Single());
        // Friends who always play together get on to further tables too. The host has had all points of the lower one.
        Assert.Equal(("30", result == MatchResult.Won ? "33" : "31"),
            (duel.Host.Robot.Data["tableUnlockPoints"], duel.Guest.Robot.Data["tableUnlockPoints"]));
    }

    /// <summary>
    /// Whoever invites is offered the stake that suits the own purse. An altered game could take a seat without a partner.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FourFriendsMeetWhateverTheirStakesAre(bool isSomebodyAlone)
    {
        using var duel = new Duellists();
        if (isSomebodyAlone)
            duel.NewPlayer("DUEL_ZIVAZO_1").Search();
        MatchRobot[] others = [duel.NewPlayer("DUEL_ZIVAZO_3"), duel.NewPlayer("DUEL_ZIVAZO_1")];
        duel.Server.Befriend([.. others.Select(player => player.Robot.Id)]);
        others[1].AcceptsChallenges = true;
        others[0].Challenge(others[1].Robot.Id);
        duel.SitDown();
        Assert.Equal(others[0].Seats, duel.Host.Seats);
        Assert.Equal([250L, 500, 500, 100], duel.Both.Concat(others).Select(player => Duellists.Purse - player.Robot.Coins));
        Assert.Equal(2, Math.Abs(others[0].Seat - others[1].Seat));
    }

    [Fact]
    public void AnAcceptanceDoesNotOpenTheDuelsToANewcomer()
    {
        using var server = new LocalServer();
        Assert.Empty(server.NewRobot().Call<Duels_GenericEventDataOutput>("Duels_SendDuelResponse", new { otherUserId = "" }).Phases);
    }

    [Theory]
    [InlineData("on the device")]
    [InlineData("against each other")]
    [InlineData("at an ordinary table's price")]
    [InlineData("at a table that isn't open")]
    [InlineData("while there are no duels")]
    public void NobodySitsDownAtADuelTable(string how)
    {
        using var duel = new Duellists(guestTable: how switch
        {
            "at an ordinary table's price" => "ZIVAZO_1",
            "at a table that isn't open" => "DUEL_ZIVAZO_4",
            _ => "DUEL_ZIVAZO_3",
        }, prepare: how != "while there are no duels"
            ? null
            : server => server.Catalogue.Edit("calendar", file => file["duels"]!["lasts"] = "1d"));
        if (how == "on the device")
            Assert.False(duel.Guest.Robot.StartMatch("DUEL_ZIVAZO_1", "m").confirm);
        else
            duel.SitDown(seat: how == "against each other" ? 1 : 2);
        Assert.Equal(Duellists.Purse, duel.Guest.Robot.Coins);
    }

    [Fact]
    public void AnAlteredGameCanNeitherForgeAnInvitationNorPesterAnybody()
    {
        using var duel = new Duellists();
        var (cheat, stranger) = (duel.Host, duel.NewPlayer("DUEL_ZIVAZO_1"));
        Assert.False(cheat.Challenge(stranger.Robot.Id).Succeeded);
        Assert.Empty(stranger.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeCreated));

        var forged = new Dictionary<string, object?>
        {
            ["challenger"] = new { userId = stranger.Robot.Id, displayName = "The King" },
            ["matchType"] = 12
        };
        int Heard() => duel.Guest.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeCreated).Count;
        for (var i = 0; i < 60; i++)
        {
            cheat.Challenge(duel.Guest.Robot.Id, data: forged);
            cheat.Robot.Call(ChallengeCalls.Withdraw, cheat.Party);
            duel.Server.RunFor(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
        }

        Assert.InRange(Heard(), 4, 6);
        var shown = (Dictionary<string, object?>)duel.Guest.Robot
            .Pushes<ChallengeDataObject>(PushCode.ChallengeCreated)[0].customData["challenger"]!;
        Assert.Equal(cheat.Robot.Id, shown["userId"]);
        Assert.NotEqual("The King", shown["displayName"]);
    }

    [Theory]
    [InlineData("a friend", null)]
    [InlineData("a stranger", "notAcquainted")]
    [InlineData("a beginner", "duelsLockedForOther")]
    [InlineData("nobody", "notAcquainted")]
    public void WhoeverCannotPlayCannotBeAsked(string whom, string? refusal)
    {
        using var duel = new Duellists();
        var other = whom == "a stranger" ? duel.NewPlayer("DUEL_ZIVAZO_1") : duel.Guest;
        if (whom == "a beginner")
            duel.Server.Run(core => core.Player(other.Robot.Id).Data.Set("tableUnlockPoints", 2));
        var answer = duel.Host.Robot.Try("Duels_SendDuelRequest", new { otherUserId = whom == "nobody" ? "x" : other.Robot.Id });
        Assert.Equal(refusal, answer.Refusal);
    }

    /// <summary>The winner may read the promise, as long as the server hasn't answered.</summary>
    [Theory]
    [InlineData(-10, false)]
    [InlineData(10, true)]
    public void ADuelPromisesTheClubsChestAVictoryOnlyInTheHappyHour(int minutes, bool isPromised)
    {
        using var duel = new Duellists(now: HappyHour.AddMinutes(minutes));
        duel.Server.Run(core =>
        {
            core.Feature<FeatureSwitches>().Set(core.Player(duel.Host.Robot.Id), "clubs", true);
            core.Player(duel.Host.Robot.Id).Wallet.Add("tokens", 100, because: "test");
        });
        duel.Host.Robot.FoundClub("Aces");
        duel.SitDown();
        var promised = duel.Server.Run(core => core.Player(duel.Host.Robot.Id).Record<MatchEntries>().entries.Single().promised.win!);
        Assert.Equal(isPromised, promised.Any(static reward => reward.id == ClubChests.Point));
    }

    [Fact]
    public void ThreeVictoriesCountInTheHappyHourInWhichTheyBegan()
    {
        using var duel = new Duellists(now: HappyHour.AddMinutes(-10));
        Win(began: duel.Server.Now);
        Assert.Equal((0, DuelPhaseType.Playable), (StateOf(duel.Host).MatchWon, PhaseAt(duel.Server.Now)));

        duel.Server.Advance(TimeSpan.FromMinutes(20));
        Win(began: HappyHour.AddMinutes(-1));
        Assert.Equal([1, 2, 3, 3], Enumerable.Range(0, 4).Select(_ => Win(began: duel.Server.Now)));
        Assert.Equal(DuelPhaseType.Contributable, PhaseAt(duel.Server.Now));

        duel.Server.Advance(TimeSpan.FromHours(4));
        Assert.Equal(0, Win(began: HappyHour.AddHours(3.9)));
        duel.Server.Advance(TimeSpan.FromHours(20));
        Assert.Equal(1, Win(began: duel.Server.Now));

        int Win(DateTime began)
        {
            duel.Server.Run(core => core.Raise(new MatchEnded(core.Player(duel.Host.Robot.Id), duel.Host.Table,
                new() { matchId = "m", started = began }, new() { result = MatchResult.Won }, [])));
            return StateOf(duel.Host).MatchWon;
        }

        DuelPhaseType PhaseAt(DateTime now) => StateOf(duel.Host).Phases.First(phase => phase.Start <= now && now < phase.End).Id;
    }
}
