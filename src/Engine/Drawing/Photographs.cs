using System.Collections.Concurrent;
using System.Diagnostics;

namespace Harbinet.Engine;

/// <summary>
/// What decodes a photograph can be led to take all memory, or to end the program. So another program reads what comes from a stranger's
/// server, and the game gets nothing but pixels.
/// </summary>
public static class Photographs
{
    /// <summary>In milliseconds, until what reads them ends. An old computer needs the memory.</summary>
    const int LongestPause = 10_000;

    static readonly BlockingCollection<Work> Waiting = [];

    static Photographs()
    {
        World.Abandoned += static () =>
        {
            while (Waiting.TryTake(out var dropped))
                dropped.Opened.SetCanceled();
        };
        // Two take half the time for twenty photographs, also on two processors.
        for (var reader = 0; reader < 2; reader++)
            new Thread(ReadAll) { IsBackground = true, Name = "Photographs" }.Start();
    }

    sealed record Work(byte[] Encoded, bool IsStrangers, TaskCompletionSource<Texture> Opened);

    /// <summary>Starts a <see cref="PhotographReader"/>. Without one, the game reads them all itself.</summary>
    public static Func<Process>? StartReader { get; set; }

    /// <summary>Beside the frames.</summary>
    /// <exception cref="InvalidDataException">It is no picture, or takes too much time or memory.</exception>
    public static async Task<Texture> Open(byte[] encoded)
    {
        // At home, a former server's may still come.
        var work = new Work(encoded, StartReader is not null && NearbyGuard.Server is not null, new());
        Waiting.Add(work);
        var opened = BesideFrames.Watch(work.Opened.Task);
        await Frames.Until(() => opened.IsCompleted);
        return await work.Opened.Task;
    }

    static void ReadAll()
    {
        for (PhotographReader? reader = null; ;)
            ReadNext(ref reader);
    }

    static void ReadNext(ref PhotographReader? reader)
    {
        if (!Waiting.TryTake(out var work, reader is null ? Timeout.Infinite : LongestPause))
        {
            End(ref reader);
            return;
        }

        try
        {
            work.Opened.SetResult(work.IsStrangers
                ? Texture.Of((reader ??= new(StartReader!())).Read(work.Encoded))
                : Texture.FromBytes(work.Encoded));
        }
        catch (Exception error)
        {
            work.Opened.SetException(error);
            End(ref reader);
        }
    }

    static void End(ref PhotographReader? reader)
    {
        reader?.Dispose();
        reader = null;
    }
}
