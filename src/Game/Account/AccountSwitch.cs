namespace Harbinet.Account;

public enum ChangeUserPopupType
{
    Migration = 0,
    Logout = 1,
}

/// <summary>What "UserChangePopup" asks: whether to take a new login, or whether to sign out.</summary>
public sealed class ChangeUserPopupContext : IEndingContext
{
    readonly ChangeUserPopupType popupType;
    readonly SocialNetwork socialNetwork;

    public ChangeUserPopupContext(ChangeUserPopupType popupType, SocialNetwork socialNetwork) =>
        (this.popupType, this.socialNetwork) = (popupType, socialNetwork);

    public ChangeUserPopupContext(SocialNetwork socialNetwork, RuzuraDeze? otherUser)
        : this(ChangeUserPopupType.Migration, socialNetwork) => OtherUser = otherUser;

    public ChangeUserPopupType PopupType => popupType;

    public SocialNetwork SocialNetwork => socialNetwork;

    public RuzuraDeze? OtherUser { get; }

    /// <summary>A login that nobody takes is given up, or the next click would take it up without a question.</summary>
    public void OnLeft()
    {
        if (PopupType == ChangeUserPopupType.Migration)
            ServiceLocator.SocialManager.MigrationConfirmResponse(false);
    }
}

/// <summary>Another account that this device has held.</summary>
public sealed record DevicePlayer(string id, string displayName, string social, int level, bool migrated);
