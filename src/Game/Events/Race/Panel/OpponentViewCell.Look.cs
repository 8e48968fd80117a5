using Harbinet.Club;
using Harbinet.Players;

namespace Harbinet.Events;

// The club's name at the left, and the lane.
public partial class OpponentViewCell
{
    public const float RowHeight = 148;

    const float LabelWidth = 330;

    /// <summary>The two parts of a lane, which stand one above the other.</summary>
    const float FarHeight = 86, NearHeight = RowHeight - FarHeight, TileWidth = 842;

    /// <summary>One more than the widest lane has room for.</summary>
    const int Tiles = 3;

    static readonly Color OddGround = Color.Hex("F6E9CF"), EvenGround = Color.Hex("FFF6E4"), OwnGround = Color.Hex("FFE694");

    public static Element Build() => Build<OpponentViewCell>();

    public static Element BuildOwn() => Build<PlayerViewCell>();

    /// <summary>Marks a club that nobody has founded.</summary>
    public static Element ComputerPill() => Picture("ui/pill-dark").Size(176, 44).Named("computer").Containing(
        Icon("glyphs/computer", 24, Color.White).At(new Vector2(0, 0.5f), 24),
        WhiteText("rival_computer".GetLocalization(), 24, FontWeight.Bold, TextAlignment.CapitalLeft).Fill(40, 0, 6));

    static Element Build<T>() where T : OpponentViewCell, new() => Driven<T>(static cell => Area(
            cell.Lane().Fill(LabelWidth),
            cell.Label().LeftColumn(LabelWidth),
            cell.IsMyClub
                ? Frame(Theme.Sun, 6)
                : Fill(Color.Hex("B98E55").WithAlpha(0.5f)).Bottom(2))
        .Do(built => cell.body = built.RectTransform!))
        .Pressable<T>(static cell => cell.NavigateToClub()).AsGround().Layout(height: RowHeight);

    static Element Frame(Color color, float width) =>
        Area(Fill(color).Top(width), Fill(color).Bottom(width), Fill(color).LeftColumn(width),
            Area(Fill(color).LeftColumn(width)).Turned(180));

    Element Lane() => Window(
        Strip("race/lane-far", scroller => backgroundHigh = scroller).Top(FarHeight),
        Strip("race/lane-near", scroller => backgroundLow = scroller).Bottom(NearHeight),
        Icon("race/finish", RowHeight).At(new Vector2(1, 0.5f), -34),
        Area(Area(
                ScoreBalloon("right", -132, (built, image, text) =>
                    (leftBalloon, leftBalloonImage, leftBalloonText) = (built, image, text)),
                ScoreBalloon("left", 140, (built, image, text) =>
                    (rightBalloon, rightBalloonImage, rightBalloonText) = (built, image, text)))
            .Size(0, 0).At(new Vector2(0.5f, 0), 0, 10).Do(built => instantiationSocket = built.RectTransform!))
        .Fill(86, 0, 112).Do(built =>
        {
            (referRect, templateScaleFactor) = (built.RectTransform!, 0.39f);
            // The nearer part passes by four times as fast as the hills.
            (scrollingTimeLow, scrollingTimeHigh) = (TileWidth / 360, TileWidth / 90);
            (initialScrollingTime, initialStepAmountLow, initialStepAmountHigh) = (0.5f, 0.107f, 0.027f);
            (promotionColor, ownColor) = (Color.Hex("D2F5DF"), Color.Hex("FFE694"));
        }));

    static Element Strip(string picture, Action<BackgroundScroller> take) => Area(Area([
            .. Enumerable.Range(0, Tiles).Select(place => Picture(picture).Do(tile =>
            {
                var rect = tile.RectTransform!;
                (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f));
                (rect.SizeDelta, rect.AnchoredPosition) = (new Vector2(TileWidth, 0), new Vector2(place * TileWidth, 0));
            })),
        ])).With<BackgroundScroller>(static scroller =>
            (scroller.tiles, scroller.tileWidth) = ((RectTransform)scroller.Transform.GetChild(0), TileWidth))
        .Out(take);

    static Element ScoreBalloon(string tail, float aside, Action<SceneObject, Image[], TextLabel> take) =>
        Balloon(tail, false, Text("", 32, weight: FontWeight.ExtraBold)).Size(96, 58).At(Vector2.Zero, aside, 86).Hidden()
            .Do(built => take(built,
                [built.Find("balloon")!.GetComponent<Image>()!, built.Find("Tail")!.GetComponent<Image>()!],
                built.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    Element Label() => Area(
        Fill(OddGround).Out<Image>(image => labelGround = image),
        Text("", 42, weight: FontWeight.ExtraBold).Size(62, 56).At(new Vector2(0, 0.5f), 34, 18).Out<TextLabel>(text => rankText = text),
        Icon("race/arrow", 34).At(new Vector2(0, 0.5f), 34, -32).Out<Image>(image => arrowImage = image),
        ClubIconFiller.Build(92, isCalm: true).At(new Vector2(0, 0.5f), 102).Out<ClubIconFiller>(crest => clubIcon = crest),
        Text("", 28, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft, wrap: true).Verbatim().Fill(150, 66, 10, 14)
            .Out<TextLabel>(text => clubName = text),
        ComputerPill().At(new Vector2(0, 0), 148 + 87, 40).Do(built => computerSign = built),
        IsMyClub
            ? Picture("ui/pill-sun").Size(164, 46).At(new Vector2(0, 0), 148 + 82, 40).Containing(
                Text("race_your_club".GetLocalization(), 24, Theme.OnSun, FontWeight.ExtraBold).Fill(10, 4, 10, 0))
            : Point());
}
