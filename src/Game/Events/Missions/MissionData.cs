using DataBehaviour;
using Harbinet.Events;

namespace Harbinet.DailyMissionsV2;

/// <summary>A mission as the screen shows it: whoever links to a value is told of its changes.</summary>
public sealed class MissionData
{
    public StringData Id { get; } = new();
    public StringData MissionType { get; } = new();

    /// <summary>The key of its title.</summary>
    public StringData LocMissionType { get; } = new();

    public IntData Score { get; } = new();
    public IntData TargetScore { get; } = new();

    /// <summary>The prize's name.</summary>
    public StringData VgPrize { get; } = new();

    /// <summary>What it pays.</summary>
    public BaseData<RewardAmount[]> Prize { get; } = new();

    public BoolData ToRedeem { get; } = new();
    public BoolData Redeemed { get; } = new();

    /// <summary>It is the day's star mission.</summary>
    public BoolData IsSpecial { get; } = new();

    /// <summary>When the next star mission comes.</summary>
    public BaseData<DateTime> StartDateTime { get; } = new();

    public IntData MissionPoints { get; } = new();
    public BoolData VideoMissionChangeAvailable { get; } = new();

    /// <summary>A text that may hold "{target}".</summary>
    public StringData DescriptionTextKey { get; } = new();

    internal void Take(NormalMission mission)
    {
        var definition = ServiceLocator.MainConfig.missionsNormal.GetByID(mission.id);
        (Id.Value, MissionType.Value, LocMissionType.Value) = (mission.id, mission.type, $"mission_type_{mission.type}");
        DescriptionTextKey.Value = definition?.LocKey ?? $"mission_{mission.type}";
        (TargetScore.Value, Score.Value, MissionPoints.Value) = (mission.target, mission.score, mission.points);
        (VgPrize.Value, Prize.Value) = (definition?.vgPrize, mission.prize);
        ToRedeem.Value = mission.IsDone && !mission.redeemed;
        Redeemed.Value = mission.redeemed;
    }
}

/// <summary>The week's chest as the screen shows it.</summary>
public sealed class WeeklyMissionChestData
{
    public StringData Id { get; } = new();
    public IntData WeeklyChestTargetScore { get; } = new();
    public IntData WeeklyChestCurrentScore { get; } = new();

    /// <summary>The week's first chest has 1.</summary>
    public IntData WeeklyChestRank { get; } = new();

    /// <summary>The prize's name.</summary>
    public StringData WeeklyChestVirtualGood { get; } = new();

    /// <summary>When the week is over.</summary>
    public BaseData<DateTime> EndDateTime { get; } = new();

    public bool IsFull => WeeklyChestTargetScore > 0 && WeeklyChestCurrentScore >= WeeklyChestTargetScore;
}
