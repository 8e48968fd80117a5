namespace Harbinet.DailyMissionsV2;

/// <summary>The daily missions and their weekly chest. None are given yet.</summary>
public sealed class MissionsManager
{
    public List<DailyMission> Missions { get; } = [];

    public WeeklyMissionChest? WeeklyChest { get; set; }
}

public sealed record DailyMission(bool toRedeem);

public sealed record WeeklyMissionChest(int currentScore, int targetScore);
