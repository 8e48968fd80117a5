namespace Harbinet.Restaurant;

/// <summary>Two strings of lamps that change their colours over the market in December.</summary>
public sealed class MarketChristmasLights : Component
{
    const int Lamps = 8;

    public Image[] lightsLeft = [], lightsRight = [];
    public float step = 0.2f;
    public Color lightBlue = new(0.19f, 0.93f, 0.97f, 0.5f), red = new(1, 0, 0, 0.5f), green = new(0, 1, 0, 0.5f);
    public Color magenta = new(1, 0, 1, 0.5f), yellow = new(1, 1, 0, 0.5f);

    /// <summary>Lies exactly over the roof of the stall, with its snow.</summary>
    public static Element Build() => Driven<MarketChristmasLights>(static lights => Area(
        Picture("market/snow").Fill(),
        Garland(36, lamps => lights.lightsLeft = lamps),
        Garland(486, lamps => lights.lightsRight = lamps))).Size(972, 360).Named("December");

    protected override void OnStart()
    {
        var sequence = new Sequence();
        foreach (var (index, (left, right)) in lightsLeft.Zip(lightsRight).Index())
        {
            var at = step * index;
            Both(at, red, step);
            Both(at + step, lightBlue, step);
            Both(at + 2, lightBlue, step);
            Both(at + 2 + step, red, step);
            Both(at + 4, magenta, step);
            Both(at + 5, yellow, step);
            var (a, b, c, d) = index % 3 == 0 ? (red, green, lightBlue, yellow) : (lightBlue, yellow, red, green);
            (Color Left, Color Right)[] pairs = [(a, b), (b, a), (c, d), (d, c)];
            foreach (var (second, pair) in pairs.Index())
            {
                sequence.Insert(6 + second, left.TweenColor(pair.Left, 1));
                sequence.Insert(6 + second, right.TweenColor(pair.Right, 1));
            }

            void Both(double time, Color color, double seconds)
            {
                sequence.Insert(time, left.TweenColor(color, seconds));
                sequence.Insert(time, right.TweenColor(color, seconds));
            }
        }

        sequence.SetLoops(-1, LoopType.Yoyo).SetTarget(this);
    }

    static Element Garland(float x, Action<Image[]> take) => Area(
        Area([.. Enumerable.Range(0, Lamps).Select(static lamp => (lamp + 0.5f) / Lamps).Select(static t =>
            Picture("market/lamp").At(new Vector2(0, 1), 22 + 406 * t, -(34 + 190 * t * (1 - t))))])
            .Do(built => take(built.GetComponentsInChildren<Image>(includeInactive: true))),
        Picture("market/garland").Box(0, 0, 450, 110)
    ).Box(x, 258, 450, 110).Named("garland");
}
