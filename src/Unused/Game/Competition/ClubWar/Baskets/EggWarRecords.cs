using Harbinet.Club;
using Harbinet.DataModel.Implementation;

namespace Harbinet.ClubWars.CloudOps;

/// <summary>A war of two clubs over eggs. The fields of all these records are the keys of their JSON.</summary>
public sealed class GSData_War
{
    public string? _id;
    public bool open;
    public string? day, endDate;
    public int minMembers, maxMembers, minLeague, maxLeague;
    public string? team1Id, team2Id, team1Name, team2Name;
    public ClubLogoData? team1Logo, team2Logo;
    public int team1Stars, team2Stars, startingEggs, basketEggs;
    public GSData_TeamInfo? team1Info, team2Info;

    public bool Exists => !string.IsNullOrEmpty(_id);

    public GSData_TeamInfo? GetMyTeamInfo(RuzuraDeze player) =>
        !player.IsInClub ? null : player.MyClub.id == team1Id ? team1Info : player.MyClub.id == team2Id ? team2Info : null;

    public bool CanPlay(RuzuraDeze player) => Find(player) is not null;

    public bool CanRedeem(RuzuraDeze player) => Find(player) is { redeemed: 0 };

    GSData_TeamInfoMember? Find(RuzuraDeze player) => GetMyTeamInfo(player)?.members?.FirstOrDefault(member => member.id == player.UserId);
}

/// <summary>The eggs of one club, and who fights for them.</summary>
public sealed class GSData_TeamInfo
{
    public int owned, gained, stole;
    public GSData_TeamInfoMember[]? members;
}

public sealed class GSData_TeamInfoMember
{
    public string? id;

    /// <summary>0 while the prize waits.</summary>
    public int redeemed;
}

/// <summary>What one player has done for the war.</summary>
public sealed class GSData_WarContributionEntry
{
    public string? id;
    public int rank;
    public string? clubId;
    public int score;
    public string? name;
    public ExternalIds? social;
    public string? type;
    public int division, league;
    public string? vipExpireDate, monthlyPassEndDate, extraMonthlyPassEndDate, avatarId;

    public ExternalIds? SocialNetworks { get => social; set => social = value; }

    /// <summary>Rankings show nobody as a VIP.</summary>
    public DateTime VipExpireDate => DateTime.MinValue;
}

public sealed class GSData_Error
{
    public const string NoError = "NO ERROR";

    public int error;
    public string message = NoError;
}

public sealed class GSData_Error_Id
{
    public int id;
    public string message = GSData_Error.NoError;
}

public sealed class TypescriptError
{
    public string? name, message;
}

/// <summary>The cards that a player has found, and the albums that they filled.</summary>
public sealed class GSCard_Player_Collection
{
    public string? _id, type;
    public GSCard_Collection[]? ownedCards;
    public GSCard_Collection_Card[]? collectionsCompleted;
    public GSCard_Collection_Name[]? albumStatus;
    public int numCompletedAlbum;
}

public sealed class GSCard_Player_Collection_And_Package
{
    public GSCard_Player_Collection? collection;

    /// <summary>Those of the opened package.</summary>
    public GSCard_Collection_Card[]? cards;
}

public sealed class GSCard_Collection
{
    public string? _id;
    public GSCard_Collection_Card[]? cards;
}

public sealed class GSCard_Collection_Card
{
    public string? _id;
    public int counter;
}

public sealed class GSCard_Collection_Name
{
    public string? _id;
}
