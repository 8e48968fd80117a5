using Harbinet.Events;
using Harbinet.IAP;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tests.Tables;

namespace Harbinet.Tests.Safe;

public sealed class SafeTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public SafeTests() => robot = server.NewPlayer(coins: 100_000, unlockPoints: 42, tokens: 40);

    SafeData Safe => robot.Call<SafeData>("Safe_GetData");

    (long Coins, long Tokens) Content => (Safe.currencyData[0].amount, Safe.currencyData[1].amount);

    DateTime Ends => DateTime.Parse(Safe.expireDate, null, System.Globalization.DateTimeStyles.RoundtripKind);

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void MatchesFillItAndBuyingItPaysThatOnceAndBeginsTheNext()
    {
        Assert.Equal("", Start());
        server.Play(robot, "ZIVAZO_3", multiplier: 3);
        var match = robot.StartMatch("ZIVAZO_1", "again");
        robot.StartMatch("ZIVAZO_1", "again");
        Assert.Equal((100, 2), Content);
        Assert.Equal((100, 3000), (match.safe!.currencyData[0].amount, match.safe.currencyData[0].maxAmount));

        var before = Safe.id;
        var coins = robot.Coins;
        var tokens = robot.Balances["tokens"];
        var purchase = Start();
        Assert.Equal("", Start());
        Assert.True(Complete(purchase, "order-1").transactionResult.success);
        Complete(purchase, "order-1");

        Assert.Equal((coins + 100, tokens + 2), (robot.Coins, robot.Balances["tokens"]));
        Assert.Equal((0, 0), Content);
        Assert.NotEqual(before, Safe.id);
        Assert.Equal("", Start());
    }

    [Fact]
    public void WhatAMatchThatNobodyPlayedHasPutIntoASoldSafeIsMissingInTheNext()
    {
        robot.StartMatch("ZIVAZO_3", "unplayed");
        server.Advance(TimeSpan.FromSeconds(1));
        Complete(Start(), "order-1");
        robot.Call("Match_End", new { matchId = "unplayed", hasNotBegun = true });
        Assert.Equal((0, 0), Content);
        robot.StartMatch("ZIVAZO_3", "next");
        Assert.Equal((0, 0), Content);
        robot.StartMatch("ZIVAZO_3", "third");
        Assert.Equal((50, 1), Content);
    }

    [Fact]
    public void ALapsedSafeIsLostUnlessItWasBeingPaid()
    {
        robot.StartMatch("ZIVAZO_3", "one");
        var (purchase, coins, ends) = (Start(), robot.Coins, Ends);
        server.Advance(ends.AddHours(1) - server.Now);
        Assert.Equal((0, 0), Content);
        Assert.True(Ends > server.Now, $"The next safe has ended at {Ends:O}.");
        Assert.Matches("\"safe\",\"amount\":50.*\"safe.tokens\",\"amount\":1", RecordJson.WriteSet(robot.Call("openapp")["lapsed"]!));
        robot.StartMatch("ZIVAZO_1", "two");
        coins -= 100;

        Assert.True(Complete(purchase, "order-1").transactionResult.success);

        Assert.Equal(coins + 50, robot.Coins);
        Assert.Equal((50, 1), Content);
    }

    [Fact]
    public void ItHoldsNoMoreThanItsCapacityAndOpensForNobodyElse()
    {
        for (var i = 0; i < 32; i++)
            robot.StartMatch("ZIVAZO_3", $"{i}");
        Assert.Equal((32 * 50, 30), Content);
        Assert.Equal("safeNotBought", robot.Try("SafeOpen").Refusal);

        var newcomer = server.NewPlayer(coins: 500);
        Assert.Null(newcomer.StartMatch("ZIVAZO_1", "first").safe);
        Assert.Equal("", newcomer.Call<SafeData>("Safe_GetData").id);
        Assert.False(newcomer.Buy("safe"));
    }

    string Start() => robot.Call<StartPurchaseResponse>(
        "Purchasing_StartPurchase", new StartPurchaseRequest { purchasableId = "safe", amount = 1 }).transactionId!;

    CompletePurchaseResponse Complete(string transaction, string order) =>
        robot.Call<CompletePurchaseResponse>("Purchasing_CompletePurchase", new CompletePurchaseRequest
        {
            transactionId = transaction,
            receipt = new PlatformStoreReceiptJson { orderId = order, productId = "safe", transactionId = transaction }
                .ToReceipt("TestStore"),
        });
}
