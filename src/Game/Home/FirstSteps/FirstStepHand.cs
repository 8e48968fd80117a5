namespace Harbinet.FTUE;

/// <summary>A hand that taps a few times on what the player should press for one of the first steps, and then rests there.</summary>
public static class FirstStepHand
{
    public static Element Build(string step) => Point().Named($"hand-{step}").With<TutorialElementBehaviour>(it =>
    {
        var hand = Picture("hosts/hand-cursor").Scaled(0.62f).Hidden()(it.Transform);
        (it.type, it.continueAfterCompleted) = (step, true);
        it.onWaiting.AddListener(() => hand.SetActive(false));
        it.onCompleted.AddListener(() => hand.SetActive(false));
        it.onProgress.AddListener(it.SetProgress);
        it.onProgress.AddListener(() =>
        {
            hand.SetActive(true);
            if (!Tweens.IsTweening(hand.Transform))
                hand.Transform.TweenScale(0.52f, 0.4).SetEase(Ease.InOutSine).SetLoops(8, LoopType.Yoyo);
        });
    });
}
