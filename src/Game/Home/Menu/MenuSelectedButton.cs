namespace Harbinet.Home;

/// <summary>The highlight that slides under the selected button of the menu.</summary>
public sealed class MenuSelectedButton : Component
{
    public MenuButtonSizeConfig menuButtonSizeConfig = new();

    /// <summary>The row; each of its visible children is a button.</summary>
    public RectTransform contentRect = null!;

    public Ease movingCurve = Ease.OutCubic;

    int place;
    float rowWidth;

    /// <summary>Takes the width of a selected button.</summary>
    /// <returns>The widths of a plain and of the selected button.</returns>
    public (float Unit, float Selected) ApplyMinMax()
    {
        var expanded = menuButtonSizeConfig.expandedFlexibleSize;
        var others = Math.Max(0, contentRect.Children.Count(static button => button.SceneObject.ActiveSelf) - 1);
        rowWidth = contentRect.Width;
        var unit = rowWidth * contentRect.LocalScale.X / (expanded + others);
        RectTransform.SizeDelta = RectTransform.SizeDelta with { X = MathF.Floor(unit * expanded) };
        return (unit, unit * expanded);
    }

    /// <param name="index">Among the visible buttons.</param>
    public void MoveSwitch(RectTransform button, int index)
    {
        place = index;
        Tweens.Kill(RectTransform);
        RectTransform.TweenAnchorPositionX(Middle(), menuButtonSizeConfig.expansionDuration).SetEase(movingCurve);
    }

    protected override void OnEnable() => MenuController.onButtonPressed += MoveSwitch;

    protected override void OnDisable() => MenuController.onButtonPressed -= MoveSwitch;

    /// <summary>The row changes its width with the window, and when a banner comes or goes.</summary>
    protected override void OnLateUpdate()
    {
        if (contentRect.Width == rowWidth)
            return;
        Tweens.Kill(RectTransform);
        RectTransform.AnchoredPosition = RectTransform.AnchoredPosition with { X = Middle() };
    }

    float Middle()
    {
        var (unit, selected) = ApplyMinMax();
        return unit * place + selected / 2;
    }
}
