using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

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

public sealed class Mission_RedeemChestEventDataOutput : BaseDataOutput;

public sealed class UserMissionData
{
    public MissionChest? chest;
    public string lastVideoChange = "";
    public StarMission? starMission;
    public NormalMission[] normalMissions = [];
}

public sealed class NormalMission
{
    public string id = "";
    public string type = "";
    public string category = "";
    public int target;
    public int score;
    public bool redeemed;
}

public sealed class StarMission
{
    public string day = "";
    public string id = "";
    public string type = "";
    public string category = "";
    public int target;
    public int score;
    public bool redeemed;
}

public sealed class MissionChest
{
    public string id = "";
    public int target;
    public int score;
}
