using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Economy;

/// <summary>The shape of the economy's short popups: a picture in a well, a few words, and buttons side by side.</summary>
static class PrizeNotice
{
    public static readonly PopupShape Shape = new(new Vector2(920, 850));

    public static Element Of(string title, Action? close, Element picture, Element words, params Element[] buttons) =>
        PopupPanel(title, close, defeat: false,
            Area(Picture("ui/stage-teal").Inset(6), picture, Picture("ui/picture-frame").Fill()).Top(400, 100, Theme.PanelPadding),
            Area(words).Top(140, 516, 60),
            WideRow(Theme.ButtonGap, buttons).Bottom(126, 52, Theme.PanelPadding));

    /// <summary>A picture with light behind it.</summary>
    public static Element Lit(string key, float height = 340) => Area(Picture("ui/glow").Size(420, 400), Icon(key, height).Named("Picture").Do(Centre));

    public static Element Words(string text) => Text(text, 34, Theme.Muted, wrap: true).Named("Description");

    static void Centre(SceneObject picture) => picture.RectTransform!.Pivot = new Vector2(0.5f);
}
