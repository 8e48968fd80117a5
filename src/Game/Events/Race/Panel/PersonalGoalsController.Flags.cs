namespace Harbinet.Events;

// The flags at both ends, which point at gifts out of view.
public sealed partial class PersonalGoalsController
{
    const float Overhang = 60, FlingSpeed = 400;
    const int Unknown = 999;
    const double FlagMotion = 0.2;

    public SceneObject leftFlag = null!, rightFlag = null!;

    int _hiddenLeft = Unknown, _hiddenRight = Unknown;

    int hiddenMissionLeft
    {
        get => _hiddenLeft;
        set => ShowFlag(leftFlag, ref _hiddenLeft, value);
    }

    int hiddenMissionRight
    {
        get => _hiddenRight;
        set => ShowFlag(rightFlag, ref _hiddenRight, value);
    }

    public void OnScrollRectPositionChanged(Vector2 position)
    {
        FitStretches();
        var x = content.AnchoredPosition.X;
        hiddenMissionLeft = sliders.Count(slider => IsReady(slider) && -x - sliderLenght * (slider.Index + 1) - Overhang >= 0);
        hiddenMissionRight = sliders.Count(slider => IsReady(slider) && x + sliderLenght * (slider.Index + 1) >= viewport.Width + Overhang);
        if (MathF.Abs(scrollRect.Velocity.X) > FlingSpeed)
            onSliderMoved?.Invoke(0);
    }

    /// <summary>Scrolls on to the next gift on that side.</summary>
    public void OnFlagClicked(bool isLeft)
    {
        var middle = viewport.Width / 2 - content.AnchoredPosition.X;
        var nearest = sliders.MinBy(slider => MathF.Abs(slider.SliderGlobalAnchorPosition - middle));
        var next = nearest is null ? null
            : isLeft ? sliders.FindLast(slider => IsReady(slider) && slider.Index < nearest.Index)
            : sliders.Find(slider => IsReady(slider) && slider.Index > nearest.Index);
        if (next is not null)
            UpdateScrollPosition(next, sliderFakeValue, immediate: false);
    }

    static bool IsReady(PersonalGoalsSlider slider) => slider.Status == PersonalGoalsSliderStatus.Redeemable;

    static void ShowFlag(SceneObject flag, ref int count, int value)
    {
        var (isNew, isGone) = (value > 0 && count is 0 or Unknown, value == 0 && count > 0);
        count = value;
        if (isNew)
        {
            Tweens.Kill(flag.Transform);
            flag.SetActive(true);
            flag.Transform.LocalScale = Vector3.One;
            flag.Transform.TweenPunchScale(new Vector3(0.2f, 0.2f, 0), FlagMotion, 0).SetEase(Ease.OutBack);
        }
        else if (isGone)
        {
            Tweens.Kill(flag.Transform);
            flag.Transform.TweenScale(0, FlagMotion).SetEase(Ease.InBack).OnComplete(() => flag.SetActive(false));
        }
    }
}
