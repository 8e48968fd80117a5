using Harbinet.MVVM;

namespace Zivazo.StoreV2;

/// <summary>Shows one of its children at a time. It receives which, counted from 1.</summary>
public sealed class StoreOfferSwitcherReceiver : BaseDataReceiver<int>
{
    const float SmallScale = 0.1f;

    public float animationTime = 0.25f;
    public Button[] arrows = [];
    public AnimationCurve scaleDownCurve = AnimationCurve.Of(Ease.InCubic);
    public AnimationCurve scaleUpCurve = AnimationCurve.Of(Ease.OutBack);

    int current;

    public override void OnDataReceived(int value)
    {
        if (value < 1 || value > Transform.ChildCount)
            return;
        SetArrows(false);
        var old = Transform.GetChild(Math.Min(current, Transform.ChildCount - 1));
        Tweens.Kill(old);
        old.GetComponent<CanvasGroup>()?.TweenFade(0, animationTime);
        old.TweenScale(SmallScale, animationTime).SetEase(scaleDownCurve).OnComplete(() => ScaleOut(value - 1));
    }

    /// <summary>For children that have just been made, and all show.</summary>
    public void HideOthers()
    {
        foreach (var (place, child) in Transform.Children.Index())
            child.SceneObject.SetActive(place == current);
    }

    void ScaleOut(int place)
    {
        current = place;
        HideOthers();
        var shown = Transform.GetChild(place);
        shown.LocalScale = new Vector3(SmallScale);
        shown.GetComponent<CanvasGroup>()?.TweenFade(1, animationTime);
        shown.TweenScale(1, animationTime).SetEase(scaleUpCurve).OnComplete(() => SetArrows(true));
    }

    void SetArrows(bool takeTouches) => Array.ForEach(arrows, arrow => arrow.Interactable = takeTouches);
}
