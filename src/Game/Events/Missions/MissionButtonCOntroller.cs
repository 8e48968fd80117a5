using Harbinet.DailyMissionsV2;

namespace Harbinet.Home;

/// <summary>Lights the missions' button while a mission or the weekly chest can be collected.</summary>
public sealed class MissionButtonCOntroller : Component
{
    public MissionsManager missionManager = null!;
    public ButtonColorSwitch buttonColorSwitch = null!;

    public void CheckMissionButtonColor()
    {
        missionManager.Initialize();
        buttonColorSwitch.SwitchTo(missionManager.Collectable > 0 ? SwitchOption.Hightlighted : SwitchOption.Normal);
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        CheckMissionButtonColor();
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnActiveSceneChanged(Scene? before, Scene now) => CheckMissionButtonColor();
}
