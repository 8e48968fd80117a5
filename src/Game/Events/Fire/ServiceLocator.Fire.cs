using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class FireLocator
{
    extension(ServiceLocator)
    {
        public static ShortEventDataGetter ShortEventDataGetter => Kept<ShortEventDataGetter>();
    }
}
