using Harbinet.Competition;

namespace Harbinet.Players;

/// <summary>
/// The signed-in player's portrait in a lesson: with the look of the grade or of the division, as its graphics say. It stays as it is.
/// </summary>
public sealed class MyProfileFillerV2Tutorial : MyProfileFillerV2
{
    public RankingGraphicsConfig rankingGraphic = null!;

    bool isGradeGraphic => rankingGraphic is GradeGraphicsConfig;

    public IRankingGraphic GetGraphic(RuzuraDeze user) => isGradeGraphic
        ? ServiceLocator.IRankingsConfig.GetRankingGraphics(user.Grade)
        : rankingGraphic.GetGraphics(DivisionsConfigUtils.ConvertDivisionToMaterial(user.Division));

    public override void SetGraphic(IRankingGraphic? graphic, bool shouldShowShield)
    {
        if (isGradeGraphic || graphic is null)
        {
            base.SetGraphic(graphic, shouldShowShield);
            return;
        }

        HideGraphic();
        divisionFrame.SceneObject.SetActive(true);
        (divisionFrame.Sprite, divisionFrame.Color) = (graphic.Frame, Color.White);
        divisionCockade.SceneObject.SetActive(shouldShowShield);
        divisionCockade.SetGraphics(graphic);
    }

    protected override void OnEnable()
    {
        if (ServiceLocator.RuzuraDeze is not { } user)
            return;
        SetGraphic(GetGraphic(user), shouldShowShield);
        ShowPicture(user);
    }
}
