namespace Harbinet.Robots;

/// <summary>The games of the fun castle, and the albums.</summary>
static class Castle
{
    static readonly string[] Albums = ["trophies", "chests", "fox", "cat"];

    public static IEnumerable<Func<bool>> PlayGames(Guest guest)
    {
        foreach (var wait in Shopping.Buy(guest, "redOrBlackStart"))
            yield return wait;
        yield return guest.Ask("BlackOrRed_Result", new { successes = guest.Chance.Next(8) });
        yield return guest.Ask("ScratchTicket_Consume", new { vgoodShortCode = "ScratchTicketLow" });
        yield return guest.Ask("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" });
        yield return guest.Ask("Collectibles_RedeemCollected");
        yield return guest.Ask("Collectibles_RedeemCollection", new { collectionId = guest.OneOf(Albums) });
    }

    public static IEnumerable<Func<bool>> DropBalls(Guest guest)
    {
        for (var balls = guest.Chance.Next(1, 5); balls > 0; balls--)
            yield return guest.Ask("Plinko_Play");
    }
}
