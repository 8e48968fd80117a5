namespace Harbinet.Home;

/// <summary>A string of flags across the top of the chooser. They swing when another table comes to the middle.</summary>
static class Bunting
{
    const float Step = 62;

    /// <summary>Enough for a window of 32:9.</summary>
    const int FlagsOnEachSide = 36;

    const int FlagsInASwag = 11;

    static readonly Color[] Colors = [Color.Hex("FFF3DC"), Theme.TealLight, Theme.Sun, Color.Hex("F0705A")];

    public static Element Build() => parent =>
    {
        var swing = new AnimationClip("FlagsChooseTable");
        var garland = Point().Named("bunting").In(new(0.5f, 1, 0, -162), new(0.5f, 1, 0, -140, 0.9f))(parent);
        for (var i = -FlagsOnEachSide; i <= FlagsOnEachSide; i++)
        {
            var along = MathF.PI * (Math.Abs(i) + 2) / FlagsInASwag;
            var lean = -Math.Sign(i) * 14 * MathF.Cos(along % MathF.PI);
            Picture("home/flag", Colors[Math.Abs(i) % Colors.Length]).Named($"flag {i}").Size(60, 75)
                .At(new Vector2(0.5f), i * Step, -46 * MathF.Abs(MathF.Sin(along))).Turned(lean)(garland.Transform);
            var gust = 9 + i % 3 * 2;
            swing.Animate<Transform>(
                $"flag {i}", AnimationCurve.Smooth((0, 0), (0.15f, gust), (0.4f, -gust * 0.6f), (0.65f, gust * 0.25f), (0.85f, 0)),
                (flag, angle) => flag.LocalRotation = lean + angle);
        }

        garland.AddComponent<Animator>(it =>
            it.Controller = new AnimatorController().State("Still").State(swing.Name, swing).Go(swing.Name, "Still"));
        return garland;
    };
}
