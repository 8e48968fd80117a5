using Harbinet.Protocol.Matches;
using Harbinet.Robots;

namespace Harbinet.Tests.Social;

/// <summary>Two friends on their way to a duel, each at a stake of their own.</summary>
sealed class Duellists : IDisposable
{
    public const long Purse = 5000;

    /// <param name="now">By default a Wednesday morning.</param>
    public Duellists(string hostTable = "DUEL_ZIVAZO_2", string guestTable = "DUEL_ZIVAZO_3", DateTime? now = null, Action<LocalServer>? prepare = null)
    {
        Server = new(prepare, start: now);
        (Host, Guest) = (NewPlayer(hostTable), NewPlayer(guestTable));
        Server.Befriend(Host.Robot.Id, Guest.Robot.Id);
    }

    public LocalServer Server { get; }
    public MatchRobot Host { get; }
    public MatchRobot Guest { get; }
    public MatchRobot[] Both => [Host, Guest];

    public MatchRobot NewPlayer(string table)
    {
        var player = Server.NewMatchRobot(table, coins: Purse);
        Server.Run(core =>
        {
            core.Player(player.Robot.Id).Data.Set("tableUnlockPoints", 30);
            core.Player(player.Robot.Id).Wallet.Take("coins", player.Robot.Coins - Purse, because: "test");
        });
        return player;
    }

    /// <param name="seat">2 is the partner's.</param>
    public RobotCall Challenge(MatchRobot from, MatchRobot to, int seat = 2, Dictionary<string, object?>? data = null)
    {
        Party = from.Robot.Call<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = true, maxSize = 2 });
        return from.Robot.Try(ChallengeCalls.Create, new CreateChallengeRequest
        {
            partyId = Party.Id, playerData = [new() { userId = to.Robot.Id, index = seat }], customData = data ?? [],
        });
    }

    public PartyReference Party { get; private set; } = null!;

    /// <summary>The whole way from the question to the cards.</summary>
    public void SitDown(int seat = 2)
    {
        Challenge(Host, Guest, seat);
        Guest.Robot.Call(MatchOps.JoinParty, Party);
        Guest.Robot.Call(ChallengeCalls.Accept, Party);
        Host.Claims[MatchProperty.TeamPreferences] =
            RecordJson.Write(new Dictionary<string, string> { [Host.Robot.Id] = "A", [Guest.Robot.Id] = seat == 2 ? "A" : "B" });
        var search = Host.Search(Guest.Robot.Id);
        Server.RunUntil(() => search.IsDone);
        var match = search.Answer<MatchReference>();
        Host.Robot.Call(ChallengeCalls.SendMatched, new SendMatchedRequest { partyId = Party.Id, matchId = match.matchId });
        Guest.Join(match.matchId);
        Server.RunUntil(() => Both.All(player => player.Course is not null));
        Settle();
    }

    public void Settle()
    {
        for (var i = 0; i < 6; i++)
            Server.Pump();
    }

    public void Dispose()
    {
        Assert.Empty(Server.Errors);
        Server.Dispose();
    }
}
