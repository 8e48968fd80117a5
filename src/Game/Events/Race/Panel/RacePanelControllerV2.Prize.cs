using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Events;

// Closes a race in which the club has won something.
public sealed partial class RacePanelControllerV2
{
    /// <param name="canRedeem">Whether the player has a part in the club's prize.</param>
    public void RaceWon(Race race, bool canRedeem) => PrizeClaim.Run(this, () => Redeem(race), result => ShowNext(race, result, canRedeem));

    static Task<XR_RedeemResult> Redeem(Race race)
    {
        var answer = new TaskCompletionSource<XR_RedeemResult>();
        race.Redeem(answer.SetResult, answer.SetException);
        return answer.Task;
    }

    void ShowNext(Race race, XR_RedeemResult result, bool canRedeem)
    {
        if (result.StarsChanged)
            ServiceLocator.ClubManager.ReloadClub(userDetails: true, showOverlay: true).Forget();
        var isAtTop = race.LeagueConfig is not { } league || league.id >= (Race.hrConfig.GetMaxLeague());
        (string Scene, ISceneContext? Context) next = !isAtTop
            ? (RaceLostPopup.SceneName, new RaceLostPopupContext(race, RaceResut.Win) { Rewards = result.Rewards })
            : !result.StarsChanged ? (SceneName, null)
            : (HorseRaceFirstPopup.SceneName, new HorseRaceWonSceneContext(result.Rank, result.NewStars - result.OldStars));
        if (!canRedeem || result.Rewards.Length == 0)
        {
            UpdateData(isRedeeming: next.Scene != SceneName).Forget();
            if (next.Scene != SceneName)
                Navigation.EnqueueNavigation(next.Scene, next.Context);
            return;
        }

        Navigation.EnqueueNavigation(ChestV2Context.SceneName, new ChestV2Context(new ChestDataConfig
        {
            league = 0, animatorType = ChestBundleData.AnimatorType.Redeem, type = 0,
            containerType = ContainerType.Gift, materialName = "Base_Gift_Red",
        }, new PrizeContainer(result.Rewards))
        {
            AfterRedeemDestSceneName = next.Scene, AfterRedeemDestSceneContext = next.Context, AfterRedeemPanelDestSceneName = SceneName,
        });
    }
}
