using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Economy;

public sealed class PrizeClaimTests
{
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
        Assert.Equal((0, 350, 0), (taken, rig.ServerCoins(), said.Count));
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
