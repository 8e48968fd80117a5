namespace Zivazo;

/// <summary>The background music: the soundtrack that the player has chosen, and a track of its own during a match.</summary>
public sealed class MusicController : IZSingleton<MusicController>
{
    static readonly string[] Soundtracks = ["terrace", "harbour", "orchard", "night"];

    PersistentBool? _musicEnabled;

    public AudioClip[] soundtracksList = [];
    public AudioClip? matchAudioClip;
    public AudioSource audioSource = null!;
    public float musicFadeDuration = 0.8f;

    /// <summary>The volume that the music fades up to while the player's own is at its highest.</summary>
    public float musicDefaultVolume = 0.46f;

    public PersistentInt SelectedTrack { get; } = new(Preferences.Everywhere("selectedTrack"), 0);

    /// <summary>The player's volume, from 0 to 1.</summary>
    public PersistentFloat Volume { get; } = new(Preferences.Everywhere("musicVolume"), 1);

    /// <summary>On until it is changed, but off for developers.</summary>
    PersistentBool MusicEnabled => _musicEnabled ??= new(Preferences.Everywhere("musicEnabled"), !ServiceLocator.Features.IsDeveloper);

    /// <summary>A match has its own, so that the soundtrack waits where it is, and goes on after it.</summary>
    AudioSource matchSource = null!, soundtrackSource = null!;

    float duckedTo = 1;

    float FullVolume => musicDefaultVolume * Volume.Value * duckedTo;

    protected override void OnAwake()
    {
        if (soundtracksList.Length == 0)
            soundtracksList = [.. Soundtracks.Select(static track => AudioClip.Get("music/" + track))];
        matchAudioClip ??= AudioClip.Get("music/match");
        matchSource = AddSource();
        audioSource = soundtrackSource = AddSource();
    }

    public void InitMainMusic()
    {
        if (GetMusicState())
            PlayMusic(CurrentTrack, restart: false);
    }

    public void PlayMatchMusic()
    {
        if (GetMusicState())
            PlayMusic(matchAudioClip!, restart: true);
    }

    public void RestartDefaultMusic()
    {
        PlayMusic(CurrentTrack, restart: false);
        Fade(FullVolume);
    }

    /// <summary>After an advertisement, or the attempt at one. During a match its track plays on.</summary>
    public void ResumeAfterAdvertisement()
    {
        if (audioSource.Clip == matchAudioClip)
            PlayMusic(matchAudioClip!, restart: false);
        else
            RestartDefaultMusic();
    }

    /// <summary>Plays at this share of its volume while something else wants to be heard; 1 ends that.</summary>
    public void Duck(float share)
    {
        duckedTo = share;
        if (audioSource.IsPlaying)
            Fade(FullVolume);
    }

    /// <summary>Fades to silence.</summary>
    public void FadeDefaultMusic() => Fade(0).OnComplete(audioSource.Pause);

    public bool GetMusicState() => MusicEnabled.Value;

    public void SetMusicState(bool active)
    {
        MusicEnabled.Value = active;
        if (active)
            PlayMusic(CurrentTrack, restart: false);
        else
            StopMusic();
    }

    /// <param name="fromGame">During a match its own track plays on.</param>
    public void SetMusicState(bool active, bool fromGame)
    {
        MusicEnabled.Value = active;
        if (active)
            PlayMusic(fromGame ? matchAudioClip! : CurrentTrack, restart: false);
        else
            PauseMusic();
    }

    public void SetVolume(float volume)
    {
        Volume.Value = Math.Clamp(volume, 0, 1);
        Tweens.Kill(audioSource);
        audioSource.Volume = FullVolume;
    }

    /// <summary>The index of the chosen soundtrack; one that no longer exists gives way to the first.</summary>
    public int GetCurrentTrackValue()
    {
        if (SelectedTrack.Value < 0 || SelectedTrack.Value >= soundtracksList.Length)
            SelectedTrack.Value = 0;
        return SelectedTrack.Value;
    }

    public void NextTrack() => Step(1);

    public void PreviousTrack() => Step(soundtracksList.Length - 1);

    public void SelectTrack(int id)
    {
        SelectedTrack.Value = id;
        if (id >= 0 && id < soundtracksList.Length)
            PlayMusic(soundtracksList[id], restart: false);
    }

    public void StopMusic() => audioSource.Stop();

    public void PauseMusic() => audioSource.Pause();

    AudioClip CurrentTrack => soundtracksList[GetCurrentTrackValue()];

    void Step(int by)
    {
        audioSource.Stop(musicFadeDuration);
        SelectTrack((GetCurrentTrackValue() + by) % soundtracksList.Length);
    }

    void PlayMusic(AudioClip clip, bool restart)
    {
        var source = clip == matchAudioClip ? matchSource : soundtrackSource;
        if (audioSource != source)
        {
            FadeDefaultMusic();
            audioSource = source;
        }
        else if (audioSource.Clip == clip && audioSource.IsPlaying && !restart)
        {
            return;
        }

        var goesOn = audioSource.Clip == clip && !restart;
        if (!goesOn)
            audioSource.Stop(musicFadeDuration);
        audioSource.Clip = clip;
        if (!GetMusicState())
            return;
        if (!audioSource.IsPlaying)
            audioSource.Volume = 0;
        if (goesOn)
            audioSource.Resume();
        if (!audioSource.IsPlaying)
            audioSource.Play();
        Fade(FullVolume);
    }

    AudioSource AddSource()
    {
        var source = SceneObject.AddComponent<AudioSource>();
        (source.Loop, source.Volume) = (true, 0);
        return source;
    }

    Tween Fade(float volume) => audioSource.Fade(volume, musicFadeDuration);
}
