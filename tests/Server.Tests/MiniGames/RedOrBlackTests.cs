using Harbinet.Server.Home;

namespace Harbinet.Tests.MiniGames;

public sealed class RedOrBlackTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public RedOrBlackTests()
    {
        robot = server.NewRobot();
        server.Run(core => core.Player(robot.Id).Data.Set(FirstSteps.Key, "[]"));
        Give("tokens", 4000);
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Theory]
    [InlineData(0, 0, 15)]
    [InlineData(4, 0, 15)]
    [InlineData(10, 6, 18)]
    public void AStepPaysByTheGradeAtTheStart(int successes, int grade, int times)
    {
        SetGrade(grade);
        Begin();
        SetGrade(2);
        Assert.Equal(times * server.Amount("prizes", $"redOrBlack{successes}"), Gain(() => Result(successes)));
    }

    [Fact]
    public void AResultNeedsAGameOfItsOwnAndMustBePossible()
    {
        Assert.Equal("noGameIsOpen", Result(10));
        Begin();
        Assert.Equal("impossibleResult", Result(11));
        Assert.Equal("impossibleResult", Result(-1));
        Assert.Null(Result(3));
        Assert.Equal(0, Gain(() => Assert.Equal("noGameIsOpen", Result(3))));

        // A second start gives the first game up.
        Begin();
        Begin();
        Assert.Null(Result(1));
        Assert.Equal("noGameIsOpen", Result(1));
    }

    [Fact]
    public void WhoeverAlwaysClaimsTheJackpotEndsTwentyThousandAhead()
    {
        const int Games = 60;
        var won = Gain(() =>
        {
            for (var game = 0; game < Games; game++)
            {
                Begin();
                Assert.Null(Result(10));
            }
        });
        Assert.Equal(20_000 + 240 * Games, won);
    }

    void Begin()
    {
        foreach (var purchase in (string[])["redOrBlackGame", "redOrBlackStart"])
            Buy(robot, purchase);
    }

    static void Buy(Robot robot, string purchasable)
    {
        var started = robot.Call("Purchasing_StartPurchase", new { purchasableId = purchasable, amount = 1 });
        Assert.NotEqual("", started["transactionId"]);
        robot.Call("Purchasing_CompletePurchase", new { transactionId = started["transactionId"] });
    }

    string? Result(object successes) => robot.Try("BlackOrRed_Result", new { successes }).Refusal;

    long Gain(Func<string?> play) => Gain(() => { Assert.Null(play()); });

    long Gain(Action play)
    {
        var before = Coins();
        play();
        return Coins() - before;
    }

    long Coins() => server.Run(core => core.Player(robot.Id).Wallet.Balance("coins"));

    void SetGrade(int grade) => server.Run(core => core.Player(robot.Id).Data.Set("league", grade));

    void Give(string currency, long amount) => server.Run(core => { core.Player(robot.Id).Wallet.Add(currency, amount, "test"); });
}
