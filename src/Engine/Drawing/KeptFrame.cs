using System.Runtime.InteropServices;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// The screen's picture for a machine without a graphics card. It is kept from frame to frame and painted anew only where
/// something has changed; a large change is shared out among the processors, in bands.
/// </summary>
public sealed class KeptFrame : IDisposable
{
    /// <summary>In pixels. For less, waking another thread isn't worth it.</summary>
    const int LeastBand = 120_000;

    readonly int width;
    readonly int height;
    readonly TileMarks marks;
    readonly SKPictureRecorder recorder = new();
    readonly List<SKRectI> changes = [];

    /// <summary>One for each thread, all over the same pixels.</summary>
    readonly (SKSurface Surface, SKRegion Clip)[] bands;

    /// <param name="pixels">They stay the caller's, who must not change them.</param>
    public KeptFrame(SKImageInfo format, IntPtr pixels, int rowBytes)
    {
        (width, height) = (format.Width, format.Height);
        marks = new TileMarks(width, height);
        bands = [.. Enumerable.Range(0, Math.Min(8, Environment.ProcessorCount))
            .Select(_ => (SKSurface.Create(format, pixels, rowBytes), new SKRegion()))];
    }

    /// <summary>Brings the pixels up to date, and tells where they have changed. Valid until the next call.</summary>
    public ReadOnlySpan<SKRectI> Draw()
    {
        FrameRenderer.Draw(bands[0].Surface.Canvas, Record, Paint);
        return CollectionsMarshal.AsSpan(changes);
    }

    public void Dispose()
    {
        recorder.Dispose();
        foreach (var (surface, clip) in bands)
        {
            surface.Dispose();
            clip.Dispose();
        }
    }

    void Record()
    {
        // A pass that lacked pictures is thrown away.
        if (recorder.RecordingCanvas is not null)
            recorder.EndRecording().Dispose();
        marks.Begin();
        FrameRenderer.Pass(recorder.BeginRecording(SKRect.Create(width, height)), width, height, marks);
    }

    void Paint()
    {
        using var frame = recorder.EndRecording();
        changes.Clear();
        marks.TakeChanges(changes);
        if (changes.Count == 0)
            return;
        var count = Math.Clamp(
            changes.Sum(static change => change.Width * change.Height) / LeastBand, 1, Math.Min(bands.Length, changes.Count));
        if (count == 1)
            PaintBand(0);
        else
            Parallel.For(0, count, PaintBand);

        void PaintBand(int index)
        {
            var (canvas, clip) = (bands[index].Surface.Canvas, bands[index].Clip);
            clip.SetRects(CollectionsMarshal.AsSpan(changes)[(index * changes.Count / count)..((index + 1) * changes.Count / count)]);
            canvas.Save();
            canvas.ClipRegion(clip);
            frame.Playback(canvas);
            canvas.Restore();
        }
    }
}
