namespace Harbinet.Restaurant;

/// <summary>One place on the shelves. It pops in after those before it, and shrinks away when it goes.</summary>
public abstract class GenericMarketElement : Component
{
    /// <summary>Between the middles of two places of a row.</summary>
    const float contentShift = 296;

    /// <summary>So that the places of a row don't move in step.</summary>
    const float animatorSpeedRandomRange = 0.2f;

    const double EnterTime = 0.3, ExitTime = 0.2, DelayPerSlot = 0.05;

    Action? onClick;

    public int SlotIndex { get; private set; }

    public virtual void Initialize(GenericMarketElementData data, BoxPosition boxPosition, Action? onClick)
    {
        (SlotIndex, this.onClick) = (data.SlotIndex, onClick);
        var shift = boxPosition switch { BoxPosition.Left => -contentShift, BoxPosition.Center => 0, _ => contentShift };
        RectTransform.AnchoredPosition = RectTransform.AnchoredPosition with { X = shift };
        AnimationEnter(data.SlotIndex * DelayPerSlot);
    }

    public void OnClick() => InternalOnClick();

    public void AnimationEnter(double delay)
    {
        Transform.LocalScale = Vector3.Zero;
        var pace = 1 + animatorSpeedRandomRange * (2 * Chance.Shared.NextSingle() - 1);
        Transform.TweenScale(Vector3.One, EnterTime / pace).SetDelay(delay).SetEase(Ease.OutBack);
    }

    public void AnimateExit(Action? gone)
    {
        // A purchase goes by the place, on which something else may stand by now.
        onClick = null;
        Tweens.Kill(Transform);
        Transform.TweenScale(Vector3.Zero, ExitTime).SetEase(Ease.InCubic).OnComplete(() =>
        {
            Destroy(SceneObject);
            gone?.Invoke();
        });
    }

    protected void InvokeOnClick() => onClick?.Invoke();

    protected abstract void InternalOnClick();
}
