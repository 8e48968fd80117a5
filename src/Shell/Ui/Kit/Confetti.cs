using SkiaSharp;

namespace Harbinet.Ui;

/// <summary>Paper that bursts out of the middle of its object, then sails down and is gone.</summary>
public sealed class Confetti : Graphic
{
    const float Fall = 150;
    const float Drag = 2.1f;

    /// <summary>A strip, a square, a dot and a curl.</summary>
    static readonly SKPath[] Shapes =
    [
        SKPath.ParseSvgPathData("M-5-12h10v24h-10z"),
        SKPath.ParseSvgPathData("M-8-8h16v16h-16z"),
        SKPath.ParseSvgPathData("M-8 0a8 8 0 0 0 16 0a8 8 0 0 0-16 0z"),
        SKPath.ParseSvgPathData("M2-14q-12 7-5 14t-3 10l4 4q12-7 5-14t3-10z"),
    ];

    static readonly Color[] Colors = [Theme.Sun, Theme.TealLight, Color.Hex("FA8066"), Color.Hex("FFF8EA"), Theme.Sun];

    struct Piece
    {
        public SKPath Shape;
        public Color Color;
        public Vector2 Place;
        public Vector2 Speed;
        public float Size;
        public float Turn;
        public float Spin;
        public float Sway;
        public float Age;
        public float Life;
    }

    readonly List<Piece> pieces = [];

    public Confetti() => RaycastTarget = false;

    public void Burst(int count, float reach = 1500)
    {
        for (var i = 0; i < count; i++)
        {
            var angle = float.DegreesToRadians(Chance.Between(-15, 195));
            pieces.Add(new Piece
            {
                Shape = Shapes[Chance.Shared.Next(Shapes.Length)],
                Color = Colors[Chance.Shared.Next(Colors.Length)],
                Speed = new Vector2(MathF.Cos(angle), MathF.Sin(angle) * 0.8f) * Chance.Between(0.25f, 1) * reach,
                Size = Chance.Between(0.62f, 1.05f),
                Turn = Chance.Between(0, 360),
                Spin = Chance.Between(-150, 150),
                Sway = Chance.Between(0, MathF.Tau),
                Life = Chance.Between(2.8f, 4.4f),
            });
        }
    }

    protected override void OnUpdate()
    {
        if (pieces.Count == 0)
            return;
        World.IsDearToPaint = true;
        var seconds = Time.DeltaTime;
        for (var i = pieces.Count - 1; i >= 0; i--)
        {
            var piece = pieces[i];
            piece.Age += seconds;
            if (piece.Age >= piece.Life)
            {
                pieces.RemoveAt(i);
                continue;
            }

            // The air stops the throw soon; what is left is the slow way down, from side to side.
            var drift = new Vector2(MathF.Sin(piece.Sway + piece.Age * 1.7f) * 42, -Fall);
            piece.Speed += (drift - piece.Speed) * MathF.Min(1, Drag * seconds);
            piece.Place += piece.Speed * seconds;
            piece.Turn += piece.Spin * seconds;
            pieces[i] = piece;
        }

        SetDirty();
    }

    public override void Draw(DrawContext context)
    {
        foreach (var piece in pieces)
        {
            // A flat piece that turns over in the air shows its edge now and then.
            var flip = 0.35f + 0.65f * MathF.Abs(MathF.Cos(piece.Sway + piece.Age * 3));
            var fade = Math.Clamp((piece.Life - piece.Age) / 0.8f, 0, 1);
            var place = Matrix3x2.CreateScale(piece.Size, piece.Size * flip) * Matrix3x2.CreateRotation(float.DegreesToRadians(piece.Turn));
            context.FillOutline(piece.Shape, place with { Translation = piece.Place }, piece.Color.WithAlpha(fade));
        }
    }
}
