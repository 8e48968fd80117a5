using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>A table of the catalogue: what is played there, what it costs and pays, and from when it is open.</summary>
public class GameTable
{
    const string DefaultGroup = "group1_slow";

    readonly IntRange tokensReward;
    TableFeatureQuery? features;

    public GameTable(TableConfig config)
    {
        Config = config;
        GameMode = config.Mode;
        DivisionMaterial = config.graphics.material.ToEnum<DivisionMaterial>(ignoreCase: true) ?? DivisionMaterial.Default;
        TableMultipliers = [new(), .. (config.multipliers ?? []).Select((multiplier, i) => new TableMultiplier(multiplier, i + 1))];
        var (least, most) = RewardOf("currency.tokens")?.Range ?? default;
        tokensReward = new(least, most);
    }

    public TableConfig Config { get; }
    public string ShortCode => Config.shortCode;

    /// <summary>The lesson's table is switched to the mode that the player picks.</summary>
    public GameMode GameMode { get; set; }

    public string MatchmakingGroup => string.IsNullOrEmpty(Config.matchmaking?.group) ? DefaultGroup : Config.matchmaking.group;

    /// <summary>A look that a feature gives the table, in place of the one of its material.</summary>
    public TableLook? TableTemplate { get; set; }

    public DivisionMaterial DivisionMaterial { get; }
    public int MatchmakingVersion => Config.matchmaking?.version ?? 0;

    /// <summary>The plain stake first, then the raised ones.</summary>
    public TableMultiplier[] TableMultipliers { get; }

    /// <summary>The points that end a match; 0 leaves it to the game mode.</summary>
    public int TargetScore => Config.targetScore;

    public long MinUnlockPoints => Config.MinUnlockPoints;
    public int ChooseTableOrder => Config.chooseTableOrder;
    public string RomanNotation => Config.tableHeaderText ?? "";
    public TableCashBackParams TableCashBack => Config.cashBack;
    public float CoinsFeverMultiplierOverride => Config.coinsFeverMultiplierOverride;
    public PaymentAmount[] AllCosts => Config.Costs;
    public TableRewardAmount[] AllRewards => Config.Jackpot;

    /// <summary>How long the computer players of this table think; the usual times when absent.</summary>
    public BotTimings? OverrideBotTimings => Config.overrideBotTimings;

    public long CoinCost => CostOf("currency.coins");
    public long TokenCost => CostOf("currency.tokens");
    public long SeasonalCouponCost => CostOf("currency.seasonCoupons");
    public long VideoCost => Array.Find(AllCosts, cost => cost.id.StartsWith("video", StringComparison.Ordinal))?.amount ?? 0;
    public long CoinJackpot => Config.CoinJackpot;

    /// <summary>A victory may bring some, as far as the pantry has room.</summary>
    public bool BringsIngredients => RewardOf("match.ingredients") is not null;

    /// <summary>The chest that playing here fills; read anew each time.</summary>
    public virtual TableChest? Chest
    {
        get
        {
            if (string.IsNullOrEmpty(Config.unlockReward) || Purchasing?.GetPurchasableCached(Config.unlockReward) is not { } chest)
                return null;
            var properties = chest.GetProperties<TableChestProperties>();
            var points = (ServiceLocator.RuzuraDeze?.TableUnlockPoints ?? 0) - MinUnlockPoints;
            return new(
                chest.id, properties?.unlockPoints ?? TableChest.DefaultTarget, points, IsRedeemed: chest.remaining == 0, chest.Rewards)
            {
                Gains = (properties?.forVictory ?? 0, properties?.otherwise ?? 0),
            };
        }
    }

    static ISorvelPurchasing? Purchasing => Services.GetIfRegistered<ISorvelPurchasing>();

    TableFeatureQuery Features => features ??= new(this);

    public bool HasTypeFeature(TableTypeFeature feature) => Features.HasTypeFeature(feature);

    public bool HasGameFeature(TableGameFeature feature) => Features.HasGameFeature(feature);

    public bool HasStateFeature(TableStateFeature feature) => Features.HasStateFeature(feature);

