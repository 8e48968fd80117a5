namespace Harbinet.Players;

/// <summary>What the pages of profiles have in common.</summary>
static class ProfilePages
{
    public const float HeaderHeight = 82;

    /// <summary>What a window that is very tall, or barely wider than high, has beyond the height that the pages can use.</summary>
    static float SpareHeight =>
        MathF.Max(0, ScreenShape.IsLandscape ? ScreenShape.SpareHeight - 220 : ScreenShape.SpareHeightUpright - 180);

    /// <summary>A screen's name in the top bar, and the room below it.</summary>
    public static Element TitledScreen(string titleKey, params Element[] content) => Area(
        ScreenTitle(titleKey.GetLocalization()),
        Area(content).Either(
            static it => it.Fill(Theme.Margin, Theme.Margin + SpareHeight * 0.7f, Theme.Margin, 184 + SpareHeight * 0.3f),
            static it => it.Fill(Theme.Margin, Theme.Margin + SpareHeight / 2, Theme.Margin, 160 + SpareHeight / 2)));

    /// <summary>The title at the left, something small at the right, and the content below.</summary>
    public static Element Page(Element title, Element aside, Element content) => Area(
        Area(title.Fill(8, 0, 330), aside).Top(HeaderHeight),
        Area(content).Fill(top: HeaderHeight + Theme.ButtonGap));

    public static Element Title(string key = "") =>
        Text(key.GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft);

    /// <summary>For the right of a header.</summary>
    public static Element Count() => Text("", 30, Theme.Muted, align: TextAlignment.CapitalRight).Size(320, 60).AtRight(8).Named("count");

    public static Element AtRight(this Element element, float margin = 0) =>
        element.At(new Vector2(1, 0.5f), -margin, pivot: new Vector2(1, 0.5f));

    public static Element DarkWell(params Element[] children) => Area(Picture("ui/well-dark").Fill(), Area(children));

    /// <summary>Shows that a list can be scrolled: it begins a little way down and springs to the top.</summary>
    public static void SettleAtTop(this ScrollRect scroll, float from)
    {
        LayoutRebuilder.ForceRebuildImmediate(scroll.Content!);
        Tweens.Kill(scroll);
        scroll.VerticalNormalizedPosition = from;
        scroll.TweenVerticalNormalizedPosition(1, 0.6).SetDelay(0.3).SetEase(Ease.OutBack);
    }

    public static (string, string, string, Element) Tab(string name, string sign, Element page) =>
        (name, $"glyphs/{sign}", $"profile_tab_{name}".GetLocalization(), page);
}
