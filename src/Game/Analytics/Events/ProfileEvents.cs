namespace Harbinet.Analytics.Events;

public sealed record ProfileCreate(ProfileCreate_AuthType auth_type) : AnalyticsEvent("profile", "create", "1-1-0")
{
    public static ProfileCreate GetWith(ProfileCreate_AuthType auth_type) => new(auth_type);
}

public enum ProfileCreate_AuthType { device, gplay, gamecenter, facebook, facebooklimited, applesignin }

public sealed record ProfileLoginsocial(
    bool is_first_login, string social_id, ProfileLoginsocial_SocialNetwork social_network, long time_since_guest = 0)
    : AnalyticsEvent("profile", "login social", "1-1-0")
{
    public static ProfileLoginsocial GetWith(
        bool is_first_login, string social_id, ProfileLoginsocial_SocialNetwork social_network, long time_since_guest = 0) =>
        new(is_first_login, social_id, social_network, time_since_guest);
    public ProfileLoginsocial WithTimeSinceGuest(long value) => this with { time_since_guest = value };
}

public enum ProfileLoginsocial_SocialNetwork { gplay, gamecenter, facebook, facebooklimited, applesignin, harbinetid }

public sealed record ProfileLogoutsocial(string social_id, ProfileLogoutsocial_SocialNetwork social_network)
    : AnalyticsEvent("profile", "logout social", "1-1-0")
{
    public static ProfileLogoutsocial GetWith(string social_id, ProfileLogoutsocial_SocialNetwork social_network) =>
        new(social_id, social_network);
}

public enum ProfileLogoutsocial_SocialNetwork { gplay, gamecenter, facebook, facebooklimited, applesignin, harbinetid }

public sealed record ProfileChangepicture(string picture_id, string? picture_type = null) : AnalyticsEvent("profile", "change picture")
{
    public static ProfileChangepicture GetWith(string picture_id, string? picture_type = null) => new(picture_id, picture_type);
    public ProfileChangepicture WithPictureType(string? value) => this with { picture_type = value };
}

public sealed record ProfileChangename(string previous_name) : AnalyticsEvent("profile", "change name")
{
    public static ProfileChangename GetWith(string previous_name) => new(previous_name);
}

public sealed record ProfileRequestdeletion() : AnalyticsEvent("profile", "request deletion")
{
    public static ProfileRequestdeletion Instance => new();
}

public sealed record ProfileConfirmdeletion(string reason, string request_id) : AnalyticsEvent("profile", "confirm deletion")
{
    public static ProfileConfirmdeletion GetWith(string reason, string request_id) => new(reason, request_id);
}

public sealed record ProfileAbortdeletion(ProfileAbortdeletion_Step step) : AnalyticsEvent("profile", "abort deletion")
{
    public static ProfileAbortdeletion GetWith(ProfileAbortdeletion_Step step) => new(step);
}

public enum ProfileAbortdeletion_Step { request, questionnaire, confirmation, club_ownership, migration_faq, privacy_policy }

public sealed record ProfileCanceldeletion(long elapsed, string request_id) : AnalyticsEvent("profile", "cancel deletion")
{
    public static ProfileCanceldeletion GetWith(long elapsed, string request_id) => new(elapsed, request_id);
}
