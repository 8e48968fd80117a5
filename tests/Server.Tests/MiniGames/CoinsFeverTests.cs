/*
 * Drives a local server through the weekly cycle of a timed coin bonus and checks its states,
 * prices, rewards and pushes through a robot player. Tests move the server's clock with WaitFor
 * and compare state and remaining hours with Expect, so each expected number depends on all the
 * waits before it. Counted from the start of a test, the event is playable from hour 63 to 87,
 * extendable until 111, then awaited until 231, which is 168 hours after the first opening.
 * Changes made directly to player data are followed by Pump where a test then looks for their
 * effect.
 */
using System.Text.Json.Nodes;
using Harbinet.IAP;
using Harbinet.MiniGames;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Support;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.MiniGames.CoinsFeverState;

namespace Harbinet.Tests.MiniGames;

public sealed class CoinsFeverTests : IDisposable
{
    /// <summary>Between two events.</summary>
    readonly LocalServer server = new();

    readonly Robot robot;

    /// <summary>
    /// xUnit builds a new instance for each test case, so clock, wallet and purchases start afresh.
    /// The 20 tokens count towards the later price test.
    /// </summary>
    public CoinsFeverTests()
    {
        robot = server.NewPlayer(coins: 1_000_000, unlockPoints: 400);
        server.Run(core => core.Player(robot.Id).Wallet.Add("tokens", 20, "test"));
    }

    CoinsFeverDataOutput Fever => robot.Call<CoinsFeverDataOutput>("CoinsFever_GetData");

    /// <summary>
    /// Runs after each test case, so an error logged by the server fails a test whose own
    /// assertions passed.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void ADeveloperSeesTheFeverOfAnotherSegment()
    {
        var own = Fever.coinsSpentSegment;
        server.Command("admin", robot.Id, "on");
        // The second request names only averageBetSegment, and the answer returns to the player's
        // own segment: a new request replaces the earlier override instead of adding to it.
        foreach (var (segments, expected) in new (Dictionary<string, long>, int)[] { (new() { ["coinsSpentSegment"] = own + 4 }, own + 4), (new() { ["averageBetSegment"] = 9 }, own) })
        {
            robot.Call("Debug_SetSegmentation", new SegmentationRequest { feature = "coins_fever", segmentationProperties = segments });
            Assert.Equal(expected, Fever.coinsSpentSegment);
        }
    }

    [Fact]
    public void TheEventIsProlongedTwiceAndThenAwaitedForAWeek()
    {
        Expect(Waiting, hoursLeft: 63);
        WaitFor(64);
        Expect(Playable, hoursLeft: 23);
        Assert.False(Buy());
        WaitFor(24);
        Expect(Extendable, hoursLeft: 23);
        // Each purchase opens a two-hour window inside the extendable day, and another is refused
        // while it runs. Two rounds take the clock from hour 88 to 92, leaving 19 hours until 111.
        for (var time = 0; time < 2; time++)
        {
            Assert.True(Buy());
            Expect(Extended, hoursLeft: 2);
            Assert.Equal((nameof(Extended), time + 1), (LastPush.state, LastPush.extensionCounter));
            Assert.False(Buy());
            WaitFor(2);
        }

        Expect(Extendable, hoursLeft: 19);
        // Refused although the state is Extendable again, because both extensions of this event
        // are used up.
        Assert.False(Buy());
        WaitFor(20);
        Expect(Waiting, hoursLeft: 119);
        // 42 days are six whole weeks, so the cycle stands at the same point, and the extension
        // counter is back to zero.
        server.Advance(TimeSpan.FromDays(42));
        server.Restart();
        Expect(Waiting, hoursLeft: 119);
        Assert.Equal(0, Fever.extensionCounter);
    }

    [Fact]
    public void WithoutMoneyMoreOfItCostsWhatItBringsAtTheDearestTable()
    {
        server.Settings.allowTestPurchases = false;
        server.Restart();
        WaitFor(88);
        var (cheap, dear) = (PriceWith(unlockPoints: 90), PriceWith(unlockPoints: 130));
        Assert.Equal(2 * cheap, dear);
        // Tops the wallet up to exactly the dearer price, so a successful purchase must leave
        // zero. The unlock points are still 130 from the last PriceWith call.
        server.Run(core => core.Player(robot.Id).Wallet.Add("tokens", dear - robot.Balances["tokens"], "test"));
        Assert.True(robot.Buy("feverExtension"));
        Assert.Equal(0, robot.Balances["tokens"]);

        long PriceWith(long unlockPoints)
        {
            server.Run(core => core.Player(robot.Id).Data.Set(UnlockPoints.Key, unlockPoints));
            server.Pump();
            return robot.Call<GetActivePurchasableResponse>("Purchasing_GetActivePurchasable", new { purchasable = "feverExtension" })
                .purchasable!.Costs[0].amount;
        }
    }

    [Fact]
    public void PlayersComeInThoughNoTableTakesPart()
    {
        server.Settings.allowTestPurchases = false;
        // Empties the tags of every table before the restart; the extension must still be
        // purchasable at hour 88.
        server.Catalogue.Edit(
            "tables", static file => file["tables"]!.AsArray().ToList().ForEach(static table => table!["tags"] = new JsonArray()));
        server.Restart();
        WaitFor(88);
        Assert.True(robot.Buy("feverExtension"));
    }

