namespace Zivazo;

public sealed partial class ServiceLocator
{
    /// <summary>Also runs the routines of services that have no object of their own.</summary>
    public static CurrencyGainedAnimationsController CgaController => Attached<CurrencyGainedAnimationsController>();
}
