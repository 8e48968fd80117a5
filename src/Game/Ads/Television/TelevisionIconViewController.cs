using Harbinet.Home;
using R3;

namespace Harbinet.Ads;

/// <summary>The Television on the home screen: lit, with a word in its balloon, while a video or a prize waits.</summary>
public sealed class TelevisionIconViewController : ObservableController
{
    public Sprite newVideoIcon = null!, noVideoIcon = null!;
    public Image buttonIcon = null!;
    public ShineEffect[] coinShinies = [];
    public Transform balloon = null!;
    public TextLabel balloonText = null!;

    protected override IDisposable[] Register() =>
    [
        Model.ObserveFeatureReady.Subscribe(_ => GetComponent<HomeSlot>()!.IsShown = true),
        Model.ObserveCurrentStep().Select(static step => step.State).DistinctUntilChanged().Subscribe(UpdateIconGraphic),
    ];

    void UpdateIconGraphic(TelevisionStepState state)
    {
        var isWaiting = state is TelevisionStepState.InProgress or TelevisionStepState.Redeemable;
        buttonIcon.Sprite = isWaiting ? newVideoIcon : noVideoIcon;
        balloon.Show(isWaiting, Ease.OutBack);
        foreach (var (place, shine) in coinShinies.Index())
        {
            shine.SceneObject.SetActive(isWaiting);
            if (isWaiting)
                shine.DOEffectFactor(0.7f).SetDelay(0.6 + 0.25 * place);
        }

        if (!isWaiting)
            return;
        balloonText.Text = state == TelevisionStepState.Redeemable
            ? "television_icon_new_redeem".GetLocalization()
            : "television_icon_new_video".GetLocalization();
        Tweens.Kill(buttonIcon.Transform, complete: true);
        buttonIcon.Transform.TweenPunchRotation(new Vector3(0, 0, 12), 0.8).SetDelay(0.6);
    }
}
