using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class PersistentEnumTests : IDisposable
{
    enum Speed
    {
        Calm = 1,
        Fast = 2,
    }

    public PersistentEnumTests() => Preferences.UseMemory();

    public void Dispose() => Preferences.UseMemory();

    [Fact]
    public void ValuesAreKeptAndSoAreNumbersOfOtherVersions()
    {
        new PersistentEnum<Speed>("speed", Speed.Calm).Value = Speed.Fast;
        Assert.Equal(Speed.Fast, new PersistentEnum<Speed>("speed", Speed.Calm).Value);
        Preferences.SetInt("speed", 7);
        Assert.Equal(7, (int)new PersistentEnum<Speed>("speed", Speed.Calm).Value);
    }
}
