using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>The recent places of each particle, drawn as a line that thins out.</summary>
sealed class ParticleTrailLines
{
    readonly record struct Point(Vector2 Place, float Age);

    readonly List<List<Point>> lines = [];
    readonly SKPaint paint = new() { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
    readonly List<float> widths = [];

    public void Clear() => lines.Clear();

    public void Forget(int particle)
    {
        if (particle < lines.Count)
            lines.RemoveAt(particle);
    }

    public void Follow(ReadOnlySpan<Particle> particles, float seconds, ParticleTrails trails)
    {
        while (lines.Count < particles.Length)
            lines.Add([]);
        lines.RemoveRange(particles.Length, lines.Count - particles.Length);
        widths.Clear();
        for (var i = 0; i < particles.Length; i++)
        {
            var line = lines[i];
            for (var j = 0; j < line.Count; j++)
                line[j] = line[j] with { Age = line[j].Age + seconds };
            // The oldest points come first.
            var gone = 0;
            while (gone < line.Count && line[gone].Age > trails.Lifetime)
                gone++;
            line.RemoveRange(0, gone);
            line.Add(new Point(new Vector2(particles[i].Position.X, particles[i].Position.Y), 0));
            widths.Add(particles[i].Size * trails.Width);
        }
    }

    public void Draw(DrawContext context, ParticleTrails trails)
    {
        for (var i = 0; i < lines.Count; i++)
            for (var j = 1; j < lines[i].Count; j++)
            {
                var (from, to) = (lines[i][j - 1], lines[i][j]);
                var share = from.Age / trails.Lifetime;
                var color = trails.ColorOverLifetime.Evaluate(share);
                paint.ColorF = color.WithAlpha(color.A * context.Alpha);
                paint.StrokeWidth = widths[i] * (1 - share);
                var reach = new Vector2(widths[i]);
                var area = Rect.FromMinMax(Vector2.Min(from.Place, to.Place) - reach, Vector2.Max(from.Place, to.Place) + reach);
                context.CanvasFor(area, HashCode.Combine(from, to, color))
                    .DrawLine(from.Place.X, from.Place.Y, to.Place.X, to.Place.Y, paint);
            }
    }
}
