namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static ShortEventDataGetter ShortEventDataGetter => Kept<ShortEventDataGetter>();
}
