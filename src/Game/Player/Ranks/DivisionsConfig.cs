using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Players;

/// <summary>The divisions, which follow a player's coins.</summary>
public sealed class DivisionsConfig(IEnumerable<SerializationDivisionConfig> divisions, DivisionGraphicsConfig divisionGraphics)
    : RankingsConfig<DivisionMaterial>(
        divisions.OrderBy(static division => division.demotionThreshold).Select(static division => new DivisionConfig(division)),
        divisionGraphics)
{
    public override IRankConfig GetRank(RuzuraDeze user) => GetRank(user.Division);

    public override bool IsChestAvailable(RuzuraDeze user) =>
        Services.GetIfExists<ISorvelPurchasing>()?.GetPurchasableCached("freeChest")
            ?.IsAvailable(ServiceLocator.NowProvider.UtcNow) == true;
}

public sealed class DivisionConfig(SerializationDivisionConfig config) : IRankConfig
{
    public int ID { get; set; } = config.division;
    public DivisionMaterial DivisionMaterial => DivisionsConfigUtils.ConvertDivisionToMaterial(ID);
    public long DemotionThreshold => config.demotionThreshold;
    public long PromotionThreshold => config.promotionThreshold;
}

public static class DivisionsConfigUtils
{
    public static List<SerializationDivisionConfig> divisions => [.. ServiceLocator.MainConfig.divisions];

    public static SerializationDivisionConfig? GetDivision(int division) => divisions.Find(config => config.division == division);

    public static DivisionMaterial ConvertDivisionToMaterial(int division) => DivisionsConfig.MaterialOf(division);

    public static int GetDivisionByCoins(int currentDivision, long coins) => divisions.DivisionByCoins(currentDivision, coins);
}
