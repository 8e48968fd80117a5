using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Support;

// The calls by which developers change how the server treats their own account.

public sealed class LeagueRequest
{
    public int league;
}

public sealed class AudienceRequest
{
    /// <summary>Ids, parted by commas.</summary>
    [Bound(1400)]
    public string audiences = "";
}

public sealed class SegmentationRequest
{
    public Dictionary<string, long> segmentationProperties = [];
    public string feature = "";
}

public sealed class ExperimentRequest
{
    public string experimentName = "";
    public string groupName = "";
}

public sealed class Test_PostClubChestScoreBaseDataInput : BaseDataInput
{
    /// <summary>So many won matches' worth of points.</summary>
    public int multiplier;

    public override string EventName => "Test_PostClubChestScoreRpc";
}

public sealed class Test_PostClubChestScoreBaseDataOutput : BaseDataOutput;
