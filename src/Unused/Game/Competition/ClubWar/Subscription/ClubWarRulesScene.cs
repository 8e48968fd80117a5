using Harbinet.Home;

namespace Harbinet.ClubWars;

/// <summary>How a war goes, for those who can't be in one yet.</summary>
[Scene(SceneName)]
sealed class ClubWarRulesScene : DefaultInfoPopupScene
{
    public const string SceneName = "ClubWarRulesInfoPopup";

    protected override Element Content(DefaultInfoPopupController popup) =>
        base.Content(popup).With<SceneBehaviourLifecycleTrigger>(trigger =>
            trigger.start.AddListener(() => popup.Show(new DefaultInfoPopupSceneContext
            {
                Title = "cw_info_title".GetLocalization(),
                Steps =
                [
                    new(InfoSteps.Illustrated("war/step-win"), "cw_info_step_1".GetLocalization()),
                    new(InfoSteps.Illustrated("war/step-attack"), "cw_info_step_2".GetLocalization()),
                    new(InfoSteps.Illustrated("war/step-chest"),
                        "cw_info_step_3".GetLocalization($"{ServiceLocator.MainConfig.towerClubWarV2.MinScoreForPrize}\u00A0<sprite=17>")),
                ],
            })));
}
