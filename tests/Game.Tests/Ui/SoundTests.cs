using Harbinet.Engine;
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

    [Fact]
    public void FifthSoundAtOnceIsDropped()
    {
        var player = Player(Sound(SoundId.playCard));
        for (var i = 0; i < 5; i++)
            player.PlaySound(SoundId.playCard);
        Assert.Equal(4, AudioOutput.VoiceCount);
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
        player.PlaySoundWithDuration(SoundId.scratch, 2);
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
