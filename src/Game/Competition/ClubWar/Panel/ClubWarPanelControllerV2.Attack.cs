using Harbinet.Store.Backend;
using Zivazo.CurrencyAnimation;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWarTower;

// From the button of the attack's popup until the last of its prizes is in its counter. What others do meanwhile is shown afterwards.
public sealed partial class ClubWarPanelControllerV2
{
    const string RaceDonation = "horseRace.donation";

    /// <summary>Keeps the counters still for as long as an attack is made and shown.</summary>
    CounterHold? hold;

    /// <summary>Accepted by the server, and not shown yet.</summary>
    (ClubWarTower Tower, int Swords, RewardAmount[] Rewards)? thrown;

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    /// <summary>
    /// Shows the attack that the server has accepted, once: first what the player has from it, then what it did to the tower.
    /// </summary>
    public async Task OnAttack()
    {
        if (thrown is not var (tower, amount, rewards))
            return;
        thrown = null;
        try
        {
            await Frames.Until(() => !UpdatingData, this);
            BackBlocked = true;
            clubWarTowerFoxController.HideBalloon();
            InitControllers();
            clubWarTowerController.SetOldTowerShields();
            clubWarPersonalGoalsController.SetGoalsStatus(newStatus: false, amount);
            await SendSwords(tower, amount);
            await clubWarPersonalGoalsController.AnimateSlider(amount);
            await ShowRewards(rewards.AddAmounts());
            await ShowAttackSuccess();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            EndAttack();
        }
    }

    /// <summary>The swords leave the counter for the tower, whose score waits for the show.</summary>
    async Task SendSwords(ClubWarTower tower, int amount)
    {
        RewardGainedAnimationManager.Animate(new AnimationParams { UseBlackOverlay = false }, default, new CustomRewardAnimationParams
        {
            RewardId = SwordId, Amount = amount, Sprite = SwordIcon, From = swords.Transform,
            Target = tower.scores.yourScoreContainerTransform, OverrideParticleDelay = 0,
            DisplayTextAmount = false, DisplayImageSprite = false,
        }).Forget();
        await Frames.Until(static () => !RewardGainedAnimationManager.IsShowing, this);
        swords.CurrentAmount = OwnedSwords;
    }

    /// <summary>The strip of goals is always there, and has gone up before.</summary>
    protected override Task ShowPersonalGain(int swords) => Task.CompletedTask;

    async Task Attack(ClubWarTower tower, int amount)
    {
        hold = Gains.Hold(this);
        try
        {
            thrown = (tower, amount, await Model.AttackTowerRPC(tower.TowerIndex, amount));
        }
        catch
        {
            EndAttack();
            throw;
        }

        // The popup may have closed by itself when the battles ended.
        if (SceneManager.ActiveScene.Name == AttackTowerSceneController.SceneName)
            NavigationSystem.EnqueueNavigation(SceneName);
        else
            OnAttack().Forget();
    }

    void EndAttack()
    {
        hold?.Release();
        hold = null;
        if (!this.IsPresent())
            return;
        BackBlocked = false;
        Deselect();
        clubWarTowerFoxController.SetFoxAnimation(ClubWarTowerFoxController.FoxStatus.Idle);
        clubWarTowerFoxController.ShowFox(selectTowerKey);
        TakeNews();
    }

    async Task ShowRewards(RewardAmount[] rewards)
    {
        Log.Info($"[TCW] Obtained {string.Join(',', rewards.Select(static reward => $"{reward.id}: {reward.amount}"))}");
        if (rewards.Length == 0)
            return;
        if (Array.Find(rewards, static reward => reward.id == RaceDonation) is { } donation)
            Gains.AddDonationAnimation(ServiceLocator.RaceManager.KnownIngredient, donation.amount, null);
        // The tiles take over from the hold, and let the counters go on.
        Gains.Wait = true;
        RewardGainedAnimationManager.Animate(
            new AnimationParams
            {
                UseCgaActivation = true,
                AdditionalDuration = 3.5f,
                CurrencyBarBehaviour = InfoBarVisibility.OnlyCurrency
            },
            rewards, default).Forget();
        // The counters need the top row's place.
        await Frames.Until(
            static () => CurrentVisibility == InfoBarVisibility.OnlyCurrency || !RewardGainedAnimationManager.IsShowing, this);
        topRow.Alpha = 0;
        await Frames.Until(static () => !RewardGainedAnimationManager.IsShowing, this);
        topRow.TweenFade(1, 0.25);
    }
}
