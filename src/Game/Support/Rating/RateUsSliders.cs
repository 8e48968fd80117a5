using System.Collections;
using Harbinet.Analytics.Events;

namespace Harbinet.Support;

/// <summary>A row of stars of which the player gives some.</summary>
public abstract class RateUsSliderBase : Component
{
    protected const float ToastSeconds = 3.5f;

    public RateUsStarHighlighter[] stars = [];
    public Slider slider = null!;
    public GoToExternalResource extRes = null!;

    protected int _currentRating;

    public bool HasRatedApp { get; protected set; }

    public abstract void ValueChanged();

    public virtual void FinalizeRating() => HasRatedApp = true;

    public abstract void SaveDataAfterRating(int stars);

    protected override void OnEnable() => HasRatedApp = false;

    /// <summary>No stars are no rating.</summary>
    protected bool HasStars()
    {
        if (_currentRating < 1)
            ToastManager.ShowLocalized("toast_rateuserror", ToastType.Error, ToastSeconds);
        return _currentRating >= 1;
    }
}

/// <summary>Takes the star that is tapped for the vote.</summary>
public sealed class RateUsV2Slider : RateUsSliderBase
{
    public RateUsV2PopupSceneController rateUsV2PopupSceneController = null!;

    bool isRating;

    public void SetSliderValue(int value)
    {
        // One vote: further taps while it is under way would be others.
        if (isRating || HasRatedApp)
            return;
        _currentRating = value;
        slider.Value = value;
    }

    public override void ValueChanged()
    {
        foreach (var star in stars)
            star.StarOn(slider.Value >= star.StarNumber);
        if (!isRating)
            FinalizeRating();
    }

    public override void FinalizeRating() => Rate().Forget();

    public override void SaveDataAfterRating(int stars) { }

    async Task Rate()
    {
        isRating = true;
        try
        {
            await Frames.Next(this);
            if (!HasStars())
                return;
            await rateUsV2PopupSceneController.OnFinalizingRating(_currentRating);
            HasRatedApp = true;
            extRes.GoWithRatingOf(_currentRating, shouldNavigate: false, isKept: rateUsV2PopupSceneController.RegistersVote);
        }
        finally
        {
            // A vote that didn't arrive lights no stars.
            if (!HasRatedApp && slider.IsPresent())
                slider.Value = 0;
            isRating = false;
        }
    }
}

/// <summary>The older one, drawn across the stars.</summary>
public sealed class RateUsSliderV1 : RateUsSliderBase, IPointerUpHandler
{
    /// <summary>A touch that was meant for what was there before counts for nothing.</summary>
    const float _animationTimeToWait = 1.35f;

    const float SecondsToThink = 0.75f;
    const int SatisfiedFrom = 4;

    double _startTime;

    public override void ValueChanged()
    {
        _currentRating = 0;
        foreach (var star in stars)
        {
            var isOn = slider.Value - 0.5f > star.StarNumber;
            star.StarOn(isOn);
            _currentRating += isOn ? 1 : 0;
        }
    }

    public override void FinalizeRating()
    {
        if (!HasStars())
            return;
        ServiceLocator.Analytics.SendEvent(GlobalRating.GetWith(_currentRating, GlobalRating_RatingType.store));
        base.FinalizeRating();
        if (_currentRating >= SatisfiedFrom)
        {
            SaveDataAfterRating(_currentRating);
            // The popup closes below. One more step back would leave the screen under it.
            extRes.GoWithRatingOf(_currentRating, shouldNavigate: false);
        }

        ServiceLocator.NavigationSystem.NavigateBackImmediate();
        if (_currentRating >= SatisfiedFrom)
            SceneObject.SetActive(false);
    }

    public override void SaveDataAfterRating(int stars)
    {
        Log.Info($"You rated with {stars} stars.");
        var shown = RateUsSerializedData.Load();
        shown.LastRating = stars;
        shown.SaveShown();
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (_startTime < Time.Now - _animationTimeToWait)
            StartRoutine(RateSoon());
    }

    protected override void OnEnable()
    {
        _startTime = Time.Now;
        base.OnEnable();
    }

    IEnumerator RateSoon()
    {
        yield return new WaitForSeconds(SecondsToThink);
        if (!HasRatedApp)
            FinalizeRating();
    }
}

/// <summary>One star, which lights up.</summary>
public sealed class RateUsStarHighlighter : Component
{
    const float Seconds = 0.2f, Apart = 0.06f, Pop = 1.3f;

    public int starNumber;
    public Image image = null!;

    /// <summary>Without one it can't be tapped.</summary>
    public RateUsV2Slider? slider;

    public int StarNumber => starNumber;

    public bool IsOn => MathF.Abs(image.Color.A - 1) <= float.Epsilon;

    public void StarOn(bool on)
    {
        Tweens.Kill(image);
        Tweens.Kill(image.Transform);
        image.TweenFade(on ? 1 : 0, Seconds).SetDelay(on ? Apart * starNumber : 0);
        if (!on || IsOn)
            return;
        image.Transform.LocalScale = new(Pop);
        image.Transform.TweenScale(1, Seconds).SetDelay(Apart * starNumber);
    }

    public void OnClick() => slider?.SetSliderValue(starNumber);
}

/// <summary>A hand that shows how to draw across the stars.</summary>
public sealed class RateUsHandAnimatorScript : Component
{
    public SceneObject handObj = null!;
    public StepSequencePlayer handAnim = null!;

    public void RestartAnimation()
    {
        handObj.SetActive(true);
        handAnim.Play();
    }

    public void StopAnimation()
    {
        handAnim.Stop();
        handObj.SetActive(false);
    }

    protected override void OnStart() => RestartAnimation();
}
