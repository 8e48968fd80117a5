using System.Reflection;
using System.Runtime.CompilerServices;
using Harbinet.App;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class RestartTests
{
    [Fact]
    public void TwentyRestartsLeaveNothingBehind()
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        var former = Visit(rig);
        rig.Restart();
        Visit(rig);
        var listeners = StaticListeners();
        for (var i = 0; i < 19; i++)
        {
            rig.Restart();
            Visit(rig);
        }

        Assert.Empty(rig.Errors);
        Assert.Equal(listeners, StaticListeners());
        Assert.NotNull(FXController.Instance);
        GC.Collect();
        Assert.Empty(former.Select(static part => part.Target?.GetType().Name).OfType<string>());
    }

    [Theory]
    [InlineData(299, false)]
    [InlineData(300, true)]
    public void OnlyALongPauseRestarts(int seconds, bool restarts)
    {
        using var rig = new GameRig();
        var navigation = ServiceLocator.NavigationSystem;
        rig.Minimise();
        rig.Skip(TimeSpan.FromSeconds(seconds));
        rig.Minimise(false);
        rig.Run(3);
        Assert.Equal((restarts, "HomePanel"), (navigation != ServiceLocator.NavigationSystem, rig.Scene));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void APauseInWhichTheGameStartedAnewCountsToo()
    {
        using var rig = new GameRig();
        rig.Minimise();
        rig.Restart();
        var navigation = ServiceLocator.NavigationSystem;
        rig.Skip(TimeSpan.FromSeconds(300));
        rig.Minimise(false);
        rig.Run(3);
        Assert.NotEqual(navigation, ServiceLocator.NavigationSystem);
    }

    [Theory]
    [InlineData("prices")]
    [InlineData("a pack")]
    [InlineData("the swap's price")]
    [InlineData("dates")]
    [InlineData("nothing")]
    public void AServerThatIsStartedWithOtherPricesOrDatesRestartsTheGameOnceItIsHome(string changed)
    {
        using var rig = new GameRig();
        var navigation = ServiceLocator.NavigationSystem;
        rig.Open("ClubPanel");
        if (changed == "prices")
            MakeClubsDearer(rig);
        else if (changed == "a pack")
            rig.Server.Catalogue.Edit("store", static file => file["containers"]![0]!["purchasables"]![0]!["rewards"]![0]!["amount"] = 7);
        else if (changed == "the swap's price")
            rig.Server.Catalogue.Edit("adventure", static file => file["swapCost"]![0]!["amount"] = 30);
        else if (changed == "dates")
            rig.Server.Catalogue.Edit(Server.Calendar.File, file => file["race"]!["first"] = rig.Server.Now.AddDays(9));
        rig.Server.Restart();
        rig.Run(10);
        Assert.Equal(("ClubPanel", navigation), (rig.Scene, ServiceLocator.NavigationSystem));
        // Whoever has just pressed something there gets the answer first.
        using (BlackOverlayLoadingComponent.Show())
        {
            rig.Open("HomePanel");
            rig.Run(1);
            Assert.Equal(("HomePanel", navigation), (rig.Scene, ServiceLocator.NavigationSystem));
        }

        rig.Run(3);
        rig.WaitUntilLoaded();
        Assert.Equal(changed != "nothing", navigation != ServiceLocator.NavigationSystem);
        Assert.Empty(rig.Errors);
    }

    /// <summary>Games are told of the next one at their start.</summary>
    [Fact]
    public void AnEventThatHasEndedSinceTheStartIsNoOtherCatalogue()
    {
        using var rig = new GameRig();
        rig.Open("ClubPanel");
        rig.Skip(rig.Server.Run(static core => core.Feature<Server.Calendar>().At("dishes").Gone) - rig.Server.Now);
        rig.Server.Restart();
        rig.Run(10);
        Assert.False(Services.Get<ISorvelConfig>().IsOutdated);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void NobodyFoundsAClubForMoreThanTheButtonShows()
    {
        using var rig = new GameRig(new() { Player = static player => player.Wallet.Add("tokens", 100, because: "test") });
        var tokens = Balances.Of(Consts.CurrencyTokens);
        rig.Open("ClubPanel");
        rig.Tap("found a club");
        rig.WaitFor("CreateClubPopup");
        rig.Type("club name", "Harbour");
        MakeClubsDearer(rig);
        rig.Server.Restart();
        rig.Run(10);
        rig.Click("save club");
        rig.WaitFor("WarningPopup");
        rig.Tap("confirm");
        rig.WaitFor("HomePanel");
        Assert.Equal(tokens, Balances.Of(Consts.CurrencyTokens));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void NewGoodsAtTheMarketCostNoMoreThanTheButtonShows()
    {
        using var rig = new GameRig(new()
        {
            Player = static player =>
            {
                player.OpenRestaurant();
                player.Wallet.Add("tokens", 100, because: "test");
            },
        });
        rig.Open("MarketPopup");
        rig.Run(2);
        var tokens = Balances.Of(Consts.CurrencyTokens);
        rig.Server.Catalogue.Edit("restaurant", static file => file["market"]!["reloads"]![0] = 30);
        rig.Server.Restart();
        rig.Run(10);
        rig.Click("reload");
        rig.WaitFor("WarningPopup");
        Assert.Equal(tokens, Balances.Of(Consts.CurrencyTokens));
        Assert.Empty(rig.Errors);
    }

    /// <summary>Before it stands on the server that a player is past the lesson, every start begins there.</summary>
    [Fact]
    public void NewPricesDontSendWhoeverHasSkippedTheLessonBackToIt()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true, Size = (540, 960) });
        rig.BeginLesson("Zivazo");
        rig.RunUntil(() => rig.Shows("skip"));
        MakeClubsDearer(rig);
        rig.Server.Restart();
        rig.Run(10);
        rig.Click("skip");
        rig.Tap("leave-yes");
        rig.WaitFor("FtueRedeemPrizePanel");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ARestartInTheMiddleOfANavigationWins()
    {
        using var rig = new GameRig();
        for (var frames = 0; frames < 12; frames += 2)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTablePanel");
            rig.Run(frames / 60.0);
            rig.Restart();
            Assert.Equal("HomePanel", rig.Scene);
        }

        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ARestartAtAnyMomentOfTheLoadingWins()
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        for (var frames = 1; frames < 16; frames++)
        {
            rig.Relaunch(wait: false);
            rig.Run(frames / 60.0);
            AppRestart.Now();
            rig.Run(0.1);
            rig.WaitUntilLoaded();
        }

        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AFailingActionOrCallbackKeepsNoOtherFromRunning()
    {
        using var stage = new HeadlessStage();
        using var errors = new LoggedErrors();
        Log.Echo = false;
        List<string> ran = [];
        foreach (var queue in (Action<Action>[])[ServiceLocator.Dispatcher.RunOnMainThread, Threader.RunOnUIThread])
        {
            queue(() => ran.Add("before"));
            queue(static () => throw new InvalidOperationException());
            queue(() => ran.Add("after"));
        }

        ServiceLocator.AppLifecycleManager.OnApplicationPause(1, static _ => throw new InvalidOperationException());
        ServiceLocator.AppLifecycleManager.OnApplicationPause(2, _ => ran.Add("paused"));
        stage.Run(0.1);
        World.Pause(true);
        Assert.Equal(["before", "after", "before", "after", "paused"], ran);
        Assert.Equal(3, errors.Texts.Count);
    }

    static void MakeClubsDearer(GameRig rig) =>
        rig.Server.Catalogue.Edit("clubs", static file => file["rules"]!["creationCost"]![0]!["amount"] = 90);

    /// <summary>Looks round a little, and hands back what must go with this start.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference[] Visit(GameRig rig)
    {
        rig.Open("ChooseTablePanel");
        rig.Open("ExitGamePopup");
        object[] parts =
        [
            ServiceLocator.RuzuraDeze!, ServiceLocator.MainConfig, ServiceLocator.NavigationSystem, ServiceLocator.AssetBundleManager,
            Services.Get<ISorvelClientV2>(), NavigationSystem.GetActiveSceneController()!,
        ];
        return [.. parts.Select(static part => new WeakReference(part))];
    }

    /// <summary>How many listen to each static event of engine and game.</summary>
    static Dictionary<string, int> StaticListeners() => typeof(World).Assembly.GetTypes().Concat(GameTypes.All)
        .Where(static type => !type.ContainsGenericParameters)
        .SelectMany(static type => type.GetEvents(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Select(static each => each.DeclaringType!.GetField(each.Name, BindingFlags.Static | BindingFlags.NonPublic))
        .OfType<FieldInfo>()
        .ToDictionary(static field => $"{field.DeclaringType}.{field.Name}",
            static field => ((Delegate?)field.GetValue(null))?.GetInvocationList().Length ?? 0);
}
