namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static MonthlyPassDataGetter MonthlyPassDataGetter => Kept<MonthlyPassDataGetter>();
}
