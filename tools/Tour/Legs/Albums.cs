using Harbinet.Server;
using Harbinet.Server.Tables;

namespace Harbinet.Tools.Touring;

/// <summary>The albums as they are filled, and what a full one pays.</summary>
sealed class Albums : Leg
{
    static readonly string[] Cups =
        ["aces-cup", "club-bowl", "diamond-flute", "heart-chalice", "lantern-cup", "spade-cup", "winged-cup", "royal-urn"];
    static readonly string[] Chests = ["wood", "bronze", "silver", "gold", "sapphire"];

    public override RigOptions Start => new()
    {
        // The cat's album is there.
        Now = new(2027, 3, 10, 9, 0, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set(UnlockPoints.Key, 30);
            Give(player, "division.trophies", Cups);
            Give(player, "division.chests", [.. Chests, "wood", "wood", "gold"]);
            Give(player, "special.fox", ["fox-ace", "fox-luck", "fox-rich", "fox-cool", "fox-cool"]);
            Give(player, "special.cat", ["cat-king", "cat-party"]);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("castle").Reach("FunPanel").See("castle").Tap("albums").Reach("CollectablesPanel").See("albums", after: 2);
        you.Tap("album chests").Reach("StickerCollectionPopup").See("half-full", after: 2).Back().See("seen");
        you.Tap("album fox").Reach("StickerCollectionPopup").See("emptied-weekly").Back();
        you.Tap("album trophies").Reach("StickerCollectionPopup").See("full", after: 2)
            .Tap("collect").EmptyTheChest().See("prize").Tap("Continue");
        you.Reach("CollectablesPanel").See("collected", after: 2).Tap("album trophies").Reach("StickerCollectionPopup").See("done").Back();
        you.Tap("collect gift").EmptyTheChest().See("gift")
            .Tap("Continue").Reach("CollectablesPanel").See("next-gift", after: 2).Back().Back();

        // A sticker comes while the game is open.
        rig.OnServer(static player => Give(player, "division.chests", ["ruby"]));
        you.FindTable("ZIVAZO_2").See("at-the-table", after: 2)
            .Tap(nameof(Harbinet.Players.StickersBarFiller)).Reach("StickersByDivisionPopup").See("of-a-table").Back();

        you.Open("GalleryStickersPanel").Tap("flight").See("flight", after: 0.9).Wait(4).Tap("sachet").EmptyTheChest().See("sachet");
    }

    static void Give(Caller player, string album, string[] stickers) =>
        player.Wallet.Grant(stickers.Select(sticker => Amounts.Reward($"collectibles.{album}.{sticker}", 1)), "test");
}
