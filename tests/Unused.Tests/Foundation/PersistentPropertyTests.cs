using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Foundation;

public sealed class PersistentPropertyTests : IDisposable
{
    enum Speed
    {
        Calm = 1,
        Fast = 2,
    }

    sealed record Friend(string Name, int Wins);

    public PersistentPropertyTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
    }

    public void Dispose() => Preferences.UseMemory();

    [Fact]
    public void EveryKindSurvivesAKilledProcess()
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-test").FullName;
        var when = new DateTime(2024, 5, 6, 7, 8, 9, DateTimeKind.Utc).AddTicks(1234567);
        try
        {
            Preferences.Open(Path.Combine(folder, "running"));
            new PersistentInt("wins", 0).Value = 3;
            new PersistentString("name", "").Value = "Zoé \"la carte\"\n";
            new PersistentBool("sound", true).Value = false;
            new PersistentDateTime("seen", "O").Value = when.ToLocalTime();
            new PersistentEnum<Speed>("speed", Speed.Calm).Value = Speed.Fast;
            new PersistentJson<Friend[]>("friends", []).Value = [new Friend("Ada", 4)];

            // Nobody closes or saves anything: what lies on the disk now is all that a killed game leaves.
            Directory.CreateDirectory(Path.Combine(folder, "killed"));
            foreach (var file in Directory.GetFiles(Path.Combine(folder, "running")))
                File.Copy(file, Path.Combine(folder, "killed", Path.GetFileName(file)));
            Preferences.Open(Path.Combine(folder, "killed"));

            Assert.Equal(3, new PersistentInt("wins", 0).Value);
            Assert.Equal("Zoé \"la carte\"\n", new PersistentString("name", "").Value);
            Assert.False(new PersistentBool("sound", true).Value);
            Assert.Equal((when, DateTimeKind.Utc), (new PersistentDateTime("seen", "O").Value, new PersistentDateTime("seen", "O").Value.Kind));
            Assert.Equal(Speed.Fast, new PersistentEnum<Speed>("speed", Speed.Calm).Value);
            Assert.Equal([new Friend("Ada", 4)], new PersistentJson<Friend[]>("friends", []).Value);
        }
        finally
        {
            Preferences.UseMemory();
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void NumbersOfOtherVersionsAreKept()
    {
        Preferences.SetInt("speed", 7);
        Preferences.SetInt("sound", 5);
        Assert.Equal(7, (int)new PersistentEnum<Speed>("speed", Speed.Calm).Value);
        Assert.True(new PersistentBool("sound", false).Value);
    }
}
