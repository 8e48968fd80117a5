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

    /// <summary>Less than any thread has that draws in the game, or the trial would survive what the game doesn't.</summary>
    const int Stack = 512 << 10;

    /// <summary>More than the game's own of any kind take together.</summary>
    const long MostMemory = 320 << 20;

    /// <summary>What a processor may spend on one picture, and on all. The game's own need less than a second.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromSeconds(3), LongestTogether = TimeSpan.FromSeconds(20);

    /// <returns>The exit code: 0 when the game can draw them all. One that is merely broken harms nobody.</returns>
    public static int Run(string folder)
    {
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
            var began = Environment.CpuUsage.TotalTime;
            var drawing = new Thread(() => Draw(drawn[^1], surface.Canvas), Stack) { IsBackground = true };
            drawing.Start();
            while (!drawing.Join(10))
            {
                var now = Environment.CpuUsage.TotalTime;
                if (now - began < Longest && now < LongestTogether && Environment.WorkingSet < MostMemory)
                    continue;
                Console.Error.WriteLine($"'{Path.GetFileName(file)}' takes too much time or memory to draw.");
                return 1;
            }
        }

        return 0;
    }

    static void Draw(DrawnTexture picture, SKCanvas canvas)
    {
        try
        {
            picture.DrawOnto(canvas, Size, Size);
        }
        catch (Exception)
        {
            // The game says so when it shows the picture.
        }
    }
}
