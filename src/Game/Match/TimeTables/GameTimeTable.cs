using Harbinet.Analytics.Events;

namespace Zivazo;

/// <summary>A table that is open for a limited time. It keeps the record that it was built from; the list builds new ones.</summary>
public sealed class GameTimeTable : GameTable
{
    public GameTimeTable(TimeTableConfig config, TimeTableAssetBundle asset) : base(config)
    {
        TimeTableAssetBundle = asset;
        TableTemplate =
            asset.tableTemplateId == "" ? asset.tableTemplate : ServiceLocator.TableGraphicConfig.GetLook(asset.tableTemplateId);
    }

    public new TimeTableConfig Config => (TimeTableConfig)base.Config;

    public TimeTableAssetBundle TimeTableAssetBundle { get; }

    /// <summary>Only the first prize counts, and it counts matches played, whatever it asks for.</summary>
    public override TableChest? Chest => Config.prizes is [var first, ..] prizes
        ? new(
            $"{Array.FindIndex(prizes, prize => !prize.isRedeemed)}",
            first.ScoreTarget,
            Math.Min(first.ScoreTarget, Config.scores.playScore),
            first.isRedeemed,
            first.rewards ?? [])
        : null;

    protected override async Task<RewardAmount[]> Collect(string prizeId)
    {
        var answer = await Services.Get<ISorvelClientV2>()
            .RpcAsyncDict<RedeemResponse>("TimeTable_Redeem", new() { ["shortCode"] = ShortCode });
        if (answer.error is { } refusal)
            throw new ServerErrorException(refusal);
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(prizeId, "time_table"), answer.transactionDelta);
        return answer.rewards;
    }
}

/// <summary>The answer of "TimeTable_Redeem".</summary>
public sealed class RedeemResponse
{
    public TransactionCtx? transactionDelta;
    public RewardAmount[] rewards = [];

    /// <summary>The chest has been opened elsewhere, or its time is up.</summary>
    public ServerError? error;
}
