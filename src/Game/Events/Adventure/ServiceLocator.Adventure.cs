namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static AdventureDataGetter AdventureDataGetter => Kept<AdventureDataGetter>();
}
