using Harbinet.ClubWarTower.V2;
using Harbinet.Robots;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Bench;

/// <summary>Founds a club of one as soon as it can be paid for, feeds its horse, fights its wars and opens its chests.</summary>
sealed class ClubMember(LocalServer server, Robot robot, Attendance events)
{
    const int ForTheKitchens = 12;

    bool isIn;

    public void Visit()
    {
        if (!(isIn = isIn || Found()))
            return;
        robot.Try("ClubChest_Redeem");
        if (events.IsOn("race"))
            Race();
        if (IsOpen("war"))
            Fight();
    }

    bool Found() => server.Run(core => core.Feature<FeatureSwitches>().IsOn(core.Player(robot.Id), ClubRegister.Switch))
        && robot.Balances.GetValueOrDefault("tokens") >= 10 && robot.FoundClub("Owls") is not null;

    bool IsOpen(string entry) => server.Run(core => core.Feature<Harbinet.Server.Calendar>().IsOpenFor(core.Player(robot.Id), entry));

    /// <summary>
    /// Gives what the kitchens can spare of each ingredient, and all the hay. The week's first handful comes before the kitchens.
    /// </summary>
    void Race()
    {
        robot.Try("XR_Redeem");
        var race = robot.EnterRace().HorseRaceStatus!;
        foreach (var id in race.AllowedIngredientsList ?? [])
            if (Held(id) is > 0 and var amount && robot.FeedHorse(amount, id).Refusal is null)
                events.Join("race");
        foreach (var goal in robot.RaceState().HorseRaceStatus!.PersonalGoals!.goals!)
            robot.Try("XR_RedeemPersonalGoal", new { scoreThreshold = goal.unlockPoints });
    }

    int Held(string id) => id.StartsWith("currency.", StringComparison.Ordinal)
        ? (int)robot.Balances.GetValueOrDefault(id["currency.".Length..]) - (events.HasJoined("race") ? ForTheKitchens : 0)
        : server.Run(core => (int)core.Player(robot.Id).Wallet.Items.HeapOf(id));

    void Fight()
    {
        robot.Try(ClubWarData.RedeemWarPrizeCall);
        robot.Call(ClubWarData.SetTutorialDoneCall);
        if (Towers.Read(robot).WarState != ClubWarState.Ready || robot.Balances["clubWarSword"] == 0)
            return;
        Towers.Attack(robot, server.Now);
        events.Join("war");
    }
}
