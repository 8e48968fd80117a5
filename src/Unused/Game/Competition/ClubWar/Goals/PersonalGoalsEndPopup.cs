using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.ClubWarTower;

/// <summary>The goals are over. Prizes that still wait after the war are collected here, all at once.</summary>
public sealed class PersonalGoalsEndPopupController : PopupSceneController
{
    public const string SceneName = OlderWarScenes.GoalsEnd, ShadowSceneName = OlderWarScenes.ShadowGoalsEnd;

    const double ReadingTime = 3;

    public SceneObject buttonObj = null!;
    public TextLabel explanation = null!;

    PersonalGoalsEndPopupSceneContext? _context;
    double _sceneTime2;
    bool _redeemed;

    public PersonalGoalsEndPopupController() => backBehaviour = BackBehaviour.Custom;

    bool MustRedeem => _context is { MustRedeem: true };

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        (_context, _sceneTime2) = (context as PersonalGoalsEndPopupSceneContext, Time.Now);
        buttonObj.SetActive(MustRedeem);
        explanation.Text = (MustRedeem ? "tcw_personal_goals_end" : "tcw_personal_goals_end_today").GetLocalization();
    }

    public override BackButtonData GetBackCustomData() =>
        new(!_redeemed && (MustRedeem || Time.Now < _sceneTime2 + ReadingTime) ? BackBehaviour.Blocked : BackBehaviour.Default,
            HomePanelController.SceneName);

    public void RedeemPrizes()
    {
        if (!MustRedeem || _redeemed)
            return;
        PrizeClaim.Run(this, Claim, redeemed =>
        {
            _redeemed = true;
            if (redeemed is { Successful: true, GoalsRedeemed.Count: > 0 })
                GoalGifts.Open([.. redeemed.GoalsRedeemed.SelectMany(static goal => goal.Rewards)], material: null);
            else
                ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        }, failed: () => _redeemed = true);
    }

    static Task<RedeemAllAvailablePersonalGoalPrizesResponse> Claim()
    {
        var answer = new TaskCompletionSource<RedeemAllAvailablePersonalGoalPrizesResponse>();
        ServiceLocator.TowerClubWarDataGetter.RedeemAllAvailablePrizes((response, _) => GoalGifts.End(answer, response));
        return answer.Task;
    }
}

[Scene(PersonalGoalsEndPopupController.ShadowSceneName)]
sealed class ShadowGoalsEndScene : PersonalGoalsEndScene;

[Scene(PersonalGoalsEndPopupController.SceneName)]
class PersonalGoalsEndScene : PopupScene<PersonalGoalsEndPopupController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(PersonalGoalsEndPopupController popup) => NoticePanel(
        Icon("chests/gift-grand", 330).At(new Vector2(0.5f, 1), 0, -250), "cw_goals_title".GetLocalization(), popup.Close,
        NoticeText("").Out<TextLabel>(text => popup.explanation = text),
        SunButton("challenge_takeGift".GetLocalization(), popup.RedeemPrizes).Named("collect").Do(built => popup.buttonObj = built));
}
