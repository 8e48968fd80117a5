using Harbinet.Economy;
using R3;
using static Harbinet.Ads.TelevisionStepState;

namespace Harbinet.Ads;

/// <summary>One card of the Television: its prizes, and its bar or count-down.</summary>
public sealed class TelevisionStepViewController : ObservableController
{
    // The mask is the night's colour, which covers far more than a pale one would.
    const float lockAlpha = 0.38f * 0.6f, unselectedAlpha = 0.64f * 0.6f;
    const float SideScale = 0.84f;

    public int position;
    public TelevisionScrollCenteredEvent televisionScrollCentered = null!;
    public Transform face = null!, body = null!, mark = null!, coolDownTimerContent = null!;
    public BarFillerV2 progressSlider = null!;
    public Transform progress = null!;
    public TextLabel progressText = null!, coolDownTimerText = null!;
    public Image lockMaskImage = null!, frame = null!;

    protected override IDisposable[] Register() =>
    [
        Model.ObserveStep(position).DistinctUntilChangedBy(static step =>
            string.Concat(step.Rewards.Select(static reward => reward.id + reward.amount))).Subscribe(FillRewards),
        Model.ObserveStep(position).DistinctUntilChangedBy(static step => (step.State, Model.VideosWatched)).Subscribe(SetStateGraphic),
        televisionScrollCentered.ToObservable().Select(Model.ObserveStep).Switch().Subscribe(OnStepSelected),
        Model.ObserveCooldownTimer(position).Subscribe(text => coolDownTimerText.Text = text),
    ];

    void FillRewards(TelevisionStep step)
    {
        body.Clear();
        body.Build(TelevisionLook.Prizes(new PrizeContainer(step.Rewards).Prizes, step.Rewards[0].id, position));
    }

    void SetStateGraphic(TelevisionStep step)
    {
        var waits = step.State is Cooldown or Locked;
        var done = step.State == Completed ? step.MaxVideoAmount : Math.Min(Model.VideosWatched, step.MaxVideoAmount);
        progress.Show(!waits);
        coolDownTimerContent.Show(waits);
        progressSlider.UpdateGraphic(done, step.MaxVideoAmount);
        progressText.Text = step.State == Completed ? "collectables_completed".GetLocalization() : $"{done}/{step.MaxVideoAmount}";
        frame.Sprite = Sprites.Get(step.State is Completed or Locked ? "store/card" : "store/card-featured");
        mark.Clear();
        mark.Build(TelevisionLook.Mark(step));
    }

    void OnStepSelected(TelevisionStep selected)
    {
        var isOwn = selected.Order == position;
        Tweens.Kill(lockMaskImage);
        Tweens.Kill(face);
        lockMaskImage.TweenFade(!isOwn ? unselectedAlpha : selected.State == Locked ? lockAlpha : 0, TelevisionPanelTweenHelper.Time);
        face.TweenScale(isOwn ? 1 : SideScale, TelevisionPanelTweenHelper.Time);
    }
}
