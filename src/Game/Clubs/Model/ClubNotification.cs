using Harbinet.DataModel.Implementation;

namespace Harbinet.Club;

public enum ClubNotificationType
{
    UNKNOWN = 0,
    OWNER = 1,
    SHARE = 2,
    JOIN = 3,
    LEFT = 4,
    JOIN_REQUEST = 5,
}

/// <summary>News of a club that wait for the player.</summary>
public sealed class ClubNotification
{
    public string id = "", club_id = "", club_name = "";

    /// <summary>The name of a <see cref="ClubNotificationType"/>, with or without "CLUB_".</summary>
    public string type = "";

    public string otherplayer_id = "", otherplayer_name = "", avatarId = "";
    public int division, league;
    public ExternalIds? social;

    public ExternalIds? SocialNetworks { get => social; set => social = value; }

    public SocialNetwork? SocialNetwork => social.NetworkInClub();

    public string? SocialNetworkId => social.NetworkIdInClub();

    public RuzuraDeze User =>
        new()
        {
            UserId = otherplayer_id, Username = otherplayer_name, AvatarId = avatarId,
            Division = division, Grade = league, SocialNetworks = social ?? new(),
        };

    public ClubNotificationType TypeEnum =>
        Enum.TryParse<ClubNotificationType>(type.Replace("CLUB_", ""), out var known) && Enum.IsDefined(known)
            ? known
            : ClubNotificationType.UNKNOWN;

    /// <summary>The key of the sentence that tells it.</summary>
    public string NotificationKey => TypeEnum switch
    {
        ClubNotificationType.OWNER => "notification_ownership",
        ClubNotificationType.SHARE => "notification_share_club",
        ClubNotificationType.JOIN => "notification_subscription_club",
        ClubNotificationType.LEFT => "notification_left_club",
        ClubNotificationType.JOIN_REQUEST => "notification_subscription_wanted",
        _ => "",
    };
}
