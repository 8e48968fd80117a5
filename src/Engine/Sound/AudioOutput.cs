namespace Harbinet.Engine;

/// <summary>
/// Mixes all that is heard. The sound device asks for samples on its own thread; without a device the sounds pass
/// silently with the frames, so that whoever waits for their end goes on.
/// </summary>
public static class AudioOutput
{
    public const int SampleRate = 44100;

    /// <summary>The whole falls silent, and comes back, in 10 ms.</summary>
    const float LevelStep = 1 / (0.01f * SampleRate);

    static readonly Lock Gate = new();
    static readonly List<Voice> Voices = [];

    static float level = 1;
    static volatile bool isMuted;
    static volatile bool isSilent;

    static AudioOutput()
    {
        World.Motion += PassSilently;
        World.Emptied += Clear;
    }

    /// <summary>Set by whoever calls <see cref="Fill"/> regularly.</summary>
    public static bool HasDevice { get; set; }

    public static float Volume { get; set; } = 1;

    public static int VoiceCount
    {
        get
        {
            lock (Gate)
                return Voices.Count;
        }
    }

    /// <summary>Writes the next moments of sound: pairs of left and right from -1 to 1. Callable from any thread.</summary>
    public static void Fill(Span<float> stereo)
    {
        stereo.Clear();
        lock (Gate)
        {
            foreach (var voice in Voices)
                Mix(voice, stereo);
            Voices.RemoveAll(static voice => voice.IsOver);
        }

        var (volume, target) = (Volume, isMuted ? 0 : 1);
        for (var i = 0; i < stereo.Length; i += 2)
        {
            level += Math.Clamp(target - level, -LevelStep, LevelStep);
            stereo[i] = Limit(stereo[i] * volume) * level;
            stereo[i + 1] = Limit(stereo[i + 1] * volume) * level;
        }

        isSilent = level == 0;
    }

    /// <summary>Before the device is stopped: returns when the last it was given ends in silence, or soon if it asks for nothing.</summary>
    public static void FadeOut()
    {
        isMuted = true;
        SpinWait.SpinUntil(static () => isSilent, TimeSpan.FromSeconds(0.2));
    }

    public static void FadeIn() => isMuted = false;

    internal static void Add(Voice voice)
    {
        lock (Gate)
            Voices.Add(voice);
    }

    internal static void Change<T>(Voice voice, T value, Action<Voice, T> change)
    {
        lock (Gate)
            change(voice, value);
    }

    static void Mix(Voice voice, Span<float> stereo)
    {
        try
        {
            voice.MixInto(stereo);
        }
        catch (Exception error)
        {
            // A broken file silences itself only; on the device's thread nobody else would catch this.
            voice.End();
            Log.Exception(error, "A sound");
        }
    }

    static void PassSilently()
    {
        if (HasDevice)
            return;
        lock (Gate)
        {
            if (Voices.Count == 0)
                return;
            foreach (var voice in Voices)
                voice.Skip(Time.UnscaledDeltaTime);
            Voices.RemoveAll(static voice => voice.IsOver);
        }
    }

    static void Clear()
    {
        lock (Gate)
        {
            foreach (var voice in Voices)
                voice.End();
            Voices.Clear();
        }
    }

    /// <summary>Bends loud sums gently instead of cutting them off.</summary>
    static float Limit(float sample)
    {
        const float knee = 0.8f;
        var loud = MathF.Abs(sample);
        return loud <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((loud - knee) / (1 - knee)), sample);
    }
}
