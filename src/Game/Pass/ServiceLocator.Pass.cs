using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class PassLocator
{
    extension(ServiceLocator)
    {
        public static MonthlyPassDataGetter MonthlyPassDataGetter => Kept<MonthlyPassDataGetter>();
    }
}
