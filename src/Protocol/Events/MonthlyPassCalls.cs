using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

/// <summary>Neither the free nor the extra pass means the paid one.</summary>
public sealed class MonthlyPass_RedeemPrizeEventDataInput : BaseDataInput
{
    [Stored("prizeIndex")] public int PrizeIndex { get; set; }
    [Stored("isFreePass")] public bool IsFreePass { get; set; }
    [Stored("isExtraPass")] public bool IsExtraPass { get; set; }

    public override string EventName => "MonthlyPass_RedeemPrize";
}

public sealed class MonthlyPass_RedeemPrizeEventDataOutput : BaseDataOutput
{
    [Stored("data")] public MonthlyPassDataContainer? Data { get; set; }
    [Stored("rewards")] public List<RewardAmount> Rewards { get; set; } = [];
}

public sealed class MonthlyPass_RedeemAllEventDataInput : BaseDataInput
{
    public override string EventName => "MonthlyPass_RedeemAll";
}

public sealed class MonthlyPass_RedeemAllEventDataOutput : BaseDataOutput
{
    [Stored("data")] public MonthlyPassDataContainer? Data { get; set; }
    [Stored("rewards")] public List<RewardAmount> Rewards { get; set; } = [];
}

/// <summary>Answered with a <see cref="MonthlyPass_RedeemAllEventDataOutput"/>.</summary>
public sealed class MonthlyPass_UnblockFreeChestDataInput : BaseDataInput
{
    public override string EventName => "MonthlyPass_UnblockNextFreeChest";
}

/// <summary>Answered with a <see cref="MonthlyPass_SetTutorialDoneEventDataOutput"/>.</summary>
public sealed class MonthlyPass_ResetMonthlyCoins : BaseDataInput
{
    public override string EventName => "MonthlyPass_ResetMonthlyCoins";
}

public sealed class MonthlyPass_SetTutorialDoneEventDataOutput : BaseDataOutput
{
    [Stored("data")] public MonthlyPassDataContainer? Data { get; set; }
}

public sealed class MonthlyPass_SetMonthlyTableTutorialDoneEventDataOutput : BaseDataOutput;
