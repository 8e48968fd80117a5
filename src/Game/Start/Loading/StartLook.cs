namespace Harbinet.App;

/// <summary>What the player sees while the game starts.</summary>
static class StartLook
{
    // Aces have the same letter in every language.
    static readonly string[] Hand = ["ace-clubs", "ace-diamonds", "ace-spades", "ace-hearts"];

    public static IEnumerable<string> Pictures =>
    [
        "table/home-portrait", "table/home-landscape", "table/logo", "ui/shadow-card", .. Hand.Select(static card => $"cards/{card}"),
        "ui/shadow-button", "ui/plate-dark", "ui/progress-track-dark",
    ];

    /// <summary>
    /// Stands below the reason why the friends' server can't be played on. Nothing for the home server, as the button beside it.
    /// </summary>
    public static string AloneHint => ChosenServer.CanBeLeft ? "\n" + "play_alone_hint".GetLocalization() : "";

    public static Element[] AloneButton() =>
        ChosenServer.CanBeLeft ? [TealButton("play_alone".GetLocalization(), AppRestart.Alone, "glyphs/play").Named("alone")] : [];

    /// <summary>The loading screen before the first step. It has no words, because the language isn't known yet.</summary>
    public static Element AtNought() => Area(Terrace(), Plate(Picture("ui/progress-track-dark")));

    /// <summary>The plate under the terrace, with a bar across its middle.</summary>
    public static Element Plate(Element bar, params Element[] words) =>
        DarkPlate([bar.Top(52, 98, 40), .. words]).Size(936, 240).In(new(0.5f, 0, 0, 184), new(0.5f, 0, 0, 156));

    /// <summary>The terrace at dusk with the game's name, and a hand of cards fanned out before the sunset.</summary>
    public static Element Terrace() => Area(
        Backdrop("table/home"),
        Picture("table/logo").In(new(0.5f, 0.5f, 0, 534, 1.08f), new(0.5f, 0.5f, 0, 398, 0.8f)),
        Area([.. Hand.Select(Card)]).Size(1000, 560).In(new(0.5f, 0.5f, 0, 60, 0.91f), new(0.5f, 0.5f, 0, 50, 0.84f)));

    static Element Card(string card, int place)
    {
        const float armLength = 830, spread = 14.5f;
        var degrees = (place - (Hand.Length - 1) / 2f) * spread;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return Area(Around("ui/shadow-card", 1.28f), Picture($"cards/{card}").Fill())
            .Size(320, 448).At(new Vector2(0.5f), sin * armLength, (cos - 1) * armLength).Turned(-degrees);
    }
}
