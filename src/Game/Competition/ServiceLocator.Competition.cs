using Harbinet.Competition;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static MultiTournamentManager MultiTournamentManager { get => Kept<MultiTournamentManager>(); set => Keep(value); }
    public static UserGradeChampionshipDataHandler UserGradeChampionshipDataHandler => Kept<UserGradeChampionshipDataHandler>();
}
