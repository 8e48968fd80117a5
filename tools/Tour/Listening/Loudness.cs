using Harbinet.Engine;

namespace Harbinet.Tools.Listening;

/// <summary>How loud it seems to an ear: the momentary loudness of ITU-R BS.1770, in LUFS over the last 0.4 s.</summary>
sealed class Loudness
{
    const int Steps = 4;
    const int StepFrames = AudioOutput.SampleRate / 10;

    // The ear hears the low end less, and what lies above 2 kHz rather more.
    readonly Filter[] filters = [Filter.HighShelf(), Filter.HighPass(), Filter.HighShelf(), Filter.HighPass()];
    readonly double[] steps = new double[Steps];
    double sum;
    int frames;
    int step;

    /// <summary>The loudness of the last moment; new every 0.1 s.</summary>
    public double Now { get; private set; } = double.NegativeInfinity;

    /// <returns>Whether <see cref="Now"/> is a new one.</returns>
    public bool Add(float left, float right)
    {
        var (l, r) = (filters[1].Pass(filters[0].Pass(left)), filters[3].Pass(filters[2].Pass(right)));
        sum += l * l + r * r;
        if (++frames < StepFrames)
            return false;
        steps[step++ % Steps] = sum / StepFrames;
        (sum, frames) = (0, 0);
        Now = -0.691 + 10 * Math.Log10(steps.Average());
        return true;
    }

    sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        double z1, z2;

        public static Filter HighShelf()
        {
            const double gain = 3.99984385397, q = 0.7071752369554193, frequency = 1681.9744509555319;
            var (k, high) = (Math.Tan(Math.PI * frequency / AudioOutput.SampleRate), Math.Pow(10, gain / 20));
            var (middle, all) = (Math.Pow(high, 0.499666774155), 1 + k / q + k * k);
            return new((high + middle * k / q + k * k) / all, 2 * (k * k - high) / all, (high - middle * k / q + k * k) / all,
                2 * (k * k - 1) / all, (1 - k / q + k * k) / all);
        }

        public static Filter HighPass()
        {
            const double q = 0.5003270373238773, frequency = 38.13547087602444;
            var k = Math.Tan(Math.PI * frequency / AudioOutput.SampleRate);
            var all = 1 + k / q + k * k;
            return new(1, -2, 1, 2 * (k * k - 1) / all, (1 - k / q + k * k) / all);
        }

        public double Pass(double sample)
        {
            var passed = b0 * sample + z1;
            (z1, z2) = (b1 * sample - a1 * passed + z2, b2 * sample - a2 * passed);
            return passed;
        }
    }
}
