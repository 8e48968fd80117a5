using Harbinet.Competition;

namespace Harbinet.Robots;

/// <summary>The events that have tables of their own.</summary>
static class Events
{
    static readonly string[] AdventureCalls = ["Adventure_ResetMission", "Adventure_DecreaseAttempts", "Adventure_ChangeMission"];

    public static IEnumerable<Func<bool>> Travel(Guest guest)
    {
        foreach (var wait in Tables.PlayAt(guest, "ADVENTURE_ZIVAZO"))
            yield return wait;
        yield return guest.Ask("Adventure_RedeemStep");
        yield return guest.Ask(guest.OneOf(AdventureCalls));
    }

    public static IEnumerable<Func<bool>> PlayForACup(Guest guest)
    {
        var list = guest.Robot.Start("Tournaments_GetTournaments");
        yield return Guest.Answer(list);
        if (!list.Succeeded || list.Answer<GetTournamentsEventDataOutput>().Tournaments is not { Length: > 0 } cups)
            yield break;
        var cup = cups[guest.Chance.Next(cups.Length)];
        var id = new { cup.tournamentId };
        yield return guest.Ask("Tournaments_SubscribeTournament", id);
        for (var rounds = 0; rounds < 3; rounds++)
            foreach (var wait in Tables.PlayAt(guest, cup.tableShortCode, cup.tournamentId))
                yield return wait;
        yield return guest.Ask("Tournaments_RedeemTournament", id);
        yield return guest.Ask("Tournaments_ExtractTrophy", new { cup.tournamentId, reroll = guest.Chance.Next(2) == 0 });
        yield return guest.Ask("Tournaments_AssignTrophy", id);
    }

    public static IEnumerable<Func<bool>> PrintCoupons(Guest guest)
    {
        foreach (var wait in Tables.PlayAt(guest, "FACTORY_ZIVAZO"))
            yield return wait;
        var press = new { slotId = "conversionSystemSlot.couponFactory.small" };
        yield return guest.Ask("CouponFactory_RedeemRecipe", press);
        yield return guest.Ask("CouponFactory_StartRecipe", press);
        yield return guest.Ask("CouponFactory_RedeemTutorial");
        yield return guest.Ask("CouponFactory_RedeemRemaining");
    }
}
