namespace Harbinet.Tests.Social;

/// <summary>Two friends on their way to a duel, each at a stake of their own.</summary>
sealed class Duellists : IDisposable
{
    public const long Purse = 5000;

    /// <param name="now">By default a Wednesday morning.</param>
    public Duellists(
        string hostTable = "DUEL_ZIVAZO_2", string guestTable = "DUEL_ZIVAZO_3", DateTime? now = null, Action<LocalServer>? prepare = null)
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

    /// <summary>The whole way from the question to the cards.</summary>
    public void SitDown(int seat = 2)
    {
        Guest.AcceptsChallenges = true;
        Host.Challenge(Guest.Robot.Id, seat);
        Server.RunUntil(() => Host.Failure is not null || Both.All(player => player.Course is not null));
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
