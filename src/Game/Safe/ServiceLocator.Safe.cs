using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class SafeLocator
{
    extension(ServiceLocator)
    {
        [AtStart] public static SafeDataModel SafeDataModel => Attached<SafeDataModel>();
    }
}
