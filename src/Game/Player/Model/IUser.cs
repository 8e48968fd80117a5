namespace Harbinet.DataModel;

/// <summary>An account for those who only read it.</summary>
public interface IUser
{
    string UserId { get; }
    string Username { get; }
    long Experience { get; }
    int Level { get; }
    long Coins { get; }
    float MoneySpent { get; }
    DateTime LastOpen { get; }
    string? Country { get; }
    string? Language { get; }
    DateTime Birthday { get; }
    string? Gender { get; }
    string? LastOpenVersion { get; }
    DateTime JoinDate { get; }
    string? JoinVersion { get; }
    string? AcquisitionChannel { get; }
    int OpenCount { get; }
    int ClusterId { get; }
    string? Email { get; }
    List<string> Friends { get; }
    List<string> IgnoredSocialFriends { get; }
    bool ChatMute { get; }
    bool PushDisabled { get; }
    string? OnlineStatus { get; }

    // Accounts of this game keep none of these.
    int UserFlowDay => 0;
    List<string>? BlockedUsers => null;
    bool Blocked => false;
    DateTime LastContactFromUs => DateTime.MinValue;
}

public interface IUser<out TStatistics, out TAchievements, out TPushLinks> : IUser
{
    TStatistics Statistics { get; }
    TAchievements Achievements { get; }
    TPushLinks PushLinks { get; }
}

public interface ISetUserId
{
    string UserId { set; }
}

public interface ISetOnlineStatus
{
    string? OnlineStatus { set; }
}
