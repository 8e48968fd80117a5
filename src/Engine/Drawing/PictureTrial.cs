using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// A few lines of a stranger's picture can take hours to draw, or all memory, or end the program that tries. So a program of its own
/// draws it first. A photograph can do the same, and comes out of there as a plain one.
/// </summary>
public static class PictureTrial
{
    /// <summary>With this as its first word, the game's program draws each picture in a folder once.</summary>
    public const string Command = "try-pictures";

    /// <summary>In a folder's place: it reads a photograph, and writes it anew.</summary>
    public const string Photograph = "-";

    /// <summary>Pixels along each side. The game draws no stranger's picture larger than that: it would take more time and memory.</summary>
    internal const int Size = 2048;

    /// <summary>Less than any thread has that draws in the game, or the trial would survive what the game doesn't.</summary>
    const int Stack = 512 << 10;

    /// <summary>More than the game's own of any kind take together.</summary>
    const long MostMemory = 320 << 20;

    /// <summary>What a processor may spend on one picture, and on all. The game's own need less than a second.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromSeconds(3), LongestTogether = TimeSpan.FromSeconds(20);

    /// <returns>The exit code: 0 when the game can draw them all. One that is merely broken harms nobody.</returns>
    public static int Run(string folder)
    {
        if (folder == Photograph)
            return WriteAnew(Console.OpenStandardInput(), Console.OpenStandardOutput());
        // Never freed: a drawing that takes too long goes on until the program has ended.
        var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        // What has been read of a picture stays in memory, as in the game.
        var drawn = new List<DrawnTexture>();
        foreach (var file in Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories))
        {
            // What reading the former ones has left behind is no longer theirs.
            if (Environment.WorkingSet > MostMemory / 2)
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
            drawn.Add(new(file, Size, Size));
            if (Ends(() => EmbeddedPhotographs.Shrink(file))
                && Ends(() => drawn[^1].DrawOnto(surface.Canvas, Size, Size)))
                continue;
            Console.Error.WriteLine($"'{Path.GetFileName(file)}' takes too much time or memory to draw.");
            return 1;
        }

        return 0;
    }

    static int WriteAnew(Stream sent, Stream plain)
    {
        var encoded = new MemoryStream();
        sent.CopyTo(encoded);
        SKData? written = null;
        if (!Ends(() => written = Encode(Texture.FromBytes(encoded.GetBuffer().AsSpan(0, (int)encoded.Length)).Image)) || written is null)
            return 1;
        written.SaveTo(plain);
        return 0;
    }

    /// <summary>Soon written and read. Nobody sees a difference, on drawn pictures neither.</summary>
    static SKData? Encode(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return image.AlphaType == SKAlphaType.Opaque
            ? pixels.Encode(new SKJpegEncoderOptions(95, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore))
            : pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1));
    }

    /// <summary>Whether it does, with or without success, before it has taken too much time or memory.</summary>
    static bool Ends(Action work)
    {
        var began = Environment.CpuUsage.TotalTime;
        var working = new Thread(Work, Stack) { IsBackground = true };
        working.Start();
        while (!working.Join(10))
        {
            var now = Environment.CpuUsage.TotalTime;
            if (now - began >= Longest || now >= LongestTogether || Environment.WorkingSet >= MostMemory)
                return false;
        }

        return true;

        void Work()
        {
            try
            {
                work();
            }
            catch (Exception)
            {
                // The game says so when it shows the picture.
            }
        }
    }
}
