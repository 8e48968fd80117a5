using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Tools;
using Harbinet.Tools.Listening;
using Harbinet.Tools.Touring;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class SoundTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public SoundTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
    }

    public void Dispose() => stage.Dispose();

    static FXController Player(params SoundPair[] sounds) =>
        new SceneObject("sounds").AddComponent<FXController>(player => player.sounds = [.. sounds]);

    static SoundPair Sound(SoundId id, double seconds = 1, bool loop = false) => new()
    {
        soundId = id,
        audioClip = AudioClip.FromSamples(id.ToString(), new float[(int)(seconds * AudioOutput.SampleRate)]),
        loop = loop,
    };

    [Fact]
    public void EverySoundOfTheGameIsThere()
    {
        using var log = new LoggedErrors();
        foreach (var id in Enum.GetValues<SoundId>())
            FXController.Instance.PlaySound(id);
        Assert.Empty(log.Texts);
    }

    /// <summary>Who is signed in at the first sound isn't always who plays after a restart.</summary>
    [Fact]
    public void DevelopersBeginInSilenceAndLeaveNoneBehind()
    {
        ServiceLocator.UserManager = new OfflineUserManager(new() { IsDeveloper = true });
        Assert.Equal((false, false), (FXController.FXEnabled.Value, SettingsController.Vibration.Value));
        World.Reset();
        Assert.Equal((true, true), (FXController.FXEnabled.Value, SettingsController.Vibration.Value));
    }

    [Fact]
    public void FifthSoundAtOnceIsDropped()
    {
        var player = Player(Sound(SoundId.playCard));
        for (var i = 0; i < 5; i++)
            player.PlaySound(SoundId.playCard);
        Assert.Equal(4, AudioOutput.VoiceCount);
    }

    [Fact]
    public void MelodyIsHeardHoweverMuchPlaysAlready()
    {
        var player = Player(Sound(SoundId.playCard), Sound(SoundId.matchWon));
        for (var i = 0; i < 4; i++)
            player.PlaySound(SoundId.playCard);
        player.PlayMelody(SoundId.matchWon);
        Assert.Equal("matchWon", player.sourceA!.Clip!.Name);
        stage.Run(0.5);
        Assert.Equal(1, AudioOutput.VoiceCount);
        // Asked for again, it is not begun anew.
        player.PlayMelody(SoundId.matchWon);
        stage.Run(0.6);
        Assert.Equal(0, AudioOutput.VoiceCount);
    }

    [Fact]
    public void DuplicateDoesNotLoseLaterSounds()
    {
        var player = Player(Sound(SoundId.playCard), Sound(SoundId.playCard), Sound(SoundId.giveCard));
        player.PlaySound(SoundId.giveCard);
        Assert.Equal(1, AudioOutput.VoiceCount);
    }

    [Fact]
    public void LoopPlaysAsLongAsAskedFor()
    {
        var player = Player(Sound(SoundId.scratch, 0.2, loop: true));
        player.PlaySoundWithDuration(SoundId.scratch, 1);
        stage.Run(0.5);
        player.PlaySoundWithDuration(SoundId.scratch, 2);
        // It is prolonged, not begun anew.
        Assert.Equal(1, AudioOutput.VoiceCount);
        stage.Run(1.9);
        Assert.True(player.loopSource!.IsPlaying);
        stage.Run(0.2);
        Assert.False(player.loopSource.IsPlaying);
    }

    [Fact]
    public void SwitchedOffMeansSilentWithoutComplaint()
    {
        using var log = new LoggedErrors();
        var player = Player(Sound(SoundId.playCard));
        FXController.FXEnabled.Value = false;
        player.PlaySound(SoundId.playCard);
        player.PlaySound(SoundId.fireworks);
        Assert.Equal(0, AudioOutput.VoiceCount);
        Assert.Empty(log.Texts);

        FXController.FXEnabled.Value = true;
        player.PlaySound(SoundId.fireworks);
        Assert.Single(log.Texts, text => text.Contains("fireworks does not exist"));
    }

    /// <summary>No sound is lost, cut off or begun twice. `bench -- sound` listens to whole matches.</summary>
    [Fact]
    public void GiftSoundsAsItShould() => Assert.Empty(Listener.Walk(Tour.Legs.Single(static leg => leg.Name == "WelcomeGift")).Faults);

    [Fact]
    public void SliderOfTheEffectsSaysHowLoudTheyAreAndACardStartsItsMatchWithAClick()
    {
        using var rig = new GameRig();
        List<SoundId> asked = [];
        void Note(SoundId sound, bool isHeard) => asked.Add(sound);
        FXController.Asked += Note;
        try
        {
            rig.Open("SettingsPanel");
            asked.Clear();
            rig.Drag("pause_sound_volume", new(-60, 0));
            Assert.Equal([SoundId.toggle], asked);

            rig.Open("ChooseTablePanel");
            rig.Run(2);
            asked.Clear();
            rig.Click(SceneManager.ActiveScene.Find("ZIVAZO_1")!.Find("panel")!);
            Assert.Contains(SoundId.buttonClick, asked);
        }
        finally
        {
            FXController.Asked -= Note;
        }
    }

    [Fact]
    public void TheChosenTrackPlaysOnAfterALookAtAnotherTab()
    {
        using var rig = new GameRig();
        rig.Open("SettingsPanel");
        rig.Run(1);
        foreach (var button in (string[])["next-track", "settings_table".GetLocalization(), "settings_sound".GetLocalization()])
        {
            rig.Click(button);
            rig.Run(1);
        }

        Assert.Equal(1, MusicController.Instance.GetCurrentTrackValue());
    }

    /// <summary>Also when the match is left at once.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(10)]
    public void SoundtrackGoesOnAfterAMatch(double seconds)
    {
        var rising = AudioClip.FromSamples("rising", [.. Enumerable.Range(0, 100_000).Select(static i => i / 100_000f)]);
        var music = new SceneObject("music").AddComponent<MusicController>(music =>
            (music.soundtracksList, music.matchAudioClip) = ([rising], AudioClip.FromSamples("match", new float[1000])));
        var heard = new float[100_000];
        AudioOutput.HasDevice = true;
        music.InitMainMusic();
        stage.Run(1);
        AudioOutput.Fill(heard);
        var last = heard[^1];
        music.PlayMatchMusic();
        stage.Run(seconds);
        music.InitMainMusic();
        stage.Run(1);
        AudioOutput.Fill(heard.AsSpan(0, 2000));
        AudioOutput.HasDevice = false;
        Assert.Equal(last, heard[1999], 0.02f);
    }

    [Fact]
    public void MusicPlaysFromANewPlayersFirstScreenOn()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true });
        Assert.Equal("TutorialChooser", rig.Scene);
        Assert.True(MusicController.Instance.audioSource.IsPlaying);
    }

    [Fact]
    public void ToggleSoundsOnlyWhenItTurnsOn()
    {
        Player(Sound(SoundId.toggle, 0.1));
        var toggle = SceneObject.Rect("toggle").AddComponent<Toggle>();
        toggle.SceneObject.AddComponent<UIAudioToggle>();
        toggle.IsOn = true;
        Assert.Equal(1, AudioOutput.VoiceCount);
        stage.Run(0.3);
        toggle.IsOn = false;
        Assert.Equal(0, AudioOutput.VoiceCount);
    }
}
