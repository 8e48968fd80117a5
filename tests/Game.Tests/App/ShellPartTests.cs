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

    [Theory]
    [InlineData(1, "mailto")]
    [InlineData(2, "https")]
    public void OnlyTheLowestRatingAsksForAMail(int stars, string opens)
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Settings.links = new() { supportMail = "help@cards.example", downloadPage = "https://cards.example" },
        });
        rig.Open("Gallery.Shell");
        rig.Click("Rating");
        rig.Run(0.5);
        rig.Click($"star-{stars}");
        Assert.Equal(opens, Assert.Single(rig.Opened).Scheme);
    }
}
