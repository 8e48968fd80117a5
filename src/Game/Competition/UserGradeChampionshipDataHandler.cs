using Harbinet.Players;
using Zivazo;

namespace Harbinet.Competition;

/// <summary>The player's place in the grade championship. No edition has been held yet.</summary>
public sealed class UserGradeChampionshipDataHandler
{
    const long Edition = 0;

    public UserGradeConfig? Config => Array.Find(ServiceLocator.MainConfig.userGrades, static config => config.ConfigName == "default");

    /// <summary>The grades of the current edition, lowest first; none until the configuration has come.</summary>
    public UserGradeConfig.Grade[]? GradesConfig => Config?.GradesOf(Edition);
}
