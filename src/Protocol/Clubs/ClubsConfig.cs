using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Sorvel.Clubs;

/// <summary>The rules of clubs. A text's upper bound is one more than the longest that is taken.</summary>
[ConfigType("clubs")]
public sealed class ClubsConfig : ConfigObject
{
    [Stored("nameMin")] public int NameMin { get; init; }
    [Stored("nameMax")] public int NameMax { get; init; }

    /// <summary>Empty: all that can be shown.</summary>
    [Stored("nameValidChars")] public string NameValidChars { get; init; } = "";

    [Stored("descriptionMin")] public int DescriptionMin { get; init; }
    [Stored("descriptionMax")] public int DescriptionMax { get; init; }
    [Stored("membersMax")] public int MembersMax { get; init; }
    [Stored("maxJoinRequestsForUser")] public int MaxJoinRequestsForUser { get; init; }
    [Stored("maxJoinRequestsForClub")] public int MaxJoinRequestsForClub { get; init; }
    [Stored("userdataMembersTags")] public List<string> UserdataMembersTags { get; init; } = [];
    [Stored("userdataJoinRequestTags")] public List<string> UserdataJoinRequestTags { get; init; } = [];
    [Stored("maxSuggested")] public int MaxSuggested { get; init; }
    [Stored("maxShareSent")] public int MaxShareSent { get; init; }
    [Stored("maxShareReceived")] public int MaxShareReceived { get; init; }
    [Stored("shareDuration")] public string ShareDuration { get; init; } = "";
    [Stored("maxSearchResults")] public int MaxSearchResults { get; init; }
    [Stored("creationCost")] public List<PaymentAmount> CreationCost { get; init; } = [];
    [Stored("roles")] public List<Role> Roles { get; init; } = [];
}

/// <param name="id">As members carry it.</param>
/// <param name="maxNum">How many members may have it.</param>
/// <param name="rank">The owner's is the smallest.</param>
public sealed record Role(string id, string name, int maxNum, int rank, RolePermission[] permissions)
{
    public bool Allows(ClubsConstants.PermissionType permission) => Array.Exists(permissions, entry => entry.type == permission.ToString());

    /// <summary>Whether it may be done to whoever has the other role.</summary>
    public bool Allows(ClubsConstants.PermissionType permission, Role other) =>
        Array.Exists(
            permissions, entry => entry.type == permission.ToString() && (entry.rankDiff < 1 || other.rank - rank >= entry.rankDiff));
}

/// <param name="type">The name of a <see cref="ClubsConstants.PermissionType"/>.</param>
/// <param name="rankDiff">How many ranks whoever it is done to must stand below; 0: none.</param>
public sealed record RolePermission(string type, int rankDiff = 0);
