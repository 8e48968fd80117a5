using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.NewHome;

/// <summary>A table on offer: its place, how far one plays there, and the way in.</summary>
static class TableCard
{
    public static readonly Vector2 Size = new(700, 910);

    public static Element Build(TableOffer offer, Action play)
    {
        SceneObject first = null!, second = null!, cover = null!;
        return PaperPanel(
                FramedPicture($"table/{offer.Picture}").Top(420, 22, 22),
                Band(offer.NameKey.GetLocalization()).Size(724, 108).At(new Vector2(0.5f, 1), 0, -488),
                WideRow(10,
                    Fact("tables_target", "icons/trophy", offer.Target.ToString()),
                    Fact("tables_length", "icons/clock", "tables_minutes".GetLocalization(offer.Minutes)),
                    Fact("tables_players", "icons/cards", "4")).Top(172, 560, 38),
                SunButton("tables_play".GetLocalization(), play, size: Theme.MainButtonText).Named($"play-{offer.Target}").Bottom(126, 44, 38).Do(built => first = built),
                TealButton("tables_play".GetLocalization(), play, size: Theme.MainButtonText).Named($"play-aside-{offer.Target}").Bottom(126, 44, 38).Do(built => second = built),
                Area().With<Image>(image => image.Color = Color.Clear).Do(built => cover = built))
            .Size(Size.X, Size.Y).Named(offer.NameKey)
            .With<TableCardLook>(look => (look.First, look.Second, look.Cover) = (first, second, cover));
    }

    static Element Fact(string key, string icon, string value) => Well(
        Text(key.GetLocalization(), Theme.LabelText, Theme.Muted).Top(36, 12, 8),
        Icon(icon, 66).At(new Vector2(0.5f, 0.5f), 0, 0),
        Text(value, 34, weight: FontWeight.ExtraBold).Bottom(42, 12, 8));
}

/// <summary>What the chooser knows of a table.</summary>
sealed record TableOffer(string NameKey, string Picture, int Target, int Minutes);
