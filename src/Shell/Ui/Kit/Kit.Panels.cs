namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>The paper that popups and table cards are made of.</summary>
    public static Element PaperPanel(params Element[] children) =>
        Area(Around("ui/shadow-panel", 0.45f), Backed("ui/panel"), Area(children)).Named("Paper");

    /// <summary>A dark plate for counters, tasks and lists.</summary>
    public static Element DarkPlate(params Element[] children) =>
        Area(Around("ui/shadow-button", 0.6f, 0.7f), Backed("ui/plate-dark"), Area(children)).Named("Plate");

    /// <summary>A sunken field in paper.</summary>
    public static Element Well(params Element[] children) => Area(Backed("ui/well"), Area(children)).Named("Well");

    /// <summary>A lit ground with round corners and a gold line; the colours are plum and teal.</summary>
    public static Element Stage(string color, params Element[] children) => Area(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture($"ui/stage-{color}").Fill().Named("ground"), Area(children)),
        Picture("ui/picture-frame").Fill());

    /// <summary>The coloured card of a team: ours teal, theirs coral.</summary>
    public static Element TeamPanel(bool ours, params Element[] children) =>
        Area(Around("ui/shadow-button", 0.5f, 0.5f), Backed(ours ? "ui/panel-teal" : "ui/panel-coral"), Area(children))
            .Named(ours ? "Us" : "Them");

    /// <summary>A ribbon with a title, to lie across the top edge of a panel.</summary>
    public static Element Ribbon(string title, bool defeat = false, float size = Theme.TitleText) =>
        Picture(defeat ? "ui/ribbon-dark" : "ui/ribbon-coral").Size(620, 120).Containing(
            WhiteText(title, size, shadow: defeat ? Theme.Night : Color.Hex("99291B")).Fill(110, 20, 110, 0));

    /// <summary>The name band folded round the sides of a table card.</summary>
    public static Element Band(string title, string color = "coral") =>
        Picture($"ui/band-{color}").Containing(
            WhiteText(title, Theme.TitleText, shadow: color == "coral" ? Color.Hex("99291B") : Theme.Night).Fill(36, 14, 36, 0));

    /// <summary>A pill with its content, as wide as needed.</summary>
    public static Element Pill(string color, params Element[] children) =>
        Picture($"ui/pill-{color}").Containing(Area(children).Fill(24, 4, 24, 0));

    /// <summary>A counter in a coral drop.</summary>
    public static Element Badge(string number) => Picture("ui/badge").Named("Badge").Containing(
        WhiteText(number, Theme.LabelText).Fill(2, 0, 2, 0));

    /// <summary>An amount of a currency on a dark pill, with its icon on the left edge and a plus when it can be topped up.</summary>
    public static Element CurrencyPill(string icon, string amount, Action? add = null) =>
        Picture("ui/pill-dark").Size(250, 68).Named("Currency").Containing(
            WhiteText(amount, 34, FontWeight.Bold).Fill(60, 0, add is null ? 24 : 66, 0).Named("Amount"),
            Icon(icon, 84).At(new Vector2(0, 0.5f), 16),
            add is null ? Area() : RoundButton("teal", "glyphs/plus", add, 52).At(new Vector2(1, 0.5f), -34));

    /// <summary>A player's picture in its ring, with the name plate below when there is a name.</summary>
    public static Element Portrait(string picture, string? name = null, bool ours = true, string ring = "ring-seat", float size = 200)
    {
        var scale = size / 200;
        return Area(
            Around("ui/shadow-round", scale, 0.8f),
            Picture($"portraits/{picture}").Fill().Named("Picture"),
            Picture($"ui/{ring}").Inset(-16 * scale).Named("Ring"),
            name is null ? Area() : NamePlate(name, ours).Size(MathF.Max(148, size * 0.86f), 52).At(new Vector2(0.5f, 0), 0, 10 * scale)
        ).Size(size, size).Named("Portrait");
    }

    public static Element NamePlate(string name, bool ours, float size = Theme.NameText) =>
        Picture(ours ? "ui/name-teal" : "ui/name-coral").Named("Name").Containing(
            WhiteText(name, size, FontWeight.Bold).Fill(14, 4, 14, 0));

    /// <summary>A speech balloon; its tail points down, up, left or right.</summary>
    public static Element Balloon(string tail, bool hot, params Element[] children)
    {
        var kind = hot ? "ui/balloon-hot" : "ui/balloon";
        var side = tail is "left" or "right";
        var tailPicture = Picture($"{kind}-tail-{(side ? "side" : tail)}").Named("Tail");
        tailPicture = tail switch
        {
            "down" => tailPicture.At(new Vector2(0.5f, 0), 0, 5),
            "up" => tailPicture.At(new Vector2(0.5f, 1)),
            "left" => tailPicture.At(new Vector2(0, 0.53f)),
            _ => tailPicture.At(new Vector2(1, 0.53f)).Do(built => built.Transform.LocalScale = new Vector3(-1, 1, 1)),
        };
        return Area(
            Around("ui/shadow-button", 0.45f, 0.6f),
            Picture(kind).Fill(),
            tailPicture,
            Area(children).Fill(20, 8, 20, 0)).Named("Balloon");
    }

    /// <summary>A picture that fills its parent and stops the pointer.</summary>
    static Element Backed(string key) => Picture(key).Fill().Do(built => built.GetComponent<Image>()!.RaycastTarget = true);
}
