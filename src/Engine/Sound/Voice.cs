namespace Harbinet.Engine;

/// <summary>One sound that is being played. The mixer's lock guards it.</summary>
sealed class Voice(AudioClip clip)
{
    const int ChunkFrames = 1024;
    /// <summary>Volume moves by this share in a sample, so that nothing clicks: silence to full in 5 ms.</summary>
    const float RampStep = 1 / (0.005f * AudioOutput.SampleRate);

    readonly float[] chunk = new float[ChunkFrames * 2];
    SampleReader? reader;
    int filled;
    int next;
    long frame;
    double between = 2;
    (float Left, float Right) from, to;
    float loudness = -1;
    bool drained;

    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }
    public bool Paused { get; set; }
    /// <summary>Fades out at once and is over then.</summary>
    public bool Stopping { get; set; }
    public bool IsOver { get; private set; }

    public void MixInto(Span<float> stereo)
    {
        if (IsOver || Paused || !clip.IsReady)
            return;
        if (reader is null)
        {
            reader = clip.Read();
            if (frame > 0)
                reader.GoTo(frame);
        }

        if (loudness < 0)
            loudness = Volume;
        var step = Math.Max(0.01, Pitch) * clip.SampleRate / AudioOutput.SampleRate;
        var target = Stopping ? 0 : Volume;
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

            loudness += Math.Clamp(target - loudness, -RampStep, RampStep);
            stereo[i] += (from.Left + (to.Left - from.Left) * (float)between) * loudness;
            stereo[i + 1] += (from.Right + (to.Right - from.Right) * (float)between) * loudness;
            between += step;
        }

        if (Stopping && loudness == 0)
            End();
    }

    /// <summary>Lets time pass without a device to hear it.</summary>
    public void Skip(double seconds)
    {
        if (IsOver || Paused)
            return;
        frame += (long)(seconds * clip.SampleRate * Math.Max(0.01f, Pitch));
        if (Stopping || clip.Frames == 0 || (frame >= clip.Frames && !Loop))
        {
            End();
            return;
        }

        frame %= clip.Frames;
        reader?.Dispose();
        reader = null;
        filled = next = 0;
    }

    public void End()
    {
        IsOver = true;
        reader?.Dispose();
        reader = null;
    }

    bool TakeNext()
    {
        if (next == filled && !Refill())
        {
            // The last sample is heard too, on its way to silence.
            to = default;
            return !drained && (drained = true);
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
