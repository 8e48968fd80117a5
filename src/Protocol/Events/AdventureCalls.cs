using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

// The server takes no notice of a request's "now".

public sealed class Adventure_ChangeMissionEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "Adventure_ChangeMission";
}

public sealed class Adventure_ChangeMissionEventDataOutput : BaseDataOutput
{
    [Stored("data")] public AdventureData? Data { get; set; }
}

public sealed class Adventure_DecreaseAttemptsEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "Adventure_DecreaseAttempts";
}

public sealed class Adventure_DecreaseAttemptsEventDataOutput : BaseDataOutput
{
    [Stored("data")] public AdventureData? Data { get; set; }
}

public sealed class Adventure_RedeemStepEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "Adventure_RedeemStep";
}

public sealed class Adventure_RedeemStepEventDataOutput : BaseDataOutput
{
    [Stored("data")] public AdventureData? Data { get; set; }
}

public sealed class Adventure_ResetMissionEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "Adventure_ResetMission";
}

public sealed class Adventure_ResetMissionEventDataOutput : BaseDataOutput
{
    [Stored("data")] public AdventureData? Data { get; set; }
}
