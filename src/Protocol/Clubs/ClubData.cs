using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Sorvel.Clubs;

// A game derives records of its own from these, which the service carries without knowing them.

public abstract record ClubLogo;

public abstract class ClubCustomData;

/// <summary>What a club may know of a member.</summary>
public abstract class ClubMemberData;

public abstract class ClubShareCustomData;

/// <summary>A club as the server sends it. Its logo and custom data are JSON inside a text.</summary>
public sealed class ClubData
{
    public string id = "", displayName = "", displayDescription = "";

    /// <summary>Only for members.</summary>
    public string dailyMessage = "";

    public int level;
    public bool searchable = true;

    /// <summary>The number of the table that a player must have opened to join.</summary>
    public int joinSkillMin;

    public string lastSeen = "";
    public List<ClubMember> members = [];
    public string creatorId = "", name = "", description = "", avatarUrl = "", langTag = "";

    /// <summary>Whether players join without asking.</summary>
    public bool open;

    public int edgeCount, maxCount;
    public long updateTime;
    public string logo = "", customData = "";

    /// <summary>In seconds since 1970.</summary>
    public long createTime;

    public DateTime LastSeen => ClubJson.Date(lastSeen);

    public DateTime CreateTime => DateTime.UnixEpoch.AddSeconds(createTime);

    public T? GetLogo<T>() where T : class => ClubJson.Read<T>(logo);

    public T? GetCustomData<T>() where T : class => ClubJson.Read<T>(customData);

    public void SetLogo(ClubLogo data) => logo = RecordJson.Write(data);

    public void SetCustomData(ClubCustomData data) => customData = RecordJson.Write(data);
}

public sealed class ClubMember
{
    public string role = "", userId = "";

    /// <summary>What may be known of the player, as JSON under dotted keys; empty in lists of clubs.</summary>
    public string userdata = "";

    public bool HasUserdata => userdata.Length > 0;

    public Dictionary<string, object?> Userdata => HasUserdata ? RecordJson.ParseMap(userdata) : [];
}

/// <summary>A new club.</summary>
public sealed class ClubCreationData
{
    public string name = "", description = "";
    public bool open;
    public int joinSkillMin;
    public string langTag = "";

    [Stored("logo")] public string Logo { get; private set; } = "";
    [Stored("customData")] public string CustomData { get; private set; } = "";

    public void SetLogo(ClubLogo logo) => Logo = RecordJson.Write(logo);

    public void SetCustomData(ClubCustomData customData) => CustomData = RecordJson.Write(customData);
}

/// <summary>Changes of a club, all as text. What isn't set stays as it is.</summary>
public sealed class ClubUpdateData
{
    public const string Unchanged = "default";

    [Stored("description")] public string Description { get; private set; } = Unchanged;
    [Stored("open")] public string Open { get; private set; } = Unchanged;
    [Stored("dailyMessage"), Bound(2000)] public string DailyMessage { get; private set; } = Unchanged;
    [Stored("joinSkillMin")] public string JoinSkillMin { get; private set; } = Unchanged;
    [Stored("logo")] public string Logo { get; private set; } = Unchanged;
    [Stored("customData"), Bound(2000)] public string CustomData { get; private set; } = Unchanged;
    [Stored("langTag")] public string LangTag { get; private set; } = Unchanged;

    public void SetDescription(string desc) => Description = desc;
    public void SetOpen(bool open) => Open = open ? "true" : "false";
    public void SetDailyMessage(string dailyMessage) => DailyMessage = dailyMessage;
    public void SetJoinSkillMin(int skill) => JoinSkillMin = skill.ToString(CultureInfo.InvariantCulture);
    public void SetLogo(ClubLogo logo) => Logo = RecordJson.Write(logo);
    public void SetCustomData(ClubCustomData customData) => CustomData = RecordJson.Write(customData);
    public void SetLangTag(string langTag) => LangTag = langTag;
}

/// <summary>One page of clubs.</summary>
public sealed class ClubSearchResult
{
    public ClubData[] clubs = [];

    /// <summary>For the next page; empty after the last.</summary>
    public string cursor = "";
}

/// <summary>A club that one player has recommended to another.</summary>
public sealed class ClubShareInfo
{
    public string senderId = "", invitedId = "", clubId = "", clubName = "";
    public int clubLevel;
    public string clubLogo = "", startDate = "", endDate = "", senderData = "", customData = "";

    public DateTime GetStartDate() => ClubJson.Date(startDate);

    public DateTime GetEndDate() => ClubJson.Date(endDate);

    public T? GetClubLogo<T>() where T : class => ClubJson.Read<T>(clubLogo);

    public T? GetSenderData<T>() where T : class => ClubJson.Read<T>(senderData);

    public T? GetCustomData<T>() where T : class => ClubJson.Read<T>(customData);
}

/// <summary>A player who waits for a club's answer.</summary>
public sealed class ClubJoinRequestData
{
    public string userId = "", userData = "";

    public T? GetUserData<T>() where T : class => ClubJson.Read<T>(userData);
}

/// <summary>A club that a player has asked.</summary>
public sealed class UserJoinRequestData
{
    public string clubId = "";
    public ClubData? clubData;
}

/// <summary>News of a club, with the codes 150 to 161.</summary>
public sealed class ClubNotificationMessage
{
    [NotStored] public string id = "";

    [Stored("club")] ClubData? club = null;

    /// <summary>The member who did what the news tells.</summary>
    public ClubMember? from;

    /// <summary>The member to whom it was done.</summary>
    public ClubMember? to;

    public string clubId = "", clubName = "";

    public ClubData? ClubData => string.IsNullOrEmpty(club?.id) ? null : club;

    public string fromId => from?.userId ?? "";

    public string toId => to?.userId ?? "";
}

static class ClubJson
{
    public static T? Read<T>(string json) where T : class => string.IsNullOrWhiteSpace(json) ? null : RecordJson.Read<T>(json);

    public static DateTime Date(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
}
