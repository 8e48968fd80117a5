using Harbinet.Foundation;

namespace Zivazo;

public sealed class ShouldMigrateUserEventDataInput : BaseDataInput
{
    [Stored("social")] public string Social { get; set; } = "";
    [Stored("socialId")] public string SocialId { get; set; } = "";

    public override string EventName => "ShouldMigrateUser";
}

public sealed class ShouldMigrateUserEventDataOutput : BaseDataOutput
{
    [Stored("otherUserId")] public string OtherUserId { get; set; } = "";
    [Stored("shouldMigrate")] public bool ShouldMigrate { get; set; }
}

public sealed class FacebookLimitedConnectRequestEventDataInput : BaseDataInput
{
    [Stored("socialId")] public string SocialId { get; set; } = "";

    public override string EventName => "FacebookLimitedConnectRequest";
}

public sealed class FacebookLimitedConnectRequestEventDataOutput : BaseDataOutput
{
    [Stored("userName")] public string UserName { get; set; } = "";
}

public sealed class SetOnlineStatusEventDataInput : BaseDataInput
{
    [Stored("status")] public string Status { get; set; } = "";

    public override string EventName => "SetOnlineStatus";
}

public sealed class SetOnlineStatusEventDataOutput : BaseDataOutput;
