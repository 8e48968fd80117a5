namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static DuelsDataGetter DuelsDataGetter { get => Kept<DuelsDataGetter>(); set => Keep(value); }
}
