using Harbinet.Support;

namespace Zivazo;

/// <summary>Answers what a table is and carries, which never changes, and how it stands for the player at this moment.</summary>
public sealed class TableFeatureQuery(GameTable table)
{
    const int LastPlainOrder = 99;

    static readonly (string Tag, TableGameFeature Feature)[] Tagged =
    [
        ("CoinsFever", TableGameFeature.CoinFever),
        ("DoubleCoins", TableGameFeature.DoubleCoins),
        ("HideInterstitials", TableGameFeature.HideInterstitials),
        ("HideBanner", TableGameFeature.HideBanner),
        ("DisableRematch", TableGameFeature.DisableRematch),
        ("Bot", TableGameFeature.Offline),
        ("CWSwords", TableGameFeature.CWSwords),
        ("HorseRaceSpecialIngredient", TableGameFeature.HorseRaceSpecialIngredient),
    ];

    readonly TableTypeFeature type = TypeOf(table);
    readonly TableGameFeature game = GameFeaturesOf(table);

    public bool HasTypeFeature(TableTypeFeature feature) => (type & feature) == feature;

    public bool HasGameFeature(TableGameFeature feature) => (game & feature) == feature;

    /// <summary>Exactly one state is true at a time.</summary>
    public bool HasStateFeature(TableStateFeature feature) => feature == State();

    TableStateFeature State()
    {
        var player = ServiceLocator.RuzuraDeze;
        if (table.Config.HasTag("BanRemove") && ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend))
            return TableStateFeature.BanLocked;
        if (table.Config is TimeTableConfig timed)
        {
            if (timed.HasNoMatchLeft)
                return TableStateFeature.MatchLimitLocked;
            if ((player?.Grade ?? 0) < timed.gradeLimit)
                return TableStateFeature.GradeLocked;
            if (!timed.IsPlayable(ServiceLocator.NowProvider.UtcNow))
                return TableStateFeature.TimeLocked;
        }

        return (player?.TableUnlockPoints ?? 0) < table.MinUnlockPoints ? TableStateFeature.PointLocked : TableStateFeature.Unlocked;
    }

    static TableTypeFeature TypeOf(GameTable table)
    {
        var type = TableTypeFeature.None;
        var material = table.Config.graphics.material;
        if (table.ShortCode.Contains("EXPERT", StringComparison.OrdinalIgnoreCase) || table.ChooseTableOrder > LastPlainOrder)
            type |= TableTypeFeature.Expert;
        if (!string.IsNullOrEmpty(material))
            type |=
                material.Equals("MONTHLYPASS", StringComparison.OrdinalIgnoreCase) ? TableTypeFeature.Monthly : TableTypeFeature.Material;
        if (table.Config is TimeTableConfig)
            type |= TableTypeFeature.TimeTable;
        if (table.Config.IsTutorial)
            type |= TableTypeFeature.Tutorial;
        return type;
    }

    static TableGameFeature GameFeaturesOf(GameTable table)
    {
        var config = table.Config;
        var features = Tagged.Where(tagged => config.HasTag(tagged.Tag))
            .Aggregate(TableGameFeature.None, (all, tagged) => all | tagged.Feature);
        if (config.cashBack.coins > 0 || config.cashBack.tokens > 0)
            features |= TableGameFeature.CashBack;
        if (config.Costs.Any(cost => cost.amount > 0 && cost.id.StartsWith("video", StringComparison.Ordinal)))
            features |= TableGameFeature.VideoReward;
        if (config.multipliers is not null)
            features |= TableGameFeature.Multipliers;
        if (config is TimeTableConfig { prizes.Length: > 0 } || !string.IsNullOrEmpty(config.unlockReward))
            features |= TableGameFeature.ChestPrize;
        return features;
    }
}

public static class TableFeatureQueryExtensions
{
    /// <summary>The player's next match would bring doubled coins here.</summary>
    public static bool HasX2Enabled(this GameTable table) =>
        table.HasGameFeature(TableGameFeature.DoubleCoins) && ServiceLocator.RuzuraDeze?.IsNextMatchDoubled == true;

    /// <summary>What the coins of the player's next victory here are multiplied by, beside the stake.</summary>
    public static float NextCoinsMultiplier(this GameTable table) =>
        (table.HasX2Enabled() ? ServiceLocator.RuzuraDeze!.NextMatchCoinsBoosterData : 1) + ServiceLocator.ShortEventDataGetter.FireBonus;

    public static bool ShouldShowChest(this GameTable table) =>
        table.HasGameFeature(TableGameFeature.ChestPrize)
        && table.HasStateFeature(TableStateFeature.Unlocked) && table.Chest is { IsRedeemed: false };

    public static bool HasRedeemableChest(this GameTable table) =>
        table.ShouldShowChest() && table.Chest is { } chest && chest.CurrentScore >= chest.TargetScore;
}
