using Harbinet.ClubWarTower.V2;
using Harbinet.Competition;

namespace Harbinet.Robots;

/// <summary>The horse race and the war of the clubs.</summary>
static class ClubContests
{
    static readonly int[] Goals = [10, 25, 50, 100, 175, 300];

    public static IEnumerable<Func<bool>> Race(Guest guest)
    {
        var state = guest.Robot.Start("XR_ClubLeaderboard");
        yield return Guest.Answer(state);
        if (!state.Succeeded)
            yield break;
        var race = state.Answer<XR_ClubLeaderboardEventDataOutput>();
        if (race.Matchmaking is { } invitation)
        {
            yield return guest.Ask("AsyncMatchmaking_JoinEvent", invitation);
            yield return guest.Ask("XR_ClubLeaderboard");
        }

        yield return guest.Ask("XR_Redeem");
        if (race.HorseRaceStatus is { AllowedIngredientsList: [_, ..] allowed })
            for (var handfuls = guest.Chance.Next(1, 4); handfuls > 0; handfuls--)
                yield return guest.Ask("XR_Feed", new { amount = guest.Chance.Next(1, 8), ingredientId = guest.OneOf(allowed) });
        yield return guest.Ask("XR_RedeemPersonalGoal", new { scoreThreshold = guest.OneOf(Goals) });
    }

    public static IEnumerable<Func<bool>> Fight(Guest guest)
    {
        yield return guest.Ask(ClubWarData.GetDataCall);
        yield return guest.Ask(ClubWarData.SetTutorialDoneCall);
        for (var blows = guest.Chance.Next(1, 4); blows > 0; blows--)
            yield return guest.Ask(ClubWarData.AttackTowerCall, new ClubWarAttack(guest.Chance.Next(4), guest.Chance.Next(1, 6)));
        yield return guest.Ask(guest.Chance.Next(3) == 0 ? ClubWarData.PurchaseShieldsCall : ClubWarData.RedeemWarPrizeCall);
    }
}
