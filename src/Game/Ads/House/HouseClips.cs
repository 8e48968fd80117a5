using ZivazoV2;

namespace Harbinet.Ads;

/// <summary>A tip in a few beats. The parts of a beat come onto a stage of 1000 by 800 one by one, under the text "clip_ID_N".</summary>
public sealed record HouseClip(string Id, params Element[][] Beats);

static class HouseClips
{
    static readonly Vector2 Middle = new(0.5f);

    public static HouseClip[] All =>
    [
        new("trumps",
            [.. Ranking("hearts", ("jack", 20), ("9", 14), ("ace", 11), ("10", 10), ("king", 4), ("queen", 3))],
            [.. Ranking("spades", ("ace", 11), ("10", 10), ("king", 4), ("queen", 3), ("jack", 2), ("9", 0))],
            [Card("ace-spades", -170, -30, 10, 1.4f), Card("7-hearts", 130, -10, -8, 1.6f), Thing("icons/crown", 170, 160, 330)]),
        new("chests",
            [Thing("icons/trophy", 440, -130, 20), Thing("store/coins-3", 360, 230, -110)],
            [Thing("chests/silver", 520, 0, 80), ProgressBar(40, 54, onDark: true).Size(620, 60).At(Middle, 0, -260)],
            [Thing("ui/rays", 900, 0, 0), Thing("chests/silver-open", 520, 0, 0), Thing("store/coins-4", 280, -340, -220),
                Thing("store/tokens-2", 260, 340, -220)]),
        new("coinche",
            [Card("jack-hearts", -270, -30, 15), Card("9-hearts", -90, 10, 5),
                Card("ace-hearts", 90, 10, -5), Card("ace-spades", 270, -30, -15)],
            [Host("host-pointing"), Says("clip_coinche_bid", hot: false).At(Middle, 260, 230), Thing("suits/hearts", 170, 270, -10)],
            [Host("fernand-cards"), Says("clip_coinche_double", hot: true).At(Middle, 260, 230), Thing("icons/tag-x2", 220, 270, -20)]),
        new("television",
            [TelevisionLook.Set(620).At(Middle)],
            [Thing("store/coins-1", 220, -360, -170), Thing("store/coins-2", 260, -130, -80), Thing("store/tokens-2", 280, 110, 40),
                Thing("store/coins-5", 300, 320, 190)],
            [Thing("icons/video", 280, -270, 0), Icon("glyphs/play", 90, Theme.Candle).At(Middle, -20),
                Thing("icons/express-ticket", 380, 260, 0)]),
    ];

    /// <summary>A server that is newer than the game may name a clip that this doesn't have.</summary>
    public static HouseClip Find(string id) => Array.Find(All, clip => clip.Id == id) ?? All[0];

    static Element Thing(string picture, float height, float x, float y) => Icon(picture, height).At(Middle, x, y);

    /// <summary>A host's picture ends at the hips, so he stands behind a counter.</summary>
    static Element Host(string pose) =>
        Area(Thing($"hosts/{pose}", 720, -210, -380),
            Picture("trophies/shelf").Size(560, 112).At(Middle, -210, -370, new Vector2(0.5f, 0.86f)));

    static Element Card(string name, float x, float y, float degrees, float scale = 1.3f) =>
        Picture(CardPictures.KeyOf(name)).Size(250, 350).At(Middle, x, y).Turned(degrees).Scaled(scale);

    static Element Says(string key, bool hot) =>
        Balloon("left", hot, Text(key.GetLocalization(), 56, hot ? Theme.Coral : Theme.Ink, FontWeight.ExtraBold).Fill(24, 8, 24, 0))
            .Size(400, 140);

    /// <summary>Six cards from the strongest down, each with its points.</summary>
    static IEnumerable<Element> Ranking(string suit, params (string Rank, int Points)[] cards) => cards.Select((card, place) => Area(
        Picture(CardPictures.KeyOf($"{card.Rank}-{suit}")).Fill(),
        Pill("sun", Text($"{card.Points}", 42, Theme.OnSun, FontWeight.ExtraBold)).Size(104, 64).At(new Vector2(0.5f, 0), 0, 4)
    ).Size(235, 329).At(Middle, (place % 3 - 1) * 285, place < 3 ? 200 : -185));
}
