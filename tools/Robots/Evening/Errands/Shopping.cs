using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Robots;

/// <summary>Purchases, which are completed once or twice, and what videos pay for. On this evening's server money's place is taken by tokens.</summary>
static class Shopping
{
    static readonly string[] Wares =
    [
        "starterPack", "freeChest", "exchange1", "storeChest1", "trail1", "televisionStep0", "seasonCoupon4", "ticketLow5", "redOrBlackGame", "stars1",
        "plinkoBalls3", "swords10", "hay20", "hayBooster60", "freeSpin", "passGold", "passUltra", "passUltraAfterGold", "safe", "tableChest1", "tableChest2",
    ];

    static readonly (string Ware, string Placement)[] Videos =
    [
        ("dailyVideoCoins", "StoreCoins"), ("televisionWatch", TelevisionPurchasables.Placement), ("plinkoBall", "plinko_ball"),
        ("ticketPiece", "ChangeTickets"), ("swordsVideo", "ClubWarSwords"), ("hayVideo", "HorseRaceHay"),
    ];

    public static IEnumerable<Func<bool>> BuySomething(Guest guest) => Buy(guest, guest.OneOf(Wares));

    public static IEnumerable<Func<bool>> Buy(Guest guest, string purchasableId)
    {
        var start = guest.Robot.Start("Purchasing_StartPurchase", new { purchasableId, amount = 1 });
        yield return Guest.Answer(start);
        if (!start.Succeeded || start.Answer<StartPurchaseResponse>().transactionId is not { Length: > 0 } transactionId)
            yield break;
        for (var tries = guest.Chance.Next(1, 3); tries > 0; tries--)
        {
            var complete = guest.Robot.Start("Purchasing_CompletePurchase", new { transactionId });
            yield return Guest.Answer(complete);
            if (complete.Succeeded && complete.Answer<CompletePurchaseResponse>().transactionResult is { success: true } result)
                guest.Note("purchase:" + transactionId, result.costs ?? [], result.rewards ?? []);
        }
    }

    public static IEnumerable<Func<bool>> WatchAVideo(Guest guest)
    {
        var (ware, placement) = guest.OneOf(Videos);
        var start = guest.Robot.Start(VideoCall.Start, new VideoStartRequest(placement));
        yield return Guest.Answer(start);
        if (!start.Succeeded)
            yield break;
        yield return guest.After(guest.Chance.Next(8, 14));
        yield return guest.Ask(VideoCall.Finish, new VideoFinishRequest(start.Answer<VideoStartResponse>().viewId));
        foreach (var wait in Buy(guest, ware))
            yield return wait;
    }
}