    [Fact]
    public void AVictoryPaysWhatItsStartPromised()
    {
        // Hour 86 is the last playable hour. Both matches start inside the event, and the one that
        // is finished ends at hour 88, outside it.
        WaitFor(86);
        var raised = robot.StartMatch("ZIVAZO_3", "raised", multiplier: 3).outcomeRewards!.win!;
        var high = robot.StartMatch("ZIVAZO_7", "high").outcomeRewards!.win!;
        WaitFor(2);
        Expect(Extendable, hoursLeft: 23);
        var paid = robot.EndMatch("high", Tables.Matches.Result(MatchResult.Won, 720)).win!;
        var later = robot.StartMatch("ZIVAZO_3", "later").outcomeRewards!.win!;

        // The finished match pays the 16,720 promised at its start, while a match begun after the
        // event promises plain coins: 950 instead of 1140.
        Assert.Equal((3 * 1140, 16_720, 16_720, 950), (CoinsOf(raised), CoinsOf(high), CoinsOf(paid), CoinsOf(later)));
    }

    [Fact]
    public void HoursThatAreWonMakeAFeverOfOnesOwnAndWhatIsLeftFollowsTheEvent()
    {
        // One hour before the event opens, so the three hours won run until hour 65 and overlap it
        // by two.
        WaitFor(62);
        Win("coinsFever.gift.3h");
        Expect(Custom, hoursLeft: 3);
        Assert.Equal(1140, CoinsOf(robot.StartMatch("ZIVAZO_3", "own").outcomeRewards!.win!));
        WaitFor(2);
        // The two hours left over when the event opened are added to its end: 87 becomes 89, which
        // is 25 hours from hour 64.
        Expect(Playable, hoursLeft: 25);
        Win("coinsFever.gift.1h");
        Expect(Playable, hoursLeft: 26);
        WaitFor(27);
        // Hours won delay the end of play to 90 but not the end of the extendable phase: at hour
        // 91, 20 hours remain until 111.
        Expect(Extendable, hoursLeft: 20);
    }

    [Fact]
    public void APlayerWhoGetsSoFarIsTold()
    {
        var newcomer = server.NewPlayer(coins: 0, unlockPoints: 89);
        Assert.Equal(nameof(Inactive), newcomer.Call<CoinsFeverDataOutput>("CoinsFever_GetData").state);
        // Going from 89 to 91 points crosses the entry threshold, and exactly one push must
        // announce it.
        server.Run(core => core.Player(newcomer.Id).Data.Set(UnlockPoints.Key, 91));
        server.Pump();
        Assert.Equal(nameof(Waiting), Assert.Single(newcomer.Pushes<CoinsFeverDataOutput>(NotificationCodeId.CoinsFever)).state);
    }

    [Theory]
    [InlineData(1000, 1.25f, 0, 0, 200)]
    [InlineData(1000, 1.25f, 1.5f, 0, 500)]
    [InlineData(333, 1.5f, 0, 0, 167)]
    [InlineData(333, 1.5f, 0, -1, 166)]
    public void TheIncreaseIsRoundedAlikeOnBothSides(long jackpot, float multiplier, float ofTable, int rounding, long increase) =>
        Assert.Equal(increase, new CoinsFeverConfig { multiplier = multiplier, coinsRounding = rounding }.IncreaseOf(new()
        {
            coinsFeverMultiplierOverride = ofTable,
            exitTransaction = new() { rewards = [new() { id = "currency.coins", amount = jackpot }] },
        }));

    CoinsFeverDataOutput LastPush => robot.Pushes<CoinsFeverDataOutput>(NotificationCodeId.CoinsFever)[^1];

    /// <summary>
    /// Single makes the test fail if the coin reward is missing or listed twice.
    /// </summary>
    static long CoinsOf(RewardAmount[] rewards) => rewards.Single(static reward => reward.id == "currency.coins").amount;

    void WaitFor(int hours) => server.Advance(TimeSpan.FromHours(hours));

    void Win(string reward)
    {
        server.Run(core => core.Player(robot.Id).Wallet.Grant([Amounts.Reward(reward, 1)], "test"));
        server.Pump();
    }

    void Expect(CoinsFeverState state, int hoursLeft)
    {
        // Fever calls the server on each read, so one answer is kept to compare state and window
        // from the same moment. Hours are rounded to the nearest whole number.
        var fever = Fever;
        Assert.Equal((state.ToString(), hoursLeft), (fever.state, (int)Math.Round((fever.window!.End - server.Now).TotalHours)));
        Assert.InRange(fever.window.Start, DateTime.MinValue, server.Now);
    }

    /// <summary>
    /// Buys in two steps and returns false if either fails; an empty transaction id means the
    /// purchase was refused at the start. Its receipt is for the test store, and the tests that
    /// turn allowTestPurchases off use robot.Buy instead.
    /// </summary>
    bool Buy()
    {
        var transaction = robot.Call<StartPurchaseResponse>(
            "Purchasing_StartPurchase", new StartPurchaseRequest { purchasableId = "feverExtension", amount = 1 }).transactionId!;
        return transaction != "" && robot.Call<CompletePurchaseResponse>("Purchasing_CompletePurchase", new CompletePurchaseRequest
        {
            transactionId = transaction,
            receipt = new PlatformStoreReceiptJson
            {
                orderId = transaction,
                productId = "feverExtension",
                transactionId = transaction
            }.ToReceipt("TestStore"),
        }).transactionResult.success;
    }
}
