namespace Harbinet.Home;

/// <summary>Which features are on for a player. It comes with the opening of the app and in push 1003.</summary>
public sealed class FeatureBlockList
{
    public bool horseRace;
    public bool foodPalace;
    public bool clubs;
    public bool events;
    public bool coupons;
    public bool offers;
    public bool shortEvents;
    public bool monthlyPass;
    public bool superFun;
    public bool miniGames;
    public bool tableMultiplier;
    public bool expressTicket;
}

public static class FeatureBlockListExtension
{
    /// <summary>All twelve switches by their ids; without a list they are off.</summary>
    public static Dictionary<string, bool> ToDictionary(this FeatureBlockList? list)
    {
        list ??= new FeatureBlockList();
        return new Dictionary<string, bool>
        {
            [nameof(list.horseRace)] = list.horseRace,
            [nameof(list.foodPalace)] = list.foodPalace,
            [nameof(list.clubs)] = list.clubs,
            [nameof(list.events)] = list.events,
            [nameof(list.coupons)] = list.coupons,
            [nameof(list.offers)] = list.offers,
            [nameof(list.shortEvents)] = list.shortEvents,
            [nameof(list.monthlyPass)] = list.monthlyPass,
            [nameof(list.superFun)] = list.superFun,
            [nameof(list.miniGames)] = list.miniGames,
            [nameof(list.tableMultiplier)] = list.tableMultiplier,
            [nameof(list.expressTicket)] = list.expressTicket,
        };
    }
}
