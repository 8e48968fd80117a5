using System.Buffers.Binary;
using System.Diagnostics;

namespace Harbinet.Tests;

/// <summary>A test that opens a window on a display of its own.</summary>
sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute()
    {
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        if (!folders.Any(static folder => File.Exists(Path.Combine(folder, "Xvfb"))))
            Skip = "Xvfb is missing, so no window can be opened: install the package xvfb.";
    }
}

/// <summary>A display in memory, whose pixels can be read.</summary>
sealed class VirtualDisplay : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("display").FullName;
    readonly Process server;

    public VirtualDisplay(string size = "1200x1000")
    {
        server = Process.Start(
            new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", $"{size}x24", "-fbdir", folder, "-nolisten", "tcp"])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
        server.ErrorDataReceived += static (_, _) => { };
        server.BeginErrorReadLine();
        Name = ":" + server.StandardOutput.ReadLine();
    }

    public string Name { get; }

    /// <summary>Red, green and blue as one number, counted from the upper left.</summary>
    public int this[int x, int y]
    {
        get
        {
            // The server keeps its screen in this file, in the format of window dumps.
            using var file = new FileStream(Path.Combine(folder, "Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            Span<byte> header = stackalloc byte[100];
            file.ReadExactly(header);
            var (headerSize, bytesPerLine, colors) = (Field(header, 0), Field(header, 12), Field(header, 19));
            file.Position = headerSize + colors * 12 + y * bytesPerLine + x * 4;
            Span<byte> pixel = stackalloc byte[4];
            file.ReadExactly(pixel);
            return BinaryPrimitives.ReadInt32LittleEndian(pixel) & 0xFFFFFF;
        }
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static int Field(ReadOnlySpan<byte> header, int index) => BinaryPrimitives.ReadInt32BigEndian(header[(index * 4)..]);
}
