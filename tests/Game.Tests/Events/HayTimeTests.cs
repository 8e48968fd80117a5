using com.Harbinet.Layout;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Events;

public sealed class HayTimeTests
{
    static readonly RigOptions HalfAMinuteBeforeTheEnd = new()
    {
        Size = (540, 960),
        Now = new DateTime(2027, 3, 21, 23, 59, 30, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 80);
            player.Server.Feature<FeatureSwitches>().Set(player, "horseRace", true);
            if (player.Once("test hay"))
                player.Wallet.Grant([new RewardAmount { id = "items.horseRaceIngredient", amount = 12 }], because: "test");
        },
    };

    [Fact]
    public void HayIsGoneWithItsEventAndReportedOnceInAGameThatStaysOpen()
    {
        using var rig = new GameRig(HalfAMinuteBeforeTheEnd);
        Assert.Equal(12, ServiceLocator.RaceManager.GetHorseRaceSpecialIngredientAmount());
        Assert.True(ServiceLocator.RaceManager.IsIngredientEventActive);

        rig.Skip(TimeSpan.FromMinutes(1));
        rig.Run(5);
        Assert.Equal(0, ServiceLocator.RaceManager.GetHorseRaceSpecialIngredientAmount());
        Assert.Empty(rig.OnServer(static player => player.Wallet.Items.Shown("horseRaceIngredient")));
        rig.Relaunch();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheBoosterLeavesAnOpenChooserWithItsEvent()
    {
        using var rig = new GameRig(HalfAMinuteBeforeTheEnd);
        rig.Open("ChooseTablePanel");
        rig.Run(2);
        Assert.Single(rig.Active<HorseRaceHayBoosterController>());
        rig.Skip(TimeSpan.FromMinutes(1));
        rig.Run(0.1);
        Assert.Empty(rig.Active<HorseRaceHayBoosterController>());
    }

    [Fact]
    public void ATablePromisesTheUsualHayOnceTheBoosterHasRunOut()
    {
        using var rig = AtTheThirdTable(static player =>
            player.Wallet.Grant([new RewardAmount { id = "items.hayBooster", amount = 5 }], because: "test"));
        rig.RunUntil(() => HayOf(rig).Contains("1 - 6"));
        rig.Skip(TimeSpan.FromMinutes(5));
        rig.Run(0.1);
        Assert.Equal("1 - 4", HayOf(rig));
    }

    [Fact]
    public void WhoHasBoughtTheBoosterIsBackAtTheirTable()
    {
        using var rig = AtTheThirdTable(static player => player.Wallet.Add("tokens", 20, because: "test"));
        rig.Tap("buy-hay-booster");
        rig.WaitFor(NewPlinkoCurrencyPopupViewController.SceneName);
        rig.Tap("buy hayBooster60");
        rig.RunUntil(() => rig.Shows("ZIVAZO_3") && HayOf(rig).Contains("1 - 6"), within: 10);
        Assert.Equal("ZIVAZO_3", SceneManager.ActiveScene.FindComponent<SnappedScroll>()!.LastCenteredObject!.Name);
    }

    /// <summary>It goes with its event, and other food stays: whoever keeps pressing doesn't feed what the restaurant needs.</summary>
    [Fact]
    public void HayStandsFirstInTheTroughAndNothingElseTakesItsPlaceByItself()
    {
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Now = new DateTime(2027, 3, 20, 9, 0, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set("tableUnlockPoints", 80);
                player.Stock(20, "eggs");
                player.Wallet.Add("tokens", 40, because: "test");
                player.Wallet.Grant([new RewardAmount { id = "items.horseRaceIngredient", amount = 18 }], because: "test");
            },
        });
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns"));
        rig.Open(RacePanelControllerV2.SceneName);
        rig.WaitFor(RaceInfoPopupController.SceneName);
        rig.Run(1);
        rig.Back();
        rig.Run(2);
        Assert.Equal("18", SceneManager.FindComponent<RacePanelControllerV2>()!.header.ownedText.Text);

        rig.Click("tutorial");
        rig.Run(1);
        foreach (var seconds in (double[])[3, 1])
        {
            rig.Hold(rig.Find("feed"), seconds);
            rig.Run(5);
        }

        Assert.Equal((0, 20),
            (ServiceLocator.RaceManager.GetHorseRaceSpecialIngredientAmount(),
                rig.OnServer(static player => player.Wallet.Balance("ingredient.eggs"))));
        Assert.Equal(NewPlinkoCurrencyPopupViewController.SceneName, rig.Scene);
    }

    /// <summary>The race changes its look with that very visit.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHorsesAreThereWhenHayTimeHasBegunSinceTheLastVisit(bool isAskedOnceMoreMeanwhile)
    {
        using var rig = new GameRig(HalfAMinuteBeforeTheEnd with { Now = new DateTime(2027, 3, 18, 23, 59, 30, DateTimeKind.Utc) });
        rig.Server.Give(rig.UserId, "tokens", 40);
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns"));
        rig.Open(RacePanelControllerV2.SceneName);
        rig.WaitFor(RaceInfoPopupController.SceneName);
        rig.Run(1);
        rig.Back();
        rig.Open("HomePanel");
        rig.Skip(TimeSpan.FromMinutes(1));
        rig.Line.Holds = call => isAskedOnceMoreMeanwhile && call.Target.StartsWith("/packs/", StringComparison.Ordinal);
        rig.Open(RacePanelControllerV2.SceneName);
        if (isAskedOnceMoreMeanwhile)
        {
            ServiceLocator.RaceManager.Refresh().Forget();
            rig.Run(1);
            rig.Line.Holds = null;
        }

        rig.Run(2);
        Assert.True(ServiceLocator.RaceManager.IsIngredientEventActive);
        Assert.All(rig.Active<OpponentViewCell>(), static row => Assert.NotNull(row.GetComponentInChildren<HorseTemplateController>()));
        Assert.NotNull(SceneManager.FindComponent<HeaderFiller>()!.GetComponentInChildren<HorseTemplateController>());
    }

    [Fact]
    public void TheHomeOpensThoughTheRaceNeverAnswers()
    {
        using var rig = new GameRig(HalfAMinuteBeforeTheEnd with { Start = false });
        rig.Line.Copies = static message => message.Name == "XR_ClubLeaderboard" ? 0 : 1;
        rig.Launch();
        Assert.Equal("HomePanel", rig.Scene);
        Assert.False(ServiceLocator.RaceManager.HasActiveRace());
        rig.Line.Copies = null;
        rig.ForgetErrors();
    }

    /// <summary>On a day of hay time, in the chooser.</summary>
    static GameRig AtTheThirdTable(Action<Caller> give)
    {
        var rig = new GameRig(HalfAMinuteBeforeTheEnd with
        {
            Now = new DateTime(2027, 3, 20, 9, 0, 0, DateTimeKind.Utc),
            Player = player =>
            {
                HalfAMinuteBeforeTheEnd.Player!(player);
                HomeRig.OpenTableChests(player, upTo: 4);
                give(player);
            },
        });
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_3"));
        return rig;
    }

    static string HayOf(GameRig rig) => rig.Find("ZIVAZO_3").GetComponentInChildren<EventRewardButton>()!.quantityText.Text;
}
