using Harbinet.Players;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Zivazo;

public sealed partial class RuzuraDeze
{
    // These are read from the mirror when asked for, and so mean something only for the signed-in player.
    public long MonthlyPoints => Held("passPoints");
    public long SeasonalCoupons => Held(PlayerKeys.SeasonCoupons);
    public long ExpressTicket => Held("rvSkipTicket");
    public long MatchCoinsBoosterCount => Held("DoubleMatchCoins");
    public long PermanentCoupons => ServiceLocator.CouponsDataGetter.PermanentCoupons;
    public long TotalCoupons => SeasonalCoupons + PermanentCoupons;

    /// <summary>What a booster multiplies the coins of the next match by.</summary>
    public float NextMatchCoinsBoosterData => ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier;

    /// <summary>By id, how many of each.</summary>
    public Dictionary<string, int> OwnedVirtualGoods => field ??= [];

    /// <summary>What the next scratch ticket of each kind will bring; none while that isn't known.</summary>
    public Dictionary<string, Currencies>? ExtractedPrizes =>
        Services.GetIfRegistered<ISorvelRuntimeDataService>()?.Get<TicketPrizes>() is not { } drawn
            ? null
            : new()
            {
                [nameof(drawn.ScratchTicketLow)] = drawn.ScratchTicketLow.Worth,
                [nameof(drawn.ScratchTicketMedium)] = drawn.ScratchTicketMedium.Worth,
                [nameof(drawn.ScratchTicketHigh)] = drawn.ScratchTicketHigh.Worth,
            };

    static ISorvelInventory? Inventory => Services.GetIfRegistered<ISorvelInventory>();

    public Currencies GetSpecialTickets(string? ticketCode) => ExtractedPrizes?.GetValueOrDefault(ticketCode ?? "") ?? default;

    /// <summary>
    /// Whether to offer doubled coins for the next match: once after every so many matches, and not to whoever holds a booster.
    /// </summary>
    /// <param name="everyXMatches">-1 for after every match.</param>
    public bool CanDoubleTablePrize(int everyXMatches, GameTable? table = null)
    {
        var played = Statistics.Total.MatchesPlayed;
        return MatchCoinsBoosterCount == 0
            && (everyXMatches == 0 ? played : played % everyXMatches) == 0
            && played != Services.Get<ISorvelUserdata>().GetDataValue<long>(PlayerKeys.LastPlayedMatchesDoubled)
            && table?.HasGameFeature(TableGameFeature.DoubleCoins) != false;
    }

    /// <summary>By a booster, or by a video that was watched since the last match.</summary>
    public bool IsNextMatchDoubled => MatchCoinsBoosterCount > 0
        || (Statistics.Total.MatchesPlayed is > 0 and var played
            && played == Services.Get<ISorvelUserdata>().GetDataValue<long>(PlayerKeys.LastPlayedMatchesDoubled));

    static long Held(string currency) => Inventory?.GetCurrency(currency) ?? 0;

    /// <summary>What the store offers depends on the grade.</summary>
    static void ReloadOffers()
    {
        var store = Services.GetIfExists<ISorvelPurchasing>();
        store?.LoadDefaultContainers().Forget();
        store?.LoadDefaultPurchasables().Forget();
    }
}
