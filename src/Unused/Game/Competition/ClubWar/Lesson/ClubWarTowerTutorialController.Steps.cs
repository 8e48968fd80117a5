namespace Harbinet.ClubWarTower;

// What happens in each step. The towers are those in the west, the south, the east and the north.
public partial class ClubWarTowerTutorialController
{
    async Task DoStep0()
    {
        Light(true, withAnimation: true, towerLeft, towerRight, towerCenter);
        await Frames.Delay(1.5, this);
        handCentralTower.SetActive(true);
        towerCenter.Interactable = true;
        await Press(towerCenter.TowerButton);
    }

    async Task DoStep1()
    {
        Light(true, withAnimation: false, towerCenter);
        playBtn.Interactable = true;
        towerCenter.SelectTower();
        towerCenter.TurnOffArrow();
        handPlayButton.SetActive(true);
        await Press(playBtn);
    }

    async Task DoStep2()
    {
        towerCenter.EnhanceTower(true);
        Light(true, withAnimation: false, towerCenter);
        await AnimateSwords();
        towerCenter.EnhanceTower(false);
        towerCenter.IsResettable = false;
        await DoWaitForClick();
    }

    async Task DoStep3()
    {
        ShowParticles(mine: true, theirs: false);
        logoTutorialController.UpdateFakeScoreAnimation(1, 0, animate: true);
        await DoWaitForClick();
    }

    protected virtual async Task DoStep4()
    {
        await LoseTheSouth();
        ShowParticles(mine: false, theirs: true);
        logoTutorialController.UpdateFakeScoreAnimation(0, 1, animate: true);
        await DoWaitForClick();
    }

    protected virtual async Task DoStep5()
    {
        FightAround();
        ShowParticles(mine: false, theirs: true);
        await Frames.Delay(1, this);
        logoTutorialController.UpdateFakeScoreAnimation(1, 2, animate: true);
        await DoWaitForClick();
    }

    protected virtual async Task DoStep6()
    {
        Light(false, withAnimation: true, towerCenter, towerRight);
        towerLeft.SetShieldScore(3);
        shieldsButtonController.ShowButton(clubWarDataGetter);
        await DoWaitForClick();
        shieldsButtonController.HideButton();
    }

    protected virtual async Task DoStep7()
    {
        WinTheNorth();
        towerCenter.SetScore(3, 11, withAnimation: false);
        towerLeft.SetScore(5, 2, withAnimation: false);
        towerRight.SetScore(12, 15, withAnimation: false);
        ShowParticles(mine: true, theirs: false);
        await Frames.Delay(1, this);
        logoTutorialController.UpdateFakeScoreAnimation(3, 2, animate: true);
        await DoWaitForClick();
    }

    async Task DoStep8()
    {
        ShowParticles(mine: true, theirs: false);
        logoTutorialController.UpdateFakeScoreAnimation(3, 2, animate: false);
        await DoWaitForClick();
    }

    protected async Task LoseTheSouth()
    {
        Light(true, withAnimation: false, towerCenter);
        towerCenter.SetScore(4, 11, withAnimation: false);
        towerCenter.SetNewOwnershipAnimationOverride(owned: false);
        await Frames.Delay(1, this);
    }

    protected void FightAround()
    {
        towerLeft.SetScore(5, 2, withAnimation: true);
        towerLeft.SetNewOwnershipAnimationOverride(owned: true);
        towerRight.SetScore(12, 15, withAnimation: true);
        towerRight.SetNewOwnershipAnimationOverride(owned: false);
        towerLeft.IsResettable = towerRight.IsResettable = false;
        Light(true, withAnimation: false, towerCenter);
        Light(true, withAnimation: true, towerLeft, towerRight);
    }

    protected void WinTheNorth()
    {
        towerDouble.SetScore(21, 19, withAnimation: true);
        towerDouble.SetNewOwnershipAnimationOverride(owned: true);
        towerDouble.IsResettable = false;
        Light(false, withAnimation: true, towerCenter, towerLeft, towerRight);
        Light(true, withAnimation: true, towerDouble);
        towerDouble.StopTimer();
        towerDouble.SetLock(false);
    }

    static void Light(bool isLit, bool withAnimation, params ClubWarTowerTutorial[] towers)
    {
        foreach (var tower in towers)
            tower.SetEnabled(isLit, withAnimation);
    }
}

/// <summary>The lesson of the war by night, which knows no shields.</summary>
public sealed class ShadowWarTutorialController : ClubWarTowerTutorialController
{
    protected override string BaseBalloonLocKey => "sw_tutorial_balloon_base";

    protected override bool HasDoneTutorial => clubWarDataGetter.HasDoneShadowTutorial;

    protected override void SetTutorialDone() =>
        clubWarDataGetter.SetShadowTutorialDone(static () =>
            ServiceLocator.NavigationSystem.EnqueueNavigation(TowerWarScene.ShadowSceneName));

    protected override async Task DoStep4()
    {
        await LoseTheSouth();
        ShowParticles(mine: false, theirs: false);
        logoTutorialController.UpdateFakeScoreAnimation(0, 1, animate: true);
        await DoWaitForClick();
    }

    protected override async Task DoStep5()
    {
        FightAround();
        await Frames.Delay(1, this);
        logoTutorialController.UpdateFakeScoreAnimation(1, 2, animate: true);
        await DoWaitForClick();
    }

    protected override async Task DoStep6()
    {
        ShowParticles(mine: false, theirs: true);
        await DoWaitForClick();
    }

    protected override async Task DoStep7()
    {
        ShowParticles(mine: false, theirs: false);
        WinTheNorth();
        await Frames.Delay(1, this);
        logoTutorialController.UpdateFakeScoreAnimation(3, 2, animate: true);
        await DoWaitForClick();
    }
}
