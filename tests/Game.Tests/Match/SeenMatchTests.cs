using Harbinet.Engine;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public class SeenMatchTests
{
    /// <summary>ZIVAZO_MATCHES=200 plays that many instead of a dozen.</summary>
    static readonly int Count = int.TryParse(Environment.GetEnvironmentVariable("ZIVAZO_MATCHES"), out var count) ? count : 12;

    public static TheoryData<GameMode, int> Matches()
    {
        var matches = new TheoryData<GameMode, int>();
        for (var seed = 1; seed <= Count; seed++)
            matches.Add(seed % 2 == 0 ? GameMode.Coinche : GameMode.Zivazo, seed);
        return matches;
    }

    [Theory]
    [MemberData(nameof(Matches))]
    public void WhateverThePlayerDoesTheTableShowsTheScoreOfTheRules(GameMode mode, int seed)
    {
        using var match = new SeenMatch(mode, seed);
        // Some are quick, some miss their turns, some click twice, some try every button, auto-play included, and some can't
        // leave the window alone.
        match.Person.LongestThought = (seed % 4) switch { 0 => 100, 1 => 0.3, _ => 4 };
        match.Person.Impatience = seed % 3 == 0 ? 0.5 : 0;
        match.Person.Curiosity = seed % 7 < 3 ? 0.25 : 0;
        match.Restlessness = seed % 5 == 0 ? 0.5 : 0.02;

        match.RunUntil(() => match.IsOver);
        match.Run(8);

        var expected = match.Replay();
        Assert.Equal(expected.GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
        Assert.Equal($"{expected.GetTotalScore(0)} : {expected.GetTotalScore(1)}", $"{TextOf("our-total")} : {TextOf("their-total")}");
        Assert.True(match.Errors.Count == 0, string.Join("\n", match.Errors.Take(3)));
    }

    static string TextOf(string name) => SceneManager.FindObject(name)!.GetComponentInChildren<TextLabel>()!.Text;

    [Fact]
    public void NothingIsLeftOverFromOneMatchToTheNext()
    {
        using var match = new SeenMatch(GameMode.Zivazo, 5, target: 162);
        var counts = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            match.RunUntil(() => match.IsOver);
            match.Run(8);
            counts.Add(match.ObjectCount);
            Assert.True(match.Person.PressNamed("rematch"));
            match.RunUntil(() => !match.IsOver, 60);
        }

        // A balloon may be open at the one moment and closed at the other.
        Assert.InRange(counts[^1], 0, counts[0] + 6);
    }
}
