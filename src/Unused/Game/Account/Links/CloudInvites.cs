namespace Harbinet.Account;

/// <summary>An older place for the id of an invitation.</summary>
public static class CloudInvites
{
    public const string INVITE_ID_KEY = "InviteToInstal_ReceiverHasInstalledThroughLink";

    public static string CloudInviteID { get => Preferences.GetString(INVITE_ID_KEY); set => Preferences.SetString(INVITE_ID_KEY, value); }

    public static void DeleteInviteId() => Preferences.Delete(INVITE_ID_KEY);
}
