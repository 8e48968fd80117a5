using Harbinet.Engine;
using Harbinet.MiniGames;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Store;
using Harbinet.Tests.Home;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

public sealed class MiniGameTests : IDisposable
{
    readonly GameRig rig = new(new()
    {
        Player = static player =>
        {
            player.Wallet.Add("PlayBlackOrRed", 1, "test");
            player.Wallet.Add("ScratchTicketLow", 2, "test");
            player.Wallet.Add("ScratchTicketHigh", 1, "test");
        },
    });

    public void Dispose() => rig.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverLeavesTheCelebrationKeepsThePrizeAlsoWhereItCouldNotBeSavedAtOnce(bool isDiskFull)
    {
        Preferences.SetInt("BlackOrRedPersistentDataTutorialShowed", 2);
        rig.Open(RedOrBlackController.SceneName);
        rig.Run(1);
        var before = rig.ServerCoins();
        PlayToTheLastLife();

        var score = rig.Active<PrizeWindow>()
            .Count(static window => window.GetComponent<Image>()!.Sprite == Sprites.Get("red-or-black/window-lit"));
        if (isDiskFull)
            rig.Server.Protect();
        rig.Click("take the prize");
        rig.Run(0.1);
        rig.Open("HomePanel");
        rig.Run(4);
        if (isDiskFull)
        {
            Assert.Equal(before, rig.ServerCoins());
            rig.Relaunch(() => rig.Server.Protect(false));
            rig.Run(4);
            rig.ForgetErrors();
        }

        Assert.Equal(before + BlackOrRedHelper.Instance.DivisionStepCoinsPrize(0, score), rig.ServerCoins());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AGameIsPaidThoughItsStartWasFirstAskedForInVain()
    {
        Preferences.SetInt("BlackOrRedPersistentDataTutorialShowed", 2);
        rig.Line.Copies = static message => message.Name == "Purchasing_GetActivePurchasable" ? 0 : 1;
        rig.Open(RedOrBlackController.SceneName);
        rig.Run(1);
        rig.Line.Copies = null;
        PlayToTheLastLife();
        rig.Click("take the prize");
        rig.RunUntil(() => rig.Shows("go on"), within: 8);
    }

    [Fact]
    public void TheCardThatWinsTheJackpotShowsWhatItIs()
    {
        Preferences.SetInt("BlackOrRedPersistentDataTutorialShowed", 2);
        Array.Fill(ServiceLocator.MainConfig.blackOrRedPrizes.winPercentage, 1);
        rig.Open(RedOrBlackController.SceneName);
        rig.Run(1);
        for (var guess = 0; guess < RedOrBlackGame.maxScore; guess++)
        {
            rig.Run(2);
            rig.Click(guess % 2 == 0 ? "red" : "black");
        }

        Assert.DoesNotContain(
            rig.Active<CardEventHandlerRedOrBlack>(), static card => card.GetComponent<Image>()!.Sprite == Sprites.Get("cards/back"));
    }

    [Fact]
    public void AGameShowsItsPriceThoughThatWasFirstAskedForInVain()
    {
        Preferences.SetInt("BlackOrRedPersistentDataTutorialShowed", 2);
        rig.OnServer(static player => player.Wallet.Pay([Amounts.Cost("currency.PlayBlackOrRed", 1)], "test"));
        rig.Relaunch(() => rig.Line.Copies = static message => message.Name == "Purchasing_GetActivePurchasable" ? 0 : 1);
        rig.Run(40, MatchRoad.LongFrame);
        rig.Line.Copies = null;
        rig.Open(RedOrBlackController.SceneName);
        rig.Run(1);
        Assert.Equal("redorblack_compra".GetLocalization(rig.Server.Amount("store", "redOrBlackGame", "tokens")), rig.TextOf("buy game"));
    }

    [Fact]
    public void ADoubleClickOnAColourPlaysOneCard()
    {
        Preferences.SetInt("BlackOrRedPersistentDataTutorialShowed", 2);
        rig.Open(RedOrBlackController.SceneName);
        rig.Run(1);
        // The first card is paid for, which covers the screen.
        rig.Click("red");
        rig.Run(2.8);
        for (var played = 2; played < 4; played++)
        {
            rig.Click("red");
            rig.Run(0.1);
            rig.Click("red");
            rig.Run(2.8);
            var panel = rig.Active<RedOrBlackController>().Single();
            Assert.Equal(32 - played, Left(panel.redCardsCont) + Left(panel.blackCardsCont));
        }

        static int Left(TextLabel count) => int.Parse(count.Text!.Split(' ')[0]);
    }

    [Fact]
    public void ATicketThatIsOutMustBeScratchedAndOutlivesTheGame()
    {
        rig.Open(SwitchCanvasController.SceneName);
        rig.Tap("ticket 1");
        rig.Run(0.4);

        // Another kind forgets what was chosen.
        rig.Click("tickets high");
        rig.Run(1);
        Assert.DoesNotContain(rig.Active<ScratchExtended>(), static foil => foil.Enabled);
        rig.Click("tickets low");
        rig.Run(1);

        var prize = ScratchTicketHelper.Instance.GetPrize(ScratchTicketHelper.ScratchTicketType.LOW);
        rig.Click("ticket 2");
        rig.Tap("ticket 2");
        rig.Run(1);
        rig.Scratch(strokes: 1);
        using var toasts = new Shopping.Toasts();
        ClickBeside();
        Assert.Single(toasts.Shown);
        rig.Back();
        rig.Run(1);
        Assert.Equal((SwitchCanvasController.SceneName, 2L), (rig.Scene, Tickets()));

        rig.Relaunch();
        var before = rig.ServerCoins();
        rig.Open(SwitchCanvasController.SceneName);
        Assert.Equal(prize, ScratchTicketHelper.Instance.GetPrize(ScratchTicketHelper.ScratchTicketType.LOW));
        rig.ScratchATicket();
        ClickBeside();
        Assert.Single(toasts.Shown);
        rig.Run(4);
        // The other two are opening now; to scratch there would take another ticket.
        Assert.DoesNotContain(rig.Active<ScratchExtended>(), static foil => foil.Enabled);
        rig.Run(3);
        Assert.Equal((before + prize.Coins, 1L), (rig.ServerCoins(), Tickets()));
        Assert.Empty(rig.Errors);

        static void ClickBeside() => SceneManager.FindComponent<MenuNavigationBlocker>()!.OnOverlayClicked();
    }

    [Fact]
    public void TheNextTicketCanBeTakenThoughItsPrizeWasFirstAskedForInVain()
    {
        rig.Open(SwitchCanvasController.SceneName);
        rig.Run(1);
        rig.Line.Copies = static message => message.Name == "PlayerData_Read" ? 0 : 1;
        rig.ScratchATicket();
        rig.WaitFor("HomePanel");
        rig.Line.Copies = null;
        rig.Run(3);
        rig.Open(SwitchCanvasController.SceneName);
        var (before, prize) = (rig.ServerCoins(), ScratchTicketHelper.Instance.GetPrize(ScratchTicketHelper.ScratchTicketType.LOW));
        rig.ScratchATicket();
        rig.Run(1);
        Assert.Equal((before + prize.Coins, 0L), (rig.ServerCoins(), Tickets()));
    }

    [Fact]
    public void TheTicketPieceForAVideoIsUsedAndEarnedOnAllDevicesAtOnce()
    {
        rig.Relaunch(() => Assert.True(rig.NewTwin().WatchAndBuy(rig.Server, "ChangeTickets", "ticketPiece")));
        Assert.True(IsUsed());
        rig.Relaunch(() => rig.NewTwin().Call("ScratchTicket_Consume", new { vgoodShortCode = "ScratchTicketLow" }));
        Assert.False(IsUsed());

        bool IsUsed()
        {
            rig.Open(SwitchCanvasController.SceneName);
            rig.Run(1);
            return TicketVideoRewardButtonDisabler.IsVideoUsed;
        }
    }

    /// <summary>An earlier server never says that the piece is locked.</summary>
    [Fact]
    public void OnAnEarlierServerTheVideoForATicketPieceIsUsedUpAllTheSame()
    {
        rig.Server.Run(static core => core.Feature<Shop>().Find("ticketPiece")!.IsUnlocked = null);
        rig.Open(SwitchCanvasController.SceneName);
        rig.Tap("piece for a video");
        rig.RunUntil(static () => TicketVideoRewardButtonDisabler.IsVideoUsed, frame: 0.1);
        rig.Back();
        rig.Open(SwitchCanvasController.SceneName);
        rig.Run(1);
        Assert.True(TicketVideoRewardButtonDisabler.IsVideoUsed);
    }

    [Fact]
    public void NewSymbolsSayWhatTheyCost()
    {
        rig.Relaunch(() =>
        {
            rig.Server.Catalogue.Edit("store", static store =>
                store["purchasables"]!.AsArray().Single(static entry => $"{entry!["id"]}" == "symbolsHigh")!["costs"]![0]!["amount"] = 3);
            rig.Server.Restart();
        });
        rig.Open(SwitchCanvasController.SceneName);
        rig.Click("tickets high");
        rig.Run(1);
        Assert.EndsWith(" 3", rig.TextOf("new symbols"));
    }

    void PlayToTheLastLife()
    {
        for (var guess = 0; guess < 14 && !rig.Shows("take the prize"); guess++)
        {
            // Dragged onto the colour, or sent there by a click.
            if (guess % 3 == 0)
                rig.Click(guess % 2 == 0 ? "red" : "black");
            else
                rig.GuessColour(isRed: guess % 2 == 0);
            rig.Run(2.8);
        }
    }

    long Tickets() => rig.OnServer(static player => player.Wallet.Balance("ScratchTicketLow"));
}
