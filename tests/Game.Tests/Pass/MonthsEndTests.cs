using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Race;
using Harbinet.Server.Tables;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Pass;

public sealed class MonthsEndTests
{
    /// <summary>The home stays open over the end of May.</summary>
    [Fact]
    public void AMonthThatWaitsForItsChestsKeepsItsPointsAndSellsNothing()
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 5, 31, 23, 50, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 62);
                player.Wallet.Grant([Amounts.Reward("currency.passPoints", 24)], "test");
            },
        });
        rig.NewTwin().Call("MonthlyPass_SetTutorialDone");
        var pass = ServiceLocator.MonthlyPassDataGetter;
        var before = (pass.CurrentStep!.StepIndex, pass.CurrentStep.Progress);
        Assert.Single(BarsAfterAMatch());
        var picture = IconOf(rig);
        rig.Skip(TimeSpan.FromMinutes(11));
        rig.Run(10, 0.1);
        rig.OnServer(static player => player.Wallet.Grant([Amounts.Reward("currency.passPoints", 300)], "test"));
        rig.Run(1);

        rig.Open(MonthlyPassSceneController.SceneName);
        rig.WaitFor(MonthlyPassFinalRedeemSceneController.SceneName);
        Assert.Equal(before, (pass.CurrentStep!.StepIndex, pass.CurrentStep.Progress));
        Assert.Empty(BarsAfterAMatch());
        rig.Back();
        rig.Tap("buy-gold");
        rig.WaitFor(MonthlyPassFinalRedeemSceneController.SceneName, within: 5);
        rig.Click("collect-all");
        rig.WaitFor("ChestV3Panel");
        rig.Open("HomePanel");
        rig.Run(1);
        Assert.Equal((300, false), (pass.MonthPoints, pass.MonthHasEnded));
        Assert.NotEqual(picture, IconOf(rig));
        Assert.Empty(rig.Errors);
    }

    /// <summary>The question after the price lies over the end of May.</summary>
    [Fact]
    public void APassThatIsPaidAfterTheMonthsEndIsForTheNextOneAndSaysSo()
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 5, 31, 23, 50, 0, DateTimeKind.Utc),
            Player = static player => player.Data.Set(UnlockPoints.Key, 62),
        });
        var (twin, pass) = (rig.NewTwin(), ServiceLocator.MonthlyPassDataGetter);
        twin.Call("MonthlyPass_SetTutorialDone");
        rig.Open(MonthlyPassSceneController.SceneName);
        rig.Click("buy-gold");
        rig.WaitFor(MonthlyPassBuySceneController.GoldSceneName);
        rig.Click("buy");
        rig.WaitForSheet();
        rig.Skip(TimeSpan.FromMinutes(11));
        rig.Run(3);
        rig.Click("confirm");
        rig.WaitFor(MonthlyPassBoughtSceneController.SceneName);
        Assert.Equal(("pass_bought_next_month".GetLocalization(), false), (rig.TextOf("bought"), pass.PassPurchased));

        rig.Run(4);
        rig.Click("to-the-chests");
        rig.Tap("collect-all");
        rig.WaitFor("ChestV3Panel");
        Assert.Equal((true, false), (pass.PassPurchased, pass.MonthHasEnded));
        Assert.Empty(rig.Errors);
    }

    /// <summary>A video opens the next day's chest, and at midnight another video the one after it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHomeShowsTheChestThatMidnightHasOpened(bool hasWatched)
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 5, 3, 23, 50, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 62);
                player.Wallet.Grant([Amounts.Reward("currency.passPoints", 2000)], "test");
            },
        });
        var pass = ServiceLocator.MonthlyPassDataGetter;
        if (hasWatched)
        {
            rig.NewTwin().WatchVideo(rig.Server, "MPunlockreward");
            pass.UnblockChest().Forget();
            rig.Run(1);
        }

        Assert.Equal(hasWatched ? (6, false) : (5, true), Chests());
        rig.Skip(TimeSpan.FromMinutes(11));
        rig.Run(5);
        Assert.Equal((6, true), Chests());

        (int Open, bool HasVideo) Chests() => (pass.OpenChests, pass.Steps.Any(static step => step.IsFreeStepUnblockable));
    }

    [Fact]
    public void TheMonthlyTablesNameTheRacesIngredientOfTheDayThatHasJustBegun()
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 3, 10, 22, 59, 0, DateTimeKind.Utc), Player = static player => player.Data.Set(UnlockPoints.Key, 130),
        });
        rig.Skip(TimeSpan.FromMinutes(2));
        Assert.Equal(rig.OnServer(static player => player.Server.Feature<HorseRace>().Ingredient),
            ServiceLocator.MonthlyPassDataGetter.RaceDailyIngredientId);
    }

    static List<EndMatchSliderPanel.Bar> BarsAfterAMatch()
    {
        var args = new EndMatchPanelArgs();
        args.SetMatchPrize(new([Amounts.Reward("currency.passPoints", 10)]));
        return EndMatchSliderPanel.BarsOf(args);
    }

    static Sprite? IconOf(GameRig rig) =>
        rig.Find("monthly-pass").GetComponentInChildren<MonthlyPassButtonImageLoader>()!.buttonImage.Sprite;
}
