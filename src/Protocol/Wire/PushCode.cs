namespace Harbinet.Protocol;

/// <summary>
/// What a <see cref="Notification"/> is about. The codes of single features are in <see cref="global::Zivazo.NotificationCodeId"/>.
/// </summary>
public static class PushCode
{
    public const int ConfigManifest = 10;
    public const int InventoryChanges = 100;
    public const int WholeInventory = 101;
    public const int UserDataChanges = 200;
    public const int WholeUserData = 201;
    public const int ChallengeCreated = 250;
    public const int ChallengeEnded = 251;
    public const int ChallengeStarted = 252;
    public const int ChallengeMatched = 253;
    public const int Purchasing = 500;
    public const int SessionTaken = 1000;
}
