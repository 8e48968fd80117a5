using com.Harbinet.Layout;
using R3;
using static Harbinet.Ads.TelevisionStepState;

namespace Harbinet.Ads;

/// <summary>Raised with the place of the card that has come to the middle.</summary>
public sealed class TelevisionScrollCenteredEvent : GameEvent<int>;

public sealed class TelevisionScrollDraggingEvent : GameEvent;

/// <summary>The Television's cards, and the words and the button for the one in the middle.</summary>
public sealed class TelevisionPanelViewController : ObservableController
{
    static readonly TimeSpan TimeToEnjoyAPrize = TimeSpan.FromSeconds(1.5);

    public readonly TelevisionScrollCenteredEvent televisionScrollCentered = new();
    public readonly TelevisionScrollDraggingEvent televisionScrollDragging = new();
    public SnappedScroll scrollSnap = null!;
    public Transform cards = null!, dots = null!, previousButton = null!, nextButton = null!, videoSign = null!;
    public TextLabel topText = null!, comeBackText = null!, actionButtonText = null!, resetTimerText = null!;
    public VideoRewardButton rewardButton = null!;
    public Button actionButton = null!;

    TelevisionStep? selected;

    public void OnVideoCompleted() => Model.ExecuteVideoWatched().Forget();

    public void OnActionPressed()
    {
        if (selected?.State == Redeemable)
            Model.ExecuteRedeemCurrentStep().Forget();
        else if (selected?.State == InProgress)
            rewardButton.OnVideoButtonPressed();
    }

    protected override IDisposable[] Register() =>
    [
        televisionScrollDragging.ToObservable().Subscribe(_ => OnScrollDragging()),
        televisionScrollCentered.ToObservable().Select(Model.ObserveStep).Switch().Subscribe(OnStepSelected),
        Model.ObserveStepAmount.Subscribe(FillScene),
        Model.ObserveCurrentStep().Take(1).DelayFrame(1).Subscribe(step => CenterCurrentStep(step, instant: true)),
        Model.ObserveCurrentStep().DistinctUntilChangedBy(static step => step.Order).Pairwise()
            .Select(static steps => steps.Current.Order > steps.Previous.Order
                ? Observable.Return(steps.Current).Delay(TimeToEnjoyAPrize)
                : Observable.Return(steps.Current))
            .Switch().Subscribe(step => CenterCurrentStep(step, instant: false)),
        Model.ObserveResetTimer().Subscribe(text => resetTimerText.Text = text),
    ];

    void FillScene(int count)
    {
        while (cards.ChildCount < count)
        {
            TelevisionLook.StepCard(cards.ChildCount, televisionScrollCentered)(cards);
            TelevisionLook.Dot()(dots);
        }
    }

    void CenterCurrentStep(TelevisionStep step, bool instant)
    {
        scrollSnap.Snap(step.Order, instant);
        televisionScrollCentered.RaiseEvent(step.Order);
    }

    void OnScrollDragging()
    {
        foreach (var part in new[] { topText.Transform, comeBackText.Transform, actionButton.Transform, previousButton, nextButton })
            part.Show(false);
    }

    void OnStepSelected(TelevisionStep step)
    {
        selected = step;
        topText.Text = step.State switch
        {
            InProgress when step.MaxVideoAmount - Model.VideosWatched == 1 => "television_top_text_last_video".GetLocalization(),
            InProgress => "television_top_text_inprogress".GetLocalization(step.MaxVideoAmount - Model.VideosWatched),
            Redeemable => "television_top_text_redeem".GetLocalization(),
            Completed => "television_top_text_completed".GetLocalization(),
            Cooldown => "television_top_text_waiting".GetLocalization(),
            _ => "television_top_text_locked".GetLocalization(),
        };
        actionButtonText.Text = step.State == Redeemable ? "mission_ritira_premio".GetLocalization() : "watch_video".GetLocalization();
        videoSign.SceneObject.SetActive(step.State != Redeemable);
        actionButton.Interactable = step.State is InProgress or Redeemable;

        topText.Transform.Show(true);
        comeBackText.Transform.Show(step.State == Completed);
        actionButton.Transform.Show(step.State is not (Completed or Locked), Ease.OutBack);
        previousButton.Show(step.Order > 0);
        nextButton.Show(step.Order < cards.ChildCount - 1);
        for (var i = 0; i < dots.ChildCount; i++)
            TelevisionLook.LightDot(dots.GetChild(i), i == step.Order);
    }
}
