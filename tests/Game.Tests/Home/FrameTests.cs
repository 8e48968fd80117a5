using System.Numerics;
using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Server.Home;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.NewHome.InfoBar;
using static Harbinet.Tests.Home.HomeRig;

namespace Harbinet.Tests.Home;

public sealed class FrameTests
{
    [Fact]
    public void EveryButtonOfTheHomeLeadsSomewhereAndEscapeLeadsBackAndThenAsksWhetherToQuit()
    {
        using var rig = new GameRig(new() { Player = player => SetFirstSteps(player, 1, "ShowHome", "PlayMatch", "FinalPrize") });
        rig.Run(2);
        var buttons = SceneManager.Find(Hub)!.Roots.Append(UserInfoBarComponent.Instance!.SceneObject)
            .Append(MenuController.Instance!.SceneObject).SelectMany(root => root.GetComponentsInChildren<Button>())
            .Where(button => button.Enabled && button.Name is not ("switch-mode" or "menu_home")).ToArray();
        Assert.InRange(buttons.Length, 8, int.MaxValue);
        foreach (var button in buttons)
        {
            button.OnClick.Invoke();
            rig.Run(1.5);
            Assert.True(rig.Scene != Hub, $"'{button.Name}' leads nowhere.");
            rig.Back();
            rig.WaitFor(Hub, within: 3);
            rig.Run(1);
        }

        rig.Back();
        rig.Tap("stay");
        rig.WaitFor(Hub);
        Assert.False(Application.IsQuitRequested);
        Assert.True(SettingsController.ZivazoGameMode.Value);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnOpenHomeFollowsTheServersSwitches()
    {
        using var rig = new GameRig();
        rig.Run(1);
        foreach (var isOn in (bool[])[true, false])
        {
            Assert.Equal(!isOn, rig.Shows("SeasonalCoupons counter"));
            rig.OnServer(player => player.Server.Feature<FeatureSwitches>().Set(player, "coupons", isOn));
            rig.Run(0.2);
        }

        Assert.False(rig.Shows("SeasonalCoupons counter"));
        Assert.Empty(rig.Errors);
        Assert.False(ServiceLocator.FeatureBlockModel.IsFeatureEnabled("cupons"));
        Assert.Contains("cupons is referring to a missing feature", Assert.Single(rig.Errors));
    }

    [Theory]
    [InlineData(Hub, "own-name")]
    [InlineData("StoreV3Panel", "own-name")]
    [InlineData("MultiTournamentPanel", "screen-title")]
    public void ANameKeepsClearOfTheCountersAndBothAreWholeInANearlySquareWindow(string scene, string name)
    {
        using var rig = new GameRig(
            new() { Player = static player => player.Server.Feature<FeatureSwitches>().Set(player, "coupons", true) });
        rig.Open(scene);
        var counters = UserInfoBarComponent.Instance!.currencyPanelTransform.GetComponentsInChildren<UserCurrencyPanel>();
        foreach (var width in (int[])[500, 562, 600, 640, 680, 720, 740, 800, 950, 1000, 1050, 1333, 1778, 2400])
        {
            rig.Resize(width, 1000);
            rig.Run(1);
            var nameplate = Span(rig.Find(name).RectTransform!);
            var shown = counters.Where(static it => it.Transform.LocalScale.X > 0).ToArray();
            Assert.True(
                nameplate.Right <= shown.Min(static it => Span(it.icon).Left), $"At {width} x 1000 the name runs into the counters.");
            if (width >= 740)
                Assert.True(shown.Length == 3 && nameplate.Right > nameplate.Left, $"At {width} x 1000 something is missing.");
        }

        static (float Left, float Right) Span(RectTransform it)
        {
            var corners = new Vector2[4];
            it.GetWorldCorners(corners);
            return (corners.Min(static corner => corner.X), corners.Max(static corner => corner.X));
        }
    }

    [Fact]
    public void AModeForAWhileEndsUnlessAScreenAsksForThatVeryMode()
    {
        using var rig = new GameRig();
        SetVisibilityWithDuration(InfoBarVisibility.OnlyCurrency, 4);
        rig.Run(5);
        Assert.Equal(InfoBarVisibility.CompleteHide, CurrentVisibility);

        SetVisibilityWithDuration(InfoBarVisibility.OnlyCurrency, 4);
        SetVisibility(InfoBarVisibility.OnlyCurrency);
        rig.Run(5);
        Assert.True(rig.Shows("Coins counter"));
    }

    [Fact]
    public void TheHighlightLiesUnderTheOpenPanelsButtonAlsoWhenAPopupLeadsThere()
    {
        using var rig = new GameRig();
        foreach (var scene in (string[])["ExitGamePopup", "StoreV3Panel", Hub])
        {
            rig.Open(scene);
            rig.Run(1);
            var selected = MenuController.Instance!.SelectedButton!;
            var highlight = MenuController.Instance.GetComponentInChildren<MenuSelectedButton>()!.RectTransform;
            Assert.Equal(scene.IsPopupName() ? Hub : scene, selected.SceneName);
            Assert.Equal(selected.Transform.Position.X, highlight.Position.X, tolerance: 1);
            Assert.Equal(selected.RectTransform.Width, highlight.Width, tolerance: 1);
        }
    }

    [Fact]
    public void StripsComeAndGoAndARaceDonationKeepsNoOldTag()
    {
        using var rig = new GameRig();
        var bar = UserInfoBarComponent.Instance!;
        var doubled = new TagMultiplierExtensions.TableMultiplier(2, 1, TagMultiplierExtensions.MultiplierType.Low);
        bar.ShowOtherCurrencies(CurrencyType.RaceDonation, doubled);
        bar.ShowOtherCurrencies(CurrencyType.RaceDonation, doubled);
        bar.ShowProgressBar(CurrencyType.Tokens, 1, 4, 10, delay: 0);
        bar.ShowMonthlyPassPoints(2, 7, max: 5, stepIndex: 3, totalAmount: 5, delay: 0);
        rig.Run(2);
        Assert.Equal(1, bar.multiplierTagSocket.ChildCount);
        Assert.Equal("5/5", bar.monthlyPassPointsText.Text);

        rig.Run(5);
        Assert.All([bar.otherCurrencyContainer, bar.progressBarContainer, bar.monthlyPassContainer], strip =>
            Assert.False(strip.SceneObject.ActiveSelf));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ABalloonPutsItsLitElementBackAsItWasAndOnlyAProperCloseRunsItsCallback()
    {
        using var rig = new GameRig();
        rig.Run(1);
        var tile = rig.Find("play-tile");
        var own = tile.AddComponent<Canvas>(canvas => (canvas.OverrideSorting, canvas.SortingOrder) = (true, 7));
        var closed = 0;
        Show();
        Assert.Equal(5001, own.SortingOrder);
        rig.Run(5);
        Assert.Equal((1, false, 7), (closed, own.IsDestroyed, own.SortingOrder));

        Show();
        rig.Open("ExitGamePopup");
        rig.Run(5);
        Assert.Equal((1, 7), (closed, own.SortingOrder));

        void Show() => BalloonManager.Show(new BalloonParams(tile.Transform, "Here", enhanceTarget: tile.RectTransform)
        {
            ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
            CloseCallback = () => closed++,
        });
    }

    [Fact]
    public void ABalloonShowsTheEmojiThatAPlayerDoesNotHaveYet()
    {
        using var rig = new GameRig();
        var row = BalloonPrizeRaw.Build()(rig.Find("play-tile").Transform);
        foreach (var number in (int[])[200, 211, 9999])
            row.GetComponent<BalloonPrizeRaw>()!.SetPrize(new Prize($"emoji.{number}") { Amount = 1 });
        Assert.Equal(
            ["fox_211"], row.GetComponentsInChildren<Image>().Select(static image => image.Name).Where(static name => name.Contains('_')));
    }

    [Theory]
    [InlineData("<sprite name=\"hay\">")]
    [InlineData("<sprite=0>")]
    public void ABalloonsOwnIconsAreGoneWithIt(string text)
    {
        using var rig = new GameRig();
        rig.Run(1);
        var plain = Shown(null);
        Assert.NotEqual(plain, Shown(new(("hay", "ui/pill-dark"))));
        Assert.Equal(plain, Shown(null));

        float Shown(TextSpriteSheet? icons)
        {
            BalloonManager.Show(new BalloonParams(rig.Find("play-tile").Transform, text) { SpriteAsset = icons });
            return SceneManager.FindComponent<BalloonBody>()!.GetComponentInChildren<TextLabel>()!.PreferredWidth;
        }
    }

    [Fact]
    public void AWarningHoldsThePlayerUntilItIsConfirmed()
    {
        using var rig = new GameRig();
        var confirmed = 0;
        rig.Open("WarningPopup",
            new WarningPopupDataContext { titleKey = "Mind", descriptionKey = "your words", confirmAction = () => confirmed++ });
        rig.Back();
        Assert.Equal("your words", rig.TextOf("description"));
        rig.Tap("confirm");
        rig.WaitFor(Hub);
        Assert.Equal(1, confirmed);
    }

    [Theory]
    [InlineData("", "2021-01-01T00:00:00Z", BlockType.General, false)]
    [InlineData("", "2021-01-01T00:00:00Z", BlockType.General | BlockType.Chest, true)]
    [InlineData("2100-01-01T00:00:00Z", "", BlockType.General | BlockType.Chest, false)]
    [InlineData("soon", "", BlockType.General, true)]
    public void AGroupIsClosedFromItsDateOnOrWhenTheDateCannotBeRead(string general, string chest, BlockType asked, bool isBlocked)
    {
        using var rig = new GameRig();
        ServiceLocator.MainConfig.migrationBlock = new() { blockDate = general, chestBlockDate = chest };
        Assert.Equal(isBlocked, MigrationBlocker.IsFeatureBlocked(asked));
    }

    [Fact]
    public void TheSettingsLeadToTheStoreAndTheStoreLeadsBack()
    {
        using var rig = new GameRig();
        rig.Run(1);
        rig.Tap("settings");
        rig.Tap("to store");
        rig.WaitFor("StoreV3Panel", within: 3);
        rig.Back();
        rig.WaitFor("SettingsPanel", within: 3);
        rig.Back();
        rig.WaitFor(Hub, within: 3);
    }

    [Fact]
    public void TheChosenCardBackAndTrackAreKept()
    {
        using var rig = new GameRig();
        rig.Run(1);
        rig.Tap("settings");
        rig.Tap("previous-track");
        rig.Tap("Table");
        rig.Tap("deckruby");
        rig.Tap("rules");
        rig.Run(1);
        rig.Back();
        Assert.Equal("SettingsPanel", rig.Scene);
        rig.Relaunch();
        Assert.Equal("cards/back-ruby", CardBacks.Chosen);
        Assert.Equal(MusicController.Instance.soundtracksList.Length - 1, MusicController.Instance.GetCurrentTrackValue());
    }
}
