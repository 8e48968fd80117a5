using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class PersistentPropertyTests : IDisposable
{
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
            new PersistentJson<Friend[]>("friends", []).Value = [new Friend("Ada", 4)];

            // Nobody closes or saves anything: what lies on the disk now is all that a killed game leaves.
            Directory.CreateDirectory(Path.Combine(folder, "killed"));
            foreach (var file in Directory.GetFiles(Path.Combine(folder, "running")))
                File.Copy(file, Path.Combine(folder, "killed", Path.GetFileName(file)));
            Preferences.Open(Path.Combine(folder, "killed"));

            Assert.Equal(3, new PersistentInt("wins", 0).Value);
            Assert.Equal("Zoé \"la carte\"\n", new PersistentString("name", "").Value);
            Assert.False(new PersistentBool("sound", true).Value);
            Assert.Equal(
                (when, DateTimeKind.Utc), (new PersistentDateTime("seen", "O").Value, new PersistentDateTime("seen", "O").Value.Kind));
            Assert.Equal([new Friend("Ada", 4)], new PersistentJson<Friend[]>("friends", []).Value);
        }
        finally
        {
            Preferences.UseMemory();
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void FirstWriteAlwaysTellsAndLaterOnesOnlyChanges()
    {
        var music = new PersistentFloat("music", 1);
        var heard = new List<(float, float)>();
        music.OnValueChanged += (sender, e) => heard.Add((e.OldValue, e.NewValue));

        Assert.False(music.HasValue);
        music.Value = 1;
        music.Value = 1;
        music.Value = 0.5f;
        music.Reset();
        music.Value = 1;

        Assert.Equal([(1, 1), (1, 0.5f), (1, 1)], heard);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"Name\":")]
    [InlineData("null")]
    [InlineData("[1]")]
    public void UnreadableRecordIsTheDefault(string stored)
    {
        Preferences.SetString("friend", stored);
        var fallback = new Friend("nobody", 0);
        Assert.Same(fallback, new PersistentJson<Friend>("friend", fallback).Value);
    }

    [Fact]
    public void AnyNumberButZeroIsTrue()
    {
        Preferences.SetInt("sound", 5);
        Assert.True(new PersistentBool("sound", false).Value);
    }
}
