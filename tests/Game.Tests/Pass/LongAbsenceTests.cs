using Harbinet.Events;
using Harbinet.Server;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Pass;

public sealed class LongAbsenceTests
{
    /// <summary>Three months of the pass, a season and seven editions of the factory have gone by.</summary>
    [Fact]
    public void AHundredDaysLaterAllIsSettledOnceAndNoNewsComeTwice()
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 4, 7, 9, 0, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 62);
                player.Wallet.Grant([Amounts.Reward("currency.passPoints", 20), Amounts.Reward("currency.seasonCoupons", 7)], "test");
                player.Wallet.Grant([Amounts.Reward("items.couponFactory.paper", 3)], "test");
            },
        });
        rig.NewTwin().Call("MonthlyPass_SetTutorialDone");
        rig.NewTwin()
            .Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "one", tableMultiplier = 1 });
        rig.Run(2);
        var (coins, safe) = (CoinsOf(rig), ServiceLocator.SafeDataModel.Data!.id);

        rig.Relaunch(() => rig.Server.Advance(TimeSpan.FromDays(100)));
        var news = new List<string>();
        for (var visit = 0; visit < 4; visit++)
        {
            rig.Open("HomePanel");
            for (rig.Run(3, MatchRoad.LongFrame); rig.Scene != "HomePanel"; rig.Run(3, MatchRoad.LongFrame))
            {
                news.Add(rig.Scene == SpecialEventPopupController.SceneName
                    ? Engine.SceneManager.FindComponent<SpecialEventPopupController>()!.descriptionText.Text
                    : rig.Scene);
                if (rig.Scene == MonthlyPassFinalRedeemSceneController.SceneName)
                    rig.Click("collect-all");
                else if (rig.Shows("to-the-event"))
                    rig.Click("to-the-event");
                else
                    rig.Open("HomePanel");
            }
        }

        Assert.Equal(news.Distinct(), news);
        Assert.Contains(MonthlyPassFinalRedeemSceneController.SceneName, news);
        // Two chests of April, and three sheets of paper. The safe's content has lapsed.
        Assert.Equal(
            coins + rig.Server.Amount("pass", "steps", "0", "free") + 3 * rig.Server.Amount("factory", "coinsForItem"), CoinsOf(rig));
        Assert.Equal((0, false), (ServiceLocator.RuzuraDeze!.SeasonalCoupons, ServiceLocator.MonthlyPassDataGetter.Data!.isExpired));
        Assert.Equal((false, 0), (ServiceLocator.SafeDataModel.Data!.id == safe, ServiceLocator.SafeDataModel.AccumulatedCoins));
        Assert.Empty(rig.Errors);
    }

    static long CoinsOf(GameRig rig) => rig.OnServer(static player => player.Wallet.Balance("coins"));
}
