namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static FTUEManager ftueManager => Kept<FTUEManager>();
}
