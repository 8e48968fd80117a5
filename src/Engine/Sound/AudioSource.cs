namespace Harbinet.Engine;

/// <summary>Plays sounds. It falls silent when its object is switched off or destroyed.</summary>
public sealed class AudioSource : Component
{
    float volume = 1;
    float pitch = 1;
    bool loop;
    Voice? voice;

    public AudioClip? Clip { get; set; }

    public bool PlayWhenEnabled { get; set; }

    /// <summary>From 0 to 1; changes are heard at once, also while playing.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            Change(volume, static (voice, value) => voice.Volume = value);
        }
    }

    /// <summary>1 is the clip's own speed and height.</summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            pitch = value;
            Change(value, static (voice, value) => voice.Pitch = value);
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            Change(value, static (voice, value) => voice.Loop = value);
        }
    }

    public bool IsPlaying => voice is { IsOver: false, Stopping: false, Paused: false };

    /// <summary>Plays the clip from its beginning, in place of what the source plays.</summary>
    public void Play()
    {
        Stop();
        if (!Clip.IsPresent() || !IsActiveAndEnabled)
            return;
        voice = new Voice(Clip) { Volume = volume, Pitch = pitch, Loop = loop };
        AudioOutput.Add(voice);
    }

    /// <summary>Plays a clip beside whatever else the source plays.</summary>
    public void PlayOneShot(AudioClip clip, float share = 1)
    {
        if (IsActiveAndEnabled)
            AudioOutput.Add(new Voice(clip) { Volume = volume * share, Pitch = pitch });
    }

    /// <param name="release">Seconds in which it fades out; the source is free at once.</param>
    public void Stop(double release = 0)
    {
        Change(release, static (voice, value) => voice.Stop(value));
        voice = null;
    }

    public void Pause() => Change(true, static (voice, value) => voice.Paused = value);

    public void Resume() => Change(false, static (voice, value) => voice.Paused = value);

    /// <summary>Moves the volume over so many real seconds.</summary>
    public Tween Fade(float end, double seconds)
    {
        Tweens.Kill(this);
        return Tweens.To(() => Volume, value => Volume = value, end, seconds)
            .SetEase(Ease.Linear).SetUpdate(unscaled: true).SetTarget(this);
    }

    protected override void OnEnable()
    {
        if (PlayWhenEnabled)
            Play();
    }

    protected override void OnDisable() => Stop();

    void Change<T>(T value, Action<Voice, T> change)
    {
        if (voice is not null)
            AudioOutput.Change(voice, value, change);
    }
}
