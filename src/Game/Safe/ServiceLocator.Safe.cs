namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static SafeDataModel SafeDataModel => Kept<SafeDataModel>();
}