    /// <summary>Collects the chest, behind the loading overlay.</summary>
    public async Task<RewardAmount[]> Redeem()
    {
        var prizeId = Chest?.PrizeId ?? throw new InvalidOperationException($"The table {ShortCode} has no chest.");
        using (BlackOverlayLoadingComponent.Show())
            return await Collect(prizeId);
    }

    protected virtual async Task<RewardAmount[]> Collect(string prizeId)
    {
        var answer = await Services.Get<ISorvelPurchasing>().Purchase(prizeId, "", 1);
        if (answer.transactionResult is not { success: true } result)
            throw new PrizeGoneException($"Purchasable: {prizeId}");
        var transaction = Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Purchasing_CompletePurchase);
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(prizeId, "table_progression"), transaction);
        return result.rewards ?? [];
    }

    public long CalculateJackpotCoins(float coinsMultiplier, long additionalCoinIncrease)
    {
        var coins = CoinJackpot + additionalCoinIncrease;
        return coins + (long)((coinsMultiplier - 1) * coins);
    }

    /// <summary>The jackpot as one line of rich text.</summary>
    public string GetJackpotText(bool hasDoubleJackpot, bool hasIncreasedJackpot, long coinFeverIncrease) => GetJackpotText(
        hasDoubleJackpot ? ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier : 1, hasIncreasedJackpot, coinFeverIncrease);

    /// <param name="coinsMultiplier">All that the coming match's coins are multiplied by.</param>
    /// <inheritdoc cref="GetJackpotText(bool, bool, long)"/>
    public string GetJackpotText(float coinsMultiplier, bool hasIncreasedJackpot, long coinFeverIncrease)
    {
        var hasDoubleJackpot = coinsMultiplier > 1;
        Log.Info($"SetupJackpotText called - _showDoubleJackpot: {hasDoubleJackpot}, _showIncreasedJackpot: {hasIncreasedJackpot}, "
            + $"_coinFeverIncrease: {coinFeverIncrease}");
        var coins = hasDoubleJackpot || hasIncreasedJackpot ? CalculateJackpotCoins(coinsMultiplier, coinFeverIncrease) : CoinJackpot;
        var amount = $"{CoreEngineFormatter.FormatNumber(coins)} ";
        if (hasDoubleJackpot)
            amount = $"<gradient=\"GoldenNameChooseTable\">{amount}</gradient>";
        var coinPart = coins < 1 ? "" : $"{amount}<size=110%><voffset=-0.08em><sprite name=\"coins\"></voffset></size>";
        var tokens = tokensReward.Min < tokensReward.Max ? $"{tokensReward.Min}-{tokensReward.Max}" : $"{tokensReward.Min}";
        var tokenPart = tokensReward.Max < 1 ? "" : $"{tokens} <size=110%><voffset=-0.06em><sprite name=\"tokens\"></voffset></size>";
        string[] parts = [coinPart, tokenPart];
        return string.Join("  ", parts.Where(static part => part != "").Select(static part => $"<nobr>{part}</nobr>"));
    }

    public override string ToString() => $"[GameTable: {ShortCode}, {GameMode}, {CoinCost} coins, {TokenCost} tokens]";

    long CostOf(string id) => Array.Find(AllCosts, cost => cost.id == id)?.amount ?? 0;

    TableRewardAmount? RewardOf(string id) => Array.Find(AllRewards, reward => reward.id.EndsWith(id, StringComparison.Ordinal));
}

/// <summary>How far the chest of a table is filled, and what it holds.</summary>
public sealed record TableChest(string PrizeId, long TargetScore, long CurrentScore, bool IsRedeemed, RewardAmount[] Rewards)
{
    /// <summary>For a chest whose purchasable names no points.</summary>
    public const int DefaultTarget = 54;

    /// <summary>The points that a match at the table adds.</summary>
    public (int Victory, int Defeat) Gains { get; init; }
}

public sealed class TableChestProperties : PurchasableInstance.PurchasableProperties
{
    /// <summary>Counted from the points that open the chest's table.</summary>
    public int unlockPoints;

    // What a match adds to them.
    public int forVictory;
    public int otherwise;
}
