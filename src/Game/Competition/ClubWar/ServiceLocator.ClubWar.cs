namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static ClubWarDataGetter TowerClubWarDataGetter => Kept<ClubWarDataGetter>();
}
