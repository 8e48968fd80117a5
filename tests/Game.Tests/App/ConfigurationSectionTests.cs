using Harbinet.App;
using Harbinet.Foundation;

namespace Harbinet.Tests.App;

public sealed class ConfigurationSectionTests
{
    [Fact]
    public void NamesThatAreNoLanguagesAreReportedAndDoNoHarm()
    {
        using var errors = new LoggedErrors();
        var config = RecordJson.Read<LanguageConfig>(
            """{"defaultLanguage":"1","maps":[{"from":"German","to":"Elvish"},{"from":"italian","to":"French"}]}""");

        Assert.Equal(("French", "French"), (config.DefaultLanguage, config.DefaultLanguage));
        Assert.Equal("italian", Assert.Single(config.Maps).from);
        Assert.Equal(2, errors.Texts.Count);
    }

    [Theory]
    [InlineData("storepanel", "OtherStore")]
    [InlineData("HomePanel", "HomePanel")]
    [InlineData("", "")]
    public void AnExperimentReplacesAScreenByAnotherOnly(string asked, string shown) => Assert.Equal(shown, RecordJson.Read<SceneExperimentOverride>("""
        {"sceneOverridesList":[{"overrideScene":"x"},{"targetScene":"StorePanel","overrideScene":"OtherStore"},
        {"targetScene":"HomePanel","overrideScene":"homepanel"}]}
        """).GetOverriddenScene(asked));

    [Theory]
    // The club's points, the index and prize of the segment that is reached, and the points of the next.
    [InlineData(30, -1, null, 50)]
    [InlineData(120, 1, "c", 200)]
    [InlineData(200, 3, "best", null)]
    public void AClubChestsSegmentsCountInTheOrderOfTheirPoints(int points, int index, string? prize, int? next)
    {
        var chest = RecordJson.Read<ClubChestsConfig>(
            """{"segments":[{"points":100,"leaguesPrize":["a","b","c"]},{"points":200,"prizeVG":"best"},{"points":50},{"points":100}]}""");

        Assert.Equal((index, prize, next),
            (chest.RedeemSegmentIndex(points), chest.RedeemSegment(points)?.GetPrizeVG(7), chest.CurrentSegment(points)?.points));
    }
}
