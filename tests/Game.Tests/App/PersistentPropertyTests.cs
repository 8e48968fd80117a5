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
}
