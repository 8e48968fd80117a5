using Harbinet.Account;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    /// <summary>What the device reminds of while the player is away.</summary>
    public LocalNotificationConfig[] localNotifications = [];
}
