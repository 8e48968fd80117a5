using Harbinet.Server.Home;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.MiniGames;

public sealed class ScratchTicketsTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public ScratchTicketsTests()
    {
        robot = server.NewPlayer(100_000, unlockPoints: 10);
        OnServer(player => player.Data.Set(FirstSteps.Key, "[]"));
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void TheWaitingPrizeIsPaidAndNothingElseDrawsAnother()
    {
        Assert.Equal("insufficientFunds", Scratch("ScratchTicketHigh"));
        for (var ticket = 0; ticket < 20; ticket++)
        {
            var (coins, tokens) = Waiting();
            OnServer(player => player.Data.Set("league", ticket % 7));
            server.Restart();
            server.Advance(TimeSpan.FromDays(1));
            Assert.Equal((coins, tokens), Waiting());
            var before = Balances();
            OnServer(player => player.Wallet.Add("ScratchTicketHigh", 1, "test"));
            Assert.Null(Scratch("ScratchTicketHigh"));
            Assert.Equal((before.Coins + coins, before.Tokens + tokens, 0), Balances());
        }
    }

    [Fact]
    public void EveryMatchBringsAPieceUntilThreeTicketsWait()
    {
        for (var match = 0; match < 10; match++)
            server.Play(robot, "ZIVAZO_1", match % 2 == 0 ? MatchResult.Won : MatchResult.Lost);
        Assert.Equal((0, 1), Held());
        OnServer(player => player.Wallet.Add("ScratchTicketLow", 2, "test"));
        server.Play(robot, "ZIVAZO_1", MatchResult.Won);
        Assert.Equal((0, 3), Held());

        (long, long) Held() =>
            OnServer(player => (player.Wallet.Balance("partial.ScratchTicketLow"), player.Wallet.Balance("ScratchTicketLow")));
    }

    string? Scratch(string kind) => robot.Try("ScratchTicket_Consume", new { vgoodShortCode = kind }).Refusal;

    (long Coins, long Tokens) Waiting()
    {
        var answer = robot.Call<Dictionary<string, Dictionary<string, Prize>>>(
            "PlayerData_Read", new { playerData = new[] { new { collection = "tickets", key = "prizes" } } });
        var prize = answer["tickets.prizes"]["ScratchTicketHigh"];
        return (prize.Coins, prize.Tokens);
    }

    (long Coins, long Tokens, long Tickets) Balances() =>
        OnServer(player => (player.Wallet.Balance("coins"), player.Wallet.Balance("tokens"), player.Wallet.Balance("ScratchTicketHigh")));

    T OnServer<T>(Func<Caller, T> ask) => server.Run(core => ask(core.Player(robot.Id)));

    void OnServer(Action<Caller> change) => server.Run(core => change(core.Player(robot.Id)));

    sealed record Prize(long Coins, long Tokens);
}
