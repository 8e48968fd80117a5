using Harbinet.Analytics.Events;
using Harbinet.Players;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

public sealed partial class RuzuraDeze
{
    /// <summary>Who the signed-in player is and what they own, for every analytics event.</summary>
    public UserCtx GetUserCtx()
    {
        var club = ServiceLocator.ClubManager.clubData;
        return new(
            AnalyticsId,
            join_ts: JoinDate.ToLocalTime(),
            sorvel_id: UserId,
            name: Services.GetIfRegistered<ISorvelUserdata>()?.GetDataValue(PlayerKeys.Name) ?? "",
            club_id: MyClub.id,
            club_league: club is null ? null : $"{club.logo?.league}",
            club_role: $"{club?.GetMemberRole(UserId)}",
            coin_boosters: MatchCoinsBoosterCount,
            coins: Coins,
            coupons: new(SeasonalCoupons),
            hay: Inventory?.GetItemsOfType("items.horseRaceIngredient").Sum(static item => item.Properties<Quantity>().amount) ?? 0,
            highest_table_unlocked: HighestUnlockedTable()?.ShortCode,
            ingredient: ServiceLocator.FoodPalaceManager.GetIngredientsCtx(),
            is_developer: IsDeveloper,
            league: $"grade{Grade}",
            monthly_tokens: MonthlyCoins,
            no_ads_minutes: Math.Max(0, (long)(NoAdsExpireDate - NowProvider.UtcNow).TotalMinutes),
            plinko: new(exp: Held("plinkoExp"), partial_play: Held("partial.plinkoPlay"), play: Held("plinkoPlay")),
            skipit: ExpressTicket,
            social_name: $"{SocialNetwork}",
            swords: Held("clubWarSword"),
            table_unlock_points: TableUnlockPoints,
            tickets: ScratchTicketHelper.Instance.GetTicketsCtx(),
            tokens: Tokens);
    }

    static GameTable? HighestUnlockedTable() => ServiceLocator.GameTableCollection.GetVisible()
        .Where(static table => table.GameMode == GameMode.Zivazo && table.DivisionMaterial != DivisionMaterial.MonthlyPass)
        .OrderBy(static table => table.ChooseTableOrder)
        .LastOrDefault(static table => !table.HasStateFeature(TableStateFeature.PointLocked));

    void ReportUnlockedTables(int oldPoints)
    {
        if (oldPoints <= 0)
            return;
        var tables = ServiceLocator.GameTableCollection;
        if (tables.GetMaxUnlockedTableNumber(TableUnlockPoints) <= tables.GetMaxUnlockedTableNumber(oldPoints))
            return;
        foreach (var mode in (GameMode[])[GameMode.Zivazo, GameMode.Coinche])
            if (tables.GetMaxUnlockedTable(TableUnlockPoints, mode) is { } table)
                ServiceLocator.Analytics.SendEvent(GameplayUnlocktable.GetWith(table.ShortCode));
    }

    sealed record Quantity(long amount);
}
