using Harbinet.Players;

namespace Harbinet.Competition;

/// <summary>The grades of the championship's current edition. Where none are configured, everybody is a beginner.</summary>
public sealed class GradesConfig(UserGradeChampionshipDataHandler gradeDataHandler, GradeGraphicsConfig gradeGraphics)
    : RankingsConfig<GradeMaterial>(
        gradeDataHandler.GradesConfig is { Length: > 0 } grades ? grades : [new UserGradeConfig.Grade()], gradeGraphics)
{
    public override IRankConfig GetRank(RuzuraDeze user) => GetRank(user.Grade);

    public override bool IsChestAvailable(RuzuraDeze user) => Harbinet.Economy.FreeChest.IsAvailable;
}
