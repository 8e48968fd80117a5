using System.Collections;
using Harbinet.Restaurant;

namespace Harbinet.Events;

// The feed button, and what flies to the horse.
public sealed partial class HeaderFiller
{
    const string DonationKey = "RaceDonation";

    /// <summary>So long before the race ends the horse takes no more, so that all it was given still counts.</summary>
    const double LastCall = 2;

    /// <summary>Whoever presses again sooner is still feeding, and hasn't seen that nothing is left.</summary>
    const double QuickPress = 0.5;

    /// <summary>A long hold gives much at once; more than this nobody can count.</summary>
    const int MostFlying = 40;

    /// <summary>The wait after a hold, in which another one can follow.</summary>
    public float secondsBeforeDonations = 2;

    public int[] multiplierValues = [1, 5, 10];
    public RepeatButton donateButton = null!;
    public Button donateFace = null!;
    public Animator donateAnimator = null!;
    public UISelector multiplierSelector = null!;
    public TextLabel feedButtonText = null!, feedIcon = null!;

    /// <summary>Gets the units of each step.</summary>
    public SceneEvent<int> horseFed = new();

    int _startingFood, _compulsiveDonation, _totalDonation, _currentMultiplier = 1, flying;
    double nextMunch, releasedAt = double.NegativeInfinity;
    bool _canNavigate, isHeld;
    Routine? waiting;

    /// <summary>What has been given since the last sending.</summary>
    public int CompulsiveDonation => _compulsiveDonation;

    public bool compulsiveDonation => _compulsiveDonation > 0;

    /// <summary>Another device may have given the same food meanwhile.</summary>
    int FoodLeft => Math.Max(0, _startingFood - _compulsiveDonation);

    public void DonationStart()
    {
        StopWaiting();
        isHeld = true;
        donateAnimator.SetTrigger("Pressed");
        BalloonOut();
        FXController.Instance?.PlaySound(SoundId.buttonClick);
        if (playerCell is not { IsActiveAndEnabled: true })
            data?.CenterScrollAction?.Invoke();
        _canNavigate = FoodLeft < 1 && Time.Now - releasedAt > QuickPress;
    }

    public void Donate()
    {
        if (State != RaceState.InProgress || !donateButton.Interactable)
            return;
        // The last handful may be smaller than a step.
        var units = Math.Min(_currentMultiplier, FoodLeft);
        if (units < 1)
            RunShort();
        else
        {
            _compulsiveDonation += units;
            _totalDonation += units;
            AnimateFood(units);
            UpdateQuantity(isTutorial: false);
            horseFed.Invoke(units);
            if (playerCell is { IsActiveAndEnabled: true } row)
                row.MoveStep(true, units);
            WriteFeedButton();
            if (_compulsiveDonation == units)
                FXController.Instance?.PlaySoundWithDuration(SoundId.gallop, 60);
        }

        UpdateMinPrizeInfo(HasDonatedEnoughIngredients, animated: true);
    }

    public void DonationEnded()
    {
        if (!isHeld)
            return;
        EndHold();
        StopWaiting();
        waiting = StartRoutine(SendLater());
        _canNavigate = true;
        releasedAt = Time.Now;
    }

    public void OnSelectorChanged(int index)
    {
        index = Math.Clamp(index, 0, multiplierValues.Length - 1);
        Preferences.SetInt(DonationKey, index);
        _currentMultiplier = multiplierValues[index];
        WriteFeedButton();
    }

    /// <summary>Sends at once what waits to be sent.</summary>
    public void SendWaiting()
    {
        StopWaiting();
        MakeDonation();
    }

    void EndHold()
    {
        if (!isHeld)
            return;
        isHeld = false;
        donateAnimator.SetTrigger("Normal");
        if (playerCell.IsPresent())
            playerCell.Stop();
        FXController.Instance?.EndLoop();
    }

    IEnumerator SendLater()
    {
        yield return new WaitForSeconds(secondsBeforeDonations);
        waiting = null;
        MakeDonation();
    }

    void StopWaiting()
    {
        waiting?.Stop();
        waiting = null;
    }

