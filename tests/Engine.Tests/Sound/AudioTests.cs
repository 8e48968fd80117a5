namespace Harbinet.Tests;

public sealed class AudioTests : IDisposable
{
    readonly AudioSource source;

    public AudioTests()
    {
        World.Reset();
        Log.Echo = false;
        AudioOutput.HasDevice = true;
        source = new SceneObject("source").AddComponent<AudioSource>();
    }

    public void Dispose()
    {
        World.Reset();
        AudioOutput.HasDevice = false;
    }

    static AudioClip Steps(int frames, int rate = AudioOutput.SampleRate) =>
        AudioClip.FromSamples("steps", [.. Enumerable.Range(0, frames).Select(frame => frame / 1000f)], 1, rate);

    static float[] Hear(int frames)
    {
        var stereo = new float[frames * 2];
        AudioOutput.Fill(stereo);
        return stereo;
    }

    [Fact]
    public void ASoundPlaysOnceThroughAndEnds()
    {
        source.Clip = Steps(100);
        source.Play();
        var heard = Hear(150);
        Assert.Equal((0.01f, 0.01f, 0.09f), (heard[20], heard[21], heard[180]));
        Assert.All(heard[200..], static sample => Assert.Equal(0, sample));
        Assert.False(source.IsPlaying);
        Assert.Equal(0, AudioOutput.VoiceCount);
    }

    [Theory]
    [InlineData(2f, AudioOutput.SampleRate, 0.04f)]
    [InlineData(1f, AudioOutput.SampleRate / 2, 0.01f)]
    [InlineData(0.5f, AudioOutput.SampleRate, 0.01f)]
    public void PitchAndTheClipsOwnRateChangeItsPace(float pitch, int rate, float afterTwentyFrames)
    {
        source.Clip = Steps(100, rate);
        source.Pitch = pitch;
        source.Play();
        Assert.Equal(afterTwentyFrames, Hear(40)[40], 4);
    }

