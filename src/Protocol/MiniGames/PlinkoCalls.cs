using Zivazo;

namespace Harbinet.MiniGames;

public enum PlinkoState { Inactive = 0, Visible = 1, Playable = 2 }

/// <summary>The whole state: every call of plinko is answered with it.</summary>
public class NewPlinkoBaseDataOutput : BaseDataOutput
{
    public const string Visible = "visible", Playable = "playable";

    public string state = "";

    /// <summary>"visible" ends where "playable" begins.</summary>
    public TimeWindowPhase[] schedulePhases = [];

    public bool tutorialDone;

    /// <summary>What was left of the last event has just been taken away.</summary>
    public bool isEventReset;

    public List<PlinkoTableReward> tableRewards = [];
    public PlinkoBoard currentBoard = new();
    public int maxBoardAmount;

    public PlinkoState State =>
        Enum.TryParse<PlinkoState>(state, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : PlinkoState.Inactive;
}

public sealed class NewPlinkoPlayDataOutput : NewPlinkoBaseDataOutput
{
    /// <summary>What the ball has won, without the chest of a board that it completed.</summary>
    public RewardAmount[] rewards = [];
}

public sealed class PlinkoBoard
{
    public int id;

    /// <summary>One for each slot, from the left.</summary>
    public PlinkoPrize[] prizes = [];

    public PlinkoUnlockTransaction nextUnlockTransaction = new();

    /// <summary>The slot that the next ball lands in.</summary>
    public int nextPrizeIndex;

    public int currentPrizeSet;

    public int ID => id;

    public override string ToString() =>
        $"ID: {id}, Prizes:[\n{string.Join<PlinkoPrize>(", ", prizes)}], NextUnlockTransaction: {nextUnlockTransaction}, NextPrizeIndex: {nextPrizeIndex}";
}

public sealed class PlinkoPrize
{
    public int targetHitCount;
    public int currentHitCount;
    public RewardAmount[] rewards = [];

    public override string ToString() => $"Rewards:[\n{string.Join<RewardAmount>("\n", rewards)}]";
}

/// <summary>What completes a board, and the chest that it opens.</summary>
public sealed class PlinkoUnlockTransaction
{
    /// <summary>The next board.</summary>
    public int id;

    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];

    /// <summary>-1 when the boards begin again.</summary>
    public int ID => id == 0 ? -1 : id;

    public override string ToString() =>
        $"ID: {ID}, Costs:[\n{string.Join<PaymentAmount>("\n", costs)}], Rewards:[\n{string.Join<RewardAmount>("\n", rewards)}]";
}

/// <summary>The pieces of a ball that a match at a table gives.</summary>
public sealed class PlinkoTableReward
{
    public string shortCode = "";
    public RewardAmount reward = new();

    public override string ToString() => $"ShortCode: {shortCode}, Reward: {reward}";
}

public sealed class NewPlinkoGetDataInput : BaseDataInput
{
    public override string EventName => "Plinko_GetData";
}

public sealed class NewPlinkoPlayDataInput : BaseDataInput
{
    public override string EventName => "Plinko_Play";
}

/// <summary>Other prizes in the slots, for a video.</summary>
public sealed class NewPlinkoChangePrizesDataInput : BaseDataInput
{
    public override string EventName => "Plinko_ChangePrizes";
}

public sealed class NewPlinkoSetTutorialDataInput : BaseDataInput
{
    public override string EventName => "Plinko_SetTutorialDone";
}
