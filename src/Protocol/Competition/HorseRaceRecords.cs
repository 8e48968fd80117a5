using Harbinet.Club;
using Harbinet.DataModel.Implementation;

namespace Harbinet.Competition;

/// <summary>A club in a race.</summary>
public sealed class GSData_ClubLeaderboardEntry
{
    /// <summary>1 for the leader.</summary>
    public int rank;

    public string name = "";
    public string id = "";

    /// <summary>What its members have fed.</summary>
    public int score;

    public ClubLogoData? logo;

    /// <summary>How often it won the highest league.</summary>
    public int xrStars;

    public List<ClubVanityItems> VanityItems => [];
}

/// <summary>A member of the player's club in a race.</summary>
public sealed class GSData_PlayerLeaderboardEntry
{
    public int rank;
    public string id = "";
    public int score;

    /// <summary>The part of the club's score that is this player's.</summary>
    public int clubScore;

    public string name = "";
    public ExternalIds? social;

    /// <summary>The role in the club.</summary>
    public string type = "";

    public int division;
    public string monthlyPassEndDate = "";
    public string extraMonthlyPassEndDate = "";

    /// <summary>The player's grade.</summary>
    public int league;

    public string avatarId = "";

    public List<ClubVanityItems> VanityItems => [];
    public ClubVanityItems? NewVanity => null;
    public ExternalIds? SocialNetworks { get => social; set => social = value; }
}

/// <summary>The race's own error, which fails no call.</summary>
public sealed class GSData_Error
{
    /// <summary>0 when all is well.</summary>
    public int id;

    public string message = "NO ERROR";
}
