namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static Harbinet.Events.CoinsFeverDataModel CoinsFeverDataModel => Kept<Harbinet.Events.CoinsFeverDataModel>();
}
