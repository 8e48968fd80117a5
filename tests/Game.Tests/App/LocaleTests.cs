using System.Globalization;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.FoundationEngine.Platforms;

namespace Harbinet.Tests.App;

public sealed class LocaleTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly DeviceLanguage language = Application.Language;

    public LocaleTests() => Log.Echo = false;

    public void Dispose()
    {
        Application.Language = language;
        Preferences.UseMemory();
        stage.Dispose();
    }

    [Fact]
    public void NumbersAreGroupedInEveryLanguage()
    {
        foreach (var known in Enum.GetValues<DeviceLanguage>())
        {
            Application.Language = known;
            var text = CoreEngineFormatter.FormatNumber(1234567);
            Assert.True(text.Length == 9 && text.Count(char.IsAsciiDigit) == 7, $"{known} writes {text}");
        }

        Application.Language = DeviceLanguage.Italian;
        Assert.Equal("-1.234.567", CoreEngineFormatter.FormatNumber(-1234567));
        Assert.Equal("999.999.999", CoreEngineFormatter.FormatNumberMilliard(999_999_999));
        Assert.StartsWith("2", CoreEngineFormatter.FormatNumberMilliard(2_500_000_000));
    }

    [Theory]
    [InlineData(-5_000, "-5000")]
    [InlineData(999, "999")]
    [InlineData(1_000, "1K")]
    [InlineData(2_999_999, "2M")]
    [InlineData(long.MaxValue, "9223372036B")]
    public void ShortFormsAreCutNotRounded(long number, string text) => Assert.Equal(text, CoreEngineFormatter.FormatNumberK(number));

    [Theory]
    [InlineData("1;FR;FRA;France", "FR")]
    [InlineData("2;;;", "IT")]
    [InlineData("1;<html>", "IT")]
    [InlineData("", "IT")]
    [InlineData(null, "IT")]
    public void CountryComesFromTheAddressOrTheLanguage(string? body, string expected)
    {
        Preferences.UseMemory();
        Application.Language = DeviceLanguage.Russian;
        using var server = new LocalWeb(_ => body is null ? null : LocalWeb.Ok(body));
        new SceneObject("country")
            .AddComponent<CountryHelper>(helper => (helper.lookUpAddress, helper.timeOut) = (server.Address, body is null ? 0.5 : 50));
        Assert.Equal("IT", CountryHelper.GetCountry());
        stage.WaitUntil(() => Preferences.HasKey("UserCountry"));
        Assert.Equal(expected, CountryHelper.GetCountry());
    }

    [Fact]
    public void HelpDeskGetsAKnownCulture()
    {
        Application.Language = DeviceLanguage.Portuguese;
        Assert.Equal("pt-BR", HBApplication.UserCulture);
        Application.Language = DeviceLanguage.Spanish;
        Assert.Equal(CultureInfo.CurrentCulture.Name is { Length: > 0 } name ? name : "en-US", HBApplication.UserCulture);
        Assert.Equal(Platform.Standalone, HBApplication.Platform);
    }
}
