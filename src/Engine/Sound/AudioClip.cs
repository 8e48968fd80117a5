using System.Collections.Concurrent;
using NVorbis;

namespace Harbinet.Engine;

/// <summary>
/// A sound. Effects are decoded once, in the background, and shared by all who play them; music is decoded while it plays.
/// </summary>
public sealed class AudioClip : EngineObject
{
    static readonly ConcurrentDictionary<string, AudioClip> Loaded = new();

    readonly string? streamedFrom;
    readonly Task<float[]>? samples;

    AudioClip(string name, int channels, int sampleRate, long frames, Task<float[]>? samples, string? streamedFrom)
    {
        Name = name;
        (Channels, SampleRate, Frames, this.samples, this.streamedFrom) = (channels, sampleRate, frames, samples, streamedFrom);
    }

    public int Channels { get; }

    public int SampleRate { get; }

    /// <summary>Samples of one channel.</summary>
    public long Frames { get; }

    /// <summary>Seconds.</summary>
    public double Length => Frames / (double)SampleRate;

    /// <summary>False while it is still being decoded; played before that, it begins a moment later.</summary>
    public bool IsReady => samples?.IsCompleted ?? true;

    /// <summary>One of the game's sounds by its place in assets/sounds: "effects/playCard", "music/terrace".</summary>
    public static AudioClip Get(string key) => Loaded.GetOrAdd(key, static key =>
        FromFile(Path.Combine(AppContext.BaseDirectory, "assets", "sounds", key + ".ogg"), stream: key.StartsWith("music/", StringComparison.Ordinal)));

    /// <summary>An Ogg Vorbis file.</summary>
    public static AudioClip FromFile(string path, bool stream = false)
    {
        using var reader = new VorbisReader(path);
        var (channels, rate, frames) = (reader.Channels, reader.SampleRate, reader.TotalSamples);
        return new AudioClip(Path.GetFileNameWithoutExtension(path), channels, rate, frames,
            stream ? null : Task.Run(() => Decode(path, channels, frames)), stream ? path : null);
    }

    /// <param name="samples">From -1 to 1, the channels of a moment side by side.</param>
    public static AudioClip FromSamples(string name, float[] samples, int channels = 1, int sampleRate = AudioOutput.SampleRate) =>
        new(name, channels, sampleRate, samples.Length / channels, Task.FromResult(samples), null);

    internal SampleReader Read() => streamedFrom is null ? new DecodedReader(samples!.Result, Channels) : new StreamReader(streamedFrom);

    static float[] Decode(string path, int channels, long frames)
    {
        using var reader = new VorbisReader(path) { ClipSamples = false };
        var all = new float[frames * channels];
        var filled = 0;
        while (reader.ReadSamples(all.AsSpan(filled)) is > 0 and var count)
            filled += count;
        return all;
    }
}
