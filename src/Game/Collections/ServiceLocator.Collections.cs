namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static Harbinet.Events.CollectiblesDataGetter CollectiblesDataGetter => Kept<Harbinet.Events.CollectiblesDataGetter>();
}
