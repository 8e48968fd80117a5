using NVorbis;

namespace Harbinet.Engine;

/// <summary>Walks through a clip and gives its samples for the left and the right ear.</summary>
abstract class SampleReader : IDisposable
{
    /// <summary>Fills pairs of left and right.</summary>
    /// <returns>How many pairs; 0 at the end.</returns>
    public abstract int Read(Span<float> pairs);

    public abstract void GoTo(long frame);

    public virtual void Dispose() { }
}

sealed class DecodedReader(float[] samples, int channels) : SampleReader
{
    long position;

    public override int Read(Span<float> pairs)
    {
        var count = (int)Math.Min(pairs.Length / 2, samples.Length / channels - position);
        for (var i = 0; i < count; i++)
        {
            var at = (position + i) * channels;
            pairs[i * 2] = samples[at];
            pairs[i * 2 + 1] = samples[at + (channels > 1 ? 1 : 0)];
        }

        position += count;
        return count;
    }

    public override void GoTo(long frame) => position = frame;
}

sealed class StreamReader(string path) : SampleReader
{
    readonly VorbisReader reader = new(path) { ClipSamples = false };
    float[] buffer = [];

    public override int Read(Span<float> pairs)
    {
        var channels = reader.Channels;
        var wanted = pairs.Length / 2 * channels;
        if (buffer.Length < wanted)
            buffer = new float[wanted];
        var count = reader.ReadSamples(buffer.AsSpan(0, wanted)) / channels;
        for (var i = 0; i < count; i++)
        {
            pairs[i * 2] = buffer[i * channels];
            pairs[i * 2 + 1] = buffer[i * channels + (channels > 1 ? 1 : 0)];
        }

        return count;
    }

    /// <summary>
    /// Reads on from the start, which is quick: the library's own search fails at some places, and at others it never ends.
    /// </summary>
    public override void GoTo(long frame)
    {
        if (reader.SamplePosition > 0)
            reader.SeekTo(0);
        var passed = new float[2048];
        var left = frame;
        while (left > 0 && Read(passed.AsSpan(0, (int)Math.Min(left * 2, passed.Length))) is > 0 and var count)
            left -= count;
    }

    public override void Dispose() => reader.Dispose();
}
