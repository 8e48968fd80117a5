using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Robots;

/// <summary>
/// Purchases, which are completed once or twice, and what videos pay for. On this evening's server money's place is taken by tokens.
/// </summary>
static class Shopping
{
    static readonly string[] Wares =
    [
        "starterPack", "freeChest", "exchange1", "storeChest1", "trail1",
        "televisionStep0", "seasonCoupon4", "ticketLow5", "redOrBlackGame", "stars1",
        "plinkoBalls3", "swords10", "hay20", "hayBooster60", "freeSpin", "passGold",
        "passUltra", "passUltraAfterGold", "safe", "tableChest1", "tableChest2",
    ];

    static readonly (string Ware, string Placement)[] Videos =
    [
        ("dailyVideoCoins", "StoreCoins"), ("televisionWatch", TelevisionPurchasables.Placement), ("plinkoBall", "plinko_ball"),
        ("ticketPiece", "ChangeTickets"), ("swordsVideo", "ClubWarSwords"), ("hayVideo", "HorseRaceHay"),
    ];

    /// <summary>What a video pays for without a purchase.</summary>
    static readonly (string Placement, string Call, object Request)[] Favours =
    [
        ("MPunlockreward", "MonthlyPass_UnblockNextFreeChest", new { }), ("DoubleMatchCoins", "Match_DoubleCoins", new { }),
        ("plinko_changereward", "Plinko_ChangePrizes", new { }),
        ("CouponFactory", "CouponFactory_WatchVideo",
            new { slotId = "conversionSystemSlot.couponFactory.small", bonusId = "halfTime.small" }),
        ("BankruptHelper", "Bankrupt_IncrementVideo", new { }), ("BankruptHelper", "Bankrupt_RedeemVideo", new { }),
    ];

    /// <summary>What everybody wants, or anything that is on the shelves.</summary>
    public static IEnumerable<Func<bool>> BuySomething(Guest guest) =>
        guest.Chance.Next(2) == 0 ? Buy(guest, guest.OneOf(Wares)) : Browse(guest);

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
        foreach (var wait in Watch(guest, placement).Concat(Buy(guest, ware)))
            yield return wait;
    }

    public static IEnumerable<Func<bool>> AskAFavour(Guest guest)
    {
        var (placement, call, request) = guest.OneOf(Favours);
        // A ticket spares the clip.
        var ticket = guest.Robot.Start(SkipTicketCall.Consume);
        yield return Guest.Answer(ticket);
        if (!ticket.Succeeded || ticket.Answer<AttemptConsumeTicketResponse>().action != nameof(AttemptConsumeAction.TicketConsumed))
            foreach (var wait in Watch(guest, placement))
                yield return wait;
        yield return guest.Ask(call, request);
    }

    /// <summary>Some close the clip too early.</summary>
    public static IEnumerable<Func<bool>> Watch(Guest guest, string placement)
    {
        var start = guest.Robot.Start(VideoCall.Start, new VideoStartRequest(placement));
        yield return Guest.Answer(start);
        if (!start.Succeeded)
            yield break;
        yield return guest.After(guest.Chance.Next(8, 14));
        yield return guest.Ask(VideoCall.Finish, new VideoFinishRequest(start.Answer<VideoStartResponse>().viewId));
    }

    static IEnumerable<Func<bool>> Browse(Guest guest)
    {
        var shelves = guest.Robot.Start("Purchasing_GetActivePurchasables");
        yield return Guest.Answer(shelves);
        if (shelves.Succeeded && shelves.Answer<GetActivePurchasablesResponse>().purchasables is { Length: > 0 } wares)
            foreach (var wait in Buy(guest, guest.OneOf(wares).id))
                yield return wait;
    }
}
