using Harbinet.MiniGames;

namespace Harbinet.Tools.Touring;

/// <summary>The castle, and a ticket of each kind.</summary>
sealed class ScratchTickets : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            player.Wallet.Add("tokens", 86, "test");
            player.Wallet.Add("ScratchTicketLow", 2, "test");
            player.Wallet.Add("ScratchTicketMedium", 1, "test");
            player.Wallet.Add("partial.ScratchTicketLow", 3, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("castle").Reach("FunPanel").See("castle").Tap("tickets").Reach(SwitchCanvasController.SceneName).See("low", after: 2);
        you.Tap("new symbols").Wait(14).See("other-symbols", after: 2);
        you.Tap("ticket 2").See("chosen", after: 0.5).Tap("ticket 2").See("to-scratch", after: 1.2);
        rig.Scratch(strokes: 2);
        you.See("half", after: 0.3);
        rig.Scratch(strokes: 12);
        you.See("prize", after: 1).See("the-others", after: 3.2).Wait(3);
        you.Tap("tickets medium").See("medium").Wait(1).Tap("ticket 2").Tap("ticket 2").Wait(1);
        rig.Scratch(strokes: 12);
        you.See("last-one", after: 4.7).See("none-left", after: 2).Tap("tickets high").See("high")
            .Tap("buy ticketHigh1").See("bought", after: 2).Back();
    }
}

/// <summary>A game of red or black, from the way to buy one to its prize.</summary>
sealed class RedOrBlack : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Wallet.Add("tokens", 86, "test") };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("castle").Reach("FunPanel").Tap("minigame_black_or_red").Reach("RedOrBlackInfoPopup").See("how-to-play").Tap("ok");
        you.Reach(RedOrBlackController.SceneName).See("no-game").Tap("buy game").See("playing", after: 2);
        var seen = false;
        for (var guess = 0; !rig.Shows("go on"); guess++)
        {
            rig.GuessColour(isRed: guess % 2 == 0);
            if (guess == 1)
                you.See("guessed", after: 0.6);
            you.Wait(2.6);
            // After the last card the prize takes its time.
            if (!rig.Active<CardEventHandlerRedOrBlack>().Any())
                you.Spot("go on");
            if (!rig.Shows("take the prize") || seen)
                continue;
            seen = true;
            you.See("last-life", after: 0.3).Tap("take the prize").See("taken", after: 6);
        }

        you.See("prize").Tap("go on").See("again").Back();
    }
}

/// <summary>The free spin of the lucky wheel, and three that are bought.</summary>
sealed class LuckyWheel : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player => player.Data.Set("tableUnlockPoints", 60),
        // The offer for newcomers would stand in the wheel's place.
        Server = static server => server.Catalogue.Edit("store", static store =>
            store["containers"]!.AsArray().Single(static container => (string?)container!["id"] == "welcomeOffer")!["enabled"] = false),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("offer1").Reach("HomeOfferPopup").See("free-spin", after: 2).Tap("info").Reach("LuckyWheelInfoPopup").See("info").Tap("ok");
        you.Reach("HomeOfferPopup").Tap("buy freeSpin").See("turning", after: 2.5).See("won", after: 4.6).See("lifted", after: 6);
        you.Pay("buy spin3").See("first-of-three", after: 8).Wait(20).See("grown", after: 4).Back();
    }
}

/// <summary>The peg board: from its card among the events to a chest and the next board, and the shop for balls.</summary>
sealed class Plinko : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 60);
            player.Wallet.Add("tokens", 86, "test");
            player.Wallet.Add("plinkoPlay", 4, "test");
            player.Wallet.Add("partial.plinkoPlay", 7, "test");
            player.Wallet.Add("plinkoExp", 3, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("events").Reach("EventsPanel").See("events")
            .Tap("event-NewPlinko").Reach("NewPlinkoInfoPopup").See("how-to-play").Tap("ok");
        you.Reach(NewPlinkoPanelViewController.SceneName).See("board", after: 2);
        for (var drop = 0; drop < 4 && rig.Scene == NewPlinkoPanelViewController.SceneName; drop++)
        {
            you.Tap($"start {drop + 2}");
            if (drop == 0)
                you.See("falling", after: 1.6);
            you.Wait(2.6);
            if (drop == 0)
                you.See("landed", after: 0.2);
            you.Wait(5);
        }

        if (rig.Scene == "ChestV3Panel")
            you.EmptyTheChest().Tap("Continue").Reach(NewPlinkoPanelViewController.SceneName).See("next-board", after: 1.2).Wait(3);
        you.Tap("more balls").Reach(NewPlinkoCurrencyPopupViewController.SceneName).See("shop")
            .Tap("buy plinkoBalls3").Reach(NewPlinkoPanelViewController.SceneName);
        you.See("bought", after: 1).Tap("new prizes").Wait(14).See("other-prizes", after: 2);
        you.Open("HomePanel").FindTable("ZIVAZO_3").See("energy-on-the-tables", after: 2);
        you.Tap("reward-NewPlinko").Reach(NewPlinkoEnergyPopupViewController.SceneName);
        you.See("energy").Back();
    }
}
