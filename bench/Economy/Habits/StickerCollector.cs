using Harbinet.Collections;
using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Collects each full album and each gift for stickers as soon as it is there.</summary>
sealed class StickerCollector(Robot robot)
{
    static readonly string[] Albums = ["trophies", "chests", "court", "regulars", "tour", "fox", "cat"];

    public Dictionary<string, int> Filled { get; } = Albums.ToDictionary(static album => album, static _ => 0);

    public int Gifts { get; private set; }

    public void Visit()
    {
        if (robot.Try("Collectibles_RedeemCollected").Refusal is null)
            Gifts++;
        foreach (var album in Albums)
            if (robot.Try("Collectibles_RedeemCollection", new Collectibles_RedeemCollectionEventDataInput { CollectionId = album })
                .Refusal is null)
                Filled[album]++;
    }
}
