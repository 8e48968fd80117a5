using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Listening;

/// <summary>
/// Takes the loudspeakers' place: after each frame it has the mixer play as much as the frame lasted, and notes what
/// nobody would like to hear.
/// </summary>
sealed class Ear : IDisposable
{
    /// <summary>Seconds within which two starts seem to be one.</summary>
    const double AtOnce = 0.04;

    /// <summary>Seconds that a melody is left to itself, and the length from which on a sound is one.</summary>
    const double Opening = 0.3, Melody = 1.5;

    /// <summary>Seconds within which a melody isn't begun again.</summary>
    const double Again = 1;

    /// <summary>A jump is heard when it is this high, and this much higher than the steps around it.</summary>
    const float Step = 0.004f, Steeper = 4;

    readonly Loudness loudness = new();
    readonly List<(SoundId Id, double At)> begun = [];
    readonly List<string> lost = [], cuts = [], doubles = [];
    readonly Dictionary<SoundId, SoundPair> sounds;
    readonly string leg;
    float[] heard = [], before = new float[AroundCut * 2];
    double wanted;
    long frames;
    (double Loudness, double At) loudest = (double.NegativeInfinity, 0);
    AudioClip? music;

    /// <summary>Pairs of samples on each side of a frame's start.</summary>
    const int AroundCut = 32;

    public Ear(string leg)
    {
        this.leg = leg;
        sounds = FXController.Instance.sounds.ToDictionary(static sound => sound.soundId);
        // A rig's seconds pass faster than the sounds are decoded.
        SpinWait.SpinUntil(() => sounds.Values.All(static sound => sound.audioClip!.IsReady));
        AudioOutput.HasDevice = true;
        // The music is under way, and falls in here.
        music = MusicController.Instance.audioSource.Clip;
        AudioOutput.Fill(before);
        FXController.Asked += Note;
        World.FrameEnded += Hear;
    }

    double Now => frames / (double)AudioOutput.SampleRate;

    public SoundReport Report() => new(leg, begun.Select(static sound => sound.Id).ToHashSet(),
        TimeSpan.FromSeconds(Now), loudest.Loudness, TimeSpan.FromSeconds(loudest.At),
        [.. begun.Where(sound => sound.At <= loudest.At && sound.At + 0.5 + LengthOf(sound.Id) / 2 > loudest.At)
            .Select(static sound => sound.Id)],
        lost, cuts, doubles);

    public void Dispose()
    {
        World.FrameEnded -= Hear;
        FXController.Asked -= Note;
        AudioOutput.HasDevice = false;
    }

    static AudioSource?[] Sources
    {
        get
        {
            var player = FXController.Instance;
            return [player.sourceA, player.sourceB, player.sourceC, player.sourceD, player.loopSource];
        }
    }

    /// <summary>Fireworks are long, but have no notes.</summary>
    bool IsMelody(SoundId id) => LengthOf(id) > Melody && id != SoundId.fireworks;

    double LengthOf(SoundId id) => sounds[id].audioClip!.Length;

    void Note(SoundId id, bool isHeard)
    {
        if (!isHeard)
        {
            lost.Add($"{Place}: {id} is lost under {string.Join(", ", Sources.Select(static source => source?.Clip?.Name))}");
            return;
        }

        var isMelody = IsMelody(id);
        foreach (var (other, at) in begun)
        {
            var since = Now - at;
            // One that has given way is no longer heard.
            if (!Array.Exists(Sources, source => source is { IsPlaying: true } && source.Clip == sounds[other].audioClip))
                continue;
            if (other == id
                ? since < (sounds[id].loop || LengthOf(id) > Melody ? Again : AtOnce)
                : isMelody && IsMelody(other) && since < Opening)
            {
                doubles.Add($"{Place}: {id} begins {since * 1000:0} ms after {other}");
                break;
            }
        }

        begun.Add((id, Now));
    }

    string Place => $"{leg} {TimeSpan.FromSeconds(Now):m\\:ss\\.ff} on {SceneManager.ActiveScene.Name}";

    void Hear()
    {
        wanted += Time.UnscaledDeltaTime * AudioOutput.SampleRate;
        var count = (int)wanted;
        wanted -= count;
        if (heard.Length < count * 2)
            heard = new float[count * 2];
        var part = heard.AsSpan(0, count * 2);
        NoteMusic();
        AudioOutput.Fill(part);
        NoteCut(part);
        for (var i = 0; i < part.Length; i += 2, frames++)
            if (loudness.Add(part[i], part[i + 1]) && loudness.Now > loudest.Loudness)
                loudest = (loudness.Now, Now);
    }

    /// <summary>All that the game changes is heard from a frame's start on.</summary>
    void NoteCut(ReadOnlySpan<float> part)
    {
        if (part.Length < AroundCut * 2)
            return;
        for (var ear = 0; ear < 2; ear++)
        {
            var jump = MathF.Abs(part[ear] - before[^(2 - ear)]);
            if (jump < Step || jump < Steeper * MathF.Max(Steepest(before, ear), Steepest(part[..(AroundCut * 2)], ear)))
                continue;
            cuts.Add($"{Place}: a jump of {jump:0.000} at {string.Join(", ", begun.Where(sound => Now - sound.At < 0.02).Select(static sound => sound.Id))}");
            break;
        }

        part[^(AroundCut * 2)..].CopyTo(before);
    }

    static float Steepest(ReadOnlySpan<float> part, int ear)
    {
        var steepest = 0f;
        for (var i = ear + 2; i < part.Length; i += 2)
            steepest = MathF.Max(steepest, MathF.Abs(part[i] - part[i - 2]));
        return steepest;
    }

    void NoteMusic()
    {
        var source = MusicController.Instance.audioSource;
        var playing = source.IsPlaying ? source.Clip : null;
        if (playing is not null && playing != music && source.Volume > 0.1f)
            cuts.Add($"{Place}: {playing.Name} begins at a volume of {source.Volume:0.00}");
        music = playing;
    }
}
