using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Restaurant;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Tests.Home;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Economy;

public sealed class PrizeClaimTests
{
    static readonly Dictionary<string, (Action<GameRig> Find, Action<Robot> TakeElsewhere, string Button)> Taken = new()
    {
        ["a club's chest"] = (static rig =>
        {
            rig.NewTwin().FoundClub("Owls");
            rig.Relaunch();
            rig.OnServer(static player => player.Wallet.Grant([Amounts.Reward(ClubChests.Point, 300)], "test"));
            rig.Open("ClubPanel");
        }, static twin => twin.Call("ClubChest_Redeem"), "collect chest"),
        ["a table's chest"] = (static rig => rig.Open(HomeRig.Chooser), static twin => twin.Buy("tableChest1"), "table-chest"),
        ["a dish"] = (static rig => rig.Open("FoodPalaceV2DefaultPanel"), static twin =>
        {
            var floor = ServiceLocator.FoodPalaceManager.GetFloors()[0];
            twin.Call("FP_RedeemProduct", new FP_RedeemProductEventDataInput { FloorId = floor.id, RecipeId = floor.currentRecipe!.id });
        }, "collect dish"),
    };

    public static TheoryData<string> TakenPrizes => [.. Taken.Keys];

    [Theory]
    [MemberData(nameof(TakenPrizes))]
    public void NobodyIsAskedToTryAgainForWhatAnotherDeviceHasTaken(string prize)
    {
        using var rig = new GameRig(new()
        {
            Player = static player =>
            {
                player.Data.Set("tableUnlockPoints", 12);
                player.Wallet.Add("tokens", 20, "test");
                player.Server.Feature<FeatureSwitches>().Set(player, "clubs", true);
                // Too dear for the offer of a bigger prize.
                player.OpenRestaurant(new FloorPlan { Cooking = -1, Portions = 30 });
            },
        });
        var (find, takeElsewhere, button) = Taken[prize];
        find(rig);
        rig.Run(3);
        // This device was asleep.
        rig.Line.Copies = static message => message.Kind == EnvelopeKind.Push ? 0 : 1;
        takeElsewhere(rig.NewTwin());
        using var toasts = new Shopping.Toasts();
        rig.Click(button);
        rig.Run(3);
        Assert.Equal(["prize_not_waiting".GetLocalization()], toasts.Shown);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.False(prize == "a dish" && rig.Shows(button), "The floor still serves it.");
    }

    [Fact]
    public void AClaimThatIsLeftOrRefusedLetsTheCountersAndTheButtonGo()
    {
        using var rig = new GameRig(new() { Coins = 100, MeetsNotices = true });
        var (taken, said) = (0, new List<string>());
        ShowCall hear = (text, _, _, _) => said.Add(text);
        ToastManager.OnShow += hear;

        var leaving = Claimer();
        Claim(leaving);
        Claim(leaving);
        Assert.True(ServiceLocator.CgaController.Wait);
        EngineObject.Destroy(leaving.SceneObject);
        rig.Run(5);
        Assert.Equal((0, 100 + rig.Server.Amount("prizes", "welcomeGift"), 0), (taken, rig.ServerCoins(), said.Count));
        rig.AssertCounterShowsTheServersCoins();

        var staying = Claimer();
        Claim(staying);
        Assert.True(PrizeClaim.IsUnderWay(staying));
        rig.Run(1);
        ToastManager.OnShow -= hear;
        Assert.Equal((0, false, false), (taken, PrizeClaim.IsUnderWay(staying), ServiceLocator.CgaController.Wait));
        Assert.Equal("prize_not_waiting".GetLocalization(), Assert.Single(said));

        static CurrencySource Claimer() => new SceneObject("claimer").AddComponent<CurrencySource>();

        void Claim(Component claimer) => PrizeClaim.Send(
            claimer, new FreeGift_RedeemEventDataInput { giftReason = "welcome", giftVgId = "welcomeGift" },
            (FreeGift_RedeemEventDataOutput _) => taken++);
    }
}
