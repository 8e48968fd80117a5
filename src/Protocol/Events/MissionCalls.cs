using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

/// <summary>Lets a day or week that is over go, for a game that has stayed open. The missions themselves come as a user datum.</summary>
public sealed class Mission_UpdateEventDataInput : BaseDataInput
{
    public override string EventName => "Mission_Update";
}

public sealed class Mission_UpdateEventDataOutput : BaseDataOutput;

/// <summary>Another mission in place of an unfinished one.</summary>
public sealed class Mission_ChangeEventDataInput : BaseDataInput
{
    [Stored("missionID")] public string MissionID { get; set; } = "";

    public override string EventName => "Mission_Change";
}

public sealed class Mission_ChangeEventDataOutput : BaseDataOutput;

public sealed class Mission_RedeemEventDataInput : BaseDataInput
{
    [Stored("missionID")] public string MissionID { get; set; } = "";

    public override string EventName => "Mission_Redeem";
}

public sealed class Mission_RedeemEventDataOutput : BaseDataOutput;

public sealed class Mission_RedeemStarEventDataInput : BaseDataInput
{
    [Stored("missionID")] public string MissionID { get; set; } = "";

    public override string EventName => "Mission_RedeemStar";
}

public sealed class Mission_RedeemStarEventDataOutput : BaseDataOutput;

public sealed class Mission_RedeemChestEventDataInput : BaseDataInput
{
    public override string EventName => "Mission_RedeemChest";
}

public sealed class Mission_RedeemChestEventDataOutput : BaseDataOutput
{
    public RewardAmount[] rewards = [];
}

/// <summary>A player's missions. They travel as a user datum.</summary>
public sealed class UserMissionData
{
    public MissionChest? chest;

    /// <summary>The day on which the player last paid a change with a video.</summary>
    public string lastVideoChange = "";

    /// <summary>What later changes cost on such a day, in tokens.</summary>
    public long changeCost;

    public StarMission? starMission;
    public NormalMission[] normalMissions = [];
}

public class NormalMission
{
    /// <summary>The name of its <see cref="MissionNormalConfig"/>.</summary>
    public string id = "";

    public string type = "";
    public string category = "";
    public int target;
    public int score;
    public bool redeemed;

    /// <summary>What it adds to the chest.</summary>
    public int points;

    /// <summary>Exactly what collecting it pays.</summary>
    public RewardAmount[] prize = [];

    public bool IsDone => score >= target;
}

public sealed class StarMission : NormalMission
{
    /// <summary>The day to which it belongs.</summary>
    public string day = "";

    /// <summary>When the next one comes; a finished one waits until it is collected.</summary>
    public string next = "";
}

public sealed class MissionChest
{
    public string id = "";
    public int target;
    public int score;

    /// <summary>The week's first has 1.</summary>
    public int rank;

    /// <summary>When the week is over.</summary>
    public string ends = "";
}
