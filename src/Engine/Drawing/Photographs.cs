using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// What decodes a photograph can be led to take all memory, or to end the program. So another program reads what comes from a stranger's
/// server, and the game gets nothing but pixels.
/// </summary>
public static class Photographs
{
    /// <summary>In milliseconds, until what reads them ends. An old computer needs the memory.</summary>
    const int LongestPause = 10_000;

    /// <summary>In bytes, more than most telephones' photographs have.</summary>
    const int LargePicture = 8 << 20;

    /// <summary>In seconds, for each hundredth of a picture. What goes on after a short failure of the line still comes.</summary>
    const double Patience = 20;

    static readonly PictureTurns OfServer = new(4);

    /// <summary>A web site that doesn't answer must not keep the server's own pictures away.</summary>
    static readonly PictureTurns OfOthers = new(2);

    static readonly BlockingCollection<Work> Waiting = [];

    static Photographs()
    {
        World.Abandoned += OfServer.Forget;
        World.Abandoned += OfOthers.Forget;
        World.Abandoned += static () =>
        {
            while (Waiting.TryTake(out var dropped))
                dropped.Opened.SetCanceled();
        };
        // Two take half the time for twenty photographs, also on two processors.
        for (var reader = 0; reader < 2; reader++)
            new Thread(ReadAll) { IsBackground = true, Name = "Photographs" }.Start();
    }

    sealed record Work(Func<byte[]> Read, bool IsStrangers, TaskCompletionSource<Texture> Opened);

    /// <summary>Starts a <see cref="PhotographReader"/>. Without one, the game reads them all itself.</summary>
    public static Func<Process>? StartReader { get; set; }

    /// <summary>At home the game opens them itself.</summary>
    static bool AreStrangers => StartReader is not null && NearbyGuard.Server is not null;

    /// <summary>Sends the request when it is its turn.</summary>
    /// <param name="keep">Gets the picture as it has come, once it is known to be one.</param>
    /// <exception cref="IOException">No picture has come.</exception>
    /// <inheritdoc cref="Open"/>
    public static async Task<Texture> Fetch(WebRequest request, Func<byte[], Task>? keep = null)
    {
        var isStrangers = AreStrangers;
        var turns = request.Url.StartsWith('/') ? OfServer : OfOthers;
        var keeping = Task.CompletedTask;
        await turns.Take(request);
        try
        {
            var watchdog = new DownloadWatchdog(Patience);
            request.Progress = arrived => watchdog.Hear(MathF.Round(arrived, 2));
            request.Send();
            await Frames.Until(() => request.IsDone || watchdog.HasRunOut());
            if (!request.IsSuccess)
                throw new IOException(request.IsDone ? request.Error : "It has stalled.", request.Cause);
            var picture = await Open(() => request.Bytes, isStrangers);
            keeping = keep?.Invoke(request.Bytes) ?? keeping;
            return picture;
        }
        finally
        {
            _ = turns.GiveBack(request, keeping);
        }
    }

    /// <summary>Beside the frames.</summary>
    /// <param name="read">Gets the picture as it has come, or was kept. Runs on another thread, shortly before it is opened.</param>
    /// <exception cref="InvalidDataException">It is no picture, or takes too much time or memory.</exception>
    public static Task<Texture> Open(Func<byte[]> read) => Open(read, AreStrangers);

    static async Task<Texture> Open(Func<byte[]> read, bool isStrangers)
    {
        var work = new Work(read, isStrangers, new());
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
            var encoded = work.Read();
            // The runtime would let hundreds of megabytes gather that have been read.
            if (encoded.Length > LargePicture)
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            work.Opened.SetResult(Texture.Of(work.IsStrangers ? ReadApart(ref reader, encoded) : Texture.Decode(encoded)));
        }
        catch (Exception error)
        {
            work.Opened.SetException(error);
        }
    }

    static SKBitmap ReadApart(ref PhotographReader? reader, byte[] encoded)
    {
        try
        {
            return (reader ??= new(StartReader!())).Read(encoded);
        }
        catch
        {
            End(ref reader);
            throw;
        }
    }

    static void End(ref PhotographReader? reader)
    {
        reader?.Dispose();
        reader = null;
    }
}
