namespace Harbinet.Robots;

/// <summary>Something that a guest of the evening does. It yields what it waits for, each time until that holds.</summary>
delegate IEnumerable<Func<bool>> Errand(Guest guest);

/// <summary>All errands, and how often they come to a guest's mind. Whether the server allows what they ask isn't their concern.</summary>
static class Errands
{
    static readonly (int Weight, Errand Errand)[] All =
    [
        (9, Tables.PlayLive), (6, Tables.PlayOnDevice), (9, Shopping.BuySomething), (3, Shopping.WatchAVideo), (4, Shopping.AskAFavour),
        (6, Clubhouse.MindTheClub), (4, Clubhouse.GiveAndTake), (4, ClubContests.Race), (4, ClubContests.Fight),
        (5, Kitchen.Cook), (3, Kitchen.GoToMarket), (6, Castle.PlayGames), (3, Castle.DropBalls),
        (4, Events.Travel), (4, Events.PlayForACup), (4, Events.PrintCoupons),
        (4, Gifts.CollectMissions), (5, Gifts.TakeWhatLiesReady), (3, Gifts.Compete),
        (4, Company.MakeFriends), (3, Company.Talk), (2, Company.AskForADuel), (2, Paperwork.ChangeTheProfile), (1, Paperwork.MakeALogin),
        (1, Paperwork.AskForHelp), (3, Absence.GoAway), (1, Absence.DeleteTheAccount),
    ];

    static readonly int Total = All.Sum(static entry => entry.Weight);

    public static Errand Any(Random chance)
    {
        var drawn = chance.Next(Total);
        return All.First(entry => (drawn -= entry.Weight) < 0).Errand;
    }
}
