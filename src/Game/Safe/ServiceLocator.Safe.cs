namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static SafeDataModel SafeDataModel => Attached<SafeDataModel>();
}
