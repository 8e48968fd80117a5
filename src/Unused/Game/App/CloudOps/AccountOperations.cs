using Harbinet.Foundation;

namespace Harbinet.CloudOps;

public sealed class OpenApp<TVersions, TUser, TConfig> : ServerCallData, IDeltaQuery<OpenAppResult<TUser, TConfig>>
{
    public DeviceData device = new();
    public string country = "";
    public string language = "";
    public TVersions? configVersions;
    public string acquisitionChannel = "";
    public string acquisitionCampaign = "";
    public string pushJsonData = "";
    public string timezone = "";
    public string locale_lang = "";

    public OpenAppResult<TUser, TConfig> DeltaBase { get; set; } = null!;
}

public sealed class OpenAppResult<TUser, TConfig> : ServerCallResponse
{
    public TUser? user;
    public TConfig? config;
    public ABTestVariantDefinition[] abTests = [];
    public int newMessageCount;
    public string versionCheck = "";
    public string version = "";
    public int recommendShowDelay;
}

public sealed class SetDeviceAuthenticated : ServerCallData, IQuery<SetDeviceAuthenticatedResult>
{
    public DeviceData device = new();
}

public sealed class SetDeviceAuthenticatedResult : ServerCallResponse;

public sealed class ShouldMigrateUser : ServerCallData, IQuery<ShouldMigrateUserResult>
{
    public string social = "";
    public string socialId = "";

    public ShouldMigrateUser() => Log.Info("[SocialNetwork] Created gs class");
}

public sealed class ShouldMigrateUserResult : ServerCallResponse
{
    public bool shouldMigrate;
}

public sealed class AdminOps<TUser> : ServerCallData, IDeltaQuery<AdminOpsResult<TUser>>
{
    public string operation = "";
    public long amount;
    public string version = "";
    public int league;

    public AdminOpsResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class AdminOpsResult<TUser> : UserDeltaResponse<TUser>;

public class UpdateStats<TUser> : ServerCallData, IDeltaQuery<UpdateStatsResult<TUser>>
{
    public List<StatUpdate> stats = [];

    public UpdateStatsResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class UpdateStatsResult<TUser> : UserDeltaResponse<TUser>;

public sealed class UpdateStats : UpdateStats<RuzuraDeze>;

public sealed class StatUpdate
{
    public string key = "";
    public string operation = "";
    public string value = "";

    public const string Add = "add", Put = "put", Min = "min", Max = "max";
}
