using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>What the client reports about a finished match. The field names are the keys on the wire.</summary>
public sealed class CloudOpsMatchResult : MatchStatistics
{
    public MatchResult result;
    public int totalPoints;
    public int oppositeTeamTotalPoints;

    public void SetStatistics(MatchStatistics statistics)
    {
        foreach (var counter in Counters)
            counter.SetValue(this, counter.GetValue(statistics));
    }

    public override string ToString() => string.Join(", ", GetType().GetFields().Select(field => $"{field.Name}: {field.GetValue(this)}"));
}
