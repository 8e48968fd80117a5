using Harbinet.Economy;
using static Harbinet.NewHome.RedeemChestPanel.RedeemableType;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>Prizes that a chest reveals together.</summary>
public sealed class AggregatedChestPrize(RedeemableType redeemableType)
{
    /// <summary>These kinds share one group; every other prize has its own.</summary>
    static readonly HashSet<RedeemableType> Aggregated =
    [
        Coins, Tokens, SeasonCoupons, ScratchTicketLow, ScratchTicketMedium, ScratchTicketHigh, PlayBlackOrRed, PassPoint, NoAds,
        DoubleMatchCoins, Ingredient, Collectibles,
    ];

    static readonly Dictionary<RedeemableType, string> TitleKeys = new()
    {
        [Coins] = "coins",
        [Tokens] = "tokens",
        [SeasonCoupons] = "coupons",
        [ScratchTicketLow] = "Ticket_Cadeau_gametype",
        [ScratchTicketMedium] = "Ticket_Extra_gametype",
        [ScratchTicketHigh] = "Ticket_Premium_gametype",
        [PlayBlackOrRed] = "minigame_black_or_red",
        [PassPoint] = "pass_points",
        [RedeemableType.Avatar] = "main_bundle_avatar",
        [RedeemableType.Emoji] = "main_bundle_emoji",
        [NoAds] = "redeem_no_ads",
        [DoubleMatchCoins] = "choose_table_double_prize_accept",
        [Medals] = "redeem_medal",
        [Ingredient] = "ingredients",
        [Collectibles] = "stickers_popup_title",
        [MonthlyCoins] = "currency_monthly_pass_coins_name",
        [ExpressTicket] = "redeem_express_ticket",
        [TableUnlock] = "redeem_table_unlock",
    };

    public RedeemableType RedeemableType => redeemableType;

    public List<Prize> Prizes { get; } = [];

    /// <summary>These come by the handful, on small cards.</summary>
    public bool IsSmall => redeemableType is Ingredient or Collectibles;

    /// <summary>The groups in the order in which they are revealed.</summary>
    public static List<AggregatedChestPrize> Of(IEnumerable<Prize> prizes)
    {
        var groups = new List<AggregatedChestPrize>();
        foreach (var prize in prizes)
        {
            var group = Aggregated.Contains(prize.RedeemableType) ? groups.Find(it => it.RedeemableType == prize.RedeemableType) : null;
            if (group is null)
                groups.Add(group = new AggregatedChestPrize(prize.RedeemableType));
            group.AddPrize(prize);
        }

        return [.. groups.OrderBy(group => group.RedeemableType)];
    }

    public AggregatedChestPrize AddPrize(Prize prize)
    {
        if (Prizes.Find(held => held.Id == prize.Id) is { } same)
            same.Amount += prize.Amount;
        else
            Prizes.Add(prize);
        return this;
    }

    /// <summary>Empty for a kind without a name.</summary>
    public string GetLocalizedPrize()
    {
        var title = TitleKeys.TryGetValue(redeemableType, out var key) ? key.GetLocalization().ToLowerInvariant().FirstCharToUpper() : "";
        return redeemableType == Ingredient && Prizes.Count == 1 ? title[..^1] : title;
    }
}
