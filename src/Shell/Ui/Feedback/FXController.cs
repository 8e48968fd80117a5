using System.Collections;

namespace Zivazo;

/// <summary>
/// Plays the sound effects: four at a time, and one looping sound for as long as it was asked for. Further ones are
/// dropped, since nobody would hear them.
/// </summary>
public sealed class FXController : IZSingleton<FXController>
{
    /// <summary>Seconds in which sounds make room for a melody: clicks end by themselves meanwhile.</summary>
    const double GivesWay = 0.2;

    /// <summary>Its default is that of whoever is signed in when it is made, so it goes with the restart.</summary>
    static PersistentBool? _fXEnabled { get => ServiceLocator.Existing<PersistentBool>(); set => ServiceLocator.Keep(value); }

    public List<SoundPair> sounds = [];
    public AudioSource? sourceA;
    public AudioSource? sourceB;
    public AudioSource? sourceC;
    public AudioSource? sourceD;
    public AudioSource? loopSource;

    Dictionary<SoundId, SoundPair>? soundsDic;
    readonly Dictionary<SoundId, double> lastTimes = [];

    /// <summary>A source of chance of its own, so that what is heard has no part in how a match goes.</summary>
    readonly Random pitches = new(1);

    /// <summary>Seconds that the looping sound still has.</summary>
    float duration;

    /// <summary>A sound was asked for; false when every source was busy, so that it is lost.</summary>
    public static event Action<SoundId, bool>? Asked;

    /// <summary>The player's switch. On until it is changed, but off for developers.</summary>
    public static PersistentBool FXEnabled => _fXEnabled ??= new(Preferences.Everywhere("FXEnabled"), !ServiceLocator.Features.IsDeveloper);

    /// <summary>The player's volume, from 0 to 1.</summary>
    public static PersistentFloat FXVolume { get; } = new(Preferences.Everywhere("FXVolume"), 1);

    public void PlaySound(SoundId soundId)
    {
        if (!FXEnabled.Value || soundsDic is null)
            return;
        if (!soundsDic.TryGetValue(soundId, out var sound))
        {
            Log.Error(soundId + " does not exist");
            return;
        }

        var source = sound.loop ? loopSource : FreeSource();
        Asked?.Invoke(soundId, source is not null);
        if (source is null)
            return;
        source.Loop = sound.loop;
        source.Pitch = sound.pitchBase + (pitches.NextSingle() * 2 - 1) * sound.pitchVariance;
        source.Volume = sound.volume * FXVolume.Value;
        source.Clip = sound.audioClip;
        source.Play();
    }

    /// <summary>Plays after so many seconds of game time, and at once for none.</summary>
    public void PlaySound(SoundId soundId, float delay)
    {
        if (delay > 0)
            StartRoutine(PlaySoundWithDelay(soundId, delay));
        else
            PlaySound(soundId);
    }

    /// <summary>For a routine that waits along: always takes at least a frame.</summary>
    public IEnumerator PlaySoundWithDelay(SoundId soundId, float delay)
    {
        yield return new WaitForSeconds(delay);
        PlaySound(soundId);
    }

    /// <summary>For looping sounds, which then play that long. One that plays already goes on.</summary>
    public void PlaySoundWithDuration(SoundId soundId, float seconds)
    {
        duration = seconds;
        if (loopSource is not { IsPlaying: true, Clip: { } clip } || clip != soundsDic?.GetValueOrDefault(soundId)?.audioClip)
            PlaySound(soundId);
    }

    /// <summary>
    /// For what happens many times in a moment: it sounds again only so many real seconds after its last beginning. At the least, that is
    /// what an ear takes for one sound.
    /// </summary>
    public void PlaySoundSparingly(SoundId soundId, double apart = 0.05)
    {
        if (lastTimes.TryGetValue(soundId, out var last) && Time.RealtimeSinceStartup - last < apart)
            return;
        lastTimes[soundId] = Time.RealtimeSinceStartup;
        PlaySound(soundId);
    }

    /// <summary>For a melody that is to be heard in any case, and alone. One that plays already goes on.</summary>
    public void PlayMelody(SoundId soundId)
    {
        var clip = soundsDic?.GetValueOrDefault(soundId)?.audioClip;
        if (Array.Exists(Sources, source => source is { IsPlaying: true, Clip: { } playing } && playing == clip))
            return;
        Hush();
        PlaySound(soundId);
    }

    /// <summary>What still sounds fades out, and its sources are free at once.</summary>
    public void Hush()
    {
        foreach (var source in Sources)
            source?.Stop(GivesWay);
    }

    /// <summary>It may be in the middle of a note, which fades.</summary>
    public void EndLoop() => loopSource?.Stop(GivesWay);

    protected override void OnAwake()
    {
        if (sounds.Count == 0)
            sounds = SoundPair.LoadAll();
        sourceA ??= SceneObject.AddComponent<AudioSource>();
        sourceB ??= SceneObject.AddComponent<AudioSource>();
        sourceC ??= SceneObject.AddComponent<AudioSource>();
        sourceD ??= SceneObject.AddComponent<AudioSource>();
        loopSource ??= SceneObject.AddComponent<AudioSource>();

        soundsDic = [];
        foreach (var sound in sounds)
            if (!soundsDic.TryAdd(sound.soundId, sound))
                Log.Warning($"The sound {sound.soundId} is configured twice; the first one counts.");
    }

    protected override void OnUpdate()
    {
        if (duration >= 0)
            duration -= Time.DeltaTime;
        if (duration < 0)
            EndLoop();
    }

    AudioSource?[] Sources => [sourceA, sourceB, sourceC, sourceD];

    AudioSource? FreeSource() => Array.Find(Sources, IsFree);

    static bool IsFree(AudioSource? source) => source is { IsPlaying: false };
}
