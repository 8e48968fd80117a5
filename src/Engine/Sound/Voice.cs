namespace Harbinet.Engine;

/// <summary>One sound that is being played. The mixer's lock guards it.</summary>
sealed class Voice(AudioClip clip)
{
    const int ChunkFrames = 1024;
    /// <summary>Volume moves by this share in a sample, so that nothing clicks: silence to full in 5 ms.</summary>
    const float RampStep = 1 / (0.005f * AudioOutput.SampleRate);

    SampleReader? reader;
    Task<Opening>? opening;
    float[] chunk = [];
    int filled;
    int next;
    long frame;
    double between = 2;
    (float Left, float Right) from, to;
    float loudness = -1;
    float fall = RampStep;

    /// <summary>A file may open late, when a fade has long begun: then the sound catches up within half a second.</summary>
    readonly float rise = clip.IsStreamed ? 1 / (0.5f * AudioOutput.SampleRate) : RampStep;

    bool drained;

    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }
    public bool Paused { get; set; }
    /// <summary>Fades out and is over then.</summary>
    public bool Stopping { get; private set; }
    public bool IsOver { get; private set; }

    /// <summary>What a file begins with, read already: the device can't wait for that.</summary>
    sealed record Opening(SampleReader Reader, float[] Chunk, int Filled);

    /// <param name="release">Seconds; without any it is as short as can be.</param>
    public void Stop(double release)
    {
        (Stopping, Paused) = (true, false);
        if (release > 0)
            fall = Math.Min(RampStep, loudness / (float)(release * AudioOutput.SampleRate));
    }

    public void MixInto(Span<float> stereo)
    {
        if (Stopping && loudness <= 0)
            End();
        if (IsOver || (Paused && loudness <= 0))
            return;
        // A sound that goes on from its middle has no soft beginning of its own, so it rises from silence.
        if (loudness < 0)
            loudness = frame > 0 ? 0 : Volume;
        if (!clip.IsReady || !IsOpen())
            return;
        var step = Math.Max(0.01, Pitch) * clip.SampleRate / AudioOutput.SampleRate;
        var target = Stopping || Paused ? 0 : Volume;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            while (between >= 1)
            {
                between--;
                from = to;
                if (!TakeNext())
                {
                    End();
                    return;
                }
            }

            loudness += Math.Clamp(target - loudness, -fall, rise);
            stereo[i] += (from.Left + (to.Left - from.Left) * (float)between) * loudness;
            stereo[i + 1] += (from.Right + (to.Right - from.Right) * (float)between) * loudness;
            between += step;
        }

        if (Stopping && loudness == 0)
            End();
    }

    /// <summary>Lets time pass without a device to hear it. What loops, such as music, waits where it is.</summary>
    public void Skip(double seconds)
    {
        if (IsOver || Paused)
            return;
        if (Loop && !Stopping)
        {
            loudness = 0;
            return;
        }

        frame += (long)(seconds * clip.SampleRate * Math.Max(0.01f, Pitch));
        if (Stopping || frame >= clip.Frames)
            End();
        else
            Close();
    }

    public void End()
    {
        IsOver = true;
        Close();
    }

    bool IsOpen()
    {
        if (reader is not null)
            return true;
        opening ??= OpenAt(frame);
        if (!opening.IsCompleted)
            return false;
        (reader, chunk, filled) = opening.GetAwaiter().GetResult();
        (opening, next) = (null, 0);
        return true;
    }

    Task<Opening> OpenAt(long start)
    {
        return clip.IsStreamed ? Task.Run(Open) : Task.FromResult(Open());

        Opening Open()
        {
            // The mixer needs the rate next, and the first look at it reads a long song to its end.
            _ = clip.SampleRate;
            var (opened, first) = (clip.Read(), new float[ChunkFrames * 2]);
            if (start > 0)
                opened.GoTo(start);
            return new(opened, first, opened.Read(first));
        }
    }

    void Close()
    {
        reader?.Dispose();
        opening?.ContinueWith(static late => late.Result.Reader.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (reader, opening, loudness) = (null, null, -1);
        filled = next = 0;
    }

    bool TakeNext()
    {
        if (next == filled && !Refill())
        {
            // The last sample is heard too, on its way to silence.
            to = default;
            if (drained)
                return false;
            drained = true;
            return true;
        }

        to = (chunk[next * 2], chunk[next * 2 + 1]);
        next++;
        frame++;
        return true;
    }

    bool Refill()
    {
        next = 0;
        filled = reader!.Read(chunk);
        if (filled == 0 && Loop)
        {
            reader.GoTo(0);
            frame = 0;
            filled = reader.Read(chunk);
        }

        return filled > 0;
    }
}
