using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Account;

public enum ChangeUserPopupType
{
    Migration,
    Logout,
}

/// <summary>What "UserChangePopup" asks.</summary>
public sealed record ChangeUserPopupContext(ChangeUserPopupType Type, SocialNetwork Network) : ISceneContext;

/// <summary>Another account that this device has held.</summary>
public sealed record DevicePlayer(string id, string displayName, string social, int level, bool migrated);

/// <summary>Takes a player over to another of the device's accounts. No such service is registered yet.</summary>
public interface IMigrationUX
{
    Task<DevicePlayer[]> GetDeviceMigrationData();
    void InstantiatePopup(Transform canvas);
    void OpenDeviceMigrationWindow(DevicePlayer[] players);
}
