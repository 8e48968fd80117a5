namespace Harbinet.NewHome.Friends;

/// <summary>What the menus beside a tapped element have in common.</summary>
static class BalloonMenu
{
    /// <summary>A column of buttons on a balloon, as high as they need.</summary>
    public static Element Buttons(float width, params Element[] buttons) =>
        Column(12, [Area(Around("ui/shadow-panel", 0.3f), Picture("ui/balloon").Fill().Blocking()).OutsideLayout(), .. buttons])
            .Do(static built => built.GetComponent<VerticalLayoutGroup>()!.Padding = new(22, 22, 22, 32))
            .With<ContentSizeFitter>(static fitter => fitter.VerticalFit = FitMode.PreferredSize)
            .Size(width, 0).At(new Vector2(0.5f)).Named("buttons");

    /// <summary>The balloon's tail, at its right edge.</summary>
    public static Element Arrow() => Picture("ui/balloon-tail-side").Mirrored().At(new Vector2(0.5f)).Named("arrow");

    /// <summary>Puts the balloon and its arrow beside a point of the world, and keeps both inside the area.</summary>
    public static void Place(
        RectTransform area, RectTransform buttons, RectTransform arrow, Vector3 world, float xOffset, float arrowOffset,
        float limit, float arrowLimit)
    {
        buttons.Position = arrow.Position = world with { Z = 0 };
        var height = area.Height - limit;
        var (most, arrowMost) = ((height - buttons.Height) / 2, height / 2 - arrow.Height / 2 - arrowLimit);
        var x = xOffset + buttons.LocalPosition.X;
        buttons.LocalPosition = new(x, Within(buttons.LocalPosition.Y, most), 0);
        arrow.LocalPosition = new(x + arrowOffset, Within(arrow.LocalPosition.Y, arrowMost), 0);
    }

    /// <summary>Zero where there is no room at all.</summary>
    static float Within(float value, float most) => most < 0 ? 0 : Math.Clamp(value, -most, most);
}
