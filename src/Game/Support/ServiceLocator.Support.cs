namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static BanSystemDataModel BanSystemDataModel => Kept<BanSystemDataModel>();
}
