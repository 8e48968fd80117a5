using System.Collections.Concurrent;
using NVorbis;

namespace Harbinet.Engine;

/// <summary>
/// A sound. Effects are decoded once, in the background, and shared by all who play them; music is decoded while it plays.
/// </summary>
public sealed class AudioClip : EngineObject
{
    sealed record Format(int Channels, int SampleRate, long Frames);

    static readonly ConcurrentDictionary<string, AudioClip> Loaded = new();

    /// <summary>One sound after the other: all at once they would take every thread from the game's start.</summary>
    static readonly TaskFactory Decoding = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    // Even a file's head takes long to read, so that waits until somebody needs it.
    readonly Lazy<Format> format;
    readonly string? streamedFrom;
    readonly Lazy<float[]>? samples;
    Task? hurried;

    AudioClip(string name, Lazy<Format> format, Lazy<float[]>? samples, string? streamedFrom)
    {
        Name = name;
        (this.format, this.samples, this.streamedFrom) = (format, samples, streamedFrom);
    }

    public int Channels => format.Value.Channels;

    public int SampleRate => format.Value.SampleRate;

    /// <summary>Samples of one channel.</summary>
    public long Frames => format.Value.Frames;

    /// <summary>Seconds.</summary>
    public double Length => Frames / (double)SampleRate;

    /// <summary>
    /// False while it is still being decoded; played before that, it begins a moment later. Asking lets it jump the queue.
    /// </summary>
    public bool IsReady =>
        samples is null or { IsValueCreated: true } || (hurried ??= BesideFrames.Run(() => _ = samples.Value)).IsCompleted;

    /// <summary>One of the game's sounds by its place in assets/sounds: "effects/playCard", "music/terrace".</summary>
    public static AudioClip Get(string key) => Loaded.GetOrAdd(key, static key =>
        FromFile(Path.Combine(AppContext.BaseDirectory, "assets", "sounds", key + ".ogg"),
            stream: key.StartsWith("music/", StringComparison.Ordinal)));

    /// <summary>An Ogg Vorbis file.</summary>
    public static AudioClip FromFile(string path, bool stream = false)
    {
        if (!File.Exists(path))
            throw new FileNotFoundException($"There is no sound '{path}'.", path);
        var format = new Lazy<Format>(() => ReadFormat(path));
        var samples = stream ? null : new Lazy<float[]>(() => Decode(path, format.Value));
        if (samples is not null)
            Decoding.StartNew(() => samples.Value);
        return new AudioClip(Path.GetFileNameWithoutExtension(path), format, samples, stream ? path : null);
    }

    /// <param name="samples">From -1 to 1, the channels of a moment side by side.</param>
    public static AudioClip FromSamples(string name, float[] samples, int channels = 1, int sampleRate = AudioOutput.SampleRate) =>
        new(name, new(new Format(channels, sampleRate, samples.Length / channels)), new(samples), null);

    /// <summary>Read from its file while it plays.</summary>
    internal bool IsStreamed => streamedFrom is not null;

    internal SampleReader Read() => streamedFrom is null ? new DecodedReader(samples!.Value, Channels) : new StreamReader(streamedFrom);

    static Format ReadFormat(string path)
    {
        using var reader = new VorbisReader(path);
        return new(reader.Channels, reader.SampleRate, reader.TotalSamples);
    }

    static float[] Decode(string path, Format format)
    {
        using var reader = new VorbisReader(path) { ClipSamples = false };
        var all = new float[format.Frames * format.Channels];
        var filled = 0;
        while (reader.ReadSamples(all.AsSpan(filled)) is > 0 and var count)
            filled += count;
        return all;
    }
}
