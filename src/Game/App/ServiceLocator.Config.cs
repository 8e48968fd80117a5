namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static DerivaDezuri MainConfig { get => Kept<DerivaDezuri>(); set => Keep(value); }
}
