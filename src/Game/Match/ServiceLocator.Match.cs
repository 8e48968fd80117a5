namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static IZivazoGameContext GameContext => Kept<ZivazoGameContext>();
    public static SuperTableDataGetter SuperTableDataGetter => Kept<SuperTableDataGetter>();
}