    [Fact]
    public void ALoopMeetsItsStartWithoutAGap()
    {
        source.Clip = Steps(100);
        source.Loop = true;
        source.Play();
        var heard = Hear(350);
        for (var frame = 0; frame < 300; frame++)
            Assert.Equal(frame % 100 / 1000f, heard[frame * 2], 4);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void AStreamedSoundLoopsWithoutAGapAsWell()
    {
        var decoded = AudioClip.FromFile(PathOf("effects/scratch"));
        Assert.True(SpinWait.SpinUntil(() => decoded.IsReady, TimeSpan.FromMinutes(1)));
        var frames = (int)decoded.Frames;
        source.Clip = decoded;
        source.Play();
        var expected = Hear(4000);
        source.Stop();
        Hear(1000);

        source.Clip = AudioClip.FromFile(PathOf("effects/scratch"), stream: true);
        source.Loop = true;
        source.Play();
        // The file is opened beside the mixer, which meanwhile gives silence.
        float[] first = [];
        Assert.True(SpinWait.SpinUntil(() => (first = Hear(1))[0] != 0, TimeSpan.FromMinutes(1)));
        var silent = Array.FindIndex(expected, static sample => sample != 0);
        float[] heard = [.. first, .. Hear(frames + 4000)];
        for (var i = 0; i < 8000 - silent; i++)
        {
            Assert.Equal(expected[silent + i], heard[i], 4);
            Assert.Equal(expected[silent + i], heard[frames * 2 + i], 4);
        }
    }

    [Fact]
    public void VolumeGlidesSoThatNothingClicks()
    {
        source.Clip = AudioClip.FromSamples("level", [.. Enumerable.Repeat(0.5f, 5000)]);
        source.Volume = 0.5f;
        source.Play();
        Assert.Equal(0.25f, Hear(100)[100], 4);
        source.Volume = 1;
        var heard = Hear(400);
        for (var i = 2; i < heard.Length; i++)
            Assert.True(MathF.Abs(heard[i] - heard[i - 2]) < 0.01f, $"A click at {i}: {heard[i - 2]}, then {heard[i]}.");
        Assert.Equal(0.5f, heard[^1], 4);
        source.Stop();
        heard = Hear(400);
        Assert.InRange(heard[0], 0.46f, 0.5f);
        Assert.Equal(0, heard[^1]);
        Assert.Equal(0, AudioOutput.VoiceCount);
    }

    public static TheoryData<Action<AudioSource>, Action<AudioSource>> Silences => new()
    {
        { static source => source.Pause(), static source => source.Resume() },
        { static _ => Task.Run(AudioOutput.FadeOut), static _ => AudioOutput.FadeIn() },
    };

    [Theory]
    [MemberData(nameof(Silences), DisableDiscoveryEnumeration = true)]
    public void FallingSilentAndComingBackNeverClicks(Action<AudioSource> silence, Action<AudioSource> comeBack)
    {
        source.Clip = AudioClip.FromSamples("level", [.. Enumerable.Repeat(0.5f, 100_000)]);
        source.Play();
        List<float> heard = [.. Hear(100)];
        silence(source);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            heard.AddRange(Hear(100));
            return heard[^1] == 0;
        }, TimeSpan.FromMinutes(1)));
        comeBack(source);
        heard.AddRange(Hear(1000));

        Assert.Equal(0.5f, heard[^1], 4);
        for (var i = 2; i < heard.Count; i++)
            Assert.True(MathF.Abs(heard[i] - heard[i - 2]) < 0.01f, $"A click at {i}: {heard[i - 2]}, then {heard[i]}.");
    }

    [Fact]
    public void ManyLoudSoundsStayWithinBounds()
    {
        var loud = AudioClip.FromSamples("loud", [.. Enumerable.Repeat(0.9f, 100)]);
        for (var i = 0; i < 8; i++)
            source.PlayOneShot(loud);
        Assert.All(Hear(100), static sample => Assert.InRange(sample, 0.9f, 1));
    }

    [Fact]
    public void WithoutADeviceSoundsPassWithTheFrames()
    {
        AudioOutput.HasDevice = false;
        source.Clip = Steps(AudioOutput.SampleRate);
        source.Play();
        World.Run(0.9);
        Assert.True(source.IsPlaying);
        World.Run(0.2);
        Assert.False(source.IsPlaying);
        source.Loop = true;
        source.Play();
        World.Run(5);
        Assert.True(source.IsPlaying);
        source.SceneObject.SetActive(false);
        World.Run(0.1);
        Assert.Equal(0, AudioOutput.VoiceCount);
    }

    /// <summary>While the window is minimised, no device asks for sound.</summary>
    [Fact]
    public void ALoopThatNobodyHearsWaits()
    {
        source.Clip = Steps(700);
        source.Loop = true;
        source.Play();
        var last = Hear(300)[^1];
        AudioOutput.HasDevice = false;
        World.Run(360, 0.1);
        AudioOutput.HasDevice = true;
        Assert.Equal(last + 0.3f, Hear(300)[^1], 4);
    }

    /// <summary>Also at this one, for which the search of the library that reads the file never ends.</summary>
    [Fact]
    public void ASongThatHasPassedSilentlyGoesOnAtAnyPlace()
    {
        AudioOutput.HasDevice = false;
        source.Clip = AudioClip.Get("music/harbour");
        source.Play();
        World.Run(28.4128, 0.1);
        AudioOutput.HasDevice = true;
        Assert.True(SpinWait.SpinUntil(static () => Hear(100)[^1] != 0, TimeSpan.FromSeconds(20)));
    }

    [Fact]
    public void EverySoundOfTheGameCanBePlayed()
    {
        foreach (var path in Directory.GetFiles(Path.GetDirectoryName(PathOf("effects/scratch"))!, "*.ogg"))
            Assert.InRange(AudioClip.Get("effects/" + Path.GetFileNameWithoutExtension(path)).Length, 0.01, 20);
    }

    static string PathOf(string key) => Path.Combine(AppContext.BaseDirectory, "assets", "sounds", key + ".ogg");
}
