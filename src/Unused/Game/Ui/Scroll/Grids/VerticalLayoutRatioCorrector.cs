namespace Zivazo;

/// <summary>Moves a column to the right on upright screens that are wide for their height.</summary>
public sealed class VerticalLayoutRatioCorrector : ShapeFollower
{
    /// <summary>The left padding below each ratio of width to height. Still wider screens keep what they have.</summary>
    static readonly (float Ratio, int Left)[] Steps = [(0.6f, 0), (0.63f, 35), (0.7f, 65), (0.8f, 110)];

    VerticalLayoutGroup? layout;

    public void SetUp(DisplayOrientation orientation)
    {
        if (!layout.IsPresent())
            return;
        if (orientation == DisplayOrientation.LandscapeLeft)
        {
            SetLeft(layout, 0);
            return;
        }

        var ratio = (float)Screen.Width / Screen.Height;
        foreach (var step in Steps)
            if (ratio < step.Ratio)
            {
                SetLeft(layout, step.Left);
                return;
            }
    }

    protected override bool AppliesOnEnable => false;

    protected override void OnStart()
    {
        layout = GetComponent<VerticalLayoutGroup>();
        SetUp(Screen.Width > Screen.Height ? DisplayOrientation.LandscapeLeft : DisplayOrientation.Portrait);
    }

    protected override void Apply(DisplayOrientation orientation) => SetUp(orientation);

    static void SetLeft(LayoutGroup group, int left) =>
        group.Padding = new Padding(left, group.Padding.Right, group.Padding.Top, group.Padding.Bottom);
}
