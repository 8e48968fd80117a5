using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.NewHome;

/// <summary>The terrace at dusk: the game's name, the mode, and the tables.</summary>
[Scene("TableChooser")]
sealed class TableChooserScene : ScreenScene
{
    protected override Element Content() => parent =>
    {
        TableCarousel carousel = null!;
        SceneObject dots = null!;
        Transform popups = null!;
        var screen = Area(
            Backdrop("table/home"),
            Area().Size(4000, 1000).Named("tables").With<TableCarousel>().Out<TableCarousel>(built => carousel = built)
                .In(new(0.5f, 0.5f, 0, -62), new(0.5f, 0.5f, 0, -60)),
            Picture("table/logo").In(new(0.5f, 1, 0, -288, 0.74f), new(0.5f, 1, 0, -86, 0.5f)),
            Choice((int)TableChooser.FirstMode, index => parent.GetComponentInChildren<TableChooser>()!.Offer((GameMode)index), "Zivazo", "Coinche")
                .Size(560, 82).In(new(0.5f, 1, 0, -428), new(0.5f, 1, 0, -182, 0.78f)),
            Row(14).Size(300, 30).Do(built => dots = built).In(new(0.5f, 0, 0, 400), new(0.5f, 0, 0, 56)),
            Own().In(new(0, 1, 232, -92), new(0, 1, 226, -76)),
            RoundButton("cream", "glyphs/menu", () => parent.GetComponentInChildren<TableChooser>()!.OpenMenu()).Named("menu")
                .In(new(1, 1, -92, -92), new(1, 1, -78, -76, 0.92f)),
            Area().Named("popups").Do(built => popups = built.Transform))(parent);
        screen.AddComponent<TableChooser>(it => (it.Carousel, it.Dots, it.Popups) = (carousel, dots, popups));
        return screen;
    };

    /// <summary>The player of this device.</summary>
    static Element Own()
    {
        var user = ServiceLocator.RuzuraDeze!;
        return Area(
            Picture("ui/pill-dark").Size(300, 84).At(new Vector2(0, 0.5f), 76, 0, new Vector2(0, 0.5f)).Containing(
                WhiteText(user.Username, 32, FontWeight.Bold, TextAlignment.CapitalLeft).Fill(74, 0, 24, 0)),
            Portrait(user.AvatarId ?? "bob", ring: "ring-gold", size: 116).At(new Vector2(0, 0.5f), 74, 0)).Size(390, 140).Named("own");
    }
}
