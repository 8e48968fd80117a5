using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class ShellPartTests
{
    [Theory]
    [InlineData(true, "match")]
    [InlineData(false, "terrace")]
    public void AfterAnAdvertisementTheSameTrackPlaysOn(bool isInMatch, string track)
    {
        using var rig = new GameRig();
        var music = MusicController.Instance;
        if (isInMatch)
            music.PlayMatchMusic();
        music.PauseMusic();
        music.ResumeAfterAdvertisement();
        Assert.Equal((track, true), (music.audioSource.Clip!.Name, music.audioSource.IsPlaying));
    }
}
