using Harbinet.Support;

namespace Harbinet.CloudOps;

// What the former backend delivered. Nothing reads these any more.

public sealed class IAPProduct
{
    public string id = "";
    public string androidSKU = "";
    public string iosSKU = "";
    public string winSKU = "";
    public string facebookSKU = "";
    public string productType = "";
}

public readonly record struct VersionCheck(VersionCheck.Status status, string version, int recommendedShowDelay, object? VersionData)
{
    public enum Status
    {
        OK = 0,
        UPDATE_REQUIRED = 1,
        UPDATE_RECOMMENDED = 2,
        MAINTENANCE = 3,
    }
}

public sealed class RetrySystemConfig
{
    public bool useNew;
}

public sealed class VipConfig
{
    public int tournament;
    public int superTable;
}

public sealed class Serialization_store_tags
{
    public string store_tag = "";
}

public sealed class Serialization_bots_ai_config
{
    public float trumps_min_score;
    public float noTrumps_min_score;
}

public sealed class SerializationAccessFlowConfig
{
    public string _id = "";
    public string value = "";
}

public sealed class SerializationChestsConfig
{
    public string _id = "";
    public long chestValue;
}

public sealed class SerializationEventsConfig
{
    public string _id = "";
}

public sealed class SerializationFaqsConfig
{
    public FaqSection[] elements = [];
}

public sealed class ChestConfig
{
    public SceneTemplate[] chests = [];
}
