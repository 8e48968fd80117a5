namespace Harbinet.Competition;

/// <summary>A club's leagues, now and in its last race.</summary>
public sealed class GSData_LeaguesInfo
{
    public int current;
    public int previous;
}
