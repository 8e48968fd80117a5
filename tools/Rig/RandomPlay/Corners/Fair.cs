using Harbinet.MiniGames;
using Harbinet.Server;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>
/// Mini-games, store, offers, pass, factory, missions and albums: whatever can be played for, bought, opened or collected.
/// </summary>
sealed class Fair : Corner
{
    public override string[] Ways =>
    [
        "castle > tickets", "castle > minigame_black_or_red", "castle > albums", "events > event-NewPlinko", "events > event-CouponFactory",
        "offer icon", "offer icon", "missions", "monthly-pass", "store_menu_button",
        "safe", "television", "profile > achievements", "profile > trophies",
    ];

    public override string[] Screens =>
    [
        "Ticket", "RedOrBlack", "Collectables", "Sticker", "Plinko", "Factory", "Bastille", "Offer", "Wheel", "Fever",
        "Missions", "MonthlyPass", "Store", "Coupon", "Safe", "Television", "Achievements", "Medals", "FunPanel",
    ];

    public override string[] Deeds =>
        ["ticket", "press-", "start ", "gift", "album", "go on", "act", "to-the", "new ", "change-", "next", "more balls", "unblock"];

    public override string[] Deadlines => ["day", "day", "wheel", "factory", "fever", "plinko", "week", "month", "season"];

    public override Action[] Pastimes => [() => Hands.Scratch(), GuessColours];

    /// <summary>The factory's next edition begins under the result of the last.</summary>
    public override string[] Expected => [.. base.Expected, "factoryNotOver"];

    /// <summary>The offer for newcomers would stand in the wheel's place.</summary>
    public override RigOptions Arrange(RigOptions usual) => usual with
    {
        Server = static server => server.Catalogue.Edit("store", static store =>
            store["containers"]!.AsArray().Single(static container => (string?)container!["id"] == "welcomeOffer")!["enabled"] = false),
    };

    public override void Endow(Caller player)
    {
        player.Data.Set("tableUnlockPoints", 200L);
        Give(player, 3, "ScratchTicketLow", "ScratchTicketMedium", "PlayBlackOrRed", "plinkoPlay", "plinkoExp");
        Give(player, Session.Chance.Next(20), "tokens", "passPoints", "monthlyCoins", "seasonCoupons");
        foreach (var item in (string[])["randomCollectible", "items.couponFactory.paper",
            "items.couponFactory.ink", "items.couponFactory.glue", "items.couponFactory.stamp"])
            player.Wallet.Grant([Amounts.Reward(item, Session.Chance.Next(1, 7))], because: "test");
    }

    void GuessColours()
    {
        for (var guess = 0; guess < 8 && Session.Rig.Active<CardEventHandlerRedOrBlack>().Any(static card => card.Enabled); guess++)
        {
            Session.Diary.Step("guesses a colour");
            Session.Rig.GuessColour(Session.Happens(0.5));
            Session.Wait(Session.Between(0.5, 3));
        }
    }
}
