using Harbinet.Ads;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static ExpressTicketDataModel ExpressTicketDataModel => Kept<ExpressTicketDataModel>();

    public static TelevisionDataModel TelevisionDataModel => Kept<TelevisionDataModel>();

    public static ZivazoAdController ZivazoAdController => Kept<ZivazoAdController>();

    public static AfterMatchRunner AfterMatchRunner => Kept<AfterMatchRunner>();
}
