using Harbinet.Store.Backend;
using Zivazo.CurrencyAnimation;
using static Harbinet.NewHome.UserInfoBarComponent;

namespace Harbinet.ClubWarTower;

// From the button of the attack's popup until the last of its prizes is in its counter. What others do meanwhile is shown afterwards.
public sealed partial class ClubWarPanelControllerV2
{
    const string RaceDonation = "horseRace.donation";

    /// <summary>Keeps the counters still for as long as an attack is made and shown.</summary>
    CounterHold? hold;

    /// <summary>Accepted by the server, and not shown yet.</summary>
    int thrownSwords;

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    /// <summary>Shows the attack that the server has accepted, once.</summary>
    public async Task OnAttack()
    {
        var amount = thrownSwords;
        thrownSwords = 0;
        try
        {
            await Frames.Until(() => !UpdatingData, this);
            clubWarTowerFoxController.HideBalloon();
            InitControllers();
            clubWarPersonalGoalsController.SetGoalsStatus(newStatus: false, amount);
            await ShowAttackSuccess();
            await clubWarPersonalGoalsController.AnimateSlider(amount);
            swords.CurrentAmount = OwnedSwords;
            ShowRewards(RewardsOf(amount));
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

    /// <summary>They leave the counter and gather over the valley.</summary>
    protected override async Task BringSwords(int count)
    {
        var haveArrived = false;
        var patience = Time.Now + 4;
        await RewardGainedAnimationManager.Animate(new AnimationParams { UseBlackOverlay = false }, default, new CustomRewardAnimationParams
        {
            RewardId = SwordId, Amount = count, Sprite = SwordIcon,
            From = swords.Transform, Target = clubWarAttackSuccessController!.swordContainer, OverrideParticleDelay = 0,
            DisplayTextAmount = false, DisplayImageSprite = false, OnParticleSequenceCompleted = () => haveArrived = true,
        });
        await Frames.Until(() => haveArrived || Time.Now > patience, this);
    }

    /// <summary>The strip of goals is always there, and follows after the show.</summary>
    protected override Task ShowPersonalGain(int swords) => Task.CompletedTask;

    async Task Attack(ClubWarTower tower, int amount)
    {
        hold = Gains.Hold(this);
        try
        {
            await Model.AttackTowerRPC(tower.TowerIndex, amount);
        }
        catch
        {
            EndAttack();
            throw;
        }

        thrownSwords = amount;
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
        Deselect();
        clubWarTowerFoxController.SetFoxAnimation(ClubWarTowerFoxController.FoxStatus.Idle);
        clubWarTowerFoxController.ShowFox(selectTowerKey);
        TakeNews();
    }

    /// <summary>What the goals have paid that these swords reached.</summary>
    RewardAmount[] RewardsOf(int amount)
    {
        var goals = DataModel.PersonalGoalsRuntime;
        var rewards = (goals?.goals ?? []).Where(goal => goal.redeemed && goals!.score - amount < goal.thresholdScore)
            .SelectMany(static goal => goal.rewards).AddAmounts();
        Log.Info($"[TCW] Obtained {string.Join(',', rewards.Select(static reward => $"{reward.id}: {reward.amount}"))}");
        return rewards;
    }

    void ShowRewards(RewardAmount[] rewards)
    {
        if (rewards.Length == 0)
            return;
        if (Array.Find(rewards, static reward => reward.id == RaceDonation) is { } donation)
            Gains.AddDonationAnimation(ServiceLocator.RaceManager.KnownIngredient, donation.amount, null);
        // The tiles take over from the hold, and let the counters go on.
        Gains.Wait = true;
        RewardGainedAnimationManager.Animate(
            new AnimationParams { UseCgaActivation = true, AdditionalDuration = 3.5f, CurrencyBarBehaviour = InfoBarVisibility.OnlyCurrency },
            rewards, default).Forget();
        MakeRoomForCounters().Forget();
    }

    async Task MakeRoomForCounters()
    {
        await Frames.Until(static () => CurrentVisibility == InfoBarVisibility.OnlyCurrency, this);
        topRow.Alpha = 0;
        await Frames.Until(static () => CurrentVisibility != InfoBarVisibility.OnlyCurrency, this);
        topRow.TweenFade(1, 0.25);
    }
}
