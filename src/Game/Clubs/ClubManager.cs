using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Social;

/// <summary>The player's club. Nobody is in one yet.</summary>
public sealed class ClubManager
{
    /// <summary>None while the player has no club, or it isn't loaded.</summary>
    public ZivazoClubData? clubData { get; set; }

    public bool IsMyClubExistent => !string.IsNullOrWhiteSpace(clubData?.id);

    public void GetClub(string clubId, Action<ZivazoClubData> callback, Action<Exception>? errorCallback = null)
    {
        if (clubData?.id == clubId)
            callback(clubData);
        else
            errorCallback?.Invoke(new KeyNotFoundException($"There is no club {clubId}."));
    }
}

public enum ClubTitle
{
    owner = 0,
    coleader = 1,
    member = 2,
}

/// <param name="members">Their titles, by user id.</param>
public sealed record ZivazoClubData(string id, ClubLogoData? logo, int xr_stars, IReadOnlyDictionary<string, ClubTitle> members)
{
    public IEnumerable<string> MemberIds => members.Keys;

    public ClubTitle GetMemberRole(string userId) => members.GetValueOrDefault(userId, ClubTitle.member);

    public long CurrentChestTotalPoints { get; init; }

    /// <summary>The points of the chest that the club is filling.</summary>
    public long? CurrentChestTarget { get; init; }
}

/// <summary>What "ClubInfoPopup" shows.</summary>
public sealed record ClubInfoPopupContext(ZivazoClubData clubData, bool isMyClub) : ISceneContext;

/// <summary>A club's icon. All clubs have the same shield for now.</summary>
public sealed class ClubIconFiller : Component
{
    public void FillClub(ClubLogoData logo, int stars) => GetComponent<Image>()!.Sprite = Sprites.Get("icons/shield");
}
