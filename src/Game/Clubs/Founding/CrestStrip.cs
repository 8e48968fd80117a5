namespace Harbinet.Club;

/// <summary>The chosen part between its neighbours. A step slides all of them by one place.</summary>
public sealed class CrestStrip : Component
{
    const int Neighbours = 2;
    const float Place = 124;
    const double SlideSeconds = 0.16;

    readonly List<Image> places = [];
    readonly List<ClubIconFiller> crests = [];

    public TextLabel counter = null!;
    public RectTransform slide = null!;

    /// <param name="ground">Behind each part, for white ones; without one, each part is shown as a crest.</param>
    public static Element Build(string titleKey, Action left, Action right, string? ground) => Driven<CrestStrip>(strip => Area(
        Text(titleKey.GetLocalization(), 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(48, 0, 8),
        Text("", 28, Theme.Muted, align: TextAlignment.CapitalRight).Top(48, 0, 8).Out<TextLabel>(label => strip.counter = label),
        Well(
            Picture("ui/well-chosen").Size(168, 168).At(new Vector2(0.5f)),
            Window(Area([.. Enumerable.Range(-Neighbours, 2 * Neighbours + 1).Select(place => strip.Slot(place, ground))])
                .Do(built => strip.slide = built.RectTransform!)).Fill(92, -10, 92, -10),
            RoundButton("cream", "glyphs/back", left, 78).Named("left").At(new Vector2(0, 0.5f), 46, -2),
            RoundButton("cream", "glyphs/back", right, 78).Mirrored().Named("right").At(new Vector2(1, 0.5f), -46, -2))
            .Fill(top: 62, bottom: 8)));

    public void Show(IconPart[] parts, int chosen, int step)
    {
        for (var i = 0; i < places.Count; i++)
        {
            var part = parts[At(i, chosen, parts.Length)];
            (places[i].Sprite, places[i].Color) = (part.sprite, part.color.WithAlpha(i == Neighbours ? 1 : 0.7f));
        }

        Move(chosen, parts.Length, step);
    }

    /// <summary>The shapes, each with the chosen background.</summary>
    public void ShowCrests(int count, int chosen, int background, int league, int step)
    {
        for (var i = 0; i < crests.Count; i++)
        {
            crests[i].FillClub(At(i, chosen, count), background, 0, league, 0);
            crests[i].symbol.Enabled = false;
        }

        Move(chosen, count, step);
    }

    static int At(int place, int chosen, int count) => (chosen + place - Neighbours + count * Neighbours) % count;

    void Move(int chosen, int count, int step)
    {
        counter.Text = "club_crest_counter".GetLocalization(chosen + 1, count) is { Length: > 0 } text ? text : $"({chosen + 1}/{count})";
        Tweens.Kill(slide);
        slide.AnchoredPosition = new Vector2(step * Place, 0);
        if (step != 0)
            slide.TweenAnchorPosition(Vector2.Zero, SlideSeconds).SetEase(Ease.OutCubic);
    }

    Element Slot(int place, string? ground)
    {
        var size = place == 0 ? 128 : 84f;
        return (ground is null
                ? Area(ClubIconFiller.Build(size, isCalm: true).Out<ClubIconFiller>(crests.Add))
                : Area(
                    ground.Length == 0 ? Area() : Picture(ground).Fill(),
                    Picture("clubs/ground-1").Inset(ground.Length == 0 ? 0 : size * 0.1f).Out<Image>(places.Add)))
            .Size(size, size).At(new Vector2(0.5f), place * Place + Math.Sign(place) * 26);
    }
}
