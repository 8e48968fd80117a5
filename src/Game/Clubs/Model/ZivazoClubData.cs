using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

/// <summary>A club as the game sees it. That of the player is refilled in place, and keeps its requests and its chest.</summary>
public sealed partial class ZivazoClubData
{
    static readonly string[] AccountKeys = ["acct.deviceId", "acct.appleId", "acct.facebookId"];

    public string id = "", name = "";
    public ClubLogoData? logo;
    public string description = "";

    /// <summary>The owner's user id; empty for a club that has none.</summary>
    public string owner = "";

    [Stored] int minDivision = 1;

    /// <summary>Above 0 when players must ask to join.</summary>
    public int isPrivate;

    public ClubMemberData[] members = [];
    public int xr_stars;

    /// <summary>The daily message, and when it was written.</summary>
    public string message = "", messageWrittenDate = "";

    public ZivazoClubData() { }

    public ZivazoClubData(ClubData clubData) => FillFromSorvelClub(clubData);

    public int Stars => xr_stars;

    /// <summary>The number of the table that a player must have opened to join.</summary>
    public int MinTable => Math.Max(0, minDivision);

    public bool IsPrivate => isPrivate > 0;

    public IEnumerable<string> MemberIds => members.Select(static member => member.id);

    /// <summary>The members other than the player who could play now.</summary>
    public List<ClubMemberData> OnlineMembers => ServiceLocator.UserManager is not { } users ? [] :
    [
        .. members.Where(member => member.id != users.CurrentUser.UserId
            && users.UserStatusDictionary.GetValueOrDefault(member.id)?.Status == OnlineStatus.Ready),
    ];

    public void FillFromSorvelClub(ClubData clubData)
    {
        (id, name, description, message) = (clubData.id, clubData.displayName, clubData.description, clubData.dailyMessage);
        logo = clubData.GetLogo<ClubLogoData>();
        owner = clubData.members.Find(static member => member.role == nameof(ClubTitle.owner))?.userId ?? "";
        (minDivision, isPrivate) = (clubData.joinSkillMin, clubData.open ? 0 : 1);
        members = FillClubMembersFromSorvel(clubData.members);
        var custom = clubData.GetCustomData<ZivazoClubCustomData>();
        (messageWrittenDate, xr_stars) = (custom?.messageWrittenDate ?? "", custom?.xrStars ?? 0);
    }

    public static ClubMemberData[] FillClubMembersFromSorvel(List<ClubMember> clubMembers) => [.. clubMembers.Select(MemberFrom)];

    public void RemovePlayer(string userId) => members = [.. members.Where(member => member.id != userId)];

    public bool CanEditDailyMessage(string userId) => userId == owner || Find(userId)?.Title == ClubTitle.coleader;

    /// <summary>Whoever isn't in the club counts as a plain member.</summary>
    public ClubTitle GetMemberRole(string userId) => Find(userId)?.Title ?? ClubTitle.member;

    public ClubMemberData? Find(string userId) => Array.Find(members, member => member.id == userId);

    static ClubMemberData MemberFrom(ClubMember source)
    {
        var known =
            source.HasUserdata ? SorvelJsonUtility.FromJson<ClubMemberCustomData>(source.userdata, includeFirstLevel: false) : new();
        var userdata = source.Userdata;
        return new()
        {
            id = source.userId, type = source.role, displayName = known.displayName, division = known.division, league = known.league,
            online = known.online, publicBanInfo = known.publicBanInfo, avatarId = known.avatarId,
            monthlyPassEndDate = known.monthlyPassEndDate, extraMonthlyPassEndDate = known.extraMonthlyPassEndDate,
            tableUnlockPoints = known.tableUnlockPoints, social = NetworksFrom(known.social),
            isIncomplete = !Array.Exists(AccountKeys, key => userdata.GetValueOrDefault(key) is string { Length: > 0 }),
        };
    }

    static ExternalIds NetworksFrom(string json)
    {
        try
        {
            return json.Length == 0 ? new() : RecordJson.Read<ExternalIds>(json);
        }
        catch (System.Text.Json.JsonException)
        {
            return new();
        }
    }
}
