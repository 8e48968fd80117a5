namespace Harbinet.Tools.Touring;

/// <summary>The Television, a clip, and the tickets that stand in for one.</summary>
sealed class Videos : Leg
{
    public override RigOptions Start => new()
    {
        Server = static server => server.Catalogue.Edit("videos", static videos => videos["videosBeforeTicketOffer"] = 1),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("television").Reach("TelevisionPanel").See("television");
        you.Tap("action").Spot("clip close").See("clip", after: 2);
        you.Tap("clip close").See("leave-early").Tap("clip stay").See("clip-later", after: 4).See("prize-ready", after: 9);
        you.Tap("action").See("short-break", after: 4).Back().Reach("HomePanel").See("nothing-to-watch", after: 2);
        // Only money buys what is offered now.
        if (!you.TakesMoney)
            return;
        you.Tap("television").Reach("TelevisionPanel");
        rig.Skip(TimeSpan.FromMinutes(6));
        you.Wait(2).Tap("action").See("ticket-offer");
    }
}

/// <summary>The help for somebody who has no coins: free gifts, then gifts for videos.</summary>
sealed class Broke : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 0,
        Server = static server =>
            server.Catalogue.Edit("bankrupt", static help => help["numFree"] = new System.Text.Json.Nodes.JsonArray(1)),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("ActionDeniedCurrencyPopup").See("no-coins").Tap("free gift");
        you.Spot("collect").See("free-gift").Tap("collect").Reach("HomePanel").Wait(4);

        rig.OnServer(static player => player.Wallet.Take("coins", player.Wallet.Balance("coins"), "test"));
        you.Tap("settings").Reach("SettingsPanel").Back().See("home").Tap("bankrupt help").Spot("video 1").See("video-gift").Back();
        you.FindTable("ZIVAZO_1").Tap("ZIVAZO_1").See("cannot-sit-down");
    }
}
