using Harbinet.DataModel.Implementation;

namespace Harbinet.Club;

public enum ClubTitle
{
    owner = 0,
    coleader = 1,
    member = 2,
}

/// <summary>A member as the game shows it.</summary>
public sealed class ClubMemberData
{
    public string id = "", displayName = "";
    public int division, league;
    public bool online;

    /// <summary>The role's id.</summary>
    public string type = "";

    public ExternalIds? social;
    public string publicBanInfo = "", avatarId = "", monthlyPassEndDate = "", extraMonthlyPassEndDate = "";

    /// <summary>The player has no account any more, so there is no profile to open.</summary>
    public bool isIncomplete;

    public int tableUnlockPoints;

    public ClubTitle Title =>
        Enum.TryParse<ClubTitle>(type, ignoreCase: true, out var title) && Enum.IsDefined(title) ? title : ClubTitle.member;

    public SocialNetwork? SocialNetwork => social.NetworkInClub();

    public string? SocialNetworkId => social.NetworkIdInClub();

    public RuzuraDeze GetUser() => new()
    {
        UserId = id, Username = displayName, Division = division, Grade = league, SocialNetworks = social ?? new(), AvatarId = avatarId,
        MonthlyPassEndDate = monthlyPassEndDate, ExtraMonthlyPassEndDate = extraMonthlyPassEndDate, TableUnlockPoints = tableUnlockPoints,
    };
}

/// <summary>What the server tells of a member.</summary>
public sealed class ClubMemberCustomData : Sorvel.Clubs.ClubMemberData
{
    public string displayName = "";
    public int division, league;
    public bool online;

    /// <summary>JSON of <see cref="ExternalIds"/>.</summary>
    public string social = "";

    public string publicBanInfo = "", avatarId = "", monthlyPassEndDate = "", extraMonthlyPassEndDate = "";
    public int tableUnlockPoints;
}

/// <summary>Clubs rank the networks in an order of their own.</summary>
static class ClubNetworks
{
    public static SocialNetwork? NetworkInClub(this ExternalIds? ids) =>
        Has(ids?.FB) ? SocialNetwork.Facebook
            : Has(ids?.GP) ? SocialNetwork.GooglePlus
            : Has(ids?.FBL) ? SocialNetwork.FacebookLimited : null;

    public static string? NetworkIdInClub(this ExternalIds? ids) => Has(ids?.FB) ? ids!.FB : Has(ids?.GP) ? ids!.GP : null;

    static bool Has(string? id) => !string.IsNullOrEmpty(id);
}
