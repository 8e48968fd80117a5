namespace Harbinet.ClubWarTower;

/// <summary>
/// The screens of the older war, by day and by night, to which a part that both wars have may lead. They lie with what nothing uses; no
/// player comes here.
/// </summary>
static class OlderWarScenes
{
    public const string Panel = "TowerClubWarPanel", ShadowPanel = "ShadowWarPanel";
    public const string Lesson = "TowerClubWarTutorialPanel", ShadowLesson = "ShadowWarTutorialPanel";
    public const string GoalsEnd = "TowerClubWarPersonalStepsEndPopup", ShadowGoalsEnd = "ShadowWarPersonalStepsEndPopup";

    public static string PanelNow => ServiceLocator.TowerClubWarDataGetter.IsShadowWarEnabled ? ShadowPanel : Panel;
}
