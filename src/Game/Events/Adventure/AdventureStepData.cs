namespace Harbinet.Events.Adventure;

public enum State
{
    /// <summary>Done.</summary>
    Previous = 0,

    Current = 1,

    /// <summary>Still ahead, and locked.</summary>
    Next = 2,
}

/// <summary>A stop of the map as the player finds it.</summary>
public sealed class AdventureStepData
{
    public AdventureStepData(string stepName, string prizeId, RewardAmount[] prize, State state, MissionData? mission, int index,
        bool isMissionChangableWithVideo, PaymentAmount[]? changeMissionCost, Sprite? numberSprite, bool isLastStep)
    {
        StepId = $"{stepName}_{mission?.MissionId}";
        PrizeId = prizeId;
        Prize = prize;
        State = state;
        Mission = mission;
        Index = index;
        (IsMissionChangableWithVideo, ChangeMissionCost) = (isMissionChangableWithVideo, changeMissionCost);
        (NumberSprite, IsLastStep) = (numberSprite, isLastStep);
    }

    /// <summary>Its name in analytics, with its mission's.</summary>
    public string StepId { get; }

    public string PrizeId { get; }

    public RewardAmount[] Prize { get; }

    public State State { get; }

    /// <summary>Only the current step has one.</summary>
    public MissionData? Mission { get; }

    /// <summary>From 0; players count from 1.</summary>
    public int Index { get; }

    public bool IsMissionChangableWithVideo { get; }

    public PaymentAmount[]? ChangeMissionCost { get; }

    public Sprite? NumberSprite { get; }

    public bool IsFirstStep => Index == 0;

    public bool IsLastStep { get; }

    public bool IsRedeemable => State == State.Current && Mission is { } mission && mission.CurrentScore >= mission.TargetScore;
}
