/*
 * Gives access to the app and device details through Kept, and to DeviceGuard through Attached.
 */
using Harbinet.App;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IAppDetails AppDetails => Kept<AppDetails>();
    public static IDeviceDetails DeviceDetails => Kept<DeviceDetails>();

    internal static DeviceGuard DeviceGuard => Attached<DeviceGuard>();
}
