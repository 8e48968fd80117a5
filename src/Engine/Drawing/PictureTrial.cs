using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// A few lines of a stranger's picture can take hours to draw, or all memory, or end the program that tries. So a program of its own
/// draws it first.
/// </summary>
public static class PictureTrial
{
    /// <summary>With this as its first word, the game's program draws each picture in a folder once.</summary>
    public const string Command = "try-pictures";

    /// <summary>Pixels along each side. The game draws no stranger's picture larger than that: it would take more time and memory.</summary>
    internal const int Size = 2048;

    /// <summary>The game's own pictures of any kind need less together.</summary>
    const long MostMemory = 320 << 20;

    /// <summary>What a processor may spend on all. Ten photographs take up to 5 s, on an old machine four times as long.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromSeconds(60);

    /// <returns>The exit code: 0 when the game can draw them all. One that is merely broken harms nobody.</returns>
    public static int Run(string folder)
    {
        // Never freed: a drawing that takes too long goes on until the program has ended.
        var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        // What has been read of a picture stays in memory, as in the game.
        var drawn = new List<DrawnTexture>();
        foreach (var file in Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories))
        {
            drawn.Add(new(file, Size, Size));
            if (BoundedWork.Ends(new(() => EmbeddedPhotographs.Shrink(file)), MostMemory)
                && BoundedWork.Ends(new(() => drawn[^1].DrawOnto(surface.Canvas, Size, Size)), MostMemory)
                && Environment.CpuUsage.TotalTime < Longest)
                continue;
            Console.Error.WriteLine($"'{Path.GetFileName(file)}' takes too much time or memory to draw.");
            return 1;
        }

        return 0;
    }
}
