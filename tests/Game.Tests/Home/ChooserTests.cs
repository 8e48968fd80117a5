using System.Text.Json.Nodes;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.Tests.Home.HomeRig;

namespace Harbinet.Tests.Home;

public sealed class ChooserTests
{
    static GameRig Rig(long coins, int points, int chestsOpened, string? promoted = null) => new(new()
    {
        Coins = coins,
        Server = server =>
        {
            server.Catalogue.Edit("promoted-tables", file =>
                file["zivazo"]!["standard"] = promoted is null ? new JsonArray() : new JsonArray(promoted));
            // With short cuts beside it, the title would stay as it is.
            server.Catalogue.Edit("tables", file => file["chooseTableCustomization"] = new JsonObject());
        },
        Player = player =>
        {
            player.Data.Set("tableUnlockPoints", points);
            player.Wallet.Add("tokens", 5, because: "test");
            OpenTableChests(player, chestsOpened);
        },
    });

    [Fact]
    public void AChooserThatWasLeftHearsNoMoreOfTheTimeTables()
    {
        using var rig = new GameRig();
        rig.Open("ChooseTablePanel");
        rig.Back();
        ServiceLocator.TimeTableDataModel.WindowTurned.RaiseEvent();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void UprightTheCouponsShowWhereNoTitleNeedsTheirPlace()
    {
        using var rig = new GameRig(new()
        {
            Size = (1080, 1920), Coins = 12_450, Player = static player =>
            {
                player.Data.Set("tableUnlockPoints", 200);
                player.Wallet.Add("seasonCoupons", 3, because: "test");
            },
        });
        Assert.Equal(
            (true, false, true), (ShowsCoupons("ChooseTablePanel"), ShowsCoupons("SettingsPanel"), ShowsCoupons("ChooseTablePanel")));

        bool ShowsCoupons(string scene)
        {
            rig.Open(scene);
            rig.Run(1);
            return rig.CanClick(UserInfoBarComponent.Instance!.buttonSeasonalCoupon.SceneObject);
        }
    }

    [Theory]
    [InlineData(2100, 70, 3, null, null, "ZIVAZO_3")]
    [InlineData(2100, 70, 1, null, null, "ZIVAZO_2")]
    [InlineData(50_000, 0, 0, null, null, "ZIVAZO_1")]
    [InlineData(2100, 70, 3, "ZIVAZO_4", null, "ZIVAZO_4")]
    [InlineData(2100, 70, 3, "ZIVAZO_4", "ZIVAZO_2", "ZIVAZO_2")]
    [InlineData(2100, 70, 1, null, "ZIVAZO_3", "ZIVAZO_2")]
    [InlineData(2100, 70, 3, null, "COINCHE_1", "ZIVAZO_3")]
    public void TheContextOutranksTheServerWhichOutranksThePurseAndAnUnopenedChestHoldsAllBack(
        long coins, int points, int chestsOpened, string? promoted, string? asked, string centred)
    {
        using var rig = Rig(coins, points, chestsOpened, promoted);
        rig.Open("ChooseTablePanel", asked is null ? null : new ChooseTableSceneContext(asked));
        Assert.Equal(centred, rig.Centred());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ALockedTableSaysWhatIsMissingAndSeatsNobodyAndACardAtTheSideOnlyComesForward()
    {
        using var rig = Rig(5000, points: 1, chestsOpened: 0);
        rig.Resize(1920, 1080);
        rig.Tap("play");
        rig.Centred();
        Assert.Equal("Points to go: 2. Earn them at table I.", Reason("ZIVAZO_2"));
        Assert.Equal("Points to go: 27. Earn them at table II.", Reason("ZIVAZO_3"));

        rig.Click("ZIVAZO_2");
        Assert.Equal("ZIVAZO_2", rig.Centred());
        rig.Click("ZIVAZO_2");
        rig.Click("ZIVAZO_1");
        Assert.Equal("ZIVAZO_1", rig.Centred());

        rig.Find("switch-mode").GetComponent<Button>()!.OnClick.Invoke();
        Assert.Equal("COINCHE_1", rig.Centred());
        rig.Click("COINCHE_1");
        rig.WaitFor("WaitingRoomPanel");

        string Reason(string table) => rig.Find(table).GetComponent<ChooseTableButtonVisualHandler>()!.blockedDescriptionText.Text;
    }

    [Fact]
    public void AFullChestOpensOnceAndTheNextTablesChainBreaksOnce()
    {
        using var rig = Rig(5000, points: 2, chestsOpened: 0);
        rig.OnServer(player => player.Data.Set("tableUnlockPoints", 12));
        rig.Tap("play");
        Assert.Equal("ZIVAZO_1", rig.Centred());
        Assert.True(IsChained());
        rig.Click("table-chest");
        rig.Find("ZIVAZO_1").GetComponent<ChooseTableButtonChestHandler>()!.OnChestClicked();
        rig.OpenTheChest();

        Assert.Equal("ZIVAZO_2", rig.Centred());
        rig.Run(1);
        Assert.False(IsChained());
        Assert.False(IsChainYetToBreak("ZIVAZO_2"));
        Assert.True(IsChainYetToBreak("COINCHE_2"));
        Assert.InRange(rig.ServerCoins(), 5001, long.MaxValue);
        Assert.Empty(rig.Errors);

        static bool IsChainYetToBreak(string table) =>
            ServiceLocator.TableUnlockTracker.WasUnlockedThisSession(ServiceLocator.GameTableCollection.Get(table));

        bool IsChained() =>
            rig.Find("ZIVAZO_2").Find("chain") is { ActiveSelf: true } chain && chain.GetComponent<CanvasGroup>()!.Alpha > 0;
    }

    [Theory]
    [InlineData(-20, "ZIVAZO_1")]
    [InlineData(-600, "ZIVAZO_2")]
    public void TheTitleStepsBackWhileTheListMovesAndReturnsWhereverItRests(float way, string centred)
    {
        using var rig = Rig(5000, points: 1, chestsOpened: 0);
        rig.Tap("play");
        rig.Centred();
        var ribbon = SceneManager.FindComponent<ChooseTableTopHeaderController>()!.Transform.Find("plain/upright/ribbon")!;
        rig.Drag("tables", new(way, 0), seconds: 0.6);
        Assert.True(ribbon.LocalScale.X < 0.95f, $"The title has kept {ribbon.LocalScale.X} of its size.");
        Assert.Equal(centred, rig.Centred());
        rig.Run(0.3);
        Assert.Equal(1, ribbon.LocalScale.X);
    }

    [Fact]
    public void AChestsBalloonShowsTheTableThatItOpens()
    {
        using var rig = Rig(5000, points: 12, chestsOpened: 1);
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_2"));
        rig.Centred();
        rig.Find("ZIVAZO_2").GetComponent<ChooseTableButtonChestHandler>()!.OnChestClicked();
        Assert.Contains(Sprites.Get("ranks/unlock-3"), rig.Find("Balloons").GetComponentsInChildren<Image>().Select(image => image.Sprite));

        var withChests = ServiceLocator.GameTableCollection.Tables.Where(table => table.Chest is not null && table.RomanNotation != "");
        Assert.All(withChests, table => Assert.NotNull(ServiceLocator.TableUnlockIcons.GetSprite($"tableUnlock.{table.RomanNotation}")));
    }

    [Fact]
    public void AChestsBalloonLeadsOnFromATableThatIsTooDear()
    {
        using var rig = Rig(2100, points: 70, chestsOpened: 3);
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_4"));
        Assert.Equal("ZIVAZO_4", rig.Centred());
        SceneManager.FindComponent<ChestTableBalloonController>()!.OnBalloonClicked();
        Assert.Equal("ZIVAZO_5", rig.Centred());
    }

    [Fact]
    public void NotesTakeTurnsButNotUnderThePointer()
    {
        using var rig = Rig(5000, points: 12, chestsOpened: 1);
        rig.Tap("play");
        rig.Centred();
        rig.Run(2);
        var note = SceneManager.FindComponent<ChestTableBalloonController>()!.RectTransform;
        Assert.NotEqual(IsShown(), IsShown(after: 6.5));
        var at = note.TransformPoint(System.Numerics.Vector2.Zero);
        PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);
        Assert.Equal(IsShown(), IsShown(after: 6.5));

        bool IsShown(double after = 0)
        {
            rig.Run(after);
            return note.Parent!.GetComponent<CanvasGroup>()!.Alpha > 0.5f;
        }
    }

    [Fact]
    public void AChestThatIsRefusedLetsTheGainsFlyAgain()
    {
        using var rig = Rig(5000, points: 12, chestsOpened: 0);
        rig.Tap("play");
        rig.Centred();
        rig.OnServer(player => OpenTableChests(player, 1));
        rig.Click("table-chest");
        rig.RunUntil(() => rig.Errors.Count > 0);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Equal(Chooser, rig.Scene);
    }

    [Fact]
    public void WithoutTheOverrideThePlainChooserOpens()
    {
        using var rig = new GameRig(new()
        {
            Server = server =>
                server.Catalogue.Edit("configuration/home", file => file.AsObject().Remove("sceneExperimentOverride.default")),
        });
        rig.Tap("play");
        rig.WaitFor("ChooseTablePanel");
        Assert.Empty(rig.Errors);
    }
}
