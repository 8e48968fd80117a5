using static Zivazo.ServiceLocator;

namespace Zivazo;

public static class FireLocator
{
    extension(ServiceLocator)
    {
        public static ShortEventDataGetter ShortEventDataGetter => Kept<ShortEventDataGetter>();
    }
}
