using Harbinet.Club;

namespace Harbinet.ClubWars.CloudOps;

/// <summary>A club in a ranking of clubs.</summary>
public sealed class ClubWarGlobalLbEntry
{
    public int rank;
    public string id = "";
    public string name = "";
    public long score;
    public int members;
    public ClubLogoData? logo;
    public int xrStars;
}
