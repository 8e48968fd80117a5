using Harbinet.IAP;
using Harbinet.LuckyWheel;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tests.Tables;

namespace Harbinet.Tests.MiniGames;

public sealed class LuckyWheelTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public LuckyWheelTests()
    {
        robot = server.NewPlayer(0, unlockPoints: 60);
        OnServer(static player => player.Data.Set(FirstSteps.Key, "[]"));
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void TheFreeSpinLiftsTheWheelAndOpensThePaidOnes()
    {
        Assert.All(Slices(), static slice => Assert.Equal(LuckyWheelLayerType.Free, slice.LayerType));
        Assert.False(Pay("spin3"));
        Assert.Equal("noSpins", robot.Try("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" }).Refusal);

        Assert.True(robot.Buy("freeSpin"));
        // Not before it is spun: the game couldn't show the wheel rising within a batch.
        Assert.False(Pay("spin3"));
        var spin = Assert.Single(SpinAll());
        Assert.Equal((0, 1), (spin.extractedSlice.layerIndex, spin.slices.Select(static slice => slice.layerIndex).Distinct().Single()));
        Assert.False(robot.Buy("freeSpin"));
        Assert.True(Pay("spin3"));
        Assert.Equal("noWheel", robot.Try("LuckyWheel_ConsumeAll", new { containerId = "coins" }).Refusal);
        Assert.Equal(3, SpinAll().Length);
        Assert.Equal("noSpins", robot.Try("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" }).Refusal);
    }

    [Fact]
    public void AWonSliceRisesPaysWhatItShowedAndAJackpotPutsTheWheelBack()
    {
        robot.Buy("freeSpin");
        SpinAll();
        OnServer(player => player.Wallet.Add("lucky_wheel_spin", 60, "test"));
        var (before, wheel) = (Balances(), Slices());
        var won = new Dictionary<string, long>();
        foreach (var spin in SpinAll())
        {
            var slice = spin.extractedSlice;
            Assert.Equal(wheel[slice.sliceIndex], slice);
            foreach (var reward in slice.rewards)
                won[reward.id] = won.GetValueOrDefault(reward.id) + reward.amount;
            if (slice.LayerType == LuckyWheelLayerType.Jackpot)
                Assert.All(spin.slices, static put => Assert.Equal(1, put.layerIndex));
            else
                Assert.Equal(wheel.Select(other => other.layerIndex + (other.Equals(slice) ? 1 : 0)),
                    spin.slices.Select(static other => other.layerIndex));
            wheel = spin.slices;
        }

        Assert.Equal(wheel, Slices());
        Assert.Equal((before.Coins + won["currency.coins"], before.Tokens + won["currency.tokens"]), Balances());
    }

    [Fact]
    public void SpinsOutlastTheirEditionAndTheNextOneBeginsWithoutTheFreeLayer()
    {
        robot.Buy("freeSpin");
        SpinAll();
        Pay("spin3");
        server.Advance(TimeSpan.FromDays(42));
        Assert.All(Slices(), static slice => Assert.Equal(1, slice.layerIndex));
        Assert.Equal(3, SpinAll().Length);
        Assert.True(robot.Buy("freeSpin"));
        Assert.Single(SpinAll());
        server.Advance(TimeSpan.FromDays(7));
        Assert.All(Slices(), static slice => Assert.Equal(0, slice.layerIndex));
    }

    [Fact]
    public void ASliceAboveTheCataloguesLayersIsAJackpot()
    {
        do
        {
            OnServer(static player => player.Wallet.Add("lucky_wheel_spin", 1, "test"));
            SpinAll();
        }
        while (Slices().All(static slice => slice.layerIndex < 3));
        server.Catalogue.Edit("wheel", static file => file["layers"]!.AsArray().RemoveAt(1));
        server.Restart();
        Assert.Contains(Slices(), static slice => slice.LayerType == LuckyWheelLayerType.Jackpot);
    }

    bool Pay(string product)
    {
        var purchase = robot.Call<StartPurchaseResponse>("Purchasing_StartPurchase", new { purchasableId = product, amount = 1 });
        if (purchase.transactionId is not { Length: > 0 } transactionId)
            return false;
        var receipt = new PlatformStoreReceiptJson
        {
            orderId = transactionId,
            productId = product,
            transactionId = transactionId
        }.ToReceipt("TestStore");
        return robot.Call<CompletePurchaseResponse>("Purchasing_CompletePurchase", new { transactionId, receipt })
            .transactionResult?.success == true;
    }

    LuckyWheelSlice[] Slices() => robot.Call<LuckyWheelGetDataOutput>("LuckyWheel_GetData", new { containerId = "luckyWheel" }).Slices;

    LuckyWheelExtraction[] SpinAll() =>
        robot.Call<LuckyWheelConsumeAllOutput>("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" }).Results;

    (long Coins, long Tokens) Balances() => server.Run(core =>
    {
        var wallet = core.Player(robot.Id).Wallet;
        return (wallet.Balance("coins"), wallet.Balance("tokens"));
    });

    void OnServer(Action<Caller> change) => server.Run(core => change(core.Player(robot.Id)));
}
