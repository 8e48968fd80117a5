namespace Harbinet.Club;

public sealed class Club_Error
{
    public int id;
    public string error = "NO ERROR";
}

/// <summary>What is known of a club where only its name and crest are shown.</summary>
public sealed class ClubShortData
{
    public string id = "", name = "";
    public ClubLogoData? logo;
    public string description = "";
    public int xr_stars;

    public int Stars => xr_stars;
}

/// <summary>The names by which other services know a member.</summary>
public sealed class ClubMemberAccountData
{
    public string appleId = "", facebookId = "", deviceId = "";
}

/// <summary>What a member has given to the club, before and now.</summary>
public sealed class DonationsToClubData
{
    public int prevDonations, currentDonations, maxDonations;
}
