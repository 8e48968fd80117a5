namespace Harbinet.Economy;

/// <summary>A notice about goods, which stand on a lit stage.</summary>
static class PrizeNotice
{
    public static Element Of(string title, Action? close, Element goods, Element words, params Element[] buttons) => NoticePanel(
        Area(
            Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture("ui/stage-teal").Fill()),
            Picture("ui/picture-frame").Fill(),
            goods).Top(370, 92, 56),
        title, close, words, buttons);

    /// <summary>A picture with light behind it.</summary>
    public static Element Lit(string key, float height = 320) =>
        Area(Picture("ui/glow").Size(380, 340), Icon(key, height).Named("Picture").At(new Vector2(0.5f), pivot: new Vector2(0.5f)));
}