    void MakeDonation()
    {
        if (_compulsiveDonation < 1)
            return;
        var units = _compulsiveDonation;
        _startingFood -= units;
        _compulsiveDonation = 0;
        data?.DonateAction?.Invoke(ingredient, units);
        if (IsActiveAndEnabled)
            BalloonIn();
    }

    /// <summary>A new press leads to where there is more.</summary>
    void RunShort()
    {
        if (playerCell.IsPresent())
            playerCell.Stop();
        FXController.Instance?.EndLoop();
        if (!_canNavigate)
            return;
        _canNavigate = false;
        if (IsHay)
            BuyHayInternal();
        else
            ServiceLocator.NavigationSystem.NavigateImmediate(MarketPopupController.SceneName);
    }

    /// <summary>Count-down and ingredient of the running race.</summary>
    void ShowFeeding()
    {
        raceTimer.Initialize(data!.EventFinishDate, reset: true);
        raceTimer.StartTimer(raceTimerText);
        raceTimer.OnSecondChanged += (_, _) =>
        {
            if (raceTimer.TotalSeconds <= LastCall && donateButton.Interactable)
                StopFeeding();
        };
        ShowIngredient();
    }

    void StopFeeding()
    {
        donateButton.buttonDisabledKey = "race_is_over";
        donateButton.Interactable = donateFace.Interactable = false;
        EndHold();
        SendWaiting();
    }

    void UpdateDonationPanel()
    {
        var mayFeed = MemberCanDonate;
        donateButton.buttonDisabledKey = Race.HasFedAnotherClub ? "race_cannot_feed_yet" : "horse_race_no_race_available";
        donateButton.Interactable = donateFace.Interactable = mayFeed;
        canDonateContainer.SetActive(mayFeed);
        waitContainer.SetActive(!mayFeed);
        if (mayFeed || ServiceLocator.RuzuraDeze is not { IsInClub: true })
            return;
        waitTimer.Initialize(Race.CanDonateRace, reset: true);
        waitTimer.StartTimer(waitTimerText);
    }

    void ShowStoredMultiplier()
    {
        var index = Math.Clamp(Preferences.GetInt(DonationKey, 1), 0, multiplierValues.Length - 1);
        multiplierSelector.InitSelector(OnSelectorChanged, index);
        _currentMultiplier = multiplierValues[index];
        WriteFeedButton();
    }

    void WriteFeedButton() => feedButtonText.Text = FoodLeft < 1
        ? "gather".GetLocalization()
        : "name_and_value".GetLocalization("christmas_race_feed".GetLocalization(), Math.Min(_currentMultiplier, FoodLeft));

    /// <summary>Throws some of the food to the horse, in an arc.</summary>
    void AnimateFood(int units)
    {
        var icons = units <= 10 ? units : units < 20 ? 5 : 10;
        var mouth = ingredientIcon.Transform.Parent!.InverseTransformPoint((foodTarget.OrNull() ?? horseSocket).Position.AsVector2());
        for (var i = 0; i < icons && flying < MostFlying; i++)
        {
            var food = foodTemplate(ingredientIcon.Transform.Parent!);
            ServiceLocator.FoodPalaceManager.SetIngredientSprite(food.GetComponent<TextLabel>()!, ingredient, iconOnly: false);
            var (from, to) = (food.Transform.LocalPosition, new Vector3(mouth, 0));
            var top = (from + to) / 2 + new Vector3(0, Chance.Between(70, 130), 0);
            flying++;
            food.Transform.TweenPath([top, to], 0.55 + 0.07 * i).SetEase(Ease.InOutSine).SetDelay(0.03 * i).OnComplete(() => Eat(food));
            food.Transform.TweenScale(0.35f, 0.25).SetDelay(0.3 + 0.1 * i);
        }
    }

    void Eat(SceneObject food)
    {
        flying--;
        EngineObject.Destroy(food);
        if (!this.IsPresent() || !horse.IsPresent())
            return;
        horse.horseAnimator.SetTrigger("Eat");
        if (Time.Now < nextMunch)
            return;
        nextMunch = Time.Now + 0.3;
        FXController.Instance?.PlaySound(SoundId.horseMunch);
    }
}
