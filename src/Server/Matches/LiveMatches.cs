namespace Harbinet.Server.Matches;

/// <summary>The matches whose moves pass through the server.</summary>
public sealed class LiveMatches : Feature
{
    public ILiveMatch? Find(string alias) => null;
}
