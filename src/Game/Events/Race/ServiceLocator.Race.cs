namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static RaceManager RaceManager => Kept<RaceManager>();
}
