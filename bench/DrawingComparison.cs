using System.Diagnostics;
using Harbinet.Engine;
using SkiaSharp;

namespace Harbinet.Bench;

/// <summary>Measures whole frames beside Skia drawing the same calls, prepared.</summary>
sealed class DrawingComparison(int width, int height) : IDisposable
{
    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
    readonly List<double> frames = [];
    readonly List<double> skia = [];

    public void Frame()
    {
        World.Step(1 / 60.0);
        FrameRenderer.Draw(surface.Canvas, width, height);
        World.EndFrame();
    }

    public void Measure()
    {
        frames.Add(Milliseconds(Frame));
        using var recorder = new SKPictureRecorder();
        FrameRenderer.Draw(recorder.BeginRecording(new SKRect(0, 0, width, height)), width, height);
        using var calls = recorder.EndRecording();
        skia.Add(Milliseconds(() => surface.Canvas.DrawPicture(calls)));
    }

    public void Report(string what)
    {
        var (frame, alone) = (frames.Median(), skia.Median());
        Console.WriteLine($"{width} x {height}, {what}: frame {frame:0.00} ms, Skia alone {alone:0.00} ms, ratio {frame / alone:0.00}");
    }

    public void Dispose() => surface.Dispose();

    static double Milliseconds(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed.TotalMilliseconds;
    }
}
