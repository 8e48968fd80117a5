using System.Globalization;
using Harbinet.Events;

namespace Harbinet.DailyMissionsV2;

/// <summary>The daily missions and their weekly chest. The server counts and pays; what it says stands in the player's record.</summary>
public sealed class MissionsManager
{
    /// <summary>The star mission comes first.</summary>
    public List<MissionData> Missions { get; } = [];

    public WeeklyMissionChestData WeeklyChestData { get; } = new();

    /// <summary>The first steps are done, so the player has missions.</summary>
    public static bool IsOpen => Record is { chest: not null };

    /// <summary>What waits to be collected.</summary>
    public int Collectable => Missions.Count(static mission => mission.ToRedeem) + (WeeklyChestData.IsFull ? 1 : 0);

    /// <summary>What a change costs, in tokens. The day's first takes a video instead.</summary>
    public static long ChangeCost => Record?.changeCost ?? 0;

    static UserMissionData? Record => ServiceLocator.RuzuraDeze?.Missions;

    /// <summary>Takes over what the record says now. A mission that is still the same keeps its object.</summary>
    public void Initialize()
    {
        if (Record is not { chest: { } chest, starMission: { } star } record)
            return;
        StarMissionPopulate(star);
        NormalMissionPopulate(record.normalMissions, record.lastVideoChange);
        ChestPopulate(chest);
    }

    public void StarMissionPopulate(StarMission star)
    {
        var shown = Slot(0, star.id);
        shown.IsSpecial.Value = true;
        shown.StartDateTime.Value = star.next.ToDateTime();
        shown.Take(star);
    }

    public void NormalMissionPopulate(NormalMission[] missions, string lastVideoChange)
    {
        var isByVideo = lastVideoChange != ServiceLocator.NowProvider.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        foreach (var (index, mission) in missions.Index())
        {
            var shown = Slot(index + 1, mission.id);
            shown.VideoMissionChangeAvailable.Value = isByVideo;
            shown.Take(mission);
        }
    }

    public void ChestPopulate(MissionChest chest)
    {
        var shown = WeeklyChestData;
        (shown.Id.Value, shown.WeeklyChestVirtualGood.Value, shown.EndDateTime.Value) = (chest.id, chest.id, chest.ends.ToDateTime());
        shown.WeeklyChestRank.Value = chest.rank;
        (shown.WeeklyChestTargetScore.Value, shown.WeeklyChestCurrentScore.Value) = (chest.target, chest.score);
    }

    /// <param name="failed">The player has heard of it by then.</param>
    public void RedeemMissionPrize(Component claimer, MissionData mission, Action callback, Action failed)
    {
        if (mission.IsSpecial)
            PrizeClaim.Send(claimer, new Mission_RedeemStarEventDataInput { MissionID = mission.Id! },
                (Mission_RedeemStarEventDataOutput _) => Paid(), failed);
        else
            PrizeClaim.Send(
                claimer, new Mission_RedeemEventDataInput { MissionID = mission.Id! }, (Mission_RedeemEventDataOutput _) => Paid(), failed);

        void Paid()
        {
            Initialize();
            // The prize may be tickets.
            ScratchTicketHelper.Instance.MissionTicketUpdate();
            callback();
        }
    }

    public void RedeemChest(Component claimer, Action<RewardAmount[]> callback) => PrizeClaim.Send(
        claimer, new Mission_RedeemChestEventDataInput(), (Mission_RedeemChestEventDataOutput answer) => callback(answer.rewards));

    /// <summary>
    /// Another mission in place of this one. The server takes the day's first change for a video, and later ones for tokens.
    /// </summary>
    public async Task ChangeMission(string missionId)
    {
        await ServerEventHandler.CallEventAsync<Mission_ChangeEventDataInput, Mission_ChangeEventDataOutput>(
            new() { MissionID = missionId });
        Initialize();
    }

    /// <summary>The day is over, and brings a new star mission.</summary>
    public Task ChangeStarMission() => UpdateData();

    /// <summary>Lets the server roll days and weeks over.</summary>
    public async Task UpdateData()
    {
        await ServerEventHandler.CallEventAsync<Mission_UpdateEventDataInput, Mission_UpdateEventDataOutput>(new());
        Initialize();
    }

    MissionData Slot(int index, string id)
    {
        while (Missions.Count <= index)
            Missions.Add(new());
        if (Missions[index].Id.Value is { } held && held != id)
            Missions[index] = new();
        return Missions[index];
    }
}
