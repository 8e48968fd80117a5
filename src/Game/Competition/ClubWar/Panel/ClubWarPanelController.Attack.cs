using Harbinet.NewHome;
using static Harbinet.ClubWarTower.ClubWarTowerFoxController;

namespace Harbinet.ClubWarTower;

// How an attack that the server has accepted is shown.
public partial class ClubWarPanelController
{
    public async Task ShowAttackSuccess()
    {
        var towerIndex = DataModel.SubScores.ToList().FindIndex(static score => score.LastBattleScore > 0);
        if (clubWarAttackSuccessController is not { } show || towerIndex < 0)
            return;
        BackBlocked = true;
        try
        {
            Log.Info("[TCW] Start Show Attack Result Animation");
            await Play(show, towerIndex);
            Log.Info("[TCW] End Show Attack Result Animation");
        }
        finally
        {
            BackBlocked = false;
        }
    }

    /// <summary>The tower has its new score; now the player's own goes up.</summary>
    protected virtual Task ShowPersonalGain(int swords) => clubWarPersonalGoalsController.AfterGameWonAnimation(swords);

    async Task Play(ClubWarAttackSuccessController show, int towerIndex)
    {
        var subScore = DataModel.SubScores[towerIndex];
        var (spent, total) = (subScore.LastBattleScore, subScore.LastBattleTotalScore);
        var tower = clubWarTowerController.GetTowerByIndex(towerIndex);
        ShowValleyBefore();
        await show.HideMultiplier(immediate: true);
        await Frames.Delay(0.1, this);
        if (DataModel.CanShowInfoBar)
            UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.CompleteHide);
        await Frames.Delay(0.9, this);
        clubWarTowerController.EnhanceTower(true, towerIndex);
        clubWarLogoController.EnhanceIconContainer(true);
        await show.ShowPopup();
        clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Happy);
        clubWarTowerFoxController.ShowFox(
            attackSuccessKey.GetLocalization(total, ConvertTowerIndexToCardinal(towerIndex)), localize: false);
        await Frames.Delay(2, this);
        await show.CreateSwords(spent);
        if (subScore.LastBattleScoreMultiplier > 1)
            await show.ShowMultiplier(subScore.LastBattleScoreMultiplier);
        clubWarTowerFoxController.HideBalloon();
        await Frames.Delay(1, this);
        await show.AnimateSwords(tower);
        if (subScore.LastBattleScoreMultiplier > 1)
        {
            show.PulseMultiplier();
            await show.RaiseScoreFast(tower, total - spent);
            await show.HideMultiplier(immediate: false);
        }

        await show.SetTowerOwnership(subScore, clubWarLogoController.UpdateFakeScoreAnimation);
        clubWarTowerController.SetNewTowerOwnership();
        clubWarTowerController.SetNewTowerScore();
        clubWarTowerController.SetNewTowerShields();
        await show.ClosePopup();
        clubWarTowerController.EnhanceTower(false, towerIndex);
        clubWarLogoController.EnhanceIconContainer(false);
        if (DataModel.CanShowInfoBar)
            UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton);
        await ShowPersonalGain(total);
        ShowTutorial(pop: !tutorialButton.ActiveSelf);
        clubWarTowerController.EnableAllTowers();
        DataModel.SetLastBattleUpdateSeen().Forget();
    }

    void ShowValleyBefore()
    {
        HideTutorial();
        clubWarTowerTimerController.HideTimer();
        clubWarTowerController.SetTowerRealPosition();
        clubWarTowerController.SetOldTowerOnwership();
        clubWarTowerController.DisableAllTowers();
        clubWarTowerController.SetOldTowerScore();
        clubWarTowerController.SetOldTowerShields();
        clubWarLogoController.SetOldScores();
    }
}
